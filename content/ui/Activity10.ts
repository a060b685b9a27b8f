/*
 * Lays out an event page: a banner with the event's dates, and beside it a panel with one column
 * for each camp. Both columns come from one function, which appends the camp's name to the button
 * names, so that code can tell them apart. The dates start as placeholders between fixed words.
 */
import { activityPage, BESIDE, panelHeading, sentence, underTitle } from './kit/activity'
import { banner, button, icon, panel, row, text, uiPackage, well } from './kit/index'
import { buttonFaces, disabledLabel } from './kit/surfaces'

const label = { style: 'heading', size: 26 } as const
/**
 * Both labels lie in the same button, and its state picks one: the reward's while it can be
 * pressed, the other once it is disabled.
 */
const boxWords = [
  row(
    { at: 'center', y: -1, gap: 10, show: { button: ['up', 'down'] } },
    icon('coffer', 33, buttonFaces.primary.label),
    text('title', '领取宝箱', { ...label, color: buttonFaces.primary.label }),
  ),
  text('', '已领取', { ...label, color: disabledLabel, at: 'center', y: -1, w: 208, align: 'center', show: { button: 'disabled' } }),
]

/**
 * 25 + 220 + 25 = 270 centres the buttons below the well.
 */
const camp = (name: string, words: string, sign: string, x: number) => [
  well({ x, y: 124, w: 270, h: 364 }, icon(sign, 112, undefined, { x: 79, y: 28 }), text('', words, { style: 'heading', y: 152, w: 270, align: 'center' })),
  button(`btnBox${name}`, '', { style: 'primary', x: x + 25, y: 328, w: 220, parts: boxWords }),
  button(`btnEnter${name}`, '前往比赛', { x: x + 25, y: 404, w: 220 }),
]

const MainUI = activityPage(
  {},
  banner(
    { accent: 'jade', emblem: 'swap', title: '双面夜行', sentence: '换一边走走，又是另一条夜路', seed: 10, tall: true },
    underTitle(['labMS'], '月', ['labDS'], '日 至', ['labME'], '月', ['labDE'], '日'),
  ),
  panel(
    BESIDE,
    panelHeading('自由赛每个阵营各完成一场'),
    sentence({ x: 32, y: 72 }, { color: 'dim' }, '各得一只宝箱，内有', ['labGold', '1500'], '铜钱'),
    ...camp('Man', '五行者', 'human', 32),
    ...camp('Ghost', '审判者', 'ghost', 318),
    button('btnSuggest', '玩得怎么样？告诉我们', { style: 'link', at: 'bottom', y: -28 }),
  ),
)

uiPackage('Activity10', { MainUI })
