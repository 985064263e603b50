import { EnvConfig } from "./env_config.ts";

let allowedDomains: readonly string[] = [];

/** Handed down by the configuration store: domains that belong to the app beside the environment's addresses. */
export function allowDomains(domains: Iterable<string>): void {
  allowedDomains = [...domains]
    .map((domain) => domain.trim().toLowerCase())
    .filter((domain) => domain !== "");
}

const parsed = (address: string) => (URL.canParse(address) ? new URL(address) : null);

/** Whether an address is the app's own, so that it may be told who is signed in. */
export function isOwnHost(address: string): boolean {
  const url = parsed(address);
  if (!url || !/^(http|ws)s?:$/.test(url.protocol) || url.username !== "" || url.password !== "")
    return false;
  return (
    environmentHosts().includes(url.host) ||
    allowedDomains.some((domain) => url.hostname === domain || url.hostname.endsWith(`.${domain}`))
  );
}

function environmentHosts(): (string | undefined)[] {
  const { baseUrl, socketUrl, webBase, newWebBase } = EnvConfig;
  const publisher = EnvConfig.lookup("FABUDUAN_BASE");
  return [baseUrl, socketUrl, webBase, newWebBase, publisher].map((address) => parsed(address)?.host);
}
