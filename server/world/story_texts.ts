/** A headline and the sentence that the article begins with. Names in braces are filled in. */
type Text = [headline: string, opening: string];

/** What a match may be told for. */
export const footballReports = {
  penalties: [
    [
      "点球大战{penalties}，{winner}淘汰{loser}",
      "120分钟没能分出胜负，{winner}在点球大战中以{penalties}笑到最后。",
    ],
    ["{winner}点球过关，{loser}止步{round}", "点球大战踢成{penalties}，{loser}的{league}之旅到此为止。"],
  ],
  late: [
    [
      "第{minute}分钟绝杀！{scorer}帮{winner}{score}带走{loser}",
      "眼看就要握手言和，{scorer}在第{minute}分钟为{winner}打进制胜球。",
    ],
    ["等到第{minute}分钟，{winner}终于甩开{loser}", "制胜球来自{scorer}，终场比分定格在{score}。"],
    [
      "又是最后时刻！{winner}{score}险胜{loser}",
      "{scorer}第{minute}分钟的进球，让{loser}几乎到手的一场平局落了空。",
    ],
  ],
  comeback: [
    ["落后再翻盘，{winner}{score}逆转{loser}", "{loser}一度领先，{winner}没有乱，靠{scorer}的进球完成反超。"],
    ["{loser}领先却没守住，{winner}完成逆转", "从落后到{score}，{winner}把一场难打的比赛赢了下来。"],
    [
      "落后不慌：{winner}反超{loser}的关键是{scorer}",
      "{winner}一度落后，{scorer}打进反超球，比赛以{score}结束。",
    ],
  ],
  star: [
    ["{star}{feat}，{winner}{score}击败{loser}", "{star}是全场最亮眼的人，一个人打进{starGoals}球。"],
    [
      "{star}独进{starGoals}球，{loser}拿他没办法",
      "{loser}换了几个人盯防，还是没能拦住{star}，{winner}以{score}取胜。",
    ],
    [
      "{winner}{score}{loser}，{star}一人包办{starGoals}球",
      "从跑位到射门，{star}今天几乎没有多余的动作，{winner}{ground}取胜。",
    ],
    ["{loser}没看住{star}，被他一人攻破球门{starGoals}次", "{star}打进{starGoals}球，比赛以{score}结束。"],
    ["{starGoals}个进球！{star}帮{winner}拿下{loser}", "{score}，{winner}{ground}取胜，{star}是最大的功臣。"],
  ],
  rout: [
    ["{winner}{score}大胜{loser}", "比分拉开之后，场面就一直在{winner}手里。"],
    [
      "{margin}球大胜！{winner}让{loser}无话可说",
      "{winner}{ground}以{score}拿下对手，两队的差距都写在比分里。",
    ],
    ["{loser}防线失守，{winner}打进{goals}球", "{score}，{winner}的每一次推进都让对手紧张。"],
  ],
  tenMen: [
    [
      "{sentOff}染红，{winner}少打一人仍拿下{loser}",
      "第{redMinute}分钟{sentOff}被罚下，{winner}十人应战，最终{score}取胜。",
    ],
  ],
  sentOff: [
    ["{sentOff}第{redMinute}分钟染红，{loser}不敌{winner}", "从那时起{loser}只剩十人，{winner}{score}取胜。"],
  ],
  top: [
    [
      "{winner}{score}击败{loser}，登顶{table}",
      "赛前还排在第{placeBefore}，赢下这一场，{winner}来到了榜首。",
    ],
    ["{table}换了领头羊：{winner}{score}{loser}", "这场胜利把{winner}从第{placeBefore}位送上了榜首。"],
  ],
  up: [
    [
      "{winner}{score}击败{loser}，升至{table}第{place}位",
      "这场胜利把{winner}从第{placeBefore}位送到了第{place}位。",
    ],
    [
      "{table}积分榜有变：{winner}赢球后排到第{place}",
      "{score}拿下{loser}之后，{winner}的名次上升了{climbed}位。",
    ],
  ],
  streak: [
    ["{winner}{streak}连胜！这次倒下的是{loser}", "{score}，{winner}把连胜延续到了{streak}场。"],
    [
      "谁来拦住{winner}？{score}胜{loser}后已经{streak}连胜",
      "{scorer}打进制胜球，{winner}最近{streak}场全部取胜。",
    ],
  ],
  win: [
    [
      "{winner}{score}击败{loser}，{scorer}打进制胜球",
      "{scorer}第{minute}分钟的进球，决定了这场比赛的走向。",
    ],
    [
      "{scorer}建功，{winner}{ground}{score}力克{loser}",
      "{winner}的机会不算多，但{scorer}抓住了最重要的那一次。",
    ],
    [
      "{league}战报：{winner}{ground}{score}{loser}",
      "{winner}{ground}取胜，{scorer}在第{minute}分钟打进制胜球。",
    ],
  ],
  ownGoal: [["{loser}送上乌龙，{winner}{score}取胜", "决定比赛的一球，是{loser}自己碰进去的。"]],
  goalless: [
    ["{home}{result}{away}，两队互交白卷", "九十分钟里机会不少，进球没有。"],
    [
      "{away}守住了，{home}主场久攻不下",
      "{home}占据主动，却始终没能敲开{away}的大门，双方{result}握手言和。",
    ],
  ],
  equaliser: [
    [
      "第{minute}分钟扳平！{scorer}让{leader}煮熟的鸭子飞了",
      "{leader}领先到最后时刻，{scorer}为{other}追平比分，{score}收场。",
    ],
    ["{leader}差几分钟就赢了，{scorer}帮{other}追平", "{score}，{leader}的优势没能撑到终场哨响。"],
    [
      "{home}{score}{away}，{scorer}第{minute}分钟才让比分定下来",
      "{leader}一度看到胜利，{other}一直没有放弃。",
    ],
    ["{other}绝平{leader}，{scorer}第{minute}分钟救主", "终场前的这一球，把比分改写成{score}。"],
  ],
  plainDraw: [["{home}{score}战平{away}", "两队各有各的好时段，谁也没能把优势保持到最后。"]],
  draw: [["{other}追平{leader}，{score}握手言和", "{leader}一度领先，{scorer}在第{minute}分钟扳平了比分。"]],
} satisfies Record<string, Text[]>;

/**
 * Each key is an occasion, with the pairs that can tell of it. Unlike football there is no group
 * for a draw, so every occasion here has a winner and a loser. {score} often stands right after
 * {winner} and then has to give the winner's points first: at 101 to 99, with {margin} 2, the
 * first headline under close begins 只差2分 and goes on with the winner, 101 and 99. {behind} is what
 * the winner lacked at half-time. The satisfies clause keeps the exact keys and demands two
 * strings in each entry, but a misspelt name in braces gets past the compiler.
 */
export const basketballReports = {
  overtime: [
    ["加时见分晓，{winner}{score}险胜{loser}", "四节战罢难分高下，{winner}在加时赛里顶住了压力。"],
    [
      "{winner}苦战加时{score}击败{loser}，{star}得到{points}分",
      "常规时间打平，加时赛{winner}笑到最后，终场{score}。",
    ],
  ],
  close: [
    [
      "只差{margin}分！{winner}{score}惊险拿下{loser}",
      "最后一攻之前胜负都没有定论，{winner}以{score}涉险过关。",
    ],
    ["{winner}{score}险胜{loser}，{star}砍下{points}分", "{margin}分的差距，{star}的每一个进球都很要紧。"],
  ],
  comeback: [
    [
      "半场落后{behind}分，{winner}{score}翻盘{loser}",
      "中场休息时{loser}还握着{behind}分的优势，下半场风向完全变了。",
    ],
    [
      "{loser}的{behind}分领先没守住，{winner}{score}逆转",
      "{star}全场得到{points}分，带队在下半场追了回来，终场{score}。",
    ],
  ],
  rout: [
    ["{winner}{score}大胜{loser}，第四节提前收工", "{score}，{winner}早早拉开差距，最后一节成了替补的时间。"],
    ["{margin}分大胜！{winner}{score}打垮{loser}", "{star}得到{points}分，{loser}始终没有找到办法。"],
  ],
  star: [
    ["{star}{points}分！{winner}{score}击败{loser}", "{winner}以{score}取胜，{star}是全队得分最多的人。"],
    ["{loser}防不住{star}，{points}分送{winner}取胜", "{star}手感火热，{winner}{ground}以{score}拿下比赛。"],
    ["{winner}{score}{loser}，{star}轰下{points}分", "{star}越打越顺，{loser}试了几种防守都没能让他慢下来。"],
    [
      "{star}砍下{points}分，{winner}{score}力克{loser}",
      "{loser}的包夹没有拦住{star}，{winner}{ground}取胜。",
    ],
  ],
  doubleDouble: [
    [
      "{star}{points}分{rebounds}篮板，率{winner}{score}击败{loser}",
      "{star}攻守兼备，{winner}以{score}取胜。",
    ],
  ],
  streak: [
    ["{winner}{streak}连胜！{score}再胜{loser}", "{star}得到{points}分，{winner}已经连赢{streak}场。"],
  ],
  top: [
    ["{winner}{score}胜{loser}，登顶{table}", "赛前还排在第{placeBefore}，赢下这一场，{winner}来到了榜首。"],
  ],
  up: [
    [
      "{winner}{score}胜{loser}，升至{table}第{place}位",
      "赛前还排在第{placeBefore}，{winner}靠这场胜利往上走了{climbed}位。",
    ],
  ],
  win: [
    ["{winner}{ground}{score}击败{loser}", "{star}得到{points}分，是{winner}取胜的头号功臣。"],
    ["{league}战报：{winner}{ground}{score}{loser}", "{winner}在关键时段打得更稳，{star}贡献{points}分。"],
  ],
} satisfies Record<string, Text[]>;

/**
 * These are for matches still to be played, so no entry has a score or a result in it. Most groups
 * speak of {home} and {away}, but injury and streak speak of {team} and {rival}, because either
 * side can have the missing player or the run of victories. {missing} and {position} therefore
 * belong to {team}, wherever it plays. Each headline contains {when}. {streak} has to count
 * victories: 4 gives 带着4连胜 and 最近4场全胜, so a run of defeats must not get here. The group usual
 * claims nothing special and asks only for facts such as form, start and coach.
 */
export const previews = {
  top: [
    [
      "{league}榜首大战{when}打响：{home}对{away}",
      "{home}排在第{homePlace}，{away}排在第{awayPlace}，这一场直接关系到谁来领跑。",
    ],
  ],
  final: [["{league}{round}{when}上演：{home}对{away}", "走到这一步，{home}和{away}都不想就此停下。"]],
  series: [
    ["{league}{round}第{game}场{when}打响：{home}对{away}", "{home}坐镇主场，{away}想从客场带走一场胜利。"],
  ],
  bottom: [
    [
      "保级对手{when}碰面：{home}主场等{away}",
      "{home}第{homePlace}，{away}第{awayPlace}，对这两支球队来说，这场比赛输不起。",
    ],
  ],
  neighbours: [
    [
      "{home}与{away}{when}交手，排名就看这一场",
      "两队在{league}积分榜上分列第{homePlace}和第{awayPlace}，赢的一方能把对手甩开。",
    ],
  ],
  injury: [
    [
      "伤停更新：{missing}{reason}，{team}{when}少一名{position}",
      "{team}确认{missing}因{reason}无法出战对{rival}的比赛。",
    ],
    [
      "{team}{when}缺少{missing}，对{rival}怎么排兵布阵？",
      "{missing}因{reason}缺席，教练组得从替补席上找人。",
    ],
  ],
  streak: [
    ["带着{streak}连胜，{team}{when}迎战{rival}", "{team}最近{streak}场全胜，{rival}想做那个终结者。"],
    ["{rival}能拦住{team}吗？{when}见分晓", "{team}已经{streak}连胜，{league}里状态最热的球队之一。"],
  ],
  usual: [
    ["{when}{clock}，{home}坐镇主场迎战{away}", "{home}近五场{homeForm}，{away}近五场{awayForm}。"],
    [
      "{away}{when}做客{home}，{coach}：先把防守做好",
      "{away}主教练{coach}在发布会上没有多谈进攻，他更在意的是少犯错。",
    ],
    ["前瞻：{home}近五场{homeForm}，{away}{when}来访", "{away}同期的成绩是{awayForm}，两队{clock}开赛。"],
    [
      "{league}{when}看点：{home}的主场，{away}的反击",
      "{home}习惯掌握主动，{away}等的就是对手压上来的那一刻。",
    ],
  ],
} satisfies Record<string, Text[]>;

/** How experts look at a match, before and after it. */
export const opinions = {
  before: [
    ["{home}对{away}：我先看{homeStar}在哪儿拿球", "{homeStar}是{home}进攻的起点，{away}的布置会围着他转。"],
    [
      "别急着站{favourite}，{underdog}没有排名看上去那么弱",
      "{underdog}近五场{underdogForm}，{favourite}近五场{favouriteForm}，场上的对位比名次更说明问题。",
    ],
    [
      "{when}这场{home}对{away}，为什么我不碰大热门",
      "{favourite}的名气已经写进了赔率里，留给我们的空间不多。",
    ],
    [
      "{away}做客{home}怎么打？看懂{awayStar}的跑位就够了",
      "{awayStar}状态不错，{away}的机会多半从他那一侧来。",
    ],
    ["{home}VS{away}，赛前三个问题", "谁先发力？谁的板凳更厚？{homeStar}和{awayStar}谁会先改变比赛？"],
    [
      "从{home}最近五场，看{when}对{away}这一战",
      "{home}近五场{homeForm}，成绩单之外，更值得看的是他们怎么赢、怎么输。",
    ],
    [
      "{when}只看一场，我选{home}对{away}",
      "理由不复杂：{home}近五场{homeForm}，{away}近五场{awayForm}，两边都有东西可看。",
    ],
    ["{homeStar}和{awayStar}，{when}谁先改变比赛？", "{home}对{away}，双方的进攻都有一个绕不开的名字。"],
    ["{home}最怕{away}哪一点？赛前聊几句", "{away}近五场{awayForm}，{awayStar}是最该防住的那个人。"],
    [
      "写在{home}对{away}之前：耐心比热情重要",
      "{home}近五场{homeForm}，{away}近五场{awayForm}，开场后先看十分钟再说。",
    ],
  ],
  after: [
    ["复盘{home}{result}{away}：问题不在教练", "比分是{result}，场面上的差距却要从几个细节说起。"],
    ["{home}和{away}这场，转折点你看出来了吗", "终场{result}，真正决定比赛的，是比分牌上看不到的几个细节。"],
    ["看完{home}对{away}，我改了对{homeStar}的看法", "{homeStar}这场跑得很多，比分{result}说明不了全部。"],
    [
      "{home}{result}{away}之后，客队该担心还是该放心",
      "{away}近五场{awayForm}，这一场放进去看，意思就不一样了。",
    ],
    ["{homeStar}还是{awayStar}？{home}对{away}的最佳球员", "{result}的比分之外，两个人都值得单独说一说。"],
    ["{home}{result}{away}：三个被忽略的细节", "第一个在开场，第二个在替补席，第三个要看回放才看得清。"],
    ["从{home}对{away}，看{league}这个赛季的变化", "终场{result}，两队的打法和上赛季已经不太一样。"],
    ["{home}{result}{away}，我赛前说对了什么、说错了什么", "走势和我想的大体一致，有一处我看走了眼。"],
  ],
} satisfies Record<string, Text[]>;

/**
 * The keys are those of opinions, and the two groups need different facts. Headlines under before
 * may use {when} and {clock}, and none has {result}, as there is none yet. Those under after have
 * {result} but neither {when} nor {clock}. {result} stands between {home} and {away}, so the home
 * side's number comes first even if the visitors have won: a home defeat by 1 to 2 reads home, 1,
 * 2, away. The stars are bound to their sides as well: the headline in which {awayStar} visits
 * {home} would turn false if the two stars were swapped.
 */
export const clips = {
  before: [
    ["一分钟看懂{home}对{away}", ""],
    ["{when}{home}对{away}，盯住这两个人：{homeStar}、{awayStar}", ""],
    ["赛前速递：{away}做客{home}怎么打", ""],
    ["{away}抵达客场，{when}对{home}", ""],
    ["{when}{clock}，{home}对{away}，三句话说完看点", ""],
    ["{homeStar}赛前训练加练到最后，{when}对{away}", ""],
  ],
  after: [
    ["{home}{result}{away}，一分钟看完", ""],
    ["{homeStar}在{home}对{away}这场的每一次拿球", ""],
    ["{home}对{away}：这个回合值得看三遍", ""],
    ["现场视角：{home}对{away}终场哨响之后", ""],
    ["{awayStar}做客{home}，跑了多少路？", ""],
    ["{home}{result}{away}，更衣室外的三十秒", ""],
  ],
} satisfies Record<string, Text[]>;

/**
 * These are whole sentences without names in braces, so they fit any team, and for the same reason
 * none may mention a score, an opponent or a player by name. They speak as a coach does, who
 * answers for substitutions and line-up. The keys follow the speaker's side and not the ground:
 * after a home victory the home coach takes from won and the visiting one from lost, while drawn
 * suits both. Those under before must not hint at how the match ends. A new sentence has to hold
 * for every match of its key, since nothing here narrows the choice further.
 */
export const quotes = {
  won: [
    "胜利拿到了，但下半场我们给了对手太多空间。",
    "赛前的布置球员们执行得很好，功劳是他们的。",
    "可以高兴一会儿，明天就得想下一场。",
    "板凳上的每个人都准备好了，这是我最满意的地方。",
    "球迷今天喊得很响，这场胜利有他们一份。",
    "过程比比分难得多，对手值得尊重。",
    "训练里练的东西，今天在场上看到了。",
    "赢了就好，细节回去再抠。",
    "队里有人带着伤在拼，我要谢谢他们。",
  ],
  lost: [
    "换人晚了五分钟，责任在我。",
    "机会我们有，只是没有把握住。",
    "输球不好受，回去把录像看完再说。",
    "几个细节没有做好，比赛就从手里溜走了。",
    "开局就慢了半拍，后面一直在追。",
    "对手今天比我们更想赢，这一点我不能接受。",
    "输一场说明不了一切，但有些问题该正视了。",
    "不找理由，输了就是输了。",
    "球员们尽力了，是我的安排出了问题。",
  ],
  drawn: [
    "这个结果对两队都算公平。",
    "能接受，但不满意。",
    "没输就不算坏事，下一场再争取。",
    "两队都有机会赢，也都有机会输。",
  ],
  before: [
    "我们不会因为对手是谁而改变自己。",
    "先把自己的事做好，再去想比分。",
    "每个人都知道该做什么，剩下的交给比赛。",
    "对手会给我们制造麻烦，我们也有准备。",
    "谁状态好谁首发，没有例外。",
    "赛程很紧，恢复得怎么样比战术更要紧。",
    "我看了他们最近几场的录像，反击打得很快。",
    "压力当然有，但球队的气氛不错。",
    "开局很关键，不能让对手先找到感觉。",
  ],
};
