/*
 * Builds the salary page: a tall banner with the closing date, and beside it a panel that shows
 * the current grade, what the next grade would pay and two running sums. The named texts carry
 * placeholder words such as 青铜一段, and the outer names are empty for words that stay fixed.
 */
import { activityPage, BESIDE, flashing, mainButton, sentence, underTitle } from './kit/activity'
import { banner, holder, icon, panel, rich, text, theme, uiPackage, well } from './kit/index'

/**
 * One of the two boxes under the grade well. At x 32 the first ends at 302 and the second starts
 * at 318, so together they span the same 556 units as the well above.
 */
const sum = (name: string, words: string, x: number) =>
  well(
    { x, y: 332, w: 270, h: 116 },
    text('', words, { style: 'hint', y: 14, w: 270, align: 'center' }),
    icon('emoney', 36, theme.currency.emoney[0], { x: 76, y: 56 }),
    text(name, '0', { style: 'title', color: 'accent', x: 122, y: 48, w: 130 }),
  )

const MainUI = activityPage(
  {},
  banner(
    { accent: 'plum', emblem: 'emoney', title: '段位俸禄', sentence: '自由赛等级越高，朱玉越多', seed: 34, tall: true },
    underTitle(['txtMonth'], '月', ['txtDate'], '日', ['txtHour'], ':', ['txtminute'], '截止'),
  ),
  panel(
    BESIDE,
    sentence({ x: 32, y: 24 }, { style: 'heading' }, '自由赛', ['txtStart', '青铜'], '起每日登录发放'),
    well(
      { x: 32, y: 76, w: 556, h: 240 },
      // The client puts a badge of the ranked mode here, but free grades count.
      holder('comGrade', 180, 180, { hidden: true }),
      icon('levelUp', 120, `#FFFDF4 > ${theme.lamp[1]}`, { x: 50, y: 48 }),
      text('txtCurStar', '', { style: 'label', x: 20, y: 196, w: 180, align: 'center' }),
      sentence({ x: 224, y: 44 }, {}, '当前', ['txtMaxStar', '青铜一段']),
      rich('txtDesc', '升到[color=#FFCB62]{name}[/color]后', { x: 224, y: 104, w: 310 }),
      sentence({ x: 224, y: 148 }, {}, '每天可得', ['txtDescMoney'], '朱玉'),
    ),
    sum('txtToday', '每日俸禄', 32),
    sum('txtTotal', '累计已得', 318),
    flashing('comLight', 200, { x: 67, y: 290 }),
    mainButton('btnGo', '前往比赛'),
  ),
)

uiPackage('Activity34', { MainUI })
