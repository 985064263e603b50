/**
 * Times in replies are texts in the phone's own time, and days begin at its midnight. So that no endpoint has to think
 * of it, the whole process lives in the time zone of the phone that it answers.
 */
export function liveInTimeZone(name: string | undefined): void {
  if (name && name !== process.env.TZ && isTimeZone(name)) process.env.TZ = name;
}

function isTimeZone(name: string): boolean {
  try {
    return new Intl.DateTimeFormat("en", { timeZone: name }) !== undefined;
  } catch {
    return false;
  }
}
