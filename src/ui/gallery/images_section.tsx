/*
 * Shows the image views, the video view and the watermark. The avatar and the two logo views get
 * the same three sources: a picture, none, and a path that fails to load, so their substitutes can
 * be compared side by side.
 */
import { AppImage } from "../images/app_image.tsx";
import {
  ExpertAvatarImage,
  InlineIconImage,
  LeagueLogoImage,
  TeamLogoImage,
} from "../images/logo_images.tsx";
import { NewsVideoView } from "../video/news_video_view.tsx";
import { UserWatermark } from "../watermark.tsx";
import styles from "./gallery.module.css";
import { PageSample, Sample } from "./sample.tsx";
import { crest } from "./sample_data.ts";

/**
 * The source is also the key, so the sources in a row must differ. AppImage gets only the failing
 * path, with a fixed height that has to hold without a picture. The video view is passed as a page
 * to PageSample instead of being placed in a frame here.
 */
export const ImagesSection = () => (
  <>
    <Sample name="ExpertAvatarImage" note="有图片, 没有图片, 加载失败">
      <div className={styles.row}>
        {[crest, "", "/missing.png"].map((src) => (
          <ExpertAvatarImage key={src} src={src} diameter={56} />
        ))}
      </div>
    </Sample>
    <Sample name="LeagueLogoImage">
      <div className={styles.row}>
        {[crest, "", "/missing.png"].map((src) => (
          <LeagueLogoImage key={src} src={src} diameter={32} />
        ))}
      </div>
    </Sample>
    <Sample name="TeamLogoImage">
      <div className={styles.row}>
        {[crest, "", "/missing.png"].map((src) => (
          <TeamLogoImage key={src} src={src} />
        ))}
      </div>
    </Sample>
    <Sample name="InlineIconImage">
      <div className={styles.row}>
        <InlineIconImage source="assets/images/common/home_search.png" />
      </div>
    </Sample>
    <Sample name="AppImage" note="任何图片, 尺寸固定">
      <AppImage src="/missing.png" width="100%" height={90} radius={8} />
    </Sample>
    <PageSample
      name="NewsVideoView"
      note="跳转, 全屏, 重试"
      page={<NewsVideoView address="/demo/videos/football.mp4" />}
    />
    <Sample name="UserWatermark" height={120}>
      <p style={{ padding: "0 12px" }}>付费内容上的用户标记，登录后可见。</p>
      <UserWatermark />
    </Sample>
  </>
);
