/*
 * Describes a season skin page with two goals: a free-match grade to reach in both camps, and a
 * total count of wins. The camp helper builds one half of the first goal. campSkinPage joins both
 * goals and a row of debug texts into the page that goes into the package.
 */
import { skinLooks } from '#content/skinLooks'
import { sentence } from './kit/activity'
import { campSkinPage, GRADES, goalTick, gradeName } from './kit/activityFamilies'
import { holder, icon, part, tag, text, uiPackage, well } from './kit/index'

/**
 * Both camps have their own grade and finished controllers, so one half can show 已达成 while the
 * other is still open. The half at x 88 is 240 wide and ends at 328, 8 before the second one at
 * 336.
 */
const camp = (name: string, words: string, sign: string, x: number) =>
  part(
    name,
    { x, y: 140, w: 240, h: 96, controllers: { grade: GRADES.length, finished: 2 } },
    // The client puts a badge of the ranked mode here, but free grades count.
    holder('iconContainer', 96, 96, { hidden: true }),
    icon(sign, 64, undefined, { x: 16, y: 16 }),
    text('', words, { style: 'label', color: 'dim', x: 100, y: 4 }),
    ...gradeName({ x: 100, y: 34, w: 110 }),
    tag('', '已达成', 'done', { x: 100, y: 66, show: { finished: 1 } }),
  )

/**
 * The map gives dbgTxtHumanStar at x 12 and dbgTxtGhostStar at 12 + 90 = 102. With a width of 84
 * they stay 6 apart.
 */
const ActivityUI = campSkinPage(
  { accent: 'plum', emblem: skinLooks[10302], title: '赛季皮肤', sentence: '一身月白，赠予高手', seed: 12, bonusPart: 'bonusCom', isEndless: true },
  ['Human', 'Ghost'].map((name, i) => text(`dbgTxt${name}Star`, '', { style: 'hint', outline: true, x: 12 + 90 * i, y: 484, w: 84, show: { debug: 1 } })),
  well({ x: 32, y: 76, w: 556, h: 172 }),
  goalTick('cboxTask1', { x: 52, y: 78 }),
  text('', '自由赛等级都达到“黄金”', { x: 100, y: 93 }),
  camp('humanIcon', '五行者', 'human', 88),
  camp('ghostIcon', '审判者', 'ghost', 336),
  well({ x: 32, y: 256, w: 556, h: 72 }),
  goalTick('cboxTask2', { x: 52, y: 260 }),
  sentence({ x: 100, y: 275 }, {}, '累计获胜', ['txtWinCnt', '10/10'], '场'),
  // All wins count, whenever they were.
  text('txtLoginTime', '', { hidden: true }),
)

uiPackage('Activity12', { ActivityUI })
