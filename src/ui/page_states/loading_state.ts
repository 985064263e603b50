/** How far the content of a list or a page has come. */
export type LoadingState = "loading" | "success" | "failure" | "empty";

export const LoadingState: { readonly [State in LoadingState]: LoadingState } = {
  loading: "loading",
  success: "success",
  failure: "failure",
  empty: "empty",
};
