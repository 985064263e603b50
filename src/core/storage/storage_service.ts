/** The app's one access to its stored settings. Opened once at start-up; reading is immediate from then on. */
class Storage {
  private readonly values = new Map<string, unknown>();

  async open(): Promise<void> {}

  getString(key: string): string {
    const value = this.values.get(key);
    return typeof value === "string" ? value : "";
  }
  async setString(key: string, value: string): Promise<boolean> {
    this.values.set(key, value);
    return true;
  }
  async remove(key: string): Promise<boolean> {
    this.values.delete(key);
    return true;
  }
}

export const StorageService = new Storage();
