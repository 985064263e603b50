import { useRoute } from "../../kit/page_stack_view.tsx";
import { isJsonMap } from "../json/schema.ts";
import { AppRouter } from "./app_router.ts";
import { areOwn, markOwn, plainArguments } from "./own_arguments.ts";

/**
 * Opens one page of the route table, and gives what that page answered. `Args` is what the caller knows, `Props` what the
 * page is given.
 */
interface PageOpener<Args, Answer, Props extends Args = Args> {
  (args: Args): Promise<Answer | undefined>;
  readonly path: string;
  /** For the route table: what the page is given. */
  read(args: unknown): Props;
}

/** What an open page needs of its route to answer. */
export interface AnsweringRoute<Answer> {
  close(answer?: Answer): void;
  answerWhenLeft(answer: Answer): void;
}

/**
 * `read` makes the page's arguments from those of a jump. Jumps come from the server: an id is now a number and now a
 * text, and anything may be missing. A jump that is nothing but an id comes as `{ id }`.
 * Anybody may have written it, too, and then it holds plain values only: `isOwn` tells that the app itself has.
 */
export function pageOpener<Args, Answer = void, Props extends Args = Args>(
  path: string,
  read: (jump: Record<string, unknown>, isOwn: boolean) => Props = () => ({}) as Props,
): PageOpener<Args, Answer, Props> {
  const open = async (args: Args) =>
    isOnTop(path, args) ? undefined : ((await AppRouter.push(path, markOwn(args))) as Answer | undefined);
  const readAny = (args: unknown) => {
    const jump = isJsonMap(args) ? args : { id: args };
    return areOwn(args) ? read(jump, true) : read(plainArguments(jump), false);
  };
  return Object.assign(open, { path, read: readAny });
}

/** A second tap, before the page covers what was tapped, opens nothing more; nor does a second notification of it. */
export function isOnTop(path: string, args: unknown): boolean {
  const page = AppRouter.stack.top;
  const given = page?.arguments as Record<string, unknown> | undefined;
  const wanted = isJsonMap(args) || args === undefined ? args : { id: args };
  return (
    page?.name === path && Object.entries(wanted ?? {}).every(([name, value]) => isSame(given?.[name], value))
  );
}

/** The server writes an id now as a number and now as a text. */
const isSame = (one: unknown, other: unknown) =>
  one === other || (idText(one) !== "" && idText(one) === idText(other));

/** `useRoute` for a page that answers: the answer is of the type that its opener promises. */
export const useRouteOf = <Answer>(
  _opener: (args: never) => Promise<Answer | undefined>,
): AnsweringRoute<Answer> => useRoute();

/** An id of a jump as text; empty when there is none. */
export const idText = (id: unknown): string =>
  typeof id === "string" || typeof id === "number" ? String(id) : "";
