/**
 * RSA with the padding of PKCS #1 v1.5, which the backend speaks and browsers don't offer.
 */
export interface PublicKey {
  modulus: bigint;
  exponent: bigint;
}

/** With the parts of the Chinese remainder theorem, which makes decryption four times as fast. */
export interface PrivateKey {
  modulus: bigint;
  p: bigint;
  q: bigint;
  exponentP: bigint;
  exponentQ: bigint;
  /** The inverse of q modulo p. */
  inverseQ: bigint;
}

/** Padding takes at least this much of each block. */
const paddingBytes = 11;

export const blockBytes = (key: { modulus: bigint }): number => Math.ceil(key.modulus.toString(2).length / 8);

export const roomInBlock = (key: PublicKey): number => blockBytes(key) - paddingBytes;

export function encryptBlock(key: PublicKey, content: Uint8Array): Uint8Array<ArrayBuffer> {
  const block = new Uint8Array(blockBytes(key));
  const contentStart = block.length - content.length;
  block[1] = 2;
  crypto.getRandomValues(block.subarray(2, contentStart - 1));
  for (let at = 2; at < contentStart - 1; at++) block[at] ||= 1; // a zero would end the padding
  block.set(content, contentStart);
  return bytesOf(power(toNumber(block), key.exponent, key.modulus), block.length);
}

/** Null when the block wasn't encrypted for this key. */
export function decryptBlock(key: PrivateKey, cipher: Uint8Array): Uint8Array | null {
  const number = toNumber(cipher);
  const restP = power(number, key.exponentP, key.p);
  const restQ = power(number, key.exponentQ, key.q);
  const factor = ((key.inverseQ * (restP - restQ)) % key.p) + key.p;
  const block = bytesOf(restQ + (factor % key.p) * key.q, blockBytes(key));
  const end = block.indexOf(0, 2);
  return block[0] === 0 && block[1] === 2 && end >= paddingBytes - 1 ? block.subarray(end + 1) : null;
}

const windowBits = 5;

/** base ^ exponent modulo modulus, five bits of the exponent at a time. */
function power(base: bigint, exponent: bigint, modulus: bigint): bigint {
  const powers = [1n];
  for (let i = 1; i < 1 << windowBits; i++) powers.push((powers[i - 1]! * base) % modulus);
  const digits = exponent.toString(1 << windowBits);
  let result = 1n;
  for (const digit of digits) {
    for (let i = 0; i < windowBits; i++) result = (result * result) % modulus;
    result = (result * powers[Number.parseInt(digit, 1 << windowBits)]!) % modulus;
  }
  return result;
}

const hexOfByte = Array.from({ length: 256 }, (_, byte) => byte.toString(16).padStart(2, "0"));

export const toNumber = (bytes: Uint8Array): bigint =>
  BigInt(`0x0${Array.from(bytes, (byte) => hexOfByte[byte]).join("")}`);

function bytesOf(number: bigint, length: number): Uint8Array<ArrayBuffer> {
  const hex = number.toString(16).padStart(length * 2, "0");
  return Uint8Array.from({ length }, (_, at) => Number.parseInt(hex.slice(at * 2, at * 2 + 2), 16));
}
