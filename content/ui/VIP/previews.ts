/** Large previews of the privileges. */
import { Privilege } from '#common/define/Enums'
import { sentence } from '../kit/activity'
import { bare, holder, icon, panel, text, use, well } from '../kit/index'
import { loader } from '../kit/pictures'
import type { Box } from '../kit/types'
import { nameOf, SCROLL_PAGES, scrollFaces } from './privilegeData'

/** Shows a picture that the code loads. */
export const vipIcon = bare(100, 100, { opaque: false, controllers: { loadStatus: 3 } }, holder('box', 100, 100, { at: 'fill' }))

/**
 * The backdrop, every preview and the loader share this size, so at the design size a preview
 * fills the loader without being stretched.
 */
const SIZE = { w: 400, h: 456 }
/**
 * The title that a preview lays over this ends at x 284, just before the level text at 296. The
 * well ends at y 356, so the closing words at y 388 stand clear below it.
 */
const privShowCom = bare(
  SIZE.w,
  SIZE.h,
  { opaque: false, cut: { y: 'even' } },
  panel({ at: 'fill' }),
  text('txtPreviewLv', '', { style: 'heading', color: 'accent', x: 296, y: 20, w: 80, align: 'right' }),
  well({ x: 24, y: 76, w: 352, h: 280 }),
)

/**
 * Carries its own y, so whoever spreads it must put a different y after the spread, as the two
 * styles below do. With the y first, 190 would win.
 */
const middle = { x: 20, y: 190, w: 360, align: 'center' } as const
const large = { style: 'title', size: 64, color: 'accent', ...middle, y: 172 } as const
const colored = { style: 'label', size: 26, ...middle, y: 198 } as const
/**
 * One object that stands in two previews, CHAT_COLOR and BUBBLE. Moving it for one moves it in the
 * other.
 */
const ofLevel = sentence({ at: 'top', y: 148, follow: { '': ['center-center', 'middle-middle%'] } }, { color: 'dim' }, '贵族', ['txtLv'], '级')

/** What each privilege does, and how it looks. */
const KINDS: [privilege: Privilege, words: string, ...shown: Box[]][] = [
  [Privilege.CHAT_COLOR, '聊天文字换上贵族的颜色', ofLevel, text('txtColor', '今晚一起点灯吗？', colored)],
  [Privilege.BARRAGE_COLOR, '你的弹幕与众不同', text('txtColor', '这一局真精彩！', colored)],
  [Privilege.SYMBOL, '头像旁挂上贵族标识', use('vipIcon', vipIcon, { x: 88, y: 128, w: 224, h: 176 })],
  [Privilege.EXP, '角色每周能获得更多经验', text('txtExpAdd', '', large)],
  [Privilege.NAME_COLOR, '名字换上贵族的颜色', text('txtColor', '', colored)],
  [Privilege.BUBBLE, '专属的聊天气泡', ofLevel, holder('chatIconCom', 280, 80, { x: 60, y: 192 }), text('', '今晚一起点灯吗？', { ...middle, y: 215 })],
  [Privilege.LIKE, '点赞时带有贵族特效', icon('like', 140, undefined, { x: 130, y: 146 })],
  [Privilege.HEAD_FRAME, '专属的头像框', holder('headIco', 150, 150, { x: 125, y: 141 })],
  [Privilege.BAG, '背包可以装下更多物品', text('txtBag', '', large)],
  [Privilege.PAINT, '专属的绘卷', ...scrollFaces('frameid', 240, { x: 80, y: 96 })],
]
/**
 * Each key joins "Preview" and the privilege's value, and the loader below builds its url the same
 * way, so both templates have to change together. Only PAINT gets the controller "frameid",
 * because its scrolls are shown by pages of that name; on the first page, "none", no scroll
 * appears.
 */
const previews = Object.fromEntries(
  KINDS.map(([privilege, words, ...shown]) => [
    `Preview${privilege}`,
    bare(
      SIZE.w,
      SIZE.h,
      { cut: { y: 'even' }, controllers: privilege === Privilege.PAINT ? { frameid: SCROLL_PAGES } : undefined },
      use('comBg', privShowCom),
      text('', nameOf(privilege), { style: 'heading', x: 24, y: 20, w: 260 }),
      ...shown,
      text('', words, { color: 'dim', ...middle, y: 388 }),
    ),
  ]),
)
/** Shows the preview of the chosen privilege, by the screen's page "priv". */
export const chosenPreview = loader('ldrPreview', {
  x: 856,
  y: 240,
  ...SIZE,
  align: 'top-left',
  fit: 'stretch',
  follow: { $paddingRight: 'right-left', '': 'height' },
  looks: { priv: Object.fromEntries(KINDS.map(([privilege]) => [privilege, { url: `Preview${privilege}` }])) },
})

/**
 * The spread keeps the computed "Preview…" names, under which the loader asks for its contents.
 */
export const items = { vipIcon, privShowCom, ...previews }
