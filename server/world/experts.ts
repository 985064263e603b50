export interface Expert {
  id: string;
  name: string;
  /** 1 writes about football, 2 about basketball. */
  sport: 1 | 2;
}

const names = `老陈看球 绿茵参谋 临门一脚 球探小北 篮下风云 三分雨 禁区之狐 数据老周 赛前一刻 红牌警告 南看台 夜猫读盘
转换进攻 补时绝杀 球馆老李 盘口笔记 挡拆大师 角旗区 中圈弧顶 板凳席 快攻先生 冷门猎手 越位线上 底角三分 英伦雨夜 蓝领中锋`;
const basketball = new Set("篮下风云 三分雨 球馆老李 挡拆大师 板凳席 快攻先生 底角三分 蓝领中锋".split(" "));

export const experts: Expert[] = names
  .split(/\s+/)
  .map((name, index) => ({ id: String(1001 + index), name, sport: basketball.has(name) ? 2 : 1 }));
