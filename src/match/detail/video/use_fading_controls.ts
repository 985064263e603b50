import { useEffect, useState } from "react";

const shownMs = 3_000;

/** Controls over a picture: they fade by themselves, and a tap on the picture brings them back or sends them away. */
export function useFadingControls(): { areShown: boolean; toggle: () => void } {
  const [areShown, setShown] = useState(true);
  useEffect(() => {
    if (!areShown) return;
    const fading = setTimeout(() => setShown(false), shownMs);
    return () => clearTimeout(fading);
  }, [areShown]);
  return { areShown, toggle: () => setShown(!areShown) };
}
