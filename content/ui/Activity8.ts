/*
 * Builds two pages for the players of the early tests. MainUI lets them choose a skin and shows
 * the conditions for it, the grades of both camps and the daily money. RecvUI hands out daily
 * gifts in two phases, with a banner and a tab for each phase. Small tiles and the phase banners
 * are registered by name, because use and loader look them up by that name.
 */
import { drawPortrait } from '#content/skinLooks'
import { activityPage, BESIDE, doneText, drawnCell, figureHolder, mainButton, panelHeading, sentence } from './kit/activity'
import { GRADES, gradeName } from './kit/activityFamilies'
import {
  banner,
  bare,
  button,
  chosen,
  drawing,
  face,
  group,
  holder,
  icon,
  list,
  loader,
  named,
  panel,
  part,
  redDot,
  rich,
  rule,
  tag,
  text,
  theme,
  tile,
  uiPackage,
  use,
  well,
} from './kit/index'
import { rounded } from './kit/signs'
import type { Box } from './kit/types'

/**
 * Has no emblem on purpose of its two uses: MainUI adds one, while the banners of the phases pass
 * a figure instead.
 */
const HEAD = { accent: 'moon', title: '内测回馈', sentence: '谢谢最早点灯的你', seed: 8, tall: true } as const

// --- the choice of a skin

const goods = (size: number, level: number, ...pictures: Box[]) => bare(size, size, {}, ...drawnCell(size, level, ...pictures))
/**
 * The portrait is clipped to rounded corners and named after the skin id, for example skin11102,
 * so each skin needs its own id here.
 */
const skinGoods = (skin: number) => goods(64, 5, face(drawing(64, 64, rounded(64, 13, drawPortrait(skin, 64)), { name: `skin${skin}` })))

/** Code only shows the tips of what they are. */
const tiles = {
  Component8: goods(56, 5, icon('gift', 36, 'accent', { x: 10, y: 10 })),
  Component9: skinGoods(11102),
  Component10: skinGoods(10901),
  Component11: goods(76, 2, icon('money', 48, theme.currency.money[0], { x: 14, y: 14 })),
  Component12: goods(76, 3, icon('smoney', 48, theme.currency.smoney[0], { x: 14, y: 14 })),
}

/**
 * The position in this list is the page number of the state controller in each skin tile. State 1
 * shows 已选择, for instance. Moving an entry changes what a state means to the code that sets it,
 * and a new one adds a page.
 */
const STATES = [
  ['点击选择', 'time'],
  ['已选择', 'done'],
  ['达标可得', 'plain'],
  ['已获得', 'done'],
  ['未选择', 'plain'],
  ['未解锁', 'plain'],
] as const

/**
 * One skin on offer, as a button with a small picture over it. The picture is placed in the panel
 * and the tag in the tile: the picture fills 134 to 198, and the tag starts at 76 + 134 = 210,
 * just below it. The number n names the button and the figure, and picks the way the figure
 * stands.
 */
const skin = (n: number, name: string, tileName: string, x: number) => [
  tile(
    `btnPhase${n}`,
    { x, y: 76, w: 270, h: 176, controllers: { state: STATES.length } },
    well({ w: 270, h: 176 }),
    // The first figure stands on the lower edge, the second one in the middle.
    holder(`comRole${n}`, 200, n === 1 ? 270 : 10, { x: 8, y: n === 1 ? 16 : 159, scale: 0.54, touch: false }),
    text('', name, { style: 'heading', x: 150, y: 14 }),
    ...STATES.map(([words, kind], state) => tag('', words, kind, { x: 150, y: 134, show: { state } })),
  ),
  use(tileName, tileName === 'comJY' ? 'Component9' : 'Component10', { x: x + 150, y: 134 }),
]

/**
 * Here icon is the name of the holder and hides the imported function, so no icon can be drawn
 * inside. The holder starts at about 74 units and reaches 96 when enlarged by 1.3.
 */
const camp = (icon: string, mark: string, words: string, x: number) => [
  // The code enlarges the badge.
  holder(icon, 96, 96, { x, y: 340, scale: 1 / 1.3 }),
  part(
    mark,
    { x: x + 100, y: 344, w: 150, h: 92, controllers: { grade: GRADES.length, c1: 2 } },
    text('', words, { style: 'label', color: 'dim' }),
    ...gradeName({ y: 30, w: 110 }),
    tag('', '已达成', 'done', { y: 62, show: { c1: 1 } }),
  ),
]

/**
 * The two headings take their index as the page of noNeed, so page 0 must stay the one that asks
 * for a choice.
 */
const MainUI = activityPage(
  { controllers: { noNeed: 2, hasGet: 3, selPhase: 3, finish: 2 } },
  banner({ ...HEAD, emblem: 'firework' }),
  panel(
    BESIDE,
    ...['公测皮肤，二选一', '两款皮肤都已归你'].map((words, noNeed) => group('', { show: { noNeed } }, panelHeading(words))),
    tag('', '已达标', 'done', { x: 430, y: 28, show: { finish: 1 } }),
    use('comTwo', 'Component8', { x: 532, y: 12 }),
    ...skin(1, '简樱', 'comJY', 32),
    ...skin(2, '祁翔', 'comQX', 318),
    sentence({ x: 32, y: 266 }, { size: 20 }, ['labLoginTime', '12月21日24:00'], '前登录，并在', ['labTime', '12月21日24:00'], '前'),
    rich('labGrade', '两个阵营都达到[color=#FFCB62]{grade}[/color]', { size: 20, x: 32, y: 300, w: 556 }),
    ...camp('humanIcon', 'comGradeHuman', '五行者', 32),
    ...camp('ghostIcon', 'comGradeGhost', '审判者', 318),
    rule(556, { x: 32, y: 456 }),
    use('comGold', 'Component11', { x: 32, y: 484 }),
    text('labGold', '公测每日{num}铜钱', { size: 20, x: 120, y: 506, w: 180 }),
    use('comSmoney', 'Component12', { x: 318, y: 484 }),
    text('labsmoney', '公测每日{num}青玉', { size: 20, x: 406, y: 506, w: 180 }),
  ),
)

// --- the daily gifts

const bonusItem = bare(
  556,
  104,
  { cut: { x: 400 }, controllers: { bar: 2 } },
  rule(556, { show: { bar: 1 } }),
  // The code makes its cell smaller.
  holder('itemIcon', 76, 76, { x: -5, y: 9, scale: 1.1 }),
  text('labName', '', { style: 'number', x: 96, y: 18, w: 440 }),
  text('labDesc', '', { size: 20, color: 'dim', x: 96, y: 54, w: 450 }),
)

/**
 * The page names of phase are the strings 1 and 2, hence the conversion to a string. The red dot
 * needs a gift to be there and the phase not to be over.
 */
const phaseTab = (phase: number, words: string) => {
  // A tab of 160 and a gap of 16: phase 1 starts at 32, phase 2 at 208.
  const x = 32 + 176 * (phase - 1)
  return [
    chosen({ x: x - 5, y: 19, w: 170, h: 74, show: { phase: String(phase) } }),
    button(`btnPhase${phase}`, words, { x, y: 24, w: 160, controllers: { over: 2, gift: 2 }, parts: [redDot({ x: 136, show: { gift: 1, over: 0 } })] }),
  ]
}

/**
 * Ends 16 units before the panel, and RecvUI gives its loaders the same size.
 */
const phaseBanner = (figure: Box) => bare(BESIDE.x - 16, BESIDE.h, { cut: { x: 'even', y: 'even' } }, banner(HEAD, figure))
/**
 * The order of keys matters. The first goes to bgComp and phase 1, the second to bgComp2 and phase
 * 2, and each key is also the url that the loader asks for.
 */
const phaseBanners = {
  PhaseBg1: phaseBanner(figureHolder('comRole')),
  PhaseBg2: phaseBanner(holder('comRole2', 200, 10, { x: 55, y: 530, scale: 1.3, touch: false })),
}

/**
 * The three pages of state share the foot of the panel: claim now, come back tomorrow, or all
 * claimed.
 */
const RecvUI = activityPage(
  { controllers: { phase: named('1', '2'), state: 3 } },
  ...Object.keys(phaseBanners).map((url, i) =>
    loader(i === 0 ? 'bgComp' : 'bgComp2', { url, fit: 'stretch', w: BESIDE.x - 16, h: BESIDE.h, show: { phase: String(i + 1) } }),
  ),
  panel(
    BESIDE,
    group('grpPhase', {}, ...phaseTab(1, '一测回馈'), ...phaseTab(2, '二测回馈')),
    text('', '连领七天', { style: 'heading', color: 'dim', x: 440, y: 38, w: 148, align: 'right' }),
    list('bonusList', 'bonusItem', { x: 32, y: 112, w: 556, h: 330, gap: 0, select: 'none' }),
    mainButton('btnGet', '领取', { show: { state: 0 } }),
    doneText('明天再来', { show: { state: 1 } }),
    doneText('已全部领取', { show: { state: 2 } }),
  ),
)

uiPackage('Activity8', { MainUI, RecvUI, bonusItem, ...tiles, ...phaseBanners })
