/*
 * Two text tables, one for football and one for basketball, are read once when the module loads
 * and become League objects that hold their Team objects. A team points back to the league whose
 * line names it, while a cup may list the very same objects, drawn from leagues above it. Ids come
 * from the place of a line in its table and of a team in its line, so the order of the text
 * matters. Other code tells teams and leagues apart by identity, so they must not be copied.
 */
import type { Region } from "./regions.ts";

export interface League {
  id: number;
  name: string;
  color: string;
  region: Region;
  level1: boolean;
  hot: boolean;
  /** A cup match needs a winner, if need be by penalties. */
  cup: boolean;
  /**
   * In a cup these can be teams of other leagues, and then their `league` is not this one.
   */
  teams: Team[];
}

/** Everybody follows it: the lottery takes its matches, and experts write about them. */
export const isBig = ({ level1, hot }: League): boolean => level1 || hot;

export interface Team {
  id: number;
  name: string;
  /**
   * The place in the line of its own league, from 1. It stays the same when a cup takes the team
   * over.
   */
  rank: number;
  league: League;
}

// One line for each league: name, region, colour, standing, teams by rank. "英超×4" are the first four of a league above.
const footballTable = `
英超 europe #7A3E9D 一级,热门 利物浦 曼彻斯特 伦敦塔桥 伯明翰 纽卡斯尔 布莱顿 诺丁汉 利兹 布里斯托尔 南安普敦 莱斯特 诺维奇 谢菲尔德 朴茨茅斯 德比 约克 雷丁 桑德韦尔 埃克塞特 林肯
西甲 europe #C8452D 一级,热门 马德里 巴塞罗那 塞维利亚 瓦伦西亚 毕尔巴鄂 圣塞瓦斯蒂安 维戈 马拉加 格拉纳达 萨拉戈萨 帕尔马岛 巴利亚多利德 奥维耶多 赫塔费 阿尔梅里亚 莱加内斯
意甲 europe #1F6FB5 一级,热门 米兰 都灵 罗马 那不勒斯 佛罗伦萨 贝加莫 博洛尼亚 热那亚 维罗纳 乌迪内 卡利亚里 巴勒莫 帕尔马 威尼斯 巴里 比萨
德甲 europe #B3262E 一级,热门 慕尼黑 多特蒙德 莱比锡 勒沃库森 法兰克福 斯图加特 柏林 汉堡 不来梅 科隆 美因茨 弗赖堡 奥格斯堡 沃尔夫斯堡 波鸿 汉诺威
法甲 europe #2E8B57 一级,热门 巴黎 马赛 里昂 摩纳哥 里尔 尼斯 雷恩 朗斯 斯特拉斯堡 南特 图卢兹 蒙彼利埃 兰斯 波尔多 昂热 勒阿弗尔
中超 china #C62828 一级,热门 上海浦江 北京燕山 济南泉城 成都锦官 杭州西湖 武汉江汉 天津海河 深圳南山 长春净月 青岛崂山 大连星海 郑州嵩山 南通濠河 西安长乐 梅州客家 沧州狮城
日职联 asia #2F7D4F 一级 横滨 川崎 神户 广岛 鹿岛 浦和 名古屋 大阪 札幌 福冈 京都 新潟
韩K联 asia #35668F 一级 蔚山 全州 首尔 浦项 仁川 大邱 水原 济州 光州 江陵
葡超 europe #1B7F3B 一级 里斯本 波尔图 布拉加 吉马良斯 科英布拉 法鲁 阿威罗 塞图巴尔 丰沙尔 埃武拉
荷甲 europe #D2691E 一级 阿姆斯特丹 埃因霍温 鹿特丹 乌特勒支 阿尔克马尔 恩斯赫德 格罗宁根 海牙 奈梅亨 布雷达
英冠 europe #9C6B1E - 赫尔 斯旺西 卡迪夫 普雷斯顿 考文垂 斯托克 米德尔斯堡 布莱克本 普利茅斯 沃特福德 桑德兰 牛津
西乙 europe #A8643A - 希洪 拉科鲁尼亚 桑坦德 加的斯 特内里费 埃尔切 韦斯卡 布尔戈斯 卡塔赫纳 阿尔瓦塞特
德乙 europe #8B3A3A - 杜塞尔多夫 纽伦堡 凯泽斯劳滕 德累斯顿 卡尔斯鲁厄 比勒费尔德 基尔 马格德堡 帕德博恩 罗斯托克
苏超 europe #3F5F9F - 格拉斯哥 爱丁堡 阿伯丁 邓迪 珀斯 因弗内斯 基尔马诺克 马瑟韦尔
比甲 europe #A67C00 - 布鲁日 布鲁塞尔 安特卫普 根特 亨克 列日 梅赫伦 沙勒罗瓦
瑞超 europe #0F6CBD - 马尔默 斯德哥尔摩 哥德堡 北雪平 埃尔夫斯堡 乌普萨拉 卡尔马 赫尔辛堡
挪超 europe #B0413E - 博德 特隆赫姆 奥斯陆 卑尔根 莫尔德 斯塔万格 特罗姆瑟 利勒斯特罗姆
土超 europe #C0392B - 伊斯坦布尔 特拉布宗 安卡拉 伊兹密尔 安塔利亚 科尼亚 布尔萨 阿达纳
沙特联 westAsia #2E7D32 热门 利雅得 吉达 达曼 麦加 布赖代 艾卜哈 哈萨 塔伊夫
巴甲 america #2C7A2C 热门 圣保罗 里约热内卢 阿雷格里港 贝洛奥里藏特 桑托斯港 萨尔瓦多 福塔莱萨 库里蒂巴 累西腓 戈亚尼亚 坎皮纳斯 库亚巴
阿甲 america #3A87AD - 布宜诺斯艾利斯竞技 罗萨里奥 科尔多瓦 拉普拉塔 门多萨 圣菲 图库曼 萨尔塔 巴拉那 马德普拉塔
美职业 america #34495E - 西雅图 亚特兰大 奥兰多 波特兰 费城 哥伦布 纳什维尔 辛辛那提 圣何塞 奥斯汀
墨超 america #196F3D - 墨西哥城 瓜达拉哈拉 蒙特雷 普埃布拉 莱昂 托卢卡 蒂华纳 克雷塔罗
哥伦甲 america #B9770E - 波哥大 麦德林 卡利 巴兰基亚 马尼萨莱斯 佩雷拉 库库塔 伊瓦格
澳超 oceania #CA6F1E 一级 悉尼 墨尔本 布里斯班 珀斯港 阿德莱德 惠灵顿 纽卡斯尔港 奥克兰 麦克阿瑟 中央海岸
巴乙 america #4B8B3B - 纳塔尔 马瑙斯 贝伦 弗洛里亚诺波利斯 若昂佩索阿 马塞约 隆德里纳 里贝朗普雷图 乔因维利 庞塔格罗萨
智利甲 america #A93226 - 圣地亚哥 瓦尔帕莱索 康塞普西翁 安托法加斯塔 伊基克 兰卡瓜 塔尔卡 拉塞雷纳
新西联 oceania #4D5656 - 奥克兰港 惠灵顿湾 基督城 汉密尔顿 但尼丁 陶朗加 纳皮尔 尼尔森
泰超 asia #7D3C98 - 曼谷 清迈 武里南 春武里 呵叻 孔敬 素叻他尼 叻丕 南邦 乌隆
印尼超 asia #B03A2E - 雅加达 泗水 万隆 玛琅 三宝垄 棉兰 巴厘岛 望加锡 日惹 巴东
日职乙 asia #5D8A66 - 仙台 千叶 长崎 清水 冈山 山形 德岛 熊本
中甲 china #A04040 - 苏州 南京 石家庄 重庆 广州 佛山 无锡 延边 南宁 昆明
欧冠 europe #1A4E8A 一级,热门,杯赛 英超×8 西甲×8 意甲×8 德甲×8 法甲×8 葡超×6 荷甲×6 比甲×4 苏超×4 土超×4
亚冠精英 china #8A5A00 一级,杯赛 中超×4 日职联×4 韩K联×4 沙特联×4
100城杯 china #6C5B7B 杯赛 苏州 泉州 台州 烟台 洛阳 桂林 绵阳 遵义
`;

const basketballTable = `
NBA america #1D428A 一级,热门 波士顿灯塔 丹佛山鹰 密尔沃基麋鹿 洛杉矶海浪 纽约飞轮 旧金山雾桥 芝加哥疾风 迈阿密珊瑚 达拉斯旷野 费城钟声 菲尼克斯红岩 克利夫兰铁匠 休斯敦星舰 孟菲斯蓝调 底特律引擎 波特兰松林 亚特兰大红羽 奥兰多橘林 萨克拉门托淘金者 多伦多枫雪 圣安东尼奥牧场 盐湖城盐原 印第安纳赛道 俄克拉荷马旋风
CBA china #C62828 一级,热门 辽宁雪狼 广东骄龙 浙江潮汐 新疆天鹰 北京红墙 上海江豚 山东岱岳 深圳鹏程 山西铁骑 青岛海燕 四川竹熊 吉林雾凇 天津海河 福建榕树 江苏银杏 广州木棉
NBL china #7E5109 - 合肥 郑州 长沙 武汉 贵阳 南昌 西安 昆明
欧篮联 europe #E67E22 一级,热门 马德里 伊斯坦布尔 雅典 巴塞罗那 米兰 慕尼黑 贝尔格莱德 维尔纽斯 摩纳哥 柏林
WCBA china #AD4C7E 一级 内蒙古 四川 山西 新疆 东莞 合肥 厦门 石家庄
澳篮联 oceania #CA6F1E - 悉尼 珀斯 墨尔本 布里斯班 凯恩斯 伊拉瓦拉 塔斯马尼亚 奥克兰
日篮B1 asia #2F7D4F - 东京 琉球 千叶 宇都宫 川崎 岛根 名古屋 大阪 群马 广岛
韩篮甲 asia #35668F - 首尔 釜山 原州 昌原 安养 水原 大邱 蔚山
菲篮联 asia #8E6C1F - 马尼拉 奎松 宿务 达沃 帕西格 巴丹 八打雁 碧瑶
西篮甲 europe #C8452D - 瓦伦西亚 毕尔巴鄂 马拉加 特内里费 穆尔西亚 萨拉戈萨 曼雷萨 赫罗纳
意篮甲 europe #1F6FB5 - 博洛尼亚 威尼斯 萨萨里 特伦托 布雷西亚 那不勒斯 维罗纳 佩萨罗
法篮甲 europe #2E8B57 - 里昂 斯特拉斯堡 第戎 勒芒 南泰尔 布尔日 鲁昂 波城
土篮超 europe #C0392B - 安卡拉 伊兹密尔 布尔萨 加济安泰普 代尼兹利 萨姆松 梅尔辛 特拉布宗
巴篮联 america #2C7A2C - 圣保罗 里约热内卢 巴西利亚 弗兰卡 包鲁 福塔莱萨 库里蒂巴 米纳斯
墨篮联 america #196F3D - 墨西哥城 蒙特雷 瓦哈卡 普埃布拉 蒂华纳 阿瓜斯卡连特斯 托卢卡 梅里达
洲际杯 oceania #6C5B7B 杯赛 乌兰巴托 里加 贝尔格莱德 维也纳 新加坡 多哈 布拉格 卢布尔雅那
阿篮联 america #4A5568 - 布宜诺斯艾利斯 科尔多瓦 科连特斯 马德普拉塔 圣洛伦索 拉普拉塔 圣胡安 巴伊亚布兰卡 圣菲 雷西斯滕西亚 内乌肯 图库曼 萨尔塔 罗萨里奥 门多萨 乌斯怀亚
`;

/**
 * This call stands above the definition of `readLeagues` and works because function declarations
 * are hoisted; a const arrow function there would throw.
 */
export const footballLeagues = readLeagues(footballTable, 1);
/**
 * Football has 35 leagues, so a start at 101 keeps the ids of the two sports apart: football teams
 * end at 3508, basketball teams begin at 10101.
 */
export const basketballLeagues = readLeagues(basketballTable, 101);

/** Each team once, though some also play in a cup. */
export const teamsOf = (leagues: League[]): Team[] => [...new Set(leagues.flatMap(({ teams }) => teams))];

function readLeagues(table: string, firstId: number): League[] {
  const leagues: League[] = [];
  // Without the trim, the line breaks at both ends of the table would give empty lines, which have
  // no standing, and `includes` would throw.
  for (const line of table.trim().split("\n")) {
    // Exactly one space parts two entries: a second one would make a team without a name. The cast
    // checks nothing, so a misspelt region goes through.
    const [name, region, color, standing, ...teams] = line.split(" ") as [string, Region, string, string];
    // The marks may stand in any order, and "-" contains none of them, so all three become false.
    const is = (mark: string) => standing.includes(mark);
    const marks = { level1: is("一级"), hot: is("热门"), cup: is("杯赛") };
    // The id follows from the lines read so far: a line put in the middle renumbers all leagues
    // and teams after it. `teams` starts empty because each new team needs this object to point
    // to.
    const league: League = { id: firstId + leagues.length, name, region, color, ...marks, teams: [] };
    league.teams = (teams as string[]).flatMap((team, index) => {
      const [from, count] = team.split("×");
      // The leagues are searched as far as they are read, so a cup must come after those it draws
      // on, or loading fails. The slice holds the same Team objects, which keep their id, rank and
      // league; `teamsOf` relies on that to drop repeats.
      if (count) return leagues.find((other) => other.name === from)!.teams.slice(0, Number(count));
      // The first team of league 1 gets 101, the second 102. A line can hold a hundred teams; one
      // more would take the id of the next league's first team.
      return { id: league.id * 100 + index + 1, name: team, rank: index + 1, league };
    });
    leagues.push(league);
  }
  return leagues;
}
