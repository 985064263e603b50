import { AppNetwork } from "./api_client.ts";

/** Tells the server what a user did: 4 for following somebody's invitation into a live room. */
export async function uploadUserBehavior(
  action: number,
  actionId1: string,
  actionId2: string,
): Promise<boolean> {
  const data = { action, actionId1, actionId2 };
  return (await AppNetwork.post("/stat/app-base/behaviorAdd", { data, encrypted: false })).success;
}
