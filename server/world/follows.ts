/** What a user follows; matches by the code of their sport. */
export class Followed {
  readonly matches = { 1: new Set<number>(), 2: new Set<number>() };
  readonly teams = new Set<number>();
  readonly experts = new Set<string>();
}

export class Follows {
  private readonly users = new Map<string, Followed>();

  of(userId: string): Followed {
    let followed = this.users.get(userId);
    if (!followed) {
      followed = new Followed();
      this.users.set(userId, followed);
    }
    return followed;
  }
}
