/** What stands on the minimap and on the map window's large map. The origin of a mark is the place that it marks. */
import type { ElementLook } from '../kit/elements'
import { BY_CENTRE, hudText, plate } from '../kit/hud'
import type { Box, Place } from '../kit/index'
import { bare, clip, drawing, ELEMENTS, face, icon, loader, loop, movie, part, picture, steps, text, theme } from '../kit/index'
import { box, disc, mark, marks, path } from '../kit/svg'

const { night, paper, lamp, ink, state, camp, element } = theme
const BLUE = element.water[1]
const RED = theme.seal[0]

/**
 * A square with its middle on the origin: `centred(36)` gives x and y of -18 and a side of 36.
 */
const centred = (size: number): Place => ({ x: -size / 2, y: -size / 2, w: size, h: size })
/**
 * The component has no size of its own, so its origin can be put right on the marked place and the
 * children spread around it with negative offsets. `details` is spread last and can override
 * `opaque`.
 */
const spot = (details: Parameters<typeof bare>[2], ...boxes: Box[]) => bare(0, 0, { opaque: false, ...details }, ...boxes)
/**
 * `more` is further SVG, appended after the disc and so drawn on top of it.
 */
const dot = (fill: string, line: string = night[0], more = '') => drawing(24, 24, disc(12, 12, 12, fill, { line, width: 2 }) + more)
const halo = (size: number, color: string) => drawing(size, size, disc(size / 2, size / 2, size / 2, color, { line: color, width: 3, alpha: 0.2 }))

/** Grows and fades `times` times, in `seconds` each. */
const ripple = (times: number, seconds: number) =>
  Array.from({ length: times }).flatMap((_, i): [number, { scale: number; alpha: number }][] => [
    [i * seconds, { scale: 0.3, alpha: 1 }],
    [(i + 1) * seconds - 0.01, { scale: 1, alpha: 0 }],
  ])

// --- roles

const cross = (color: string) => mark(marks.plus, 5, 5, 14, color, 5)

/**
 * The sides swap fill and line: a teammate is a filled disc, an opponent a dark one with a
 * coloured rim. The page `downed` of RolePointUI merely loads this component; the side is a
 * controller of its own, `c1`, which has to be set on the loaded component.
 */
const mapPointDowned = bare(
  24,
  24,
  { controllers: { c1: ['teammate', 'opponent'] } },
  face(dot(state.down, paper[0], cross(paper[0])), { show: { c1: 'teammate' } }),
  face(dot(night[2], state.down, cross(state.down)), { show: { c1: 'opponent' } }),
)
/**
 * The alpha goes to the disc and to the icon, since they are separate children. The icon of 16 at
 * 4 leaves 4 on each side of the 24.
 */
const ghostPoint = (line: string, alpha = 1) => bare(24, 24, {}, face(dot(night[2], line), { alpha }), icon('ghost', 16, line, { x: 4, y: 4, alpha }))

/**
 * The keys serve twice: `rolePoint` uses them as the loader's urls, and `items` exports them under
 * the same names. All the art is 24 by 24, the size of that loader. The type of `rolePoint` takes
 * its names from here, so a misspelt one fails to compile.
 */
const pointArt = {
  mapPointSelf: dot(lamp[1], paper[0]),
  mapPointFriend: dot(paper[1]),
  mapPointFoe: dot(RED),
  mapPointOut: drawing(24, 24, mark(marks.close, 3, 3, 18, night[0], 8) + mark(marks.close, 3, 3, 18, state.out, 4)),
  // Not a green disc: with the character of an element on it, it would look like wood.
  mapPointRescue: drawing(24, 24, disc(12, 12, 12, theme.words.good, { line: night[0], width: 1 }) + disc(12, 12, 8.5, paper[1])),
  mapPointMarked: dot(lamp[2]),
  mapPointDowned,
  mapPointGhost: ghostPoint(camp.ghost),
  mapPointSensed: ghostPoint(camp.ghost, 0.6),
  mapPointAlly: ghostPoint(theme.words.good),
}

/** `looks`: the picture for each page of the controller "type". */
function rolePoint(looks: Record<string, keyof typeof pointArt | ''>): Box {
  // The order of the keys is the order of the controller's pages, so inserting a page in the
  // middle shifts the numbers of those after it. A page with '' remains a page but gets no
  // picture: RolePointUI has eight pages, and its loader is shown on the seven other than `none`.
  const pages = Object.entries(looks)
  // `know` is independent of `type`, so the halo can go with any role. It comes first to lie under
  // the picture, and at 36 against 24 it stands out by 6 all round. The label comes last, on top
  // of both.
  return spot(
    { controllers: { type: Object.keys(looks), know: ['no', 'yes'] } },
    face(halo(36, RED), { ...centred(36), show: { know: 'yes' } }),
    loader('typeLoader', {
      ...centred(24),
      show: { type: pages.filter(([, art]) => art).map(([page]) => page) },
      looks: { type: Object.fromEntries(pages.filter(([, art]) => art).map(([page, url]) => [page, { url }])) },
    }),
    text('labIndex', '', { ...centred(24), style: 'label', size: 16, color: ink[0], align: 'center' }),
  )
}

const RolePointUI = rolePoint({
  none: '',
  viewer: 'mapPointSelf',
  teammate: 'mapPointFriend',
  opponent: 'mapPointFoe',
  eliminated: 'mapPointOut',
  rescued: 'mapPointRescue',
  marked: 'mapPointMarked',
  downed: 'mapPointDowned',
})
/**
 * `disguised` uses the same picture as a teammate in RolePointUI, so the mark itself doesn't tell
 * them apart. `teammate` has another picture here than there. With no empty page, the loader is
 * shown on all four.
 */
const GhostPointUI = rolePoint({ sensed: 'mapPointSensed', ghost: 'mapPointGhost', disguised: 'mapPointFriend', teammate: 'mapPointAlly' })

// --- coffers

const mapFindFx = movie(
  10,
  ...[1, 2, 3, 4, 5, 6].map((i) => drawing(48, 48, disc(24, 24, 6 + 3 * i, 'none', { line: lamp[0], width: 3, lineAlpha: 1.1 - i / 6 }))),
)

/** `w` by 0.85 `w`: a lid, and a body with two straps. */
function chest({ light, main, deep }: ElementLook, w: number, x = 0, y = 0): string {
  // The drawing that holds the chest has to be big enough for the result: a width of 22 gives a
  // height of 18.7, which from y 1 ends at 19.7 in a drawing 21 high.
  const h = 0.85 * w
  const line = { line: night[0], width: w > 30 ? 2 : 1.5 }
  // The straps lie evenly: the first starts at 0.16 of the width, and the second ends at 0.72 +
  // 0.12 = 0.84, as far from the other side.
  const straps = [0.16, 0.72].map((at) => box(x + at * w, y + 0.4 * h, 0.12 * w, 0.58 * h, 0, deep, { alpha: 0.75 })).join('')
  // The lid reaches down to 0.42 of the height and the body starts at 0.4, so they overlap a
  // little and leave no gap.
  const lid = path(
    `M${x} ${y + 0.42 * h}V${y + 0.3 * h}Q${x} ${y} ${x + 0.25 * w} ${y}H${x + 0.75 * w}Q${x + w} ${y} ${x + w} ${y + 0.3 * h}V${y + 0.42 * h}Z`,
    `${light} > ${main}`,
    line,
  )
  // The order is the stacking: the lid is drawn last and covers the upper edge of the body and of
  // the straps.
  return box(x, y + 0.4 * h, w, 0.6 * h, 0.06 * w, `${main} > ${deep}`, line) + straps + lid
}

/** Three stars; as many are lit as the coffer has been opened. */
function stars(size: number, pitch: number, y: number, middle: number, off: string): Box[] {
  // The second star stands on `middle`, the others one `pitch` to either side. With size 13, pitch
  // 13 and middle 20 they start at x 0.5, 13.5 and 26.5, which just fits a width of 40.
  return [1, 2, 3].flatMap((count) => {
    const place = { x: middle + (count - 2) * pitch - size / 2, y }
    // An unlit star stays underneath, and the lit one covers it from page `count` of `c1` on: the
    // first on pages 1 to 3, the second on 2 and 3, the third on 3. On page 0 none is lit.
    return [icon('star', size, off, place), icon('star', size, lamp[0], { ...place, show: { c1: [1, 2, 3].slice(count - 1) } })]
  })
}

/**
 * Shared by the mark on the map and the icon below it, so that both take the same pages. An
 * `element` page is an index into ELEMENTS, here and in minimap.ts, so the order of that list
 * counts. `c1` is the number of lit stars, 0 to 3.
 */
const COFFER_PAGES = { element: 5, c1: 4, isOpening: 2, locked: 2 }
/**
 * The page `isOpening` shows the ring, but its transition isn't listed under `auto`, so it has to
 * be played as well. The ring's pivot is its middle, from which it grows.
 */
const cofferAlarm = (place: Place) =>
  part(
    'mc',
    { ...place, w: 48, h: 48, show: { isOpening: 1 }, transitions: { t0: steps({ wave: ripple(1, 0.8) }) } },
    picture('wave', halo(48, RED), { pivot: [0.5, 0.5] }),
  )
/**
 * Names the movie by its key in `items`. It starts hidden and has to be made visible to be seen.
 */
const cofferFound = (place: Place) => clip('findFx', 'mapFindFx', { ...place, w: 48, h: 48, hidden: true })

/**
 * The children stack in this order: the alarm ring under the chest, then stars and lock, and the
 * found effect on top. The stars take y -17 to -8 and so lie partly over the chest, which starts
 * at -10.
 */
const FiveMapMark = spot(
  { controllers: COFFER_PAGES },
  cofferAlarm(BY_CENTRE),
  ...ELEMENTS.map((one, i) => face(drawing(24, 21, chest(one, 22, 1, 1)), { x: -12, y: -10, show: { element: i } })),
  ...stars(9, 8, -17, 0, night[0]),
  icon('lock', 16, paper[0], { x: 2, y: -18, show: { locked: 1 } }),
  cofferFound(centred(48)),
)

/** As coffers, because plain characters in a row read like the order in which the ghost eliminates. */
const FiveMapIcon = bare(
  40,
  48,
  { controllers: COFFER_PAGES, touch: false },
  cofferAlarm({ x: -4, y: 6 }),
  ...ELEMENTS.flatMap((one, i) => [
    face(drawing(40, 36, chest(one, 38, 1, 2) + box(10, 13, 20, 20, 4, night[1], { alpha: 0.9 })), { y: 12, show: { element: i } }),
    text('', one.name, { style: 'heading', size: 16, x: 8, y: 25, w: 24, h: 20, align: 'center', color: one.light, show: { element: i } }),
  ]),
  ...stars(13, 13, 0, 20, night[5]),
  icon('lock', 16, paper[0], { x: 24, y: 32, show: { locked: 1 } }),
  cofferFound({ x: -4, y: 6 }),
)

// --- what comes and goes

const signalTip = (color: string) =>
  spot(
    { transitions: { t0: steps({ wave: ripple(4, 0.75) }) } },
    picture('wave', halo(64, color), BY_CENTRE),
    part(
      'mc',
      { x: -13, y: -32, w: 26, h: 33 },
      face(drawing(26, 33, path('M13 32C7 24 1 19 1 13a12 12 0 0 1 24 0c0 6-6 11-12 19Z', color, { line: night[0], width: 2 }))),
      text('txt', '', { w: 26, h: 26, style: 'label', size: 18, color: '#FFFFFF', align: 'center' }),
    ),
  )

const warningSign = drawing(
  24,
  22,
  path('M12 1L23 21H1Z', RED, { line: night[0], width: 2, more: 'stroke-linejoin="round"' }) + mark('M12 8V13M12 17.4V17.5', 0, 0, 24, paper[0], 2.6),
)
/**
 * `ripple(1, 0.6)` makes a single ring that grows from scale 0.3 at 0 s to full size at 0.59 s,
 * where its alpha reaches 0. The hundredth that `ripple` takes off keeps the end of one ring apart
 * from the start of the next when there are several.
 */
const MapWarningTip = spot({ transitions: { t0: steps({ wave: ripple(1, 0.6) }) } }, picture('wave', halo(56, RED), BY_CENTRE), face(warningSign, BY_CENTRE))

/**
 * Sliced so that it can stretch to any area: the corners of 8 hold the rounding of 5 and keep
 * their shape, and the 4 in the middle stretch.
 */
const hintedArea = drawing(20, 20, box(0, 0, 20, 20, 5, RED, { line: RED, width: 2, alpha: 0.25 }), { slice: [8, 8, 8, 8] })
/**
 * Starts and ends at alpha 1, so the loop has no visible jump.
 */
const breathing = steps({
  area: [
    [0, { alpha: 1 }],
    [0.6, { alpha: 0.4 }],
    [1.2, { alpha: 1 }],
  ],
})
/**
 * The controller sets the alpha of `animCom`, while the loop changes that of `area` inside it.
 * Were both on one child, the running loop would overwrite the alpha for the page `no`.
 */
const OpenRemoteBoxTip = bare(
  40,
  40,
  { opaque: false, controllers: { show: ['no', 'yes'] } },
  part(
    'animCom',
    { at: 'fill', w: 40, h: 40, looks: { show: { no: { alpha: 0 }, yes: { alpha: 1 } } }, transitions: { t0: loop(breathing) }, auto: ['t0'] },
    picture('area', hintedArea, { at: 'fill' }),
  ),
)

// --- tips for a new ghost: a line out of the minimap, whose length code sets, and words at its end. The clock stands beside the minimap's upper part, so
// there the line first leads down past it.

const drop = () => picture('drop', drawing(2, 4, box(0, 0, 2, 4, 0, lamp[1])), { x: -1, w: 2, h: 0, optional: true })
/**
 * Starts at -1 to cover the full width of the drop, which is 2 wide and also starts at -1; with a
 * width of 101 it ends at 100, where the caption begins.
 */
const line = (follow: Place['follow']) => face(drawing(4, 2, box(0, 0, 4, 2, 0, lamp[1])), { x: -1, y: -1, w: 101, h: 2, follow })
/**
 * The drop has no height at first. When it is made longer, whatever follows it this way moves down
 * with its lower end.
 */
const BELOW_DROP = { drop: 'bottom-bottom' } as const
/**
 * Keeps the left edge at its distance from the right edge of `of`: if that grows from 100 to 160,
 * the words move 60 to the right.
 */
const atItsEnd = (of: string) => ({ follow: { [of]: 'left-right', ...BELOW_DROP } as const })
/**
 * The y of -20 puts the middle of a caption 40 high on the line; one of 58 hangs lower. Its x of
 * 100 belongs to the line's initial length and must change with it.
 */
const caption = (w: number, h: number, of: string, words: Box[]) => part('', { x: 100, y: -20, w, h, ...atItsEnd(of) }, plate({ w, h }), ...words)

/** In two lines, because the arrow that leads the ghost to the coffer may point past its right end. */
const HallwayOpeningTips = bare(
  100,
  0,
  { opaque: false },
  drop(),
  line({ '': 'width', ...BELOW_DROP }),
  caption(96, 58, '', [hudText('', '有人正在开启玄关', { x: 10, y: 4, w: 76, h: 50, align: 'center' })]),
)

/**
 * A text with a name is one that code can fill, and it gets the accent colour; the fixed words
 * have no name. The texts follow `bg` and not each other, so a wider word doesn't push the next
 * one along: x and width have to be adjusted by hand.
 */
const killWords = (name: string, words: string, x: number, w: number) =>
  hudText(name, words, { x, y: -20, w, h: 40, align: 'center', color: name ? 'accent' : 'main', ...atItsEnd('bg') })
/**
 * The component has no size, so here the line takes its length from `bg`; in HallwayOpeningTips
 * the component itself has the width. The caption is an empty plate, with the words laid over it
 * as its siblings.
 */
const KillAvailableTips = spot(
  {},
  drop(),
  part('bg', { w: 100, h: 0, opaque: false, follow: BELOW_DROP }, line({ '': 'width' })),
  caption(252, 40, 'bg', []),
  killWords('', '轮到', 110, 40),
  killWords('txtElement', '金', 150, 22),
  killWords('', '了，可以处决', 172, 112),
  killWords('txtElement1', '金', 284, 22),
  killWords('', '了！', 304, 40),
)

/**
 * Other definitions ask for these by key, as a string: minimap.ts uses 'FiveMapMark' and
 * 'FiveMapIcon', and `cofferFound` uses 'mapFindFx'. A rename has to be made in both places.
 */
export const items = {
  ...pointArt,
  RolePointUI,
  GhostPointUI,
  mapFindFx,
  FiveMapMark,
  FiveMapIcon,
  OtherPointComp: bare(0, 0, { ...BY_CENTRE, opaque: false }),
  MapSignalTipRed: signalTip(RED),
  MapSignalTipBlue: signalTip(BLUE),
  MapWarningTip,
  OpenRemoteBoxTip,
  HallwayOpeningTips,
  KillAvailableTips,
}
