/*
 * Flattens the stories of each role into one row per chapter. A chapter's place in its list gives
 * both its `storyId` and its entry of `OPENINGS`, so reordering chapters also changes which level
 * opens them and what they bring.
 */
import { ItemId } from '#common/define/Enums'
import { sample } from '../sample'

/** The first chapter is open to everybody; the others open with the role's level and bring a reward. */
const OPENINGS = [
  {},
  { unlockConditon: { value: 6 }, storyBonus: { money: 300, itemList: [{ id: ItemId.EXP_CARD, amount: 2 }] } },
  { unlockConditon: { value: 13 }, storyBonus: { smoney: 30 } },
]

/**
 * The first string of a chapter is its name, the rest are paragraphs, joined by a blank line. A
 * role may have fewer chapters than there are openings, as 109 does; a fourth chapter would find
 * no opening and get neither condition nor bonus.
 */
const STORIES: Record<number, [chapterName: string, ...paragraphs: string[]][]> = {
  101: [
    [
      '灯铺的铃',
      '灯铺的门上挂着一只铃，金铃就是在铃声里学会走路的。',
      '那年灯会，镇上的灯一盏接一盏地灭了。大人们关紧了门，只有她提着灯跑了出去。',
      '“总得有人去点吧。”她说。',
      '街上很黑，她听见身后有什么在跟着。她没有回头，只是把灯举高了一点。',
      '走到桥头，那东西开口了：“你的灯，能不能借我一点火？”',
      '金铃停了下来。',
    ],
    ['桥头', '她还是回了头。那是一盏很旧的灯，纸都破了。', '火刚凑过去，就被风吹灭了。'],
    ['金光', '从那以后，她每晚都把灯擦得很亮。', '她想，下一次，风就吹不灭了。'],
  ],
  102: [
    ['药铺学徒', '青禾进药铺的第一天，师父只教了一句话：灯灭了，不等于没救了。'],
    ['一点火星', '她在雨里守了一夜，终于看见灯芯又红了一下。'],
    ['出师', '师父把药箱交给她，自己坐到门口看灯去了。'],
  ],
  105: [
    ['石匠', '镇上的桥，有一半是阿岳家修的。他话不多，总走在最后。'],
    ['断后', '“你们先走。”这是他那天夜里说的唯一一句话。'],
    ['新桥', '天亮以后，他又扛起了石头。桥修好了，大家才回得了家。'],
  ],
  109: [['一封信', '祁翔的包里有一封信，没有写收信人。他跑遍了全镇，还在找。']],
  301: [
    ['更夫', '从前镇上有个更夫，每晚提灯巡夜，从没误过时辰。'],
    ['三更', '有一夜，三更没有响。人们在巷口只找到一盏灯。'],
    ['巡夜', '它还在巡夜，只是忘了自己要守的是什么。'],
  ],
}

export default sample(
  'roleStory',
  Object.entries(STORIES).flatMap(([roleId, chapters]) =>
    chapters.map(([chapterName, ...paragraphs], i) => ({
      roleId: Number(roleId),
      storyId: i + 1,
      chapterName,
      story: paragraphs.join('\n\n'),
      chart: roleId,
      ...OPENINGS[i],
    })),
  ),
  { role: (row) => [row.roleId] },
)
