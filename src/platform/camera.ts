import { type Disposable, disposable } from "../kit/disposable.ts";

/** Shows in `video` what the camera at the back sees, until the answer is disposed. */
export async function showCamera(video: HTMLVideoElement): Promise<Disposable> {
  const stream = await navigator.mediaDevices.getUserMedia({
    video: { facingMode: "environment", width: { ideal: 1_280 }, height: { ideal: 720 } },
  });
  video.srcObject = stream;
  await video.play().catch(() => {}); // it has gone meanwhile
  return disposable(() => {
    for (const track of stream.getTracks()) track.stop();
    video.srcObject = null;
  });
}
