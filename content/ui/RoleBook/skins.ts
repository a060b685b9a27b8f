/** The skins' page: cards in a strip, and the ways to the other pages. */
import type { Box, Part } from '../kit/index'
import {
  area,
  bare,
  button,
  dialog,
  dotPlace,
  drawing,
  face,
  holder,
  icon,
  list,
  panel,
  part,
  roundSlot,
  row,
  rule,
  sealWord,
  tag,
  text,
  theme,
  tile,
  use,
  well,
} from '../kit/index'
import { box } from '../kit/svg'

/**
 * The size of a card, which its drawn edge, the touch area and the height of the list share.
 */
const CARD = { w: 168, h: 286 }
/** Of the pictures behind the figures. */
const GROUND = { w: 246, h: 424 }
/**
 * Fits the picture to the height of the card: 286 / 424 is about 0.675, which makes it 166 wide.
 * The card centres that with an x of about 1.
 */
const groundScale = CARD.h / GROUND.h
/**
 * Page 0 of campTypeC is a real skin.
 */
const SKIN = { campTypeC: 0 }
/**
 * The other two pages turn the card into a filler that promises more to come.
 */
const FILLER = { campTypeC: [1, 2] }

/**
 * One edge for each page of qualityC, shown just on real skins.
 */
const edge = (quality: number) => {
  // A quality without a colour in the theme gets a plain night tone, so the card still has an
  // edge.
  const line = box(0, 0, CARD.w, CARD.h, 14, 'none', { line: theme.quality[quality] || theme.night[5], width: 4 })
  // The edge covers the whole card, so it must let touches through to it. The quality in the name
  // keeps the drawings apart.
  return face(drawing(CARD.w, CARD.h, line, { name: `edge.${quality}` }), { touch: false, show: { ...SKIN, qualityC: quality } })
}

/**
 * dressC is 0 for not owned, 1 for worn, 2 for owned and 3 for the button to put it on. Page 0
 * also asks for a real skin, so that a filler left on it doesn't claim to be missing from the
 * collection. Pages 1 to 3 don't ask, so keep fillers on 0. The six edges match the six pages of
 * qualityC.
 */
const RoleSkinItem = bare(
  CARD.w,
  CARD.h,
  { as: 'button', controllers: { campTypeC: 3, dressC: 4, qualityC: 6, hideBlackC: 2 } },
  area('bg', CARD),
  well({ at: 'fill', show: FILLER }),
  icon('skin', 84, theme.night[4], { at: 'center', y: -30, show: FILLER }),
  text('', '敬请期待', { style: 'heading', size: 30, color: 'off', y: 214, w: CARD.w, align: 'center', show: FILLER }),
  holder('bgBox', GROUND.w, GROUND.h, { x: (CARD.w - groundScale * GROUND.w) / 2, scale: groundScale, show: SKIN }),
  // A little to the left, for what it carries.
  holder('skinBox', CARD.w, 190, { x: -10, y: 6, scale: 0.92, pivot: [0.5, 0.5], show: SKIN }),
  holder('nameBox', CARD.w, 48, { y: 184, scale: 0.9, pivot: [0.5, 0.5], show: SKIN }),
  ...[0, 1, 2, 3, 4, 5].map(edge),
  holder('restrictBox', CARD.w, CARD.h, { show: { hideBlackC: 1 } }),
  text('', '未拥有', { color: 'dim', y: 236, w: CARD.w, align: 'center', show: { ...SKIN, dressC: 0 } }),
  text('', '穿戴中', { color: 'good', y: 236, w: CARD.w, align: 'center', show: { dressC: 1 } }),
  text('', '已拥有', { y: 236, w: CARD.w, align: 'center', show: { dressC: 2 } }),
  sealWord('用', 36, { x: 10, y: 10, show: { dressC: 1 } }),
  part('dayLabel', { x: 94, y: 12, w: 64, h: 28, as: 'label' }, tag('title', '', 'time', { w: 64 })),
  button('btnDress', '穿戴', { x: 24, y: 230, w: 120, h: 48, show: { dressC: 3 } }),
)

/**
 * A function, so that each entry gets a dot of its own.
 */
const dot = () => dotPlace(52, -6)

/** An icon button on a panel, where words have no outline. */
function entry(name: string, sign: string, title: string, details: Part, ...more: Box[]): Box {
  // The words start at 66, just under the round slot of 64.
  const words = text('', title, { style: 'label', size: 18, y: 66, w: 80, align: 'center' })
  // Width and height follow the spread, so details can set place, controllers and visibility but
  // not the size. Sign and slot share a middle, 13 + 19 = 32. Extra boxes come last, to lie over
  // the sign.
  return tile(name, { ...details, w: 80, h: 92 }, roundSlot(64, { at: 'top' }), icon(sign, 38, undefined, { at: 'top', y: 13 }), words, ...more)
}

/**
 * Has no name of its own; the panel names it 'expCom' where it is used.
 */
const ExpBook = entry('', 'levelUp', '升级', { controllers: { addCtrl: 2 } }, dot())

/**
 * c1 1 adds a small role picture and the chapter over the sign. The chapter is outlined, unlike
 * the title, because it stands on the picture and not on the panel.
 */
const BtnStory = entry(
  '',
  'story',
  '故事',
  { controllers: { c1: 2 } },
  holder('roleBox', 28, 28, { y: 38, show: { c1: 1 } }),
  text('txtChapter', '', { style: 'label', size: 18, outline: true, x: 56, y: 40, w: 24, align: 'center', show: { c1: 1 } }),
  dot(),
)

/**
 * Cards overlap by 18, so each begins 150 after the one before and three need 168 + 2 * 150 = 468.
 * That is 28 more than the panel, which is why the list starts at -14. A wider card or another gap
 * changes both numbers.
 */
const RoleSkinPanel = bare(
  440,
  480,
  { controllers: { showExpC: 2, showEquipC: 2 } },
  panel({ at: 'fill' }),
  // Three cards wide. The outer ones are drawn smaller, so that they stay inside the panel.
  list('list', 'RoleSkinItem', { axis: 'x', x: -14, y: 36, w: 468, h: CARD.h, gap: -18, select: 'none', scroll: { inertia: false, bars: 'none' } }),
  rule(392, { x: 24, y: 352 }),
  row(
    { live: true, at: 'top', y: 368, gap: 20 },
    use('expCom', ExpBook, { show: { showExpC: 1 } }),
    entry('btnAttribute', 'talent', '属性', {}),
    use('btnStory', BtnStory),
    entry('btnEquip', 'equip', '装备', { show: { showEquipC: 1 } }),
  ),
  entry('btnGrowUp', 'levelUp', '成长', { at: 'bottom-right', x: -8, y: -20 }),
)

/**
 * Returns the boxes of one line flat, for spreading into a dialog. Its own boxes are placed from
 * y, but those in more keep the places they were given.
 */
function offer(name: string, sign: string, title: string, words: string, action: string, y: number, ...more: Box[]): Box[] {
  return [
    icon(sign, 52, theme.brass[2], { x: 48, y: y + 10 }),
    text('', title, { style: 'heading', size: 24, x: 120, y }),
    text('', words, { size: 20, color: 'dim', x: 120, y: y + 36 }),
    ...more,
    button(name, action, { x: 540, y: y + 4, w: 140 }),
  ]
}

/**
 * The lines are 94 apart. txtChest follows the words of the third one: they start at 120 and are
 * five characters of 20, so 224 leaves a gap of 4. Its y of 348 must move along with the 310 of
 * that line.
 */
const UpLevelWin = dialog(
  '获取经验',
  { icon: 'levelUp', w: 720, h: 520 },
  ...offer('btnExp0', 'time', '双倍经验卡(30分钟)', '三十分钟内的对战获得双倍经验', '获取', 122),
  ...offer('btnExp1', 'exp', '双倍经验卡(3胜)', '接下来获胜的三局对战获得双倍经验', '获取', 216),
  ...offer('btnGo', 'box', '开启宝箱', '现有宝箱：', '前往', 310, text('txtChest', '', { style: 'label', color: 'accent', x: 224, y: 348, w: 60 })),
  button('btnClose', '知道了', { style: 'primary', at: 'bottom', y: -40, w: 220 }),
)

/**
 * ExpBook and BtnStory are items of their own, while the other entries are built right inside the
 * panel.
 */
export const items = { RoleSkinItem, ExpBook, BtnStory, RoleSkinPanel, UpLevelWin }
