import { useId } from "react";
import type { ApiResponse } from "../../core/net/api_response.ts";
import { Controller } from "../../kit/controller.ts";
import type { Disposable } from "../../kit/disposable.ts";
import { useController } from "../../kit/use_controller.tsx";
import { Loaded } from "./loaded.ts";
import { type FetchPage, LoadedPages, type PageRules } from "./loaded_pages.ts";

class LoadingController<L extends Disposable & { load(): Promise<void> }> extends Controller {
  readonly loaded: L;

  constructor(make: (onChange: () => void) => L) {
    super();
    this.loaded = this.own(make(() => this.notify()));
  }

  override onInit(): void {
    void this.loaded.load();
  }
}

/**
 * For a page that only shows what it loads; one that does more has a controller of its own. `Kind` can be `LoadedForUser`.
 *
 * React may draw a view several times before it is shown, and each time it would load anew, unless this has a `name` that
 * nothing else on the page has.
 */
export function useLoaded<T>(
  fetch: () => Promise<ApiResponse<T>>,
  Kind: typeof Loaded<NoInfer<T>> = Loaded,
  name?: string,
): Loaded<T> {
  const id = useId();
  const make = () => new LoadingController((onChange) => new Kind(fetch, onChange));
  return useController(LoadingController<Loaded<T>>, make, { tag: name ?? id }).loaded;
}

/** The same for a list that comes page by page; `Kind` can be `LoadedPagesForUser`. */
export function useLoadedPages<T>(
  fetch: FetchPage<T>,
  rules: PageRules<T>,
  Kind: typeof LoadedPages<NoInfer<T>> = LoadedPages,
): LoadedPages<T> {
  const make = () => new LoadingController((onChange) => new Kind(fetch, onChange, rules));
  return useController(LoadingController<LoadedPages<T>>, make, { tag: useId() }).loaded;
}
