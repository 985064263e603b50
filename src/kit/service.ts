import { Controller } from "./controller.ts";

/**
 * What a feature keeps for the whole app. `Container.find` makes it for the first who asks, so that it loads with its
 * feature and not with the first page.
 */
export abstract class Service<ViewId extends string = string> extends Controller<ViewId> {}
