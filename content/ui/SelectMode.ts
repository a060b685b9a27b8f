/*
 * Builds the screen for choosing a game mode, with a list of modes at the left, the chosen mode's
 * picture at the right and its buttons below. For each entry in modeLooks it also makes three
 * pieces of art: a row at rest, a row when chosen, and the words that slide in over the picture.
 * The list item and the screen contain just empty holders of matching size, so the art is put into
 * them at run time. Controllers decide which buttons and notices appear.
 */
import { modeLooks } from '../modeLooks'
import type { Picture } from './kit/Book'
import type { Box } from './kit/index'
import {
  bare,
  button,
  glow,
  holder,
  icon,
  list,
  listRow,
  loop,
  page,
  panel,
  part,
  picture,
  pill,
  pulse,
  SELECTED,
  screen,
  screenHead,
  slide,
  steps,
  tag,
  text,
  theme,
  tile,
  UNSELECTED,
  uiPackage,
  use,
  well,
} from './kit/index'
import { drawing, face } from './kit/pictures'
import { slipFace, wellFace } from './kit/surfaces'
import { box } from './kit/svg'

/**
 * Shared by the list, its items and their art, which must agree to lie on each other. Six rows
 * with gaps of 12 take 588 of the list's 592 units.
 */
const ROW = { w: 264, h: 88 }
/**
 * Ends at 468 on the screen, 16 above the panel, whose lower edge at 696 is level with that of the
 * list.
 */
const CHART = { w: 944, h: 364 }

const { brass, radius } = theme
/**
 * Keeps 24 units at each edge from being stretched, so of a drawing of 56 just the middle 8 grow
 * and the corners stay round. Mask and edge share it, or their corners would differ.
 */
const chartCorners = { slice: [24, 24, 24, 24] } satisfies Partial<Picture>
/** The picture is larger than its frame. */
const chartShape = drawing(56, 56, box(0, 0, 56, 56, radius.panel, '#FFFFFF'), { ...chartCorners, name: 'chart.shape' })
/**
 * Just a line without filling. It is laid over the masked picture, outside the mask, so the mask
 * doesn't cut it.
 */
const chartEdge = drawing(56, 56, box(0, 0, 56, 56, radius.panel, 'none', { line: brass[2], width: 2, lineAlpha: 0.8 }), {
  ...chartCorners,
  name: 'chart.edge',
})

/**
 * Makes one state of a mode's row. The chosen one has dark ink on a slip, the other light words on
 * a common list row. The id must be a key of modeLooks, since taking `name` from a missing entry
 * throws. The ticket starts hidden.
 */
function buttonArt(id: number, isDown: boolean): Box {
  const { name, icon: sign } = modeLooks[id]
  const words = [
    text('label', name, { style: 'heading', size: 28, at: 'left', x: 84, w: 124, color: isDown ? theme.ink[0] : 'main' }),
    icon(sign, 44, isDown ? theme.seal[1] : undefined, { at: 'left', x: 24 }),
    part(
      'ticketCom',
      { as: 'label', at: 'right', x: -10, w: 72, h: 32, hidden: true },
      icon('passTicket', 24, isDown ? theme.seal[1] : 'accent', { at: 'left' }),
      text('title', '', { style: 'label', at: 'left', x: 28, w: 44, color: isDown ? theme.ink[0] : 'main' }),
    ),
  ]
  // The label comes from 8 units at the left when chosen and from the right when let go, so the
  // two states seem to push it to and fro.
  const transitions = {
    t0: steps({
      label: [
        [0, { x: isDown ? -8 : 8 }],
        [0.16, { x: 0 }],
      ],
    }),
  }
  // Either way the size is that of ROW, so both fit the holders in ModeBtnItem.
  return isDown ? bare(ROW.w, ROW.h, { transitions }, face(slipFace(ROW.h), { at: 'fill' }), ...words) : listRow(ROW.w, ROW.h, { transitions }, ...words)
}

/**
 * Starts by itself when shown: the words slide in once while the halo pulses on in its own loop.
 * It has the size of circleBox and isn't opaque, so that it doesn't block the picture beneath.
 */
function modeAni(id: number): Box {
  const { name, sentence } = modeLooks[id]
  return bare(
    CHART.w,
    CHART.h,
    { opaque: false, transitions: { t0: slide('left') }, auto: ['t0'] },
    part('halo', { x: -10, y: -50, w: 260, h: 260, pivot: [0.5, 0.5], transitions: { t0: loop(pulse()) }, auto: ['t0'] }, glow(260, { alpha: 0.16 })),
    text('', name, { style: 'title', size: 56, x: 40, y: 32 }),
    text('', sentence, { size: 22, x: 42, y: 116, outline: true }),
  )
}

/**
 * Being chosen swaps the two holders, so both must be filled. A closed mode shows a lock and dims
 * its resting row to 0.55; the chosen row stays bright. Page 0 of tagC shows no tag, and the two
 * tags can share a corner as they never appear together.
 */
const ModeBtnItem = bare(
  ROW.w,
  ROW.h,
  { as: 'radio', controllers: { tagC: 3, isOpenC: 2 } },
  holder('upPos', ROW.w, ROW.h, { show: UNSELECTED, looks: { isOpenC: { 1: { alpha: 0.55 } } } }),
  holder('downPos', ROW.w, ROW.h, { show: SELECTED }),
  icon('lock', 26, 'off', { at: 'right', x: -18, show: { isOpenC: 1 } }),
  tag('', '热', 'news', { at: 'top-right', x: -8, y: 8, show: { tagC: 1 } }),
  tag('', '新', 'done', { at: 'top-right', x: -8, y: 8, show: { tagC: 2 } }),
)

/**
 * addCtrl picks what stands at the right: 0 the number, 1 the offer to buy, 2 the number with a
 * plus. The number keeps 20 units free there for the plus. The icon's holder of 110 is scaled to
 * 66 to fit the height of 84.
 */
const ModeExpItem = tile(
  '',
  { w: 228, h: 84, controllers: { addCtrl: 3, expC: 3 } },
  well({ at: 'fill', w: 228, h: 84 }),
  holder('iconPos', 110, 110, { x: 8, y: 9, scale: 0.6 }),
  text('', '双倍经验', { style: 'label', x: 80, y: 12, w: 96 }),
  text('txtTime', '', { size: 20, color: 'dim', x: 80, y: 44, w: 100, looks: { expC: { 2: { color: theme.words.good } } } }),
  text('txtNum', '', { style: 'label', color: 'accent', at: 'right', x: -20, w: 30, align: 'right', show: { addCtrl: [0, 2] } }),
  text('', '+', { style: 'label', size: 26, color: 'accent', at: 'right', x: -2, w: 20, show: { addCtrl: 2 } }),
  text('', '购买', { style: 'label', size: 18, color: 'accent', at: 'right', x: -8, w: 40, show: { addCtrl: 1 } }),
)

/** Whoever taps 开始游戏 in the lobby twice, because this screen is slow to come, taps its lower right corner, so nothing there takes taps. */
function camp(key: 'human' | 'ghost', name: string, title: string, x: number, gradeY: number): Box[] {
  // Page 1 of btnC shows both camps with their grades, page 2 the one button to enter, and page 0
  // neither. `key` also forms the name of the grade's box, so humanDanCom comes from 'human'.
  const show = { btnC: 1 }
  return [
    part(
      `${key}DanCom`,
      { at: 'bottom-right', x: -24, y: gradeY, w: 300, h: 56, show },
      holder('pos', 48, 48, { x: 48, y: 4 }),
      text('txtDan', '', { style: 'label', size: 22, at: 'left', x: 108, w: 190 }),
    ),
    button(name, title, { at: 'bottom', x, y: -86, w: 288, h: 88, icon: key, style: key === 'human' ? 'primary' : 'plain', show }),
  ]
}

/**
 * Notices over the picture depend on openC: 0 shows labelOpen, 1 timeLabel, 2 neither. While
 * unLock is 0 the second line is hidden and the background shrinks from 92 to 52 to match. The bar
 * `img` lies exactly over its pale track and is filled from one side, so its width needn't change.
 */
const uiSkin = screen(
  { cut: { x: 980, y: 280 }, controllers: { btnC: 3, openC: 3, showCurDan: 2, showExpC: 2 } },
  page(),
  ...screenHead('btnClose', 'mode', '选择模式'),
  button('btnRule', '玩法', { at: 'top-right', x: -24, y: 16, w: 148, icon: 'story' }),
  tile(
    'btnAdvanced',
    { at: 'top-right', x: -188, y: 16, w: 228, h: 64 },
    well({ at: 'fill', w: 228, h: 64 }),
    text('', '进阶试炼', { style: 'label', x: 16, y: 10, w: 100 }),
    text('valueLab', '', { style: 'label', color: 'accent', x: 126, y: 10, w: 44, align: 'right' }),
    text('maxLab', '', { style: 'label', color: 'dim', x: 170, y: 10, w: 48 }),
    face(drawing(196, 8, box(0, 0, 196, 8, 4, theme.night[5])), { x: 16, y: 44, alpha: 0.5 }),
    picture('img', drawing(196, 8, box(0, 0, 196, 8, 4, theme.lamp[1])), { x: 16, y: 44, fill: 'horizontal' }),
  ),
  button('btnInvite', '组队邀请', { at: 'top-right', x: -432, y: 16, w: 196, icon: 'invite' }),
  list('modeList', 'ModeBtnItem', { x: 24, y: 104, w: ROW.w, h: 592, gap: 12, select: 'single' }),
  part(
    '',
    { x: 312, y: 104, ...CHART },
    part(
      '',
      { at: 'fill', ...CHART, mask: 'outline' },
      picture('outline', chartShape, { at: 'fill' }),
      // In the size of the pictures, of which larger screens show more at the left and at the top.
      holder('chartBox', 1264, 604, { at: 'bottom-right' }),
    ),
    face(chartEdge, { at: 'fill', touch: false }),
    holder('circleBox', CHART.w, CHART.h, { at: 'top-left' }),
  ),
  panel({ x: 312, y: 484, w: CHART.w, h: 212 }),
  ...camp('human', 'btnHuman', '五行者', -160, -140),
  ...camp('ghost', 'btnGhost', '审判者', 144, -64),
  button('btnEnter', '进入', { at: 'bottom', x: 120, y: -86, w: 360, h: 88, icon: 'enter', style: 'primary', show: { btnC: 2 }, controllers: { stateC: 2 } }),
  use('winExp', 'ModeExpItem', { at: 'top-right', x: -448, y: 124, show: { showExpC: 1 } }),
  use('doubleExp', 'ModeExpItem', { at: 'top-right', x: -208, y: 124, show: { showExpC: 1 } }),
  part(
    'timeLabel',
    { as: 'label', x: 352, y: 392, w: 360, h: 48, show: { openC: 1 } },
    pill({ w: 360, h: 48 }),
    text('title', '', { at: 'center', w: 330, align: 'center' }),
  ),
  part(
    'labelOpen',
    { x: 352, y: 290, w: 360, h: 92, show: { openC: 0 }, controllers: { unLock: 2 } },
    picture('openTimeBg', wellFace, { w: 360, h: 92, looks: { unLock: { 0: { h: 52 } } } }),
    text('danLabel', '', { style: 'label', size: 22, color: 'accent', x: 20, y: 12 }),
    text('txtTime', '', { size: 20, x: 20, y: 50, show: { unLock: 1 } }),
  ),
  part(
    'curDanLebal',
    { as: 'label', x: 352, y: 394, w: 360, h: 56, show: { showCurDan: 1 }, controllers: { roleType: 3 } },
    well({ w: 360, h: 56 }),
    icon('human', 28, 'accent', { at: 'left', x: 14, show: { roleType: 1 } }),
    icon('ghost', 28, 'accent', { at: 'left', x: 14, show: { roleType: 2 } }),
    text('title', '', { size: 20, at: 'left', x: 52, w: 180 }),
    button('btnUpDan', '去提升', { at: 'right', x: -4, w: 116, h: 48 }),
  ),
)

/**
 * Object.keys gives strings, while the functions above take numbers.
 */
const ids = Object.keys(modeLooks).map(Number)
/**
 * The id becomes part of the name, so mode 7, if there were one, would give btnLeft7Up,
 * btnLeft7Down and modeAni7. Whatever looks the art up has to build the same names.
 */
const art = ids.flatMap((id) => [
  [`btnLeft${id}Up`, buttonArt(id, false)],
  [`btnLeft${id}Down`, buttonArt(id, true)],
  [`modeAni${id}`, modeAni(id)],
])

// The art is spread in from modeLooks, so a new mode there gets its pieces without a change here.
uiPackage('SelectMode', { ModeBtnItem, ModeExpItem, ...Object.fromEntries(art), uiSkin })
