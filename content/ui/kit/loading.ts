/** What the screens between room and battle share. */

import { button } from './buttons'
import { list, progress } from './controls'
import { steps } from './motion'
import { glow, pill } from './panels'
import { bare, holder, part, screen, use } from './parts'
import { drawing, face, icon, rule } from './pictures'
import { page, roofPath } from './scenery'
import { box, disc, path, softDisc } from './svg'
import { accents, mix, theme } from './theme'
import type { Box, Controllers, Place } from './types'
import { rich, text } from './words'

/**
 * Pages of "btnC". The `show` conditions in this file name them, so a renamed page has to change
 * there too.
 */
export const STAGES = ['matching', 'withExit', 'matched']
/**
 * On the page "empty" neither lantern of `readyMark` shows, but its percentage text stays.
 */
export const SEAT_CONTROLLERS = { readyOk: ['loading', 'ready', 'empty'], isMe: ['no', 'yes'] }
const whileMatching = { btnC: ['matching', 'withExit'] }

/** A hanging scroll: a moon over roofs, and a rod on top. */
export function scroll(w: number, h: number, accent: keyof typeof accents, place: Place = {}): Box {
  const tone = accents[accent]
  const dark = (share: number) => mix(tone, theme.night[1], share)
  // At h 320 the moon's centre is at 121.6 and the ground at 211.2. The roofs' walls are 26 high
  // and start 26 above the ground, so they end exactly on it.
  const [moon, ground] = [h * 0.38, h * 0.66]
  const roof = (x: number) => `<g transform="translate(${x} ${ground - 26})">${path(roofPath(80, 16), dark(0.76))}${box(-26, 0, 52, 26, 0, dark(0.76))}</g>`
  const inside = [
    box(0, 0, w, h, 0, `${dark(0.8)} > ${dark(0.5)}`),
    softDisc(w / 2, moon, w * 0.8, w * 0.7, tone, 0.4),
    disc(w / 2, moon, w * 0.43, mix(tone, '#FFFFFF', 0.5), { alpha: 0.26 }),
    roof(14),
    roof(w - 10),
    box(0, ground, w, h - ground, 0, `${dark(0.84)} > ${dark(0.93)}`),
  ]
  // Only the scenery is clipped: at w 168 the right roof's wall reaches from 132 to 184 and is cut
  // off at the edge. The frame and the rod come after the clipped group, so the line keeps its
  // full width.
  const markup = [
    `<clipPath id="cut"><rect width="${w}" height="${h}" rx="14"/></clipPath><g clip-path="url(#cut)">${inside.join('')}</g>`,
    box(0, 0, w, h, 14, 'none', { line: `${theme.brass[1]} > ${theme.brass[3]}`, width: 2, lineAlpha: 0.7 }),
    box(0, 0, w, 10, 5, accent === 'moon' ? '#B9C7EA > #5A6796' : `${theme.brass[0]} > ${theme.brass[2]}`),
  ]
  // The name holds everything that changes the drawing. Another parameter that alters the picture
  // has to go into it as well.
  return face(drawing(w, h, markup.join(''), { name: `scroll.${accent}.${w}.${h}`, painted: true }), place)
}

/** Around the player's own seat. */
export function ownEdge(w: number, h: number): Box {
  const edge = drawing(w, h, box(0, 4, w, h - 4, 14, 'none', { line: theme.lamp[1], width: 3.5 }), { name: `ownEdge.${w}.${h}` })
  return face(edge, { show: { isMe: 'yes' } })
}

/** A lantern that lights when its player has loaded, and his percentage. */
export function readyMark(x: number, y: number): Box[] {
  // The glow comes first, to lie behind the lantern: at x 42 it spans 27 to 83, centred on 55 like
  // the icon. Two icons share one place, and the page of "readyOk" picks one, so the component
  // around them needs that controller.
  return [
    glow(56, { x: x - 15, y: y - 14, show: { readyOk: 'ready' } }),
    icon('ready', 26, theme.lamp[1], { x, y, show: { readyOk: 'ready' } }),
    icon('ready', 26, theme.state.barred, { x, y, show: { readyOk: 'loading' } }),
    text('processTxt', '', { style: 'label', color: 'dim', x: x + 30, y, w: 64, looks: { readyOk: { ready: { color: 'accent' } } } }),
  ]
}

/** The clock while matching, then the bar; below them the tip. For a part with the controller "btnC". */
export function loadingFoot(): Box[] {
  // The clock and the bar take up nearly the same place, which works because their pages of "btnC"
  // don't overlap. The tip has no condition and stays through all stages.
  return [
    part(
      'preTimeLable',
      { at: 'bottom', y: -72, w: 440, h: 64, as: 'label', opaque: false, show: whileMatching },
      pill({ w: 440, h: 64 }),
      icon('wait', 26, 'accent', { x: 26, y: 19 }),
      text('', '匹配中', { style: 'label', x: 62, y: 18 }),
      text('title', '', { style: 'number', size: 30, color: 'accent', x: 134, y: 12, w: 116 }),
      text('', '预计', { size: 20, color: 'dim', x: 284, y: 16 }),
      text('txtTime', '', { style: 'label', color: 'dim', x: 332, y: 18, w: 90 }),
    ),
    progress('progressBar', { at: 'bottom', y: -104, w: 680, h: 26, show: { btnC: 'matched' } }),
    rich('txtProgress', '', { style: 'label', size: 22, at: 'bottom', y: -64, w: 680, align: 'center', show: { btnC: 'matched' } }),
    text('txtTips', '', { size: 20, color: 'dim', at: 'bottom', y: -20, w: 1100, align: 'center' }),
  ]
}

export function exitButton(): Box {
  return button('btnExit', '取消匹配', { at: 'bottom-right', x: -40, y: -72, w: 200, show: { btnC: 'withExit' } })
}

/**
 * Starts hidden, so code has to show it. `loadingScreen` doesn't add it by itself; it has to be
 * passed among the boxes.
 */
export function refreshPanel(): Box {
  return part(
    'refreshCom',
    { at: 'bottom-right', x: -40, y: -60, w: 200, h: 100, hidden: true, optional: true, opaque: false },
    text('', '加载似乎卡住了', { style: 'hint', w: 200, align: 'center' }),
    button('btn', '刷新', { at: 'bottom', w: 200, icon: 'refresh' }),
  )
}

/** A screen whose "uiCom" holds the boxes and the foot. */
export function loadingScreen(controllers: Controllers, ...boxes: Box[]): Box {
  // The empty key means "uiCom" itself, so the page behind it and the exit button don't fade
  // along. It isn't listed under `auto`, so code has to play it.
  const t0 = steps({
    '': [
      [0, { alpha: 0 }],
      [0.3, { alpha: 1 }],
    ],
  })
  // Code takes controllers by index, so "c1" stays 0 and "btnC" 1, and those passed in follow from
  // 2.
  const details = { controllers: { c1: ['first', 'later'], btnC: STAGES, ...controllers }, transitions: { t0 } }
  // "btnC" exists twice: the foot follows the one in "uiCom", the exit button the screen's own.
  // Nothing here links them, so both have to be switched.
  return screen(
    { controllers: { btnC: STAGES } },
    page(),
    part('uiCom', { at: 'center', w: 1280, h: 720, ...details }, ...boxes, ...loadingFoot()),
    exitButton(),
  )
}

// --- battles of teams

export const TEAM_SEAT = { w: 168, h: 320, gap: 32, y: 208 }

/** The items "LoadImgItem" and "LoadHeadItem". */
export function teamSeats(accent: keyof typeof accents): Record<string, Box> {
  // The keys returned are item names: `use` below and the list in `teamRow` look the items up by
  // them.
  const { w, h } = TEAM_SEAT
  const LoadHeadItem = bare(
    w,
    h,
    { controllers: SEAT_CONTROLLERS },
    holder('avatarBox', 112, 112, { x: 28, y: 66 }),
    text('txtName', '', { style: 'label', size: 22, x: 8, y: 222, w: w - 16, align: 'center' }),
    rule(w - 32, { x: 16, y: 264 }),
    ...readyMark(42, 277),
    ownEdge(w, h),
  )
  // An empty seat dims the scroll to 0.45 and shows the search sign; a filled one shows the head
  // item instead. The scroll lies outside both, so it serves either page.
  const LoadImgItem = bare(
    w,
    h,
    { controllers: { isEmpty: ['empty', 'filled'] } },
    scroll(w, h, accent, { looks: { isEmpty: { empty: { alpha: 0.45 } } } }),
    part(
      '',
      { w, h, show: { isEmpty: 'empty' } },
      icon('search', 56, theme.words.off, { x: 56, y: 94 }),
      text('', '匹配中', { style: 'label', color: 'dim', y: 244, w, align: 'center' }),
    ),
    use('loadHeadItem', 'LoadHeadItem', { show: { isEmpty: 'filled' } }),
  )
  return { LoadHeadItem, LoadImgItem }
}

export function teamRow(place: Place = {}): Box {
  const { h, gap, y } = TEAM_SEAT
  // Six seats take 6 * 168 + 5 * 32 = 1168 of the 1232 and fit; seven would need 1368, and the
  // list doesn't scroll. `place` comes last, so a caller can override any of these values.
  return list('imgLoaditemList', 'LoadImgItem', { x: 24, y, w: 1232, h, axis: 'x', gap, align: 'center', select: 'none', scroll: false, ...place })
}
