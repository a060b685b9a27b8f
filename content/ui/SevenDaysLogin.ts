/*
 * Builds two windows: one with a tile for each day of the login rewards, and one in which the
 * player picks one of two roles. `loginRewards` decides how many tiles there are, `placeOf` sets
 * them in rows of four, and `sheetOf` gives both windows the same sheet, head and transitions.
 */
import { skinLooks } from '#content/skinLooks'
import { loginRewards } from '#content/tables/loginRewards'
import type { Box, Part } from './kit/index'
import { button, closeMark, face, figure, glow, holder, panel, paper, part, pop, screen, sheetHead, tag, text, theme, tile, uiPackage, use } from './kit/index'
import { rowFace, rowFaceWithGift } from './kit/surfaces'

const TILE = { w: 248, h: 212 }
/**
 * Pages of the controller "state". It has three, and page 1 has no look of its own: the tile then
 * shows its plain face, neither dimmed nor glowing.
 */
const [CLAIMED, CLAIMABLE] = [0, 2]

/** The code puts an item cell into each holder. */
function dayTile(...cells: Box[]): Box {
  return tile(
    '',
    { ...TILE, on: 'night', controllers: { state: 3 } },
    face(rowFace(TILE.h), { at: 'fill' }),
    face(rowFaceWithGift(TILE.h), { at: 'fill', show: { state: CLAIMABLE } }),
    glow(230, { at: 'center', show: { state: CLAIMABLE } }),
    text('title', '', { style: 'heading', size: 24, y: 12, w: TILE.w, align: 'center' }),
    ...cells,
    text('txtName', '', { optional: true, size: 20, x: 8, y: 170, w: TILE.w - 16, align: 'center', looks: { state: { [CLAIMED]: { alpha: 0.5 } } } }),
    tag('', '已领取', 'done', { at: 'top-right', x: -10, y: 14, show: { state: CLAIMED } }),
  )
}

const cell = (name: string, x: number) => holder(name, 104, 104, { optional: true, x, y: 56, looks: { state: { [CLAIMED]: { alpha: 0.4 } } } })

const SevenDaysRewardItem = dayTile(cell('box0', 72))
const SevenDaysRewardRoleItem = dayTile(cell('box0', 14), cell('box1', 130))

/**
 * Index 7 gives x = 40 + 3 × 264 = 832 and y = 118 + 228 = 346, so the tile ends at 1080 and
 * leaves a margin of 40 in the sheet of 1120. A third row would start at 574 and run out of the
 * sheet's height of 600.
 */
const placeOf = (i: number) => ({ x: 40 + (i % 4) * (TILE.w + 16), y: 118 + Math.floor(i / 4) * (TILE.h + 16) })

function sheetOf(title: string, details: Part & Box, ...boxes: Box[]): Box {
  const uiCom = part(
    'uiCom',
    { ...details, at: 'center', on: 'paper', pivot: [0.5, 0.5] },
    paper({ at: 'fill' }),
    ...sheetHead('signIn', title, details.w),
    closeMark(),
    ...boxes,
  )
  return screen({ transitions: { show: pop('in', 'uiCom'), hide: pop('out', 'uiCom') } }, uiCom)
}

const SevenDaysLoginWindow = sheetOf(
  '登录有礼',
  { w: 1120, h: 600, controllers: { showSelection: 2, reverseReward: 2 } },
  text('', '每天来点一次灯，第2、3天送角色，第8天送皮肤，已有则得20精粹', { color: 'dim', x: 260, y: 40 }),
  ...loginRewards.flatMap(([{ words }], i) => {
    const { x, y } = placeOf(i)
    // Day 2 has two tiles in one place: this one with a single cell on page 0 of "showSelection",
    // and `day2Select` with two cells on page 1.
    const show = i === 1 ? { showSelection: 0 } : undefined
    const amount = text('', words, { style: 'label', color: theme.words.main, outline: true, x: x + 72, y: y + 130, w: 98, align: 'right', touch: false })
    // The amount is a box of its own after the tile, so it lies over the cell; words without a
    // leading "×" are left out.
    return [use(`day${i + 1}`, SevenDaysRewardItem, { x, y, title: `第${i + 1}天`, show }), ...(words.startsWith('×') ? [amount] : [])]
  }),
  use('day2Select', SevenDaysRewardRoleItem, { ...placeOf(1), title: '第2天', show: { showSelection: 1 } }),
)

function choice(name: string, skinId: number, words: string, x: number): Box[] {
  return [
    panel({ x, y: 150, w: 300, h: 280 }),
    figure(skinLooks[skinId], 0.8, { x: x + 130, y: 408 }),
    button(name, words, { style: 'primary', x: x + 20, y: 448, w: 260 }),
  ]
}

const SelectRewardWindow = sheetOf(
  '选一位角色',
  { w: 720, h: 552 },
  text('', '另一位会在第3天来到你身边', { color: 'dim', y: 106, w: 720, align: 'center' }),
  ...choice('btnGetJianying', 10201, '五行者·青禾', 44),
  ...choice('btnGetSichu', 30101, '审判者·残灯', 376),
)

uiPackage('SevenDaysLogin', { SevenDaysLoginWindow, SelectRewardWindow, SevenDaysRewardItem, SevenDaysRewardRoleItem })
