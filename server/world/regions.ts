const words = (text: string) => text.split(" ");

/** Where a league plays: its kick-off hours, seen from China, and what its players are called. */
export const regions = {
  china: {
    hours: words("14:30 15:30 16:00 17:00 18:00 19:00 19:35 20:00"),
    players: words(
      "王子涵 李明哲 张浩然 刘宇航 陈俊杰 杨立新 赵天宇 黄文博 周凯 吴磊磊 徐嘉诚 孙伟 马晓东 朱建国 胡靖宇 郭峰 何志强 高远 林晨 罗飞",
    ),
  },
  asia: {
    hours: words("11:00 12:00 13:00 14:00 15:00 17:00 18:00 18:30"),
    players: words(
      "田中翔太 佐藤健 铃木大辅 高桥悠斗 渡边凉 伊藤海 山本陆 中村莲 小林树 加藤隼人 金民载允 李承俊 朴智勋 崔东贤 郑宇成 姜泰民 尹晟 林在浩",
    ),
  },
  oceania: {
    hours: words("11:30 12:30 13:00 14:00 15:00 16:45"),
    players: words(
      "威尔逊 泰勒 哈里斯 汤普森 米切尔 库珀 布鲁克斯 坎贝尔 埃利奥特 弗雷泽 格兰特 休斯 杰克逊 凯利 劳森 马修斯",
    ),
  },
  westAsia: {
    hours: words("21:50 22:15 23:00 0:00 1:00 2:00"),
    players: words(
      "哈立德 萨利姆 奥马尔 优素福 法赫德 纳赛尔 阿卜杜拉 塔里克 哈桑 贾比尔 穆萨 拉希德 萨米尔 瓦利德 齐亚德 巴德尔",
    ),
  },
  europe: {
    hours: words("19:30 20:00 21:00 21:30 22:00 23:00 23:30 0:30 1:00 2:00 2:45 3:00 4:00"),
    players: words(
      "穆勒 施密特 马丁内斯 加西亚 费尔南德斯 罗西 比安奇 杜邦 勒鲁瓦 范德贝克 德弗里斯 席尔瓦 科斯塔 约翰逊 史密斯 布朗 安德森 尼尔森 科瓦奇 诺瓦克 波波夫 埃里克森",
    ),
  },
  america: {
    hours: words("4:30 5:30 6:00 7:00 7:30 8:30 9:00 10:00 10:30 11:00"),
    players: words(
      "桑托斯 奥利维拉 罗德里格斯 冈萨雷斯 佩雷斯 桑切斯 拉米雷斯 托雷斯 弗洛雷斯 里维拉 戴维斯 米勒 威廉姆斯 琼斯 杰克逊 沃克 罗宾逊 格林 卡特 爱德华兹",
    ),
  },
};

export type Region = keyof typeof regions;
