const urlPattern =
  /^((((H|h)(T|t)|(F|f))(T|t)(P|p)((S|s)?)):\/\/)?(www.|[a-zA-Z0-9].)[a-zA-Z0-9\-.]+\.[a-zA-Z]{2,6}(:[0-9]{1,5})*(\/($|[a-zA-Z0-9.,;?'\\+&%$#=~_-]+))*$/;

/** Whether the server means a web address: also one without a scheme. */
export const isUrl = (text: string): boolean => urlPattern.test(text);

/**
 * Schemes that lead into the browser itself. None of them is opened for a page: an "intent", for one, may name an address
 * that takes the place of the whole app.
 */
const browserSchemes =
  /^(https?|wss?|about|blob|chrome|data|file|filesystem|intent|javascript|view-source):/i;

/** Whether an address belongs to another app, such as one to pay with. */
export const isAppAddress = (address: string): boolean =>
  /^[a-z][a-z\d+.-]*:/i.test(address) && !browserSchemes.test(address);
