import { createCipheriv } from "node:crypto";
import { expect, test } from "vitest";
import { decryptShareCode } from "../../realtime/push/share_code.ts";
