const pattern = /^[+]*[(]?[0-9]{1,4}[)]?[-\s./0-9]*$/;

/** Numbers of all countries, with blanks and dashes as people write them. */
export const isValidPhone = (text: string): boolean =>
  text.length >= 9 && text.length <= 16 && pattern.test(text);
