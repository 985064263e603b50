/*
 * Runs the scan page: it asks for the camera, looks at the video four times a second and closes
 * the route with the first supported code's text. Camera frames and album pictures both end in
 * take(), whose handled flag lets a single result through. The public fields are what the view
 * draws, so notify() follows their changes. Closing with a text hands it to whoever pushed the
 * page; closing without one means that nothing was recognised.
 */
import { Controller } from "../../kit/controller.ts";
import type { Disposable } from "../../kit/disposable.ts";
import { tellMissingFiles } from "../../kit/late_files.ts";
import type { StackRoute } from "../../kit/page_stack.ts";
import { AppState } from "../../platform/app_state.ts";
import { MissingWorker } from "../../platform/ask_worker.ts";
import { showCamera } from "../../platform/camera.ts";
import { readCodes } from "../../platform/code_reader.ts";
import { isOfDevice, PermissionHelper } from "../../platform/permissions.ts";
import { Photos } from "../../platform/photos.ts";
import { askUser } from "../../ui/dialogs/ask_user.ts";
import { ensurePermission, openAppSettings } from "../../ui/dialogs/ensure_permission.tsx";
import { isScanTextSupported } from "./scan_parser.ts";
import { showUnrecognisedCode } from "./unrecognised_code_dialog.tsx";

const lookMs = 250;
const tellMissingReader = tellMissingFiles();

/** The page answers the text of the first code that it sees. */
export class QrScanController extends Controller {
  cameraGranted = false;
  /** There is none, or another app has it. */
  isCameraUnavailable = false;
  /** The phone is asking the user for the camera. */
  permissionPending = true;
  /** A picture of the album is being chosen or read. */
  picking = false;

  private handled = false;
  private video: HTMLVideoElement | null = null;
  private readonly looks = this.single();

  constructor(
    private readonly route: StackRoute,
    private readonly errorText: string,
  ) {
    super();
  }

  override onInit(): void {
    this.own(AppState.changes.on((state) => state === "resumed" && this.recheckCamera()));
    // The ticks start before the permission is settled, which does no harm: look() returns at once
    // until a video is attached and has a size.
    this.every(lookMs, () => this.look());
    void this.requestCameraPermission();
  }

  async requestCameraPermission(): Promise<void> {
    const isGranted = (await PermissionHelper.status("camera")) === "granted";
    const status = isGranted ? "granted" : await PermissionHelper.request("camera");
    // The phone's question can outlast the page, so a closed controller is left as it is.
    if (this.isClosed) return;
    // Set ahead of applyPermission(), whose notify() then shows the view both values together.
    this.isCameraUnavailable = status === "unavailable";
    this.applyPermission(status === "granted");
    if (status === "permanentlyDenied") await this.offerSettings();
  }

  /** For the view: where the camera's picture is shown. */
  attachVideo(video: HTMLVideoElement): () => void {
    this.video = video;
    let camera: Disposable | undefined;
    // The view can go before showCamera() has answered. The cleanup then has no camera to dispose
    // yet, so this flag makes a late one be disposed on arrival.
    let isGone = false;
    showCamera(video).then(
      (shown) => {
        camera = shown;
        if (isGone) shown.dispose();
      },
      (error) => {
        this.isCameraUnavailable = isOfDevice(error);
        this.applyPermission(false);
      },
    );
    return () => {
      isGone = true;
      this.video = null;
      camera?.dispose();
    };
  }

  async pickFromAlbum(): Promise<void> {
    if (this.picking) return;
    this.setPicking(true);
    try {
      const photo = (await ensurePermission("photos", "相册")) && (await Photos.pick());
      if (!photo) return;
      // A missing worker gives null and leads to the message about the reader. Other failures give
      // an empty list, which is truthy and so goes to take() as a picture without a code.
      const codes = await readCodes(photo).catch((error) => (error instanceof MissingWorker ? null : []));
      if (codes) await this.take(codes);
      else tellMissingReader();
    } finally {
      this.setPicking(false);
    }
  }

  private async look(): Promise<void> {
    await this.looks.run(async () => {
      // videoWidth is 0 until the stream has announced its size, so there is no frame to read
      // before that.
      if (!this.video?.videoWidth || this.handled || this.picking) return;
      const codes = await readCodes(this.video).catch(() => []);
      // A frame without a code is passed over in silence and the next tick tries again, whereas an
      // album picture without one gets the notice.
      if (codes[0]?.trim()) await this.take(codes);
    });
  }

  /** Takes the first code, once. */
  private async take([text = ""]: string[]): Promise<void> {
    if (this.handled || this.isClosed) return;
    // Set before the notice is awaited, since the ticks go on behind it and would otherwise take
    // the same code again.
    this.handled = true;
    if (text.trim() !== "" && isScanTextSupported(text)) return this.route.close(text);
    await showUnrecognisedCode(this.errorText);
    this.route.close();
  }

  private async recheckCamera(): Promise<void> {
    const isOn = (this.video?.srcObject as MediaStream | null)?.active; // an iPhone may still say that it has to ask
    const isGranted = isOn || (await PermissionHelper.status("camera")) === "granted";
    // Coming back without a change redraws nothing, except while the first question is still open:
    // then any answer ends the waiting.
    if (isGranted !== this.cameraGranted || this.permissionPending) this.applyPermission(isGranted);
  }

  private async offerSettings(): Promise<void> {
    const agrees = await askUser({
      title: "需要相机权限",
      content: "请在系统设置中开启相机权限后再进行扫码。",
      confirmText: "打开设置",
    });
    if (agrees) await openAppSettings("相机");
  }

  private applyPermission(isGranted: boolean): void {
    this.cameraGranted = isGranted;
    this.permissionPending = false;
    this.notify();
  }

  private setPicking(isPicking: boolean): void {
    this.picking = isPicking;
    this.notify();
  }
}
