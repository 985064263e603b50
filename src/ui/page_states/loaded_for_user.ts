import type { ApiResponse } from "../../core/net/api_response.ts";
import { Loaded } from "./loaded.ts";
import { UserListeners } from "./user_listeners.ts";

/** `Loaded`, for what belongs to the user or looks otherwise for each. */
export class LoadedForUser<T> extends Loaded<T> {
  private readonly listeners = new UserListeners();

  override load(asked?: Promise<ApiResponse<T>>): Promise<void> {
    this.listeners.startFor(this);
    return super.load(asked);
  }

  /** Also what was shown or changed here before anybody has asked for it. */
  protected override put(data: T): void {
    this.listeners.startFor(this);
    super.put(data);
  }

  override dispose(): void {
    this.listeners.dispose();
    super.dispose();
  }
}
