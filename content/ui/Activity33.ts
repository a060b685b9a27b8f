/*
 * Describes a star contest with one ranking for each of two camps. comRank is built once and used
 * twice on the page, where camp sets the words and the link of each copy. Inside it, end and up
 * pick one of four views: the contest runs or is over, and the player is on the list or not.
 * RuleUI is a separate dialog with the rewards by rank.
 */
import { activityPage, BELOW, digits, digitsFont, helpButton, sentence } from './kit/activity'
import {
  banner,
  bare,
  button,
  dialog,
  group,
  holder,
  icon,
  iconButton,
  list,
  listRow,
  panel,
  part,
  stain,
  text,
  theme,
  tile,
  uiPackage,
  use,
} from './kit/index'
import { face } from './kit/pictures'
import { rowFaceWithGift } from './kit/surfaces'
import type { Place } from './kit/types'

/**
 * Two boards of this width stand on the page. The second one starts at 526, which leaves 16
 * between them.
 */
const W = 510
/**
 * The index is the page of rank in ruleItem, so the first colour goes to page 0.
 */
const MEDALS = ['#C9952B', '#7F8DB8', '#A0673A']

/**
 * Everything is placed from x and y, so the same group fits into a ranking row and into comStar.
 * The words start 52 to the right, 4 after the icon of 48. For grade(286, 12) the star stands at
 * (338, 38). The element names are fixed, so one owner should take the group once.
 */
const grade = (x: number, y: number) => [
  holder('comGradeIcon', 48, 48, { x, y }),
  text('txtGrade', '', { style: 'label', size: 18, x: x + 52, y: y - 2, w: 116 }),
  icon('star', 20, 'accent', { x: x + 52, y: y + 26 }),
  text('txtStar', '1', { style: 'label', size: 18, color: 'accent', x: x + 76, y: y + 23, w: 60 }),
]

/**
 * The rank has two texts on one spot, txtRank1 for other players and txtRank2 in the accent colour
 * for the player's own row. Page 1 of me also puts the gift face behind the row. The width is W −
 * 48 = 462, the same as that of lstRank.
 */
const rankItem = listRow(
  W - 48,
  72,
  { controllers: { me: 2, sex: 3 } },
  face(rowFaceWithGift(72), { at: 'fill', show: { me: 1 } }),
  text('txtRank1', '', { style: 'number', y: 20, w: 60, align: 'center', show: { me: 0 } }),
  text('txtRank2', '', { style: 'number', color: 'accent', y: 20, w: 60, align: 'center', show: { me: 1 } }),
  tile('comHead', { x: 62, y: 8, w: 56, h: 56 }),
  text('txtName', '', { style: 'label', x: 132, y: 22, w: 148 }),
  ...grade(286, 12),
)

const small = { size: 20, color: 'dim' }
const middle = (words: string, y: number) => text('', words, { style: 'heading', y, w: W, align: 'center' })

/**
 * The three buttons share one place, so their conditions must not overlap: btnGo has end 0 and up
 * 1, btnGo2 has end 0 and up 0, and btnGo3 has end 1 whatever up is.
 */
const goButton = (name: string, show: Place['show']) => button(name, '去冲榜', { x: 334, y: 320, w: 152, show })

/**
 * While end is 0, up 1 shows the ranking with the next reward, and up 0 shows the grade that is
 * needed to get in. Once end is 1, up 1 shows the final place and its reward, and up 0 says that
 * the player was not ranked. first counts only in the ranking view: 0 tells how many places are
 * left to climb, 1 what holding the top brings.
 */
const comRank = bare(
  W,
  BELOW.h,
  { cut: { x: 'even', y: 'even' }, controllers: { camp: 2, end: 2, up: 2, first: 2 } },
  panel({ w: W, h: BELOW.h }),
  ...['五行者榜', '审判者榜'].map((words, camp) => text('', words, { style: 'heading', x: 28, y: 18, show: { camp } })),
  ...['comFive', 'comJudge'].map((name, camp) => button(name, '查看排行', { style: 'link', x: 390, y: 14, show: { camp } })),
  group(
    '',
    { show: { end: 0, up: 1 } },
    part('', { x: 24, y: 68, w: W - 48, h: 232, cut: { x: 'even' } }, list('lstRank', 'rankItem', { w: W - 48, h: 232, select: 'none', scroll: false })),
    sentence({ x: 28, y: 338, show: { first: 0 } }, small, '再进', ['txtNextBit'], '名可得', ['txtNextReward', '000'], '朱玉'),
    sentence({ x: 28, y: 338, show: { first: 1 } }, small, '守住榜首可得', ['txtNextReward2', '0000'], '朱玉'),
  ),
  group(
    '',
    { show: { end: 0, up: 0 } },
    middle('达到这个段位即可上榜', 110),
    part('comStar', { x: 170, y: 176 }, ...grade(0, 4)),
    sentence({ x: 28, y: 338 }, small, '上榜至少可得', ['txtReward'], '朱玉'),
  ),
  goButton('btnGo', { end: 0, up: 1 }),
  goButton('btnGo2', { end: 0, up: 0 }),
  goButton('btnGo3', { end: 1 }),
  group(
    '',
    { show: { end: 1, up: 1 } },
    sentence({ x: 150, y: 110 }, small, '比赛已于', ['txtEndTime', '00:00'], '结束'),
    sentence({ x: 150, y: 160 }, { style: 'heading' }, '最终第', ['txtEndRank'], '名'),
    sentence({ x: 150, y: 210 }, { style: 'heading' }, '奖励', ['txtEndReward', '000'], '朱玉'),
  ),
  group('', { show: { end: 1, up: 0 } }, middle('比赛已结束，这次没有上榜', 160)),
)

/**
 * comGhost sets camp to 1, which gives it the title 审判者榜 and the button comJudge in place of
 * comFive. comHuman sets no page. Both start at BELOW.y, so they stand side by side under the
 * banner.
 */
const MainUI = activityPage(
  { cut: { y: 480 } },
  banner(
    { accent: 'lake', emblem: 'achieve', title: '冲星大赛', sentence: '段位赛前五十名，按名次得朱玉', seed: 33 },
    text('', '截止', { size: 20, x: 256, y: 46 }),
    digits('Activity33', 'txtActEndTime', { size: 20, x: 304, y: 45, w: 220 }),
    helpButton('btnRule'),
    iconButton('btnRefresh', 'refresh', '', { at: 'top-right', x: -12, y: 88 }),
  ),
  use('comHuman', comRank, { y: BELOW.y }),
  use('comGhost', comRank, { x: 526, y: BELOW.y, pages: { camp: 1 } }),
)

/**
 * rank has five pages but only three medals: 0, 1 and 2 show one, while 3 and 4 have just the
 * words. The pages with a stain are listed one by one, so a new page has to be added there by hand
 * if it needs one.
 */
const ruleItem = bare(
  520,
  60,
  { on: 'paper', controllers: { rank: 5 } },
  stain({ at: 'fill', show: { rank: [0, 2, 3] } }),
  ...MEDALS.map((color, rank) => icon('title', 36, color, { x: 24, y: 12, show: { rank } })),
  sentence({ x: 80, y: 13 }, {}, '第', ['txtRank', '1'], '名'),
  icon('emoney', 28, theme.currency.emoney[1], { x: 340, y: 16 }),
  sentence({ x: 376, y: 13 }, {}, ['txtMoney', '1000'], '起'),
)
/**
 * Five rows of 60 with gaps of 4 take 5 × 60 + 4 × 4 = 316, so they fit into the 324 of the list.
 * Its 520 leave 40 on both sides of the dialog.
 */
const RuleUI = dialog('奖励明细', { icon: 'achieve', w: 600, h: 480 }, list('lstRule', 'ruleItem', { x: 40, y: 118, w: 520, h: 324, gap: 4, select: 'none' }))

uiPackage('Activity33', { MainUI, RuleUI, comRank, rankItem, ruleItem, Digits: digitsFont({ e: '月', r: '日' }) })
