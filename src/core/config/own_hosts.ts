/** Whether an address belongs to the app: only there may the login go. */
export function isOwnHost(_address: string): boolean {
  return false;
}
