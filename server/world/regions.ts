/**
 * Holds lists of family and given names and picks the set that fits a league. `namesIn` looks for
 * the exact name of the league in `namesByLeague` first and falls back to the set of its region.
 * The order matters while the module loads: `words` is needed by `regions`, and `regions.europe`
 * by `inEurope`. A list is one string cut at single spaces, so a doubled space would add an empty
 * name. `kickOffs` shares only the region keys and gives each region a window of hours, where 28
 * is four in the morning of the next day.
 */
const words = (text: string) => text.split(" ");

/** Where a league plays, with what its players are called. */
export const regions = {
  china: {
    familyFirst: true,
    families: words(
      "王 李 张 刘 陈 杨 赵 黄 周 吴 徐 孙 马 朱 胡 郭 何 高 林 罗 郑 梁 谢 宋 唐 许 韩 冯 邓 曹",
    ),
    givenNames: words(
      "子涵 明哲 浩然 宇航 俊杰 立新 天宇 文博 凯 磊磊 嘉诚 伟 晓东 建国 靖宇 峰 志强 远 晨 飞 一鸣 思源 泽楷 鹏程 振宇 海涛",
    ),
  },
  asia: {
    familyFirst: true,
    families: words(
      "田中 佐藤 铃木 高桥 渡边 伊藤 山本 中村 小林 加藤 吉田 山田 松本 井上 木村 清水 斋藤 石川 前田 冈田 长谷川 藤田 后藤 近藤 村上 远藤",
    ),
    givenNames: words(
      "翔太 健 大辅 悠斗 凉 海 陆 莲 树 隼人 拓也 直树 航平 和也 诚 大地 优 龙之介 圭佑 真司",
    ),
  },
  oceania: {
    familyFirst: false,
    families: words(
      "威尔逊 泰勒 哈里斯 汤普森 米切尔 库珀 布鲁克斯 坎贝尔 埃利奥特 弗雷泽 格兰特 休斯 杰克逊 凯利 劳森 马修斯 麦肯齐 奥康纳 帕特森 罗伯茨 斯图尔特 特纳 沃森 巴克利 道森 霍金斯",
    ),
    givenNames: words("杰克 利亚姆 诺亚 奥利弗 威廉 托马斯 卢克 里奇 马特 本 亚当 内森"),
  },
  westAsia: {
    familyFirst: false,
    families: words(
      "哈立德 萨利姆 奥马尔 优素福 法赫德 纳赛尔 阿卜杜拉 塔里克 哈桑 贾比尔 穆萨 拉希德 萨米尔 瓦利德 齐亚德 巴德尔 图尔基 苏尔坦 马吉德 法里斯 哈马德 萨阿德 卡里姆 伊萨 贾迈勒 阿齐兹 哈米德 马哈迪 萨利赫 扎伊德 苏莱曼 马尔万 法拉杰 达乌德 哈尔比 多萨里",
    ),
    givenNames: words("穆罕默德 阿里 艾哈迈德 萨勒姆 易卜拉欣 费萨尔 阿德尔 马哈茂德 侯赛因 纳伊夫"),
  },
  europe: {
    familyFirst: false,
    families: words(
      "范德贝克 德弗里斯 扬森 范戴克斯 德容格 维瑟 博斯 科克 史密茨 德格鲁特 安德森 尼尔森 埃里克森 约翰松 林德斯特伦 贝里 奥尔森 汉森 拉尔森 霍尔姆 科瓦奇 佩特科维奇 马尔科维奇 伊利奇 波波夫 佐兰 诺瓦克 科瓦尔斯基 维希涅夫斯基 霍拉克 斯沃博达 纳吉 萨博 伊万诺夫 迪亚洛 特拉奥雷 库利巴利 凯塔 门萨 奥孔科 恩迪亚耶 西塞 耶尔马兹 德米尔 卡亚 艾登 帕帕斯 尼古拉迪斯 波佩斯库 约内斯库 贝里沙 霍查 库珀曼 林德 桑德伯格 维克 哈夫纳 祖贝尔 哈拉尔森 比约克",
    ),
    givenNames: words(
      "卢卡 马可 托马斯 尼古拉 马丁 奥斯卡 丹尼尔 扬 维克托 亚历山大 马蒂亚斯 西蒙 埃米尔 伊万 斯特凡 菲利普",
    ),
  },
  america: {
    familyFirst: false,
    families: words(
      "桑托斯 奥利维拉 罗德里格斯 冈萨雷斯 佩雷斯 桑切斯 拉米雷斯 托雷斯 弗洛雷斯 里维拉 莫拉莱斯 埃雷拉 门多萨 卡斯特罗 赫尔南德斯 苏亚雷斯 罗哈斯 阿尔瓦雷斯 古铁雷斯 卡布雷拉 奥尔特加 萨拉萨尔 维加 阿科斯塔 梅迪纳 纳瓦罗 巴雷托 蒙特罗 坎波斯 利马 索萨 费雷拉 巴博萨 里贝罗 平托 罗恰",
    ),
    givenNames: words(
      "迭戈 加布里埃尔 马特乌斯 何塞 胡安 布鲁诺 拉斐尔 卢卡斯 马蒂亚斯 塞巴斯蒂安 尼古拉斯 费利佩 安德烈斯 巴勃罗",
    ),
  },
};

/**
 * The entries of `regions` fit this shape without being declared as such, which lets `namesIn`
 * return either kind. They have no `abroad`, so the nesting ends after one step: `british.abroad`
 * is `regions.europe`, and that leads no further.
 */
export interface Names {
  /**
   * True for the Chinese, Japanese and Korean sets, false for the others.
   */
  familyFirst: boolean;
  /**
   * Sets overlap: 桑托斯 stands in the Spanish, the Portuguese and the American region's list. A
   * family name therefore doesn't tell which set it came from.
   */
  families: string[];
  givenNames: string[];
  /** What those are called who have come from abroad. */
  abroad?: Names;
}

/** Where every third player has come from elsewhere in Europe. */
const inEurope = (families: string, givenNames: string): Names => ({
  familyFirst: false,
  families: words(families),
  givenNames: words(givenNames),
  abroad: regions.europe,
});

/**
 * Serves the English and the Scottish leagues. With the region "europe", 苏超 gets this set because
 * its name is in the table, while a league without an entry there gets `regions.europe`.
 */
const british = inEurope(
  "史密斯 布朗 约翰逊 泰勒 威尔逊 沃克 赖特 罗宾逊 汤普森 怀特 休斯 爱德华兹 格林 霍尔 伍德 哈里斯 刘易斯 马丁 杰克逊 克拉克 特纳 希尔 库珀 莫里斯 沃德 摩尔 贝克 哈里森 摩根 帕特尔 艾伦 斯科特 菲利普斯 沃森 戴维斯 帕克 贝内特 格里菲斯 坎贝尔 米切尔 凯利 辛普森 福斯特 巴特勒 罗素 巴恩斯 弗莱彻 麦凯 斯图尔特 雷诺兹",
  "哈里 杰克 乔治 詹姆斯 奥利弗 查理 托马斯 威廉 卢克 本 亚当 内森 瑞安 康纳 乔 山姆 利亚姆 基兰 丹尼 马修 路易斯",
);
/**
 * The table goes by league and not by sport, so football and basketball share a set: 西甲, 西乙 and
 * 西篮甲 all lead here.
 */
const spanish = inEurope(
  "加西亚 马丁内斯 洛佩斯 费尔南德斯 桑切斯 戈麦斯 鲁伊斯 迪亚斯 莫雷诺 穆尼奥斯 阿隆索 古铁雷斯 纳瓦罗 多明格斯 巴斯克斯 拉莫斯 希尔 塞拉诺 布兰科 莫利纳 莫拉莱斯 苏亚雷斯 奥尔特加 德尔加多 卡斯特罗 奥尔蒂斯 卢比奥 马林 桑斯 伊格莱西亚斯 梅迪纳 加里多 科尔特斯 卡斯蒂略 桑托斯 洛萨诺 格雷罗 卡诺 普列托 门德斯 克鲁斯 卡尔沃 加列戈 埃雷拉 马尔克斯",
  "巴勃罗 阿尔瓦罗 塞尔吉奥 哈维尔 伊克尔 阿德里安 马里奥 乌戈 丹尼 伊万 鲁本 迭戈 卡洛斯 米格尔 佩德罗 阿莱士 劳尔 维克托",
);
const portuguese = inEurope(
  "席尔瓦 科斯塔 桑托斯 费雷拉 佩雷拉 奥利维拉 罗德里格斯 马丁斯 苏萨 费尔南德斯 贡萨尔维斯 戈梅斯 洛佩斯 马尔克斯 阿尔维斯 阿尔梅达 里贝罗 平托 卡瓦略 特谢拉 莫雷拉 科雷亚 门德斯 努内斯 索亚雷斯 维埃拉 蒙泰罗 卡多索 罗沙 内维斯",
  "迪奥戈 若昂 鲁本 贡萨洛 安德烈 蒂亚戈 努诺 里卡多 佩德罗 布鲁诺 路易斯 马努埃尔",
);
const italian = inEurope(
  "罗西 比安奇 莫雷蒂 费拉里 埃斯波西托 罗马诺 科隆博 里奇 马里诺 格雷科 布鲁诺 加洛 孔蒂 德卢卡 科斯塔 乔丹诺 曼奇尼 里佐 隆巴尔迪 巴尔比耶里 丰塔纳 桑托罗 马里亚尼 里纳尔迪 卡鲁索 费拉拉 加利 马尔蒂尼尼 莱奥内 隆戈 真蒂莱 马丁内利 维塔莱 隆巴多 塞拉 科波拉 德桑蒂斯 德安杰利斯 马尔凯蒂 帕里西 维拉 孔特 费雷蒂 佩莱格里 巴西莱",
  "马可 卢卡 洛伦佐 安德烈亚 马泰奥 亚历山德罗 费德里科 达维德 西莫内 尼科洛 乔瓦尼 里卡多 托马索 斯特凡诺 保罗 雅各布 菲利波 恩里科",
);
const german = inEurope(
  "穆勒 施密特 施耐德 菲舍尔 韦伯 迈尔 瓦格纳 贝克尔 舒尔茨 霍夫曼 舍费尔 科赫 鲍尔 里希特 克莱因 沃尔夫 施罗德 诺伊曼 施瓦茨 齐默尔曼 布劳恩 克吕格尔 霍夫纳 哈特曼 朗格 施密茨 克劳泽 迈尔霍夫 莱曼 科勒 赫尔曼 柯尼希 瓦尔特 凯泽 福克斯 彼得斯 朔尔茨 魏斯 容格 哈恩 舒伯特 福格尔 弗里德里希 温特",
  "卢卡斯 约纳斯 蒂姆 莱昂 马克西米利安 菲利克斯 尼克拉斯 保罗 托比亚斯 扬 本尼迪克特 法比安 马文 丹尼斯 尼科 塞巴斯蒂安 弗洛里安 罗宾",
);
/**
 * Also used for 比甲, so a change here reaches beyond the French leagues.
 */
const french = inEurope(
  "杜邦 勒鲁瓦 贝尔纳 马丹 托马 珀蒂 罗贝尔 里夏尔 迪朗 杜布瓦 莫罗 洛朗 西蒙 米歇尔 勒菲弗 鲁塞尔 戴维 贝特朗 莫雷尔 富尼耶 吉拉尔 博内 朗贝尔 丰泰纳 鲁索 樊尚 马蒂厄 福尔 安德烈 梅西耶 布朗 盖兰 布瓦耶 加尼耶 舍瓦利耶 弗朗索瓦 勒格朗 戈捷 加西亚 佩兰 罗班 克莱芒 莫兰 尼古拉 亨利耶",
  "雨果 卢卡 托马 马蒂斯 安托万 朱利安 巴蒂斯特 尼古拉 皮埃尔 马克西姆 罗曼 瓦朗坦 保罗 阿德里安 科朗坦 洛里斯 热雷米 亚尼斯",
);

/**
 * Written out instead of built with `inEurope`, which would add `regions.europe` as `abroad`. This
 * set has no names for players from elsewhere.
 */
const american: Names = {
  familyFirst: false,
  families: words(
    "戴维斯 米勒 威廉姆斯 琼斯 杰克逊 沃克 罗宾逊 格林 卡特 爱德华兹 贝克 科尔曼 富兰克林 约翰逊 布朗 威尔逊 安德森 托马斯 泰勒 摩尔 马丁 汤普森 怀特 哈里斯 克拉克 刘易斯 杨 霍尔 艾伦 赖特 希尔 亚当斯 尼尔森 米切尔 罗伯茨 坎贝尔 菲利普斯 埃文斯 特纳 帕克 柯林斯 斯图尔特 莫里斯 墨菲 库克 罗杰斯 摩根 库珀 里德 贝利 贝尔 沃德 理查德森 布鲁克斯 沃森 桑德斯 普赖斯 巴恩斯 罗斯 亨德森 詹金斯 佩里 鲍威尔 帕特森 休斯 华盛顿 巴特勒 西蒙斯 福斯特",
  ),
  givenNames: words(
    "马库斯 贾马尔 泰森 凯文 安东尼 德里克 克里斯 达里厄斯 特雷 乔丹 布兰登 贾伦 泰勒 德文 马利克 埃里克 杰伦 凯莱布 艾萨克 贾斯汀",
  ),
};

/**
 * Without their entries in the table, Korean leagues in the region "asia" would get Japanese
 * names.
 */
const korean: Names = {
  familyFirst: true,
  families: words("金 李 朴 崔 郑 姜 赵 尹 张 林 韩 吴 徐 申 权 黄 安 宋 柳 洪 全 高 文 孙 裴 白"),
  givenNames: words(
    "珉秀 在赫 成勋 智勋 俊浩 泰贤 东炫 承佑 贤俊 载元 宇镇 相民 永宰 敏圭 道允 时友 正焕 秀彬",
  ),
};

/**
 * Here the family name doesn't come first, unlike in `regions.asia`. Falling back to that region
 * would change the order as well as the names.
 */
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

/**
 * The given names have to follow the spread, or those of `regions.china` would replace them again.
 * The family names are the same array as there, so changing it in place would alter both sets.
 */
const womenInChina: Names = {
  ...regions.china,
  givenNames: words("思雨 欣怡 梦瑶 佳琪 婷婷 雪 丽娜 晓彤 雨萌 静 诗涵 慧敏 子琪 璐 梓萱 盼盼"),
};

/** Where players are called otherwise than in the rest of the region. */
const namesByLeague: Record<string, Names> = {
  英超: british,
  英冠: british,
  英甲: british,
  英乙: british,
  苏超: british,
  苏冠: british,
  西甲: spanish,
  西乙: spanish,
  西篮甲: spanish,
  葡超: portuguese,
  葡甲: portuguese,
  意甲: italian,
  意乙: italian,
  意篮甲: italian,
  德甲: german,
  德乙: german,
  德篮甲: german,
  法甲: french,
  法乙: french,
  法篮甲: french,
  比甲: french,
  NBA: american,
  美职业: american,
  美乙: american,
  韩K联: korean,
  韩K2联: korean,
  韩K3联: korean,
  韩篮甲: korean,
  泰超: thai,
  泰甲: thai,
  泰乙: thai,
  泰篮联: thai,
  印尼超: indonesian,
  印尼甲: indonesian,
  印尼篮联: indonesian,
  菲篮联: regions.america,
  WCBA: womenInChina,
};

/** What the players and coaches of a league are called. */
export const namesIn = ({ name, region }: { name: string; region: Region }): Names =>
  namesByLeague[name] ?? regions[region];

/**
 * Follows from the keys of `regions`, so a new region is accepted here at once. Nothing forces it
 * into `kickOffs`, though, where it has to be added by hand.
 */
export type Region = keyof typeof regions;

/**
 * Between which hours of the day they begin to play, seen from China, so that something is in play at any time: region after
 * region, and the big leagues where most people watch.
 */
export const kickOffs: { regions: Region[]; from: number; to: number; bigFirst: boolean }[] = [
  { regions: ["america"], from: 4.75, to: 11, bigFirst: false },
  { regions: ["oceania", "asia", "china"], from: 12, to: 19.75, bigFirst: false },
  { regions: ["westAsia", "europe"], from: 20, to: 28, bigFirst: true },
];
