/**
 * How a member of an enumeration is written in logs and in stored texts: `enumText({ LoadingState }, state)` gives
 * "LoadingState.empty".
 */
export function enumText<Member>(
  enumeration: Record<string, Readonly<Record<string, Member>>>,
  member: Member,
): string {
  for (const [type, members] of Object.entries(enumeration)) {
    for (const name in members) if (members[name] === member) return `${type}.${name}`;
  }
  return String(member);
}
