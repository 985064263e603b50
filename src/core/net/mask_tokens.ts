/** Puts three asterisks in the place of login tokens, in addresses as in JSON, so that the text may be logged. */
export const maskTokens = (text: string): string =>
  text.replace(/((?:token(?:Code)?|authorization)[\\"]*\s*[=:]\s*[\\"]*)[^&#\s\\"',}]+/gi, "$1***");
