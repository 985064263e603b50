import * as avataaars from "@dicebear/avataaars";
import { createAvatar } from "@dicebear/core";
import type { Team } from "../world/leagues.ts";
import type { Region } from "../world/regions.ts";
import { colourOf } from "./badges.ts";

type Looks = avataaars.Options;

const shortHair: Looks["top"] = [
  "shortFlat",
  "shortRound",
  "shortWaved",
  "shortCurly",
  "theCaesar",
  "theCaesarAndSidePart",
  "dreads01",
  "frizzle",
  "shaggy",
];
const longHair: Looks["top"] = [
  "bob",
  "bun",
  "curvy",
  "longButNotTooLong",
  "miaWallace",
  "straight01",
  "straight02",
  "straightAndStrand",
];

const [black, darkBrown, brown, blond] = ["2c1b18", "4a312c", "724133", "b58143"] as const;
const [fair, light, tanned, brownSkin, dark] = ["ffdbb4", "edb98a", "d08b5b", "ae5d29", "614335"] as const;

/** How people look, by where they come from. */
const complexions: Record<Region, Pick<Looks, "skinColor" | "hairColor">> = {
  china: { skinColor: [fair, light], hairColor: [black, black, darkBrown] },
  asia: { skinColor: [fair, light], hairColor: [black, black, darkBrown] },
  westAsia: { skinColor: [light, tanned], hairColor: [black, darkBrown] },
  europe: { skinColor: [fair, fair, light, dark], hairColor: [black, darkBrown, brown, blond] },
  america: { skinColor: [light, tanned, brownSkin, dark], hairColor: [black, darkBrown] },
  oceania: { skinColor: [fair, light, brownSkin], hairColor: [black, darkBrown, brown, blond] },
};

function draw(id: string, looks: Looks & { backgroundColor: string[] }): string {
  const avatar = createAvatar(avataaars, {
    seed: `${id} face`, // from numbers alone, neighbours would look alike
    eyes: ["default", "default", "happy"],
    eyebrows: ["default", "defaultNatural", "raisedExcitedNatural"],
    mouth: ["smile", "twinkle", "default"],
    ...looks,
  });
  // The picture ends at its edge anyway, and a list of faces scrolls better without a mask for each.
  return avatar.toString().replace('mask="url(#viewboxMask)"', "");
}

const pastels = ["cfe3f5", "d7efdc", "fbe3c8", "e6dcf5", "f9d5d3", "d3ecec", "f5ecc2"];

export interface Person {
  id: string;
  hasLongHair: boolean;
}

/** An expert, a fan or whoever else writes something. */
export function drawPortrait({ id, hasLongHair }: Person, backgroundColor = pastels): string {
  return draw(id, {
    ...complexions.china,
    top: hasLongHair ? longHair : shortHair,
    accessories: ["prescription01", "prescription02", "round"],
    accessoriesColor: ["262e33", "4a312c", "3c4f5c"],
    accessoriesProbability: 25,
    facialHair: ["beardLight", "beardMedium", "moustacheMagnum"],
    facialHairColor: [black],
    facialHairProbability: hasLongHair ? 0 : 10,
    clothing: [
      "blazerAndShirt",
      "blazerAndSweater",
      "collarAndSweater",
      "hoodie",
      "shirtCrewNeck",
      "shirtVNeck",
    ],
    clothesColor: ["262e33", "25557c", "5199e4", "e6e6e6", "b3202f", "3f8f5f", "e0a03a", "7a6fc0"],
    backgroundColor,
  });
}

/** A shirt of the team's colour takes the place of this one. */
const shirt = "000001";

export function drawPlayer(id: string, team: Team): string {
  const isWoman = team.league.name === "WCBA";
  return draw(id, {
    ...complexions[team.league.region],
    top: isWoman ? ["bun"] : shortHair,
    accessoriesProbability: 0,
    facialHair: ["beardLight"],
    facialHairColor: [black, darkBrown],
    facialHairProbability: isWoman ? 0 : 15,
    clothing: ["shirtCrewNeck", "shirtVNeck"],
    clothesColor: [shirt],
    backgroundColor: ["e9edf2"],
  }).replaceAll(`#${shirt}`, colourOf(team));
}
