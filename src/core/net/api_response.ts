/** What every call of the backend gives. `success` tells a failed call from an empty answer. */
export interface ApiResponse<T> {
  code: number;
  message: string;
  /** The text for the user; `AppNetwork` has shown it already unless it was told not to. */
  tip: string;
  success: boolean;
  data: T | null;
}
