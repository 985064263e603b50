/*
 * Draws the scan page from the fields of its controller. A granted camera shows the video and the
 * frame, a refused or unavailable one shows a notice with a button, and a pending question shows
 * only the reason for asking. The album button stays in all three states, so a code can be read
 * without a camera. Mounting the video element is what opens the camera, and unmounting it gives
 * the camera back.
 */
import { useEffect, useRef } from "react";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { useController } from "../../kit/use_controller.tsx";
import { BackArrowButton } from "../../ui/bars/back_arrow_button.tsx";
import { Spinner } from "../../ui/controls/spinner.tsx";
import { assetUrl } from "../../ui/images/asset_url.ts";
import { QrScanController } from "./qr_scan_controller.ts";
import styles from "./qr_scan_page.module.css";
import type { ScanTips } from "./scan_flow.tsx";

/** Reads a code with the camera or from a picture of the album. */
export function QrScanPage({ tips }: { tips: ScanTips }) {
  const route = useRoute();
  // The controller gets this page's own route, so its close() ends the page and delivers the
  // result.
  const scan = useController(QrScanController, () => new QrScanController(route, tips.error));
  return (
    <div className={styles.page}>
      {scan.cameraGranted ? (
        <>
          <CameraPicture scan={scan} />
          <ScanFrame tips={tips} />
        </>
      ) : (
        !scan.permissionPending && <NoCamera scan={scan} />
      )}
      <header className={styles.bar}>
        <BackArrowButton />
        <h1>扫描二维码</h1>
      </header>
      {scan.permissionPending && (
        <p className={styles.reason} role="status">
          赛澜汇需要使用您的相机来扫描二维码
        </p>
      )}
      <button
        type="button"
        className={styles.album}
        disabled={scan.picking}
        onClick={() => scan.pickFromAlbum()}
      >
        {scan.picking ? (
          <span role="status" aria-label="加载中">
            <Spinner />
          </span>
        ) : (
          <>
            <span className={styles.album_icon} style={{ WebkitMask: albumIcon() }} />
            从相册选择图片
          </>
        )}
      </button>
    </div>
  );
}

/**
 * As a mask the picture gives only its shape, and the colour comes from the span's background.
 * Being a function, it asks for the asset's address when the button is drawn, not when the module
 * loads.
 */
const albumIcon = () =>
  `url("${assetUrl("assets/images/chat/chat_input_photo.png")}") center / contain no-repeat`;

function CameraPicture({ scan }: { scan: QrScanController }) {
  const video = useRef<HTMLVideoElement>(null);
  // attachVideo() returns its own cleanup, which React runs on unmount. React fills the ref before
  // it runs effects, so the element is there.
  useEffect(() => scan.attachVideo(video.current!), [scan]);
  return <video ref={video} className={styles.picture} muted playsInline />;
}

/** Darkens all but the window in which the code belongs, whose corners are marked. */
const ScanFrame = ({ tips }: { tips: ScanTips }) => (
  <div className={styles.window}>
    <p className={styles.above}>{tips.top}</p>
    <svg viewBox="0 0 300 300" aria-hidden="true">
      <path d="M22 0H12Q0 0 0 12v10M278 0h10q12 0 12 12v10M22 300H12Q0 300 0 288v-10M278 300h10q12 0 12-12v-10" />
    </svg>
    <p className={styles.below}>{tips.bottom}</p>
  </div>
);

/**
 * One notice serves both causes, and both buttons ask for the permission again. When it is
 * granted, the page mounts a new video element, which also makes a new attempt at opening a camera
 * that was in use.
 */
const NoCamera = ({ scan }: { scan: QrScanController }) => (
  <div className={styles.no_camera}>
    <img src={assetUrl("assets/images/common/no_camera.png")} alt="" width={56} height={56} />
    {scan.isCameraUnavailable ? "相机无法使用，可能正被其他应用占用" : "相机权限未开启"}
    <button type="button" onClick={() => scan.requestCameraPermission()}>
      {scan.isCameraUnavailable ? "重试" : "开启相机"}
    </button>
  </div>
);
