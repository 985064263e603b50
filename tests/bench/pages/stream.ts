import Hls from "hls.js/light";

/** How long it takes from here to the first picture of a stream, with nothing else on the page. */
window.playStream = (address) =>
  new Promise((resolve) => {
    const start = performance.now();
    const video = document.body.appendChild(document.createElement("video"));
    video.requestVideoFrameCallback(() => resolve(performance.now() - start));
    const hls = new Hls();
    hls.loadSource(address);
    hls.attachMedia(video);
    void video.play();
  });
