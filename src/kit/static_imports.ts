/** What a built script imports, as it stands in its code. */
export const staticImports = /(?:from|import)"\.\/(.+?)"/g;
