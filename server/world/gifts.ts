/*
 * Holds the catalogue of gifts and makes the picture, the animation and the sound of each from its
 * entry. The animation embeds the same SVG that drawGift returns and tints its ring with the
 * gift's colour, while the tune becomes a complete WAV file in memory. Nothing is stored: each
 * call builds its result anew.
 */
import { type ClipArt, place } from "../drawings/clip_art.ts";

/** What viewers can give to the host of a live room. */
export interface Gift {
  id: number;
  name: string;
  /** In diamonds. */
  price: number;
  art: ClipArt;
  /** Of the ring that spreads around it. */
  colour: string;
  /** The notes of its sound, in Hz; none for a silent one. */
  tune: number[];
}

/**
 * The last note has about twice the frequency of the first, an octave above it.
 */
const [c, e, g, high] = [523, 659, 784, 1047] as const;

/**
 * Ids must stay unique, since a search returns the first that fits. Colours need the form "#" with
 * six hex digits, because the animation cuts them apart by position. Prices may have fractions.
 */
export const gifts: Gift[] = [
  {
    id: 1,
    name: "点赞",
    price: 1,
    colour: "#f5b942",
    tune: [c],
    art: "thumbs-up",
  },
  {
    id: 2,
    name: "红玫瑰",
    price: 2,
    colour: "#e03e4e",
    tune: [e, g],
    art: "rose",
  },
  {
    id: 3,
    name: "小黄牌",
    price: 5,
    colour: "#ffcf3f",
    tune: [g, g],
    art: "yellow-square",
  },
  {
    id: 4,
    name: "足球",
    price: 10,
    colour: "#ffffff",
    tune: [c, e, g],
    art: "soccer-ball",
  },
  {
    id: 5,
    name: "加油喇叭",
    price: 20,
    colour: "#4c87f5",
    tune: [g, e, g, high],
    art: "megaphone",
  },
  {
    id: 6,
    name: "金靴",
    price: 66,
    colour: "#f0a93a",
    tune: [c, e, g, high],
    art: "hiking-boot",
  },
  {
    id: 7,
    name: "大力神奖杯",
    price: 188,
    colour: "#ffc83d",
    tune: [c, g, e, high, high],
    art: "trophy",
  },
  {
    id: 8,
    name: "全场起立为你鼓掌",
    price: 520.5,
    colour: "#b45cf0",
    tune: [],
    art: "clapping-hands",
  },
  {
    id: 9,
    name: "王者之冠",
    price: 666,
    colour: "#ffc83d",
    tune: [e, g, high],
    art: "crown",
  },
  {
    id: 10,
    name: "冲天火箭",
    price: 888,
    colour: "#4c87f5",
    tune: [c, e, g, high, high],
    art: "rocket",
  },
  {
    id: 11,
    name: "冠军奖牌",
    price: 999,
    colour: "#f5b942",
    tune: [g, high, g, high],
    art: "1st-place-medal",
  },
  {
    id: 12,
    name: "全城欢庆",
    price: 1_314,
    colour: "#e03e4e",
    tune: [c, c, g, g, high],
    art: "party-popper",
  },
];

/**
 * Takes an id as text or number: "3" finds gift 3. Text that is no number becomes NaN, which
 * equals nothing, so the result is undefined.
 */
export const findGift = (id: unknown): Gift | undefined => gifts.find((gift) => gift.id === Number(id));

/**
 * The namespace is needed because the SVG also serves as an image of its own in a data URL.
 */
export const drawGift = ({ art }: Gift) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 64">${place(art, { x: 32, y: 32, width: 60 })}</svg>`;

/**
 * The length in frames; at 30 frames a second this gives the 2.5 seconds. The last keyframes of
 * the gift lie on it and must move along if it changes.
 */
const frames = 75;

/** The gift flies in, turns and fades above a ring that spreads: a Lottie animation of 2.5 seconds. */
export function animateGift(gift: Gift): object {
  const picture = `data:image/svg+xml;base64,${Buffer.from(drawGift(gift)).toString("base64")}`;
  const still = (k: unknown) => ({ a: 0, k });
  // A Lottie property with keyframes: a is 1 here and 0 for a fixed value. The handles i and o
  // make each move start and end gently.
  const moving = (...steps: [frame: number, value: number[]][]) => ({
    a: 1,
    k: steps.map(([t, s]) => ({ t, s, i: { x: [0.5], y: [1] }, o: { x: [0.5], y: [0] } })),
  });
  const layer = { ip: 0, op: frames, st: 0, sr: 1, bm: 0 };
  // Lottie wants colours from 0 to 1: "#f5b942" is 245, 185 and 66, which gives about 0.96, 0.73
  // and 0.26.
  const colour = [1, 3, 5].map((at) => Number.parseInt(gift.colour.slice(at, at + 2), 16) / 255);
  // Layers listed first are drawn on top, so the gift has to precede the ring. The ring starts at
  // frame 16, shortly before the gift arrives at its centre at frame 20.
  return {
    v: "5.7.0",
    fr: 30,
    ip: 0,
    op: frames,
    w: 375,
    h: 750,
    nm: gift.name,
    assets: [{ id: "gift", w: 160, h: 160, u: "", p: picture, e: 1 }],
    layers: [
      {
        ...layer,
        ind: 1,
        ty: 2,
        refId: "gift",
        ks: {
          a: still([80, 80, 0]),
          p: moving([0, [187, 760, 0]], [20, [187, 340, 0]], [60, [187, 340, 0]], [75, [187, 120, 0]]),
          r: moving([0, [-30]], [20, [8]], [30, [0]], [60, [0]]),
          s: moving([0, [40, 40, 100]], [20, [130, 130, 100]], [30, [110, 110, 100]], [60, [110, 110, 100]]),
          o: moving([0, [100]], [60, [100]], [75, [0]]),
        },
      },
      {
        ...layer,
        ind: 2,
        ty: 4,
        ks: {
          a: still([0, 0, 0]),
          p: still([187, 340, 0]),
          r: still(0),
          s: moving([16, [0, 0, 100]], [50, [300, 300, 100]]),
          o: moving([16, [0]], [20, [70]], [50, [0]]),
        },
        shapes: [
          {
            ty: "gr",
            it: [
              { ty: "el", p: still([0, 0]), s: still([100, 100]), d: 1 },
              { ty: "st", c: still([...colour, 1]), o: still(100), w: still(5), lc: 2, lj: 2 },
              {
                ty: "tr",
                a: still([0, 0]),
                p: still([0, 0]),
                s: still([100, 100]),
                r: still(0),
                o: still(100),
              },
            ],
          },
        ],
      },
    ],
  };
}

const rate = 11025;
const noteSeconds = 0.16;

/** Its tune, as a WAV file of 8 bits. */
export function playGift({ tune }: Gift): Buffer {
  // The number of samples and also of bytes, as each sample takes one. A note has 1764 samples, a
  // tune of five notes 8820.
  const length = Math.round(tune.length * noteSeconds * rate);
  const header = Buffer.alloc(44);
  header.write("RIFF", 0);
  // The size in a RIFF header leaves out the first 8 bytes: the other 36 of the header plus the
  // samples.
  header.writeUInt32LE(36 + length, 4);
  header.write("WAVEfmt ", 8);
  header.writeUInt32LE(16, 16);
  header.writeUInt16LE(1, 20);
  header.writeUInt16LE(1, 22);
  header.writeUInt32LE(rate, 24);
  // Bytes per second equal the sample rate only with one channel of 8 bits. Other formats need new
  // values here and in the three fields around it: channels, block size and bits.
  header.writeUInt32LE(rate, 28);
  header.writeUInt16LE(1, 32);
  header.writeUInt16LE(8, 34);
  header.write("data", 36);
  header.writeUInt32LE(length, 40);
  const samples = Buffer.from(
    Array.from({ length }, (_, index) => {
      const at = index / rate;
      // The limit keeps the index inside the tune if rounding pushes the last sample over the
      // edge. An empty tune has no samples, so this never runs and only the header remains.
      const note = tune[Math.min(Math.floor(at / noteSeconds), tune.length - 1)]!;
      // Starts anew with each note and falls to about a tenth by its end, which lets two equal
      // notes in a row be heard apart.
      const fade = Math.exp(-14 * (at % noteSeconds));
      // Samples of 8 bits are unsigned, with silence at 128. A swing of at most 60 keeps them
      // between 68 and 188, within a byte.
      return Math.round(128 + 60 * fade * Math.sin(2 * Math.PI * note * at));
    }),
  );
  return Buffer.concat([header, samples]);
}
