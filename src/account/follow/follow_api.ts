/*
 * Holds the requests that read and change which experts and teams the user follows. They only talk
 * to the backend and return its response, so keeping the marks in step is left to the caller.
 * Experts and teams go through different endpoints with differently shaped bodies.
 */
import { rowsOf } from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { Session } from "../../core/session.ts";
import { FollowExpertPage, FollowLeagueModel, FollowTeamModel } from "./follow_models.ts";

/** How the backend names a follow of experts. */
const expertType = 2;

export const addExpertFollows = (idList: readonly string[], { encrypted = true } = {}) =>
  AppNetwork.post("/user/app-user-focus/add", { data: { idList, type: expertType }, encrypted });

/**
 * Takes a single expert, whereas `addExpertFollows` takes a whole list.
 */
export const removeExpertFollow = (expertId: string) =>
  AppNetwork.post("/user/app-user-focus/unbind", { data: { expertId } });

/**
 * Following sends 1 and ending it sends 2, not 0. The id is text in the app but goes out as a
 * number, so "12" becomes 12.
 */
export const updateTeamFollow = (teamId: string, follows: boolean) =>
  AppNetwork.post("/user/usr-team-focus-do/teamFocusUpdate", {
    data: { addOrDel: follows ? 1 : 2, list: [Number(teamId)], userId: Session.userId, sportsId: 1 },
  });

export const expertPageSize = 20;

/**
 * The inner `data` is part of the body: the user's id is nested there, while the paging stands
 * beside it.
 */
export const fetchMyFollowedExperts = (page: number, pageSize = expertPageSize) =>
  AppNetwork.post("/plan/app-expert-do/my", {
    model: FollowExpertPage,
    data: { data: { userId: Session.userId }, page, pageSize },
    encrypted: false,
  });

export const fetchMyFollowedTeams = () =>
  AppNetwork.post("/user/usr-team-focus-do/myTeamFocusList", {
    model: rowsOf(FollowTeamModel, ({ id }) => id),
    data: { id: 1 },
    encrypted: false,
  });

/** All teams that can be followed. */
export const fetchTeamsForSelect = () =>
  AppNetwork.post("/data/app-do/teamForSelect", {
    model: rowsOf(FollowLeagueModel, ({ leagueId }) => leagueId),
    data: {},
    encrypted: false,
  });
