export interface Expert {
  id: string;
  name: string;
}

const names =
  "老陈看球 绿茵参谋 临门一脚 球探小北 篮下风云 三分雨 禁区之狐 数据老周 赛前一刻 红牌警告 南看台 夜猫读盘";

export const experts: Expert[] = names.split(" ").map((name, index) => ({ id: String(1001 + index), name }));
