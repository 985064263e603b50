/** The phone's own bar at the top of the screen. */
export const StatusBar = {
  /** In points. */
  height(): number {
    const probe = document.createElement("div");
    probe.style.cssText = "position: fixed; height: env(safe-area-inset-top, 0px)";
    document.body.append(probe);
    const { height } = probe.getBoundingClientRect();
    probe.remove();
    return height;
  },

  /** A browser chooses icons that can be seen on the colour that the app names. */
  setIcons(brightness: "light" | "dark"): void {
    const colour = document.querySelector<HTMLMetaElement>('meta[name="theme-color"]');
    if (colour) colour.content = brightness === "light" ? "#222222" : "#ffffff";
  },
};
