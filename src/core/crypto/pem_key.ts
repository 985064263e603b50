import { base64ToBytes } from "./base64.ts";
import { type PrivateKey, type PublicKey, toNumber } from "./rsa.ts";

/** Reads a public key in either of its two common forms: both end with the modulus and the exponent. */
export function readPublicKey(pem: string): PublicKey {
  const [modulus, exponent] = lastNumbers(pem, 2) as [bigint, bigint];
  return { modulus, exponent };
}

/** Reads a private key in either of its two common forms: both end with the same eight numbers. */
export function readPrivateKey(pem: string): PrivateKey {
  type Numbers = [bigint, bigint, bigint, bigint, bigint, bigint, bigint, bigint];
  const [modulus, , , p, q, exponentP, exponentQ, inverseQ] = lastNumbers(pem, 8) as Numbers;
  return { modulus, p, q, exponentP, exponentQ, inverseQ };
}

function lastNumbers(pem: string, count: number): bigint[] {
  const base64 = /-----BEGIN [A-Z ]+-----([^-]+)-----END/.exec(pem)?.[1];
  const numbers = base64 ? [...numbersIn(base64ToBytes(base64))] : [];
  if (numbers.length < count) throw new Error("This is no RSA key in a PEM file");
  return numbers.slice(-count);
}

const numberTag = 0x02;
const bitStringTag = 0x03;
const containerTags = [0x04, 0x30];

/** Every whole number of a DER structure, in order. */
function* numbersIn(der: Uint8Array): Generator<bigint> {
  let at = 0;
  while (at < der.length) {
    const tag = der[at++]!;
    let length = der[at++]!;
    if (length > 0x80) {
      const lengthEnd = at + (length & 0x7f);
      length = Number(toNumber(der.subarray(at, lengthEnd)));
      at = lengthEnd;
    }
    const content = der.subarray(at, at + length);
    at += length;
    if (tag === numberTag) yield toNumber(content);
    else if (containerTags.includes(tag)) yield* numbersIn(content);
    else if (tag === bitStringTag) yield* numbersIn(content.subarray(1)); // after the count of unused bits
  }
}
