// Shows an encrypted log file of the app: node scripts/read_log.mjs app_….slh [key]
// Without a key it is taken from LOG_KEY. The key is the `logKey` of the build's settings.
import { createDecipheriv } from "node:crypto";
import { readFileSync } from "node:fs";

const [file, key = process.env.LOG_KEY] = process.argv.slice(2);
if (!file || !key) {
  console.error("Usage: node scripts/read_log.mjs <file.slh> <log key>");
  process.exit(2);
}

for (const line of readFileSync(file, "utf8").split("\n").filter(Boolean)) console.log(textOf(decrypt(line)));

function decrypt(line) {
  const { iv, cipher } = JSON.parse(line);
  const decipher = createDecipheriv("aes-256-cbc", key.slice(0, 32), Buffer.from(iv, "base64"));
  return JSON.parse(decipher.update(cipher, "base64", "utf8") + decipher.final("utf8"));
}

function textOf({ timestamp, level, tag, message, data, error, stackTrace }) {
  const details = [data && `Data: ${JSON.stringify(data)}`, error && `Error: ${error}`, stackTrace];
  return [`[${timestamp}][${level}][${tag}] ${message}`, ...details.filter(Boolean)].join("\n");
}
