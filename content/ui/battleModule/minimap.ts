/** The corner of the HUD with the minimap, and the window with the large map. */
import { topRight } from '../HudMain/edges'
import { hudText, plate, roundButton } from '../kit/hud'
import type { Box, Place } from '../kit/index'
import {
  bare,
  drawing,
  ELEMENTS,
  face,
  group,
  holder,
  icon,
  markButton,
  numberFont,
  panel,
  part,
  picture,
  pop,
  screen,
  text,
  theme,
  tile,
  use,
  veil,
} from '../kit/index'
import { box, disc, path } from '../kit/svg'

const { night, brass, lamp, words } = theme
const MINIMAP = 220
const LARGE_MAP = 560
const MAGNIFIER = 200

/** The frame is a little larger than its content, so that it covers the square corners. */
function frame(color: string, size: number, place: Place = {}): Box {
  // The coloured line lies over the middle of a wider dark one, which shows on both sides of it.
  // The slices of 16 contain the rounding of 12, so the corners don't distort at any size.
  const drawn = drawing(40, 40, box(0, 0, 40, 40, 12, 'none', { line: night[0], width: 6 }) + box(1, 1, 38, 38, 11, 'none', { line: color, width: 2 }), {
    slice: [16, 16, 16, 16],
  })
  // Sticks out by 4 on each side: around a map of 220 at 0 it starts at -4 and is 228 wide.
  return face(drawn, { ...place, x: (place.x ?? 0) - 4, y: (place.y ?? 0) - 4, w: size + 8, h: size + 8 })
}

/**
 * One component for three sizes: 220 in the corner, 560 in the window and 840 in the magnifier.
 * The layers fill it and grow along, but a mark's position has to be worked out for the size in
 * use. The coffers lie lowest and `roleSameCompBox` on top. SmallMapUI has children with the same
 * `five…` names, so look them up in the right parent.
 */
const BattleSmallMapComp = bare(
  MINIMAP,
  MINIMAP,
  {},
  part(
    'otherBox',
    { at: 'fill', w: MINIMAP, h: MINIMAP, opaque: false },
    ...ELEMENTS.map(({ id }, i) => use(`five${id}`, 'FiveMapMark', { pages: { element: i } })),
  ),
  holder('roleDiffCompBox', MINIMAP, MINIMAP, { at: 'fill' }),
  holder('roleSameCompBox', MINIMAP, MINIMAP, { at: 'fill' }),
)

// --- ping and battery

const SIGNAL_COLORS = { red: '#FF7A63', yellow: lamp[1], green: words.good }
const pingFont = (color: string) => numberFont({ s: 'ms' }, 18, color, night[0])
/**
 * Turns SIGNAL_COLORS into one look for each page of `signal`, such as `red: { color: '#FF7A63'
 * }`, so that both signs share the colours.
 */
const bySignal = { signal: Object.fromEntries(Object.entries(SIGNAL_COLORS).map(([page, color]) => [page, { color }])) }
/**
 * An arc over the dot, from left to right. 1.4 is nearly the root of 2, which makes it about a
 * quarter of a circle around (10, 16): r 4.5 goes from (5.5, 11.5) to (14.5, 11.5) with a radius
 * of 6.3.
 */
const arc = (r: number) =>
  path(`M${10 - r} ${16 - r}A${1.4 * r} ${1.4 * r} 0 0 1 ${10 + r} ${16 - r}`, 'none', { line: '#FFFFFF', width: 2.4, more: 'stroke-linecap="round"' })
/**
 * Each bar is 4 higher than the one before and starts 4 further up, so all of them end at 18.
 * Drawn in white, because the colour comes from `bySignal`.
 */
const bars = drawing(20, 18, [0, 1, 2, 3].map((i) => box(5 * i, 13 - 4 * i, 3.5, 5 + 4 * i, 1, '#FFFFFF')).join(''))
const waves = drawing(20, 18, disc(10, 15, 2.2, '#FFFFFF') + arc(4.5) + arc(8.5))

/**
 * The pages of `signal` are the keys of SIGNAL_COLORS in their order: red 0, yellow 1, green 2. On
 * the page `hidden` of `netType` neither sign is shown, but the ping remains.
 */
const BattleSignalUI = bare(
  84,
  24,
  { opaque: false, controllers: { signal: Object.keys(SIGNAL_COLORS), netType: ['data', 'wifi', 'hidden'] } },
  face(bars, { y: 3, show: { netType: 'data' }, looks: bySignal }),
  face(waves, { y: 3, show: { netType: 'wifi' }, looks: bySignal }),
  text('txtPing', '', { x: 24, w: 60, h: 24, size: 18, color: '#FFFFFF', font: 'fnt_signal_green' }),
)

/**
 * The charge has four steps and no values between: 5, 11, 17 and 23 wide, inside a case of 29.
 * Level 0 is still a short bar, in red. The flash lies on top and doesn't depend on the level.
 */
const BattleBatteryUI = bare(
  32,
  24,
  { opaque: false, controllers: { level: 4, charging: 2 } },
  face(drawing(32, 16, box(0, 0, 29, 16, 4, night[0], { line: words.main, width: 1.5, alpha: 0.6 }) + box(29.5, 5, 2.5, 6, 1, words.main)), { y: 4 }),
  ...[0, 1, 2, 3].map((level) =>
    face(drawing(6 * level + 5, 10, box(0, 0, 6 * level + 5, 10, 2, level ? words.good : SIGNAL_COLORS.red)), { x: 3, y: 7, show: { level } }),
  ),
  face(drawing(12, 18, path('M8 1L1 10H5L4 17L11 7H7Z', lamp[1], { line: night[0], width: 1 })), { x: 9, y: 3, show: { charging: 1 } }),
)

/**
 * The button takes touches over a height of 64, though only 48 of it are painted, with 8 to spare
 * above and below.
 */
const forceNetUI = bare(
  320,
  68,
  { opaque: false },
  plate({ w: 320, h: 68 }),
  hudText('', '网络不佳', { x: 16, y: 8, color: 'danger' }),
  hudText('', '改用移动数据？', { x: 16, y: 34 }),
  tile(
    'btn',
    { x: 184, y: 2, w: 128, h: 64 },
    face(drawing(128, 48, box(0, 0, 128, 48, 14, '#FFE29A > #F39A3C', { line: '#FFF3CF > #C56A1E', width: 2 })), { y: 8 }),
    text('', '切换', { x: 22, y: 18, w: 48, style: 'label', color: theme.inkOnLamp }),
    text('time', '10', { x: 72, y: 18, w: 36, style: 'label', color: theme.inkOnLamp, align: 'center' }),
  ),
)

// --- the corner

const SmallMapUI = bare(
  500,
  272,
  { opaque: false, controllers: { c1: ['human', 'ghost'], hasAudience: ['no', 'yes'] } },
  use('mapComp', BattleSmallMapComp),
  frame(brass[1], MINIMAP, { show: { c1: 'human' } }),
  frame(theme.camp.ghost, MINIMAP, { show: { c1: 'ghost' } }),
  ...ELEMENTS.map(({ id }, i) => use(`five${id}`, 'FiveMapIcon', { x: 45 * i, y: 228, pages: { element: i } })),
  roundButton('settingBtn', 'settings', { x: 228 }),
  use('microRadioComp', 'MicroRadioComp', { x: 228, y: 72 }),
  use('battery', BattleBatteryUI, { x: 324, y: 56 }),
  use('signalUI', BattleSignalUI, { x: 362, y: 56 }),
  icon('spectator', 22, 'main', { x: 448, y: 57, show: { hasAudience: 'yes' } }),
  hudText('lblAudienceNum', '', { x: 474, y: 55, w: 44, show: { hasAudience: 'yes' } }),
)

// --- signals

/** Covers the share of the sign for which the cool-down still lasts. */
const cooldown = (name: string) => picture(name, drawing(52, 52, disc(26, 26, 26, night[0], { alpha: 0.7 })), { at: 'center', fill: 'radial' })
const line = (color: string) => drawing(8, 4, box(0, 0, 8, 4, 0, color, { alpha: 0.85 }))
/**
 * Used on the HUD's button and on the window's, so that they show the same sign.
 */
const noteSign = icon('signal', 31, theme.element.water[1], { at: 'center' })
const dangerSign = face(
  drawing(
    32,
    30,
    path('M16 2L30 27H2Z', theme.seal[0], { line: words.danger, width: 2, more: 'stroke-linejoin="round"' }) +
      box(14.5, 10, 3, 9, 1.5, '#FFF4E4') +
      disc(16, 23, 1.8, '#FFF4E4'),
  ),
  { at: 'center', y: -2 },
)

/**
 * The line comes first, so the button covers its start. Its pivot is its lower end, in the middle
 * of the button at (32, 32), so that end stays put when the line is turned or lengthened. It
 * starts hidden and takes no touches.
 */
const BattleMapHelpComp = bare(
  64,
  64,
  { as: 'button', controllers: { c1: ['ready', 'cooling'] } },
  picture('lineImg', line(lamp[1]), { x: 32, y: 32, w: 4, h: 8, pivot: [0.5, 1, 1], hidden: true, touch: false }),
  roundButton('btn', '', {}, noteSign),
  cooldown('img'),
)

// --- the window

const TITLES = {
  note: '点击地图，标记集合点',
  danger: '点击地图，标记危险',
  deliver: '点击地图，选择位置',
  debug: '点击地图，移动角色',
  tag: '点击地图上的目标',
}
/**
 * Leaves 24 beside and below the map and 72 above it for the title: 72 + 560 + 24 = 656. The map's
 * place in `container` depends on these margins.
 */
const PANEL = { w: LARGE_MAP + 48, h: LARGE_MAP + 96 }

/**
 * Stands to the left of the panel and shows the map at 1.5 times its size in the window, clipped
 * to 200. To bring a point p of the large map under the cross, the inner `mapComp` has to stand at
 * 100 - 1.5 p: for p = 280, at -320. It takes no touches itself.
 */
const magnifier = part(
  'magnifier',
  { x: -MAGNIFIER, y: 72, w: MAGNIFIER, h: MAGNIFIER, touch: false, show: { showMagnifier: 'yes' } },
  veil(night[0], 1),
  part('box', { w: MAGNIFIER, h: MAGNIFIER, clip: true }, use('mapComp', BattleSmallMapComp, { w: 1.5 * LARGE_MAP, h: 1.5 * LARGE_MAP })),
  face(
    drawing(36, 36, disc(18, 18, 12, 'none', { line: lamp[1], width: 2 }) + path('M18 0V12M18 24V36M0 18H12M24 18H36', 'none', { line: lamp[1], width: 2 })),
    {
      at: 'center',
    },
  ),
  frame(brass[1], MAGNIFIER),
)

/**
 * `showMagnifier` belongs to this part and not to the screen, so it has to be set here. The pivot
 * in the middle lets the panel pop in and out around its centre, and the magnifier, being a child,
 * goes with it.
 */
const container = part(
  'container',
  { at: 'center', ...PANEL, pivot: [0.5, 0.5], controllers: { showMagnifier: ['no', 'yes'] } },
  panel(PANEL),
  text('title', '点击地图', { x: 28, y: 18, w: LARGE_MAP - 64, style: 'heading', color: 'accent' }),
  use('mapComp', BattleSmallMapComp, { x: 24, y: 72, w: LARGE_MAP, h: LARGE_MAP }),
  frame(brass[2], LARGE_MAP, { x: 24, y: 72 }),
  magnifier,
)

/** The signal buttons lie exactly on those at the HUD's right edge. */
const MapSelectPosUI = screen(
  { controllers: { type: Object.keys(TITLES) }, transitions: { show: pop('in', 'container'), hide: pop('out', 'container') } },
  veil(theme.veil[0], 0.4),
  container,
  group(
    'headings',
    { at: 'center', ...PANEL, optional: true },
    ...Object.entries(TITLES)
      .filter(([type]) => type !== 'tag')
      .map(([type, title]) => text('', title, { x: 28, y: 18, w: LARGE_MAP - 64, style: 'heading', color: 'accent', optional: true, show: { type } })),
  ),
  markButton('btnClose', 'close', { at: 'center', x: PANEL.w / 2 - 40, y: 36 - PANEL.h / 2 }),
  picture('imgPos', line(lamp[1]), { x: 1236, y: 220, pivot: [1, 0.5, 1], hidden: true, touch: false, follow: { $paddingRight: 'right-left' } }),
  roundButton('btnNote', '', { ...topRight(12, 156), show: { type: 'note' } }, noteSign, cooldown('gray')),
  roundButton('btnDanger', '', { ...topRight(12, 220), show: { type: 'danger' } }, dangerSign, cooldown('gray')),
)

/**
 * Makes one font for each signal colour: `fnt_signal_red`, `fnt_signal_yellow` and
 * `fnt_signal_green`. BattleSignalUI names the green one outright, so renaming a colour means
 * changing it there too.
 */
export const items = {
  ...Object.fromEntries(Object.entries(SIGNAL_COLORS).map(([name, color]) => [`fnt_signal_${name}`, pingFont(color)])),
  BattleSmallMapComp,
  BattleSignalUI,
  BattleBatteryUI,
  forceNetUI,
  SmallMapUI,
  BattleMapHelpComp,
  MapSelectPosUI,
}
