import { EnvConfig } from "./env_config.ts";

let allowedDomains: readonly string[] = [];

/** Handed down by the configuration store: domains that belong to the app beside the environment's addresses. */
export function allowDomains(domains: Iterable<string>): void {
  allowedDomains = [...domains]
    .map((domain) => domain.trim().toLowerCase())
    .filter((domain) => domain !== "");
}

const parsed = (address: string) => (URL.canParse(address) ? new URL(address) : null);

const isBelow = (hostname: string, domain: string) => hostname === domain || hostname.endsWith(`.${domain}`);

const isSecure = ({ protocol }: URL) => /^(https|wss):$/.test(protocol);

/** Whether a host, or one above it, shows the operator's pages. Who answers there for sure, only `isOwnHost` tells. */
export function isOperatorHost(hostname: string): boolean {
  const webHosts = [EnvConfig.webBase, EnvConfig.newWebBase].map((base) => parsed(base)?.hostname);
  return [...webHosts, ...allowedDomains].some((host) => host && isBelow(hostname, host));
}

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
  return isSecure(url) && allowedDomains.some((domain) => isBelow(url.hostname, domain));
}

function environmentAddresses(): (URL | null)[] {
  const { baseUrl, socketUrl, webBase, newWebBase } = EnvConfig;
  const publisher = EnvConfig.lookup("FABUDUAN_BASE");
  return [baseUrl, socketUrl, webBase, newWebBase, publisher].map(parsed);
}
