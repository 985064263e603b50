/** "周建国" as "周**". */
export const maskName = (name: string): string => name.replace(/(?<=.)./gu, "*");

/** Leaves the first three and the last four characters. */
export const maskIdNumber = (idNumber: string): string => idNumber.replace(/(?<=^.{3,}).(?=.{4})/g, "*");
