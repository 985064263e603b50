/*
 * Checks that users are matched by the last eight characters of their id, in capitals.
 */
import { expect, test } from "vitest";
import { Container } from "../../kit/container.ts";
import { Session } from "../session.ts";
import { AppConfigStore } from "./config_store.ts";
import { currentUserIdSuffix, isUserInLogWhitelist } from "./log_whitelist.ts";

test.each([
  ["", "", false],
  ["abc", "ABC", true],
  ["12345678901", "45678901", true],
  ["12345678902", "45678902", false],
])("the editors know user %j as %j", (userId, suffix, isListed) => {
  // With an empty entry in the list, a user without an id must still be unlisted.
  Container.find(AppConfigStore).logUsers = ["ABC", "45678901", ""];
  Session.userId = userId;
  expect([currentUserIdSuffix(), isUserInLogWhitelist()]).toEqual([suffix, isListed]);
});
