import type { Backend } from "../backend.ts";

const json = JSON.stringify;

export function homeEndpoints(backend: Backend) {
  backend.configure(() => ({
    homePageConfigV2: [
      { button: "page_config", content: json({ defaultChannelId: "live" }) },
      { button: "channel", title: "直播", content: json({ channelId: "live", rid: "homepage_live" }) },
      {
        button: "channel",
        title: "资讯",
        content: json({ channelId: "news", rid: "homepage_news", classId: 1 }),
      },
    ],
    discoverPageConfig: [
      { button: "channel", title: "视频", content: json({ rid: "homepage_video", sportsId: 0 }) },
      { button: "channel", title: "足球", content: json({ rid: "homepage_foot", sportsId: 1, select: 1 }) },
      { button: "channel", title: "篮球", content: json({ rid: "homepage_bas", sportsId: 2 }) },
      { button: "channel", title: "模型", content: json({ rid: "homepage_model", sportsId: 4 }) },
    ],
  }));
}
