/*
 * Describes an offer for one role with three tasks. Each task is a well made by task, with a line
 * from title, a line for the reward, and a button from taskButton that has its own six states. The
 * page itself has only the controller unlock, which swaps the two dates in the banner.
 */
import { skinLooks } from '#content/skinLooks'
import { activityPage, BESIDE, digitsFont, digitsUnderTitle, priceButton, sentence, videoButton } from './kit/activity'
import { banner, button, panel, text, tile, uiPackage, well } from './kit/index'
import type { Box } from './kit/types'

/**
 * The tile and the three buttons drawn in it share this size, so the area that takes the touch is
 * the one the player sees.
 */
const SIZE = { w: 140, h: 64 }
/**
 * Serves the states in which there is nothing to press: 3, 4 and 5 show a word where 0, 1 and 2
 * show a button.
 */
const word = (words: string, state: number, color: string) =>
  text('', words, { style: 'heading', size: 24, color, at: 'center', w: SIZE.w, align: 'center', show: { state } })

/** Its pictures take no touches, so that the button gets them. */
const taskButton = (id: number) =>
  tile(
    `btnTask${id}`,
    { ...SIZE, x: 400, y: 18, controllers: { state: 6 } },
    button('', '解锁', { ...SIZE, touch: false, show: { state: 0 } }),
    button('', '前往', { ...SIZE, touch: false, show: { state: 1 } }),
    button('', '领取', { ...SIZE, style: 'primary', touch: false, show: { state: 2 } }),
    word('已领取', 3, 'good'),
    word('已结束', 4, 'off'),
    word('进行中', 5, 'dim'),
  )

/**
 * The id starts at 1 and gives both the button's name and the place: the first well stands at 16 +
 * 108 = 124 and the third at 16 + 324 = 340. Wells are 100 high, which leaves 8 between them. The
 * pieces of the reward come last, because a rest parameter has to.
 */
const task = (id: number, title: Box, ...reward: Parameters<typeof sentence>[2][]) =>
  well({ x: 32, y: 16 + 108 * id, w: 556, h: 100 }, title, sentence({ x: 24, y: 54 }, { size: 20, color: 'dim' }, ...reward), taskButton(id))
/**
 * The type of a piece is read from sentence itself, so this helper follows when sentence accepts
 * something new.
 */
const title = (...words: Parameters<typeof sentence>[2][]) => sentence({ x: 24, y: 16 }, { style: 'number' }, ...words)

/**
 * unlock 0 shows txtActTime and unlock 1 shows txtEndTime, so the two dates are not seen together.
 * In the third task the title has a changing number as well, 300/300, next to the one in its
 * reward line.
 */
const MainUI = activityPage(
  { controllers: { unlock: 2 } },
  banner(
    { accent: 'moon', emblem: skinLooks[11201], title: '银钩之约', sentence: '用她对战，每局都有返还', seed: 29, tall: true },
    digitsUnderTitle('Activity29', 'txtActTime', { show: { unlock: 0 } }),
    digitsUnderTitle('Activity29', 'txtEndTime', { show: { unlock: 1 } }),
  ),
  panel(
    BESIDE,
    sentence({ x: 32, y: 24 }, { style: 'heading' }, '拥有银钩后', ['txtDay', '14天'], '内完成'),
    text('', '附带她的经典皮肤', { size: 20, color: 'dim', x: 32, y: 72 }),
    // Every role has that skin, and nobody sells it.
    ...['txtSkinValue', 'txtSkinValue2'].map((name) => text(name, '', { hidden: true })),
    videoButton('btnVideo', '技能', { x: 452, y: 36, w: 136 }),
    task(1, title('永久拥有银钩'), '可得', ['txtTask1', '200'], '青玉'),
    task(2, title('用银钩完成三场对战'), '可得', ['txtTask2', '300'], '青玉'),
    task(3, title('用银钩对战返还', ['txtTask3', '300/300']), '攒满可得', ['txtMaxEmoney', '300'], '朱玉'),
    priceButton('btnBuy', 'emoney', { style: 'primary', w: 300, h: 88, at: 'bottom', y: -32 }),
  ),
)

uiPackage('Activity29', { MainUI, Digits: digitsFont({ y: '月', r: '日' }) })
