const page = (code: number, name: string, carriesId = false) => ({ code, name, carriesId });

/** The pages and entry points that a purchase can come from. Orders carry their names, and the ids of some. */
export const PageType = {
  home: page(1, "首页"),
  match: page(2, "比赛"),
  message: page(3, "消息"),
  mine: page(4, "我的"),
  launch: page(5, "启动广告"),
  alert: page(6, "弹窗"),
  push: page(7, "推送"),
  banner: page(8, "轮播图"),
  copy: page(9, "口令"),
  order: page(10, "我的订单"),
  free: page(11, "免费方案专家"),
  homeList: page(12, "首页列表"),
  anchorPlan: page(13, "主播方案"),
  videoCart: page(14, "短视频购物车"),
  matchPlan: page(15, "比赛方案"),
  expertHome: page(16, "专家主页", true),
  expertHomeMarketing: page(17, "专家主页营销位"),
  planDetail: page(18, "方案详情", true),
  liveRoom: page(19, "直播间", true),
  appService: page(20, "客服", true),
  newsDetail: page(22, "资讯详情"),
  custom: page(99, "自定义"),
};
export type PageType = (typeof PageType)[keyof typeof PageType];
