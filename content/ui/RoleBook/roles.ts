/** The left side: camps, roles, skills, and the few words under the figure. */
import { bare, dotPlace, drawing, face, glow, holder, icon, list, progress, roundSlot, SELECTED, slide, tag, text, theme, well } from '../kit/index'
import { rowFace, slipFace } from '../kit/surfaces'
import { box } from '../kit/svg'

/**
 * The frame of a chosen role is drawn at this size too. The face of the row has its height of 94
 * written out, so change both.
 */
const ROW = { w: 264, h: 94 }
const chosenEdge = drawing(ROW.w, ROW.h, box(0, 0, ROW.w, ROW.h, 14, 'none', { line: theme.lamp[1], width: 4 }), { name: 'chosen' })

/**
 * The slip lies behind the words only while the button is selected, and the words then go from dim
 * to ink to stay readable on it. The window fills in the title.
 */
const BtnPage = bare(
  126,
  52,
  { as: 'radio' },
  face(slipFace(52), { at: 'fill', show: SELECTED }),
  text('title', '', {
    style: 'heading',
    size: 24,
    at: 'fill',
    w: 126,
    h: 52,
    align: 'center',
    color: 'dim',
    looks: { button: { selected: { color: theme.ink[0] } } },
  }),
  dotPlace(104, -12),
)

/**
 * freeLabelC 1 puts the trial tag where the lock would be, so the lock needs both ctrlOwn 0 and
 * freeLabelC 0. isGray acts on the picture alone; level and bar keep their colours.
 */
const RoleListItem = bare(
  ROW.w,
  ROW.h,
  { as: 'radio', controllers: { roleType: 3, ctrlOwn: 2, isGray: 2, freeLabelC: 2 } },
  face(rowFace(94), { at: 'fill' }),
  face(chosenEdge, { show: SELECTED }),
  glow(200, { x: -20, y: 2, h: 90, alpha: 0.35, show: SELECTED }),
  holder('roleImg', 176, 72, { x: 12, y: 11, looks: { isGray: { 1: { gray: true, alpha: 0.55 } } } }),
  text('txtLevel', '', { style: 'label', size: 18, color: 'dim', x: 98, y: 53, w: 56 }),
  progress('levelBar', { x: 156, y: 59, w: 94 }),
  tag('', '体验', 'time', { x: 196, y: 16, show: { freeLabelC: 1 } }),
  icon('lock', 26, 'dim', { x: 224, y: 16, show: { ctrlOwn: 0, freeLabelC: 0 } }),
  dotPlace(234, -2),
)

/**
 * Of the two slides only t0 runs by itself; t1 has to be played by the code.
 */
const RoleListContainer = bare(
  276,
  498,
  { opaque: false, transitions: { t0: slide('left'), t1: slide('right') }, auto: ['t0'] },
  list('roleList', 'RoleListItem', { w: 264, h: 498, gap: 8 }),
)

/**
 * The pivot keeps the icon in the middle when it is scaled: 52 * 0.84 is about 44 in a slot of 72.
 */
const RoleSkillIconItem = bare(72, 72, { as: 'button' }, roundSlot(72), holder('iconContainer', 52, 52, { at: 'center', scale: 0.84, pivot: [0.5, 0.5] }))

/**
 * Scrolling is off, so the icons have to fit. Five take 5 * 72 + 4 * 12 = 408 of the 456; a sixth
 * would need 492.
 */
const SkillListPanel = bare(72, 456, { opaque: false }, list('skillIconList', 'RoleSkillIconItem', { w: 72, h: 456, gap: 12, scroll: false }))

/** Without the three holders the code puts its pictures at places of its own. */
const InformationCom = bare(
  480,
  120,
  { as: 'button' },
  well({ at: 'fill' }),
  holder('bgBox', 96, 36, { x: 16, y: 10, optional: true }),
  holder('nameBox', 110, 36, { x: 126, y: 10, optional: true }),
  holder('descBox', 120, 36, { x: 220, y: 10, optional: true }),
  text('txtInfomation', '', { size: 20, x: 18, y: 52, w: 448, h: 62, shrink: true }),
)

/**
 * The keys are the names by which the window and the lists ask for these items, so a new name here
 * has to be carried over to those strings.
 */
export const items = { BtnPage, RoleListItem, RoleListContainer, RoleSkillIconItem, SkillListPanel, InformationCom }
