import { EnvConfig } from "./env_config.ts";

let allowedDomains: readonly string[] = [];

/** Handed down by the configuration store: domains that belong to the app beside the environment's addresses. */
export function allowDomains(domains: Iterable<string>): void {
  allowedDomains = [...domains]
    .map((domain) => domain.trim().toLowerCase())
    .filter((domain) => domain !== "");
}

const parsed = (address: string) => (URL.canParse(address) ? new URL(address) : null);

const isSecure = ({ protocol }: URL) => /^(https|wss):$/.test(protocol);

/**
 * Whether an address is the app's own, so that it may be told who is signed in. It has to be a secure one, unless the
 * environment itself names an open address of that host.
 */
export function isOwnHost(address: string): boolean {
  const url = parsed(address);
  if (!url || !/^(http|ws)s?:$/.test(url.protocol) || url.username !== "" || url.password !== "")
    return false;
  if (environmentAddresses().some((own) => own?.host === url.host && (isSecure(url) || !isSecure(own))))
    return true;
  return (
    isSecure(url) &&
    allowedDomains.some((domain) => url.hostname === domain || url.hostname.endsWith(`.${domain}`))
  );
}

function environmentAddresses(): (URL | null)[] {
  const { baseUrl, socketUrl, webBase, newWebBase } = EnvConfig;
  const publisher = EnvConfig.lookup("FABUDUAN_BASE");
  return [baseUrl, socketUrl, webBase, newWebBase, publisher].map(parsed);
}
