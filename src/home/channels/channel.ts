import type { ReactNode } from "react";

/** One of the pages that stand side by side under a main tab, as the editors have ordered it. */
export interface Channel {
  /** Tells the channels under one main tab apart. */
  id: string;
  /** What it shows, such as "homepage_live": its kind, by which links name it, too. */
  rid: string;
  title: string;
  /** The address of a picture beside the title; empty for none. */
  icon: string;
}

/** What all channels with one `rid` have in common. */
interface ChannelKind<C extends Channel> {
  /** Where the editors give a channel none. */
  title: string;
  /** One whose code shall come with the channel is a `ViewOnDemand`. */
  render: (channel: C) => ReactNode;
  /** The name under which the editors plan pop-ups for it. */
  popUpName?: string;
  /** When the user comes to it from another channel. */
  onChosen?: () => void;
  /** Reaches up behind the bar, whose labels are white then. */
  isBehindBar?: boolean;
}

export type ChannelKinds<C extends Channel> = Readonly<Record<string, ChannelKind<C>>>;
