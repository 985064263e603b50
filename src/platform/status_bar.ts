let darkPages = 0;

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

  /**
   * Until what it gives back is called: one page may ask for it before another has let go. A browser chooses icons that
   * can be seen on the colour that the app names.
   */
  lightenIcons(): () => void {
    const name = (change: number) => {
      darkPages += change;
      const colour = document.querySelector<HTMLMetaElement>('meta[name="theme-color"]');
      if (colour) colour.content = darkPages > 0 ? "#222222" : "#ffffff";
    };
    name(1);
    return () => name(-1);
  },
};
