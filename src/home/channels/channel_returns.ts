import { createContext, useContext, useEffect, useEffectEvent } from "react";
import type { Emitter } from "../../kit/emitter.ts";

/** The channel around a view. */
interface ShownChannel {
  id: string;
  returns: Emitter<string>;
}

export const ChannelContext = createContext<ShownChannel | null>(null);

/** Does this when the user taps the main tab twice, for the channel on the screen: mostly a refresh, which goes to the top. */
export function useReturnToChannel(onReturn: () => void): void {
  const channel = useContext(ChannelContext);
  const report = useEffectEvent(onReturn);
  useEffect(() => {
    const listening = channel?.returns.on((id) => id === channel.id && report());
    return () => listening?.dispose();
  }, [channel]);
}
