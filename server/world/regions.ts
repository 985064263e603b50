const words = (text: string) => text.split(" ");

/** Where a league plays: its kick-off hours, seen from China, and what its players are called. */
export const regions = {
  china: {
    hours: words("14:30 15:30 16:00 17:00 18:00 19:00 19:35 20:00"),
    familyFirst: true,
    families: words(
      "王 李 张 刘 陈 杨 赵 黄 周 吴 徐 孙 马 朱 胡 郭 何 高 林 罗 郑 梁 谢 宋 唐 许 韩 冯 邓 曹",
    ),
    givenNames: words(
      "子涵 明哲 浩然 宇航 俊杰 立新 天宇 文博 凯 磊磊 嘉诚 伟 晓东 建国 靖宇 峰 志强 远 晨 飞 一鸣 思源 泽楷 鹏程 振宇 海涛",
    ),
  },
  asia: {
    hours: words("11:00 12:00 13:00 14:00 15:00 17:00 18:00 18:30"),
    familyFirst: true,
    families: words(
      "田中 佐藤 铃木 高桥 渡边 伊藤 山本 中村 小林 加藤 吉田 山田 松本 井上 木村 清水 斋藤 石川 前田 冈田 长谷川 藤田 后藤 近藤 村上 远藤",
    ),
    givenNames: words(
      "翔太 健 大辅 悠斗 凉 海 陆 莲 树 隼人 拓也 直树 航平 和也 诚 大地 优 龙之介 圭佑 真司",
    ),
  },
  oceania: {
    hours: words("11:30 12:30 13:00 14:00 15:00 16:45"),
    familyFirst: false,
    families: words(
      "威尔逊 泰勒 哈里斯 汤普森 米切尔 库珀 布鲁克斯 坎贝尔 埃利奥特 弗雷泽 格兰特 休斯 杰克逊 凯利 劳森 马修斯 麦肯齐 奥康纳 帕特森 罗伯茨 斯图尔特 特纳 沃森 巴克利 道森 霍金斯",
    ),
    givenNames: words("杰克 利亚姆 诺亚 奥利弗 威廉 托马斯 卢克 里奇 马特 本 亚当 内森"),
  },
  westAsia: {
    hours: words("21:50 22:15 23:00 0:00 1:00 2:00"),
    familyFirst: false,
    families: words(
      "哈立德 萨利姆 奥马尔 优素福 法赫德 纳赛尔 阿卜杜拉 塔里克 哈桑 贾比尔 穆萨 拉希德 萨米尔 瓦利德 齐亚德 巴德尔 图尔基 苏尔坦 马吉德 法里斯 哈马德 萨阿德 卡里姆 伊萨 贾迈勒 阿齐兹",
    ),
    givenNames: words("穆罕默德 阿里 艾哈迈德 萨勒姆 易卜拉欣 费萨尔 阿德尔 马哈茂德 侯赛因 纳伊夫"),
  },
  europe: {
    hours: words("19:30 20:00 21:00 21:30 22:00 23:00 23:30 0:30 1:00 2:00 2:45 3:00 4:00"),
    familyFirst: false,
    families: words(
      "穆勒 施密特 马丁内斯 加西亚 费尔南德斯 罗西 比安奇 杜邦 勒鲁瓦 范德贝克 德弗里斯 席尔瓦 科斯塔 约翰逊 史密斯 布朗 安德森 尼尔森 科瓦奇 诺瓦克 波波夫 埃里克森 韦伯 莫雷蒂 拉姆齐 扬森 佩特科维奇 洛佩斯 贝尔纳 霍夫曼",
    ),
    givenNames: words(
      "卢卡 马可 托马斯 保罗 安德烈 尼古拉 雨果 马丁 奥斯卡 丹尼尔 迪奥戈 菲利普 扬 维克托 亚历山大",
    ),
  },
  america: {
    hours: words("4:30 5:30 6:00 7:00 7:30 8:30 9:00 10:00 10:30 11:00"),
    familyFirst: false,
    families: words(
      "桑托斯 奥利维拉 罗德里格斯 冈萨雷斯 佩雷斯 桑切斯 拉米雷斯 托雷斯 弗洛雷斯 里维拉 戴维斯 米勒 威廉姆斯 琼斯 杰克逊 沃克 罗宾逊 格林 卡特 爱德华兹 莫拉莱斯 埃雷拉 门多萨 卡斯特罗 贝克 科尔曼 富兰克林 赫尔南德斯",
    ),
    givenNames: words(
      "迭戈 加布里埃尔 马特乌斯 何塞 胡安 布鲁诺 马库斯 贾马尔 泰森 凯文 安东尼 德里克 克里斯 拉斐尔",
    ),
  },
};

interface Names {
  familyFirst: boolean;
  families: string[];
  givenNames: string[];
}

const korean: Names = {
  familyFirst: true,
  families: words("金 李 朴 崔 郑 姜 赵 尹 张 林 韩 吴 徐 申 权 黄 安 宋 柳 洪 全 高 文 孙 裴 白"),
  givenNames: words(
    "珉秀 在赫 成勋 智勋 俊浩 泰贤 东炫 承佑 贤俊 载元 宇镇 相民 永宰 敏圭 道允 时友 正焕 秀彬",
  ),
};

const thai: Names = {
  familyFirst: false,
  families: words(
    "乍伦蓬 汶塔维 西里蓬 素旺纳 帕塔纳 猜亚蓬 通猜 素帕猜 颂提 威拉蓬 阿努蓬 巴通 那隆 塔纳蓬 披塔 甘拉亚 沙拉育 班查 叻达纳 乌泰 维猜 素吉 蓬沙功 那塔蓬 查隆 巴颂",
  ),
  givenNames: words("颂猜 差猜 提拉 阿提 他威 素拉 皮拉 卡温 那帕 吉拉 蓬拉 威猜"),
};

const indonesian: Names = {
  familyFirst: false,
  families: words(
    "苏西洛 维博沃 哈迪 普拉塔马 萨普特拉 努格罗霍 塞蒂亚万 古纳万 库尼亚万 希达亚特 拉马丹 维查亚 桑托索 苏里亚 哈尔托诺 普特拉 法尔汉 马哈拉贾 伊尔凡 哈基姆 苏拉赫曼 阿迪 瓦哈尤 里兹基 费布里 亚努阿尔",
  ),
  givenNames: words("阿古斯 布迪 德维 里基 安迪 法赫里 伊曼 巴尤 多尼 埃科 瑟普 亨德拉"),
};

const womenInChina: Names = {
  ...regions.china,
  givenNames: words("思雨 欣怡 梦瑶 佳琪 婷婷 雪 丽娜 晓彤 雨萌 静 诗涵 慧敏 子琪 璐 梓萱 盼盼"),
};

/** Where players are called otherwise than in the rest of the region. */
const namesByLeague: Record<string, Names> = {
  韩K联: korean,
  韩篮甲: korean,
  泰超: thai,
  印尼超: indonesian,
  菲篮联: regions.america,
  WCBA: womenInChina,
};

/** What the players and coaches of a league are called. */
export const namesIn = ({ name, region }: { name: string; region: Region }): Names =>
  namesByLeague[name] ?? regions[region];

export type Region = keyof typeof regions;
