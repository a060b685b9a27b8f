/*
 * Builds the preview panels of the customization window, one for each kind of item, and the tabs
 * and slots they contain. Every panel comes from the same frame, to which it adds its own
 * controllers and boxes. Effects are shown on a stack of empty layers around a common foot point,
 * the honour tip as two broadcast bands, and stickers and sprays as lists of slots. Lists and tabs
 * refer to their components by name, so those names must match the exported keys.
 */
import { topTabFace } from '../kit/controls'
import type { Box, Part } from '../kit/index'
import { bare, button, ELEMENTS, glow, holder, icon, list, part, roundSlot, slide, steps, tag, text, tile, use, well } from '../kit/index'
import { appear } from '../kit/results'

/**
 * Exported because the window sizes its content loader by it.
 */
export const PANEL = { w: 540, h: 592 }
const MIDDLE = PANEL.w / 2
/**
 * The height at which the back, shadow and main layers stand.
 */
const FEET = 452

/**
 * The order of the boxes is the order of drawing: the well lies under the panel's own boxes and
 * the debug text above them. Controllers passed in are added to debug.
 */
function contentPanel(controllers: Part['controllers'], ...boxes: Box[]): Box {
  return bare(
    PANEL.w,
    PANEL.h,
    { cut: { x: MIDDLE, y: 300 }, controllers: { debug: 2, ...controllers } },
    well(PANEL),
    ...boxes,
    text('dbgTxt', '', { optional: true, style: 'hint', x: 16, y: 92, w: 508, h: 84, touch: false, show: { debug: 1 } }),
  )
}

/** The pages of "roleType" are the numbers of the camps. */
const BY_CAMP = { roleType: 3 }
/**
 * A panel that uses these tabs also takes BY_CAMP for its controllers. The tabs are 130 wide and
 * meet at 152, with 6 of the well left on each side.
 */
const camps = () => [
  well({ x: 16, y: 16, w: 272, h: 64 }),
  use('btnHuman', 'CampTab', { x: 22, y: 22, title: '五行者' }),
  use('btnGhost', 'CampTab', { x: 152, y: 22, title: '审判者' }),
]

/** A layer of the preview. Skeletons are placed on its corner. */
const layer = (name: string, x: number, y: number, scale: number) => holder(`preview${name}Box`, 1, 1, { x, y, scale })

/** `behind`: how far left of the figure the back layer lies, for figures that walk to the right. */
const preview = (behind = 0) => [
  glow(460, { at: 'bottom', y: 560 - PANEL.h, alpha: 0.14 }),
  glow(400, { x: MIDDLE - 200, y: FEET - 48, h: 96, alpha: 0.3 }),
  layer('Back', MIDDLE - behind, FEET, behind ? 2.4 : 1.6),
  layer('Shadow', MIDDLE, FEET, 2.2),
  layer('Main', MIDDLE, FEET, 1.05),
  layer('Front', MIDDLE - 160, FEET - 220, 1.5),
]

/**
 * Ends 16 before the panel's right edge: x is 312 and the width 212. The camps' well ends at 288,
 * so both fit side by side. Extra boxes are drawn on top.
 */
const chooser = (name: string, words: string, ...more: Box[]) =>
  tile(
    name,
    { x: PANEL.w - 228, y: 16, w: 212, h: 64 },
    well({ w: 212, h: 64 }),
    holder('iconBox', 52, 52, { x: 8, y: 6 }),
    text('', words, { style: 'heading', size: 24, x: 72, y: 15 }),
    icon('refresh', 22, 'dim', { x: 178, y: 21 }),
    ...more,
  )
const roleChooser = () => chooser('btnChangeRole', '切换角色')
const caption = (words: string) => text('', words, { style: 'hint', y: 544, w: PANEL.w, align: 'center' })

// Broadcasts

const BAND = { w: 420, h: 64 }
/**
 * Stays hidden until something reveals it. A broadcast's own transitions are spread after t0, so
 * one called t0 would replace the slide.
 */
const broadcast = (name: string, transitions: Part['transitions'], ...boxes: Box[]) =>
  part(name, { x: MIDDLE - BAND.w / 2, y: 264, ...BAND, hidden: true, transitions: { t0: slide('left', 0.3), ...transitions } }, ...boxes)

/**
 * The color page is the element's index in ELEMENTS, so their order matters. Step 0 shows no
 * count; 1 to 3 show which opening it is.
 */
const humanUi = broadcast(
  'humanUi',
  {},
  part('bgCom', { ...BAND, controllers: { openCnt: 2 } }, holder('bgContainer', BAND.w, BAND.h)),
  part('avatarComp', { x: 10, y: 6, w: 52, h: 52 }, icon('human', 44, undefined, { x: 4, y: 4 }), holder('box', 52, 52)),
  part(
    'colorComp',
    { x: 80, w: 330, h: 64, controllers: { step: 4, color: ELEMENTS.length } },
    ...ELEMENTS.map(({ name, main }, color) => text('', `开启${name}玄关`, { style: 'heading', color: main, y: 14, show: { color } })),
    ...[1, 2, 3].map((step) => text('', `第 ${step} 次`, { style: 'number', x: 220, y: 16, show: { step } })),
  ),
)

/**
 * Only the background has a motion of its own in bgShow; the words and numbers stay put.
 */
const ghostUi = broadcast(
  'ghostUi',
  { bgShow: steps({ bgContainer: appear(0) }) },
  holder('bgContainer', BAND.w, BAND.h),
  icon('ghost', 44, undefined, { x: 14, y: 10 }),
  text('', '淘汰', { style: 'heading', x: 80, y: 14 }),
  text('txtIndex', '', { style: 'number', size: 28, color: 'accent', x: 136, y: 13, w: 32, align: 'center' }),
  text('', '号', { style: 'heading', x: 172, y: 14 }),
  text('', '累计', { size: 20, x: 280, y: 17 }),
  part('lblKillCnt', { as: 'label', x: 324, y: 13, w: 44, h: 38 }, text('title', '', { style: 'number', size: 28, color: 'accent', w: 44, align: 'center' })),
  text('', '人', { size: 20, x: 372, y: 17 }),
)

// Slots

function slot(size: number, controllers: Part['controllers'], ...more: Box[]): Box {
  // Both marks need setting mode and a filled slot; replace then chooses between swapping and
  // removing. An empty slot in setting mode shows the plus instead.
  const FILLED = { setting: 1, isEmpty: 0 }
  // The inner btn has no face of its own and covers the slot only while it is filled. Sizes follow
  // the slot: at 96 the round face is 88 and the picture about 60.
  return bare(
    size,
    size,
    { as: 'button', controllers: { isEmpty: 2, setting: 2, replace: 2, debug: 2, ...controllers } },
    roundSlot(size - 8, { x: 4, y: 4 }),
    holder('icon', size * 0.62, size * 0.62, { at: 'center' }),
    button('btn', '', { style: 'bare', w: size, h: size, show: { isEmpty: 0 }, parts: [] }),
    text('', '+', { style: 'number', size: 36, color: 'dim', at: 'center', y: -2, w: 40, align: 'center', show: { setting: 1, isEmpty: 1 } }),
    tag('', '换', 'time', { x: size - 38, show: { ...FILLED, replace: 1 } }),
    tag('', '卸', 'news', { x: size - 38, show: { ...FILLED, replace: 0 } }),
    text('dbgTxt', '', { style: 'hint', outline: true, show: { debug: 1 } }),
    ...more,
  )
}

/**
 * The place is spread last, so a caller could also override scroll and select.
 */
const slots = (name: string, item: string, place: Parameters<typeof list>[2]) => list(name, item, { scroll: false, select: 'none', ...place })
const heading = (words: string, y: number) => text('', words, { style: 'label', color: 'dim', x: 24, y })
/**
 * Setting 0 has one button in the middle, 170 + 200 + 170 = 540; setting 1 has two with equal
 * margins of 58. The panel must declare the setting controller, as both users do.
 */
const modeButtons = () => [
  button('btnSetting', '设置', { x: 170, y: 504, w: 200, show: { setting: 0 } }),
  button('btnCancel', '取消', { x: 58, y: 504, w: 200, show: { setting: 1 } }),
  button('btnSubmit', '保存', { style: 'primary', x: 282, y: 504, w: 200, show: { setting: 1 } }),
]

/**
 * The list sizes are worked out from the slots, and the lists do not scroll. Five stickers of 96
 * with gaps of 4 need 496 of 500, and two rows need 196. Three sprays of 140 with gaps of 24 need
 * 468, and two rows 304. Change a slot's size and these must follow.
 */
export const panelItems = {
  CampTab: bare(130, 52, { as: 'radio' }, ...topTabFace(130)),
  MoveFxPanel: contentPanel(BY_CAMP, ...preview(140), ...camps(), roleChooser(), caption('移动时出现，每个角色可以分别设置')),
  ItemFxPanel: contentPanel(
    {},
    ...preview(),
    chooser('btnSelectItem', '切换道具', holder('redDotBox', 24, 24, { x: 194, y: -6 })),
    caption('在比赛中使用这件道具时出现'),
  ),
  HallwayFxPanel: contentPanel({}, ...preview(), caption('开启玄关时出现')),
  ReviveFxPanel: contentPanel({}, ...preview(), roleChooser(), caption('重新回到比赛时出现')),
  KnockoutFxPanel: contentPanel({}, ...preview(), roleChooser(), caption('被淘汰时出现')),
  HonorTipPanel: contentPanel(
    BY_CAMP,
    glow(500, { x: 20, y: 146, h: 300, alpha: 0.14 }),
    ...camps(),
    humanUi,
    ghostUi,
    caption('开启玄关或淘汰对手时，全场都能看到'),
  ),
  StickerPanel: contentPanel(
    { ...BY_CAMP, setting: 2 },
    ...camps(),
    heading('手动发送', 94),
    slots('lstManual', 'StickerListItem', { x: 20, y: 126, w: 500, h: 196, columns: 5, gap: 4 }),
    heading('自动发送', 330),
    slots('lstAuto', 'StickerListItem', { x: 20, y: 362, w: 500, h: 96, axis: 'x', gap: 4 }),
    ...modeButtons(),
  ),
  StickerListItem: slot(96, { useType: 2 }, text('title', '', { style: 'hint', y: 94, w: 96, align: 'center', show: { useType: 1 } })),
  SprayPaintPanel: contentPanel(
    { setting: 2 },
    heading('比赛中可以使用的喷漆', 28),
    slots('lst', 'SprayPaintListItem', { x: 36, y: 110, w: 468, h: 304, columns: 3, gap: 24 }),
    ...modeButtons(),
  ),
  SprayPaintListItem: slot(140, {}),
}
