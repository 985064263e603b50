/*
 * Answers the search page with groups of experts and staff, marked for the caller. Both endpoints
 * pick their people and leave the rows to groupsOf, which also drops a group without entries.
 * Before a word is typed, the app gets the popular experts and the whole staff.
 */
import type { Backend, Caller } from "../backend.ts";
import { experts } from "../world/experts.ts";
import { portraitOf } from "../world/pictures.ts";
import { isFollowing } from "./follows.ts";

/**
 * The ids follow from the order, 601 to 603, and are strings because salesId is compared with them
 * strictly.
 */
const staff = ["小雅客服", "阿泽（售后）", "球迷管家Lily"].map((name, index) => ({
  id: String(601 + index),
  name,
}));

/** Finds experts, and the staff that users can bind their account to. */
export function searchEndpoints(backend: Backend): void {
  const { world } = backend;

  const groupsOf = (found: typeof experts, contacts: typeof staff, caller: Caller) => {
    const user = backend.userOf(caller);
    const liveStateOf = world.rooms.liveStates();
    const groups = [
      {
        type: 1,
        list: found.map((expert) => ({
          id: expert.id,
          name: expert.name,
          logo: portraitOf(expert),
          focus: isFollowing(user, expert.id),
          live: liveStateOf(expert.id),
          tagList: [expert.style],
        })),
      },
      {
        type: 7,
        list: contacts.map(({ id, name }) => ({
          id,
          wechatName: name,
          wechatLogo: portraitOf({ id, name }),
          bind: user?.salesId === id,
        })),
      },
    ];
    return groups.filter(({ list }) => list.length > 0);
  };

  backend.on("/info/app-search/index", (_, caller) => {
    // toSorted makes a copy; sorting in place would reorder the shared experts.
    const popular = experts.toSorted((a, b) => b.fans - a.fans).slice(0, 12);
    return groupsOf(popular, staff, caller);
  });
  backend.on("/info/app-search/query", ({ word }, caller) => {
    // Case and outer spaces do not count, so " lily " finds 球迷管家Lily. An empty word finds
    // everybody.
    const isMeant = ({ name }: { name: string }) => name.toLowerCase().includes(word.trim().toLowerCase());
    return groupsOf(experts.filter(isMeant), staff.filter(isMeant), caller);
  });
}
