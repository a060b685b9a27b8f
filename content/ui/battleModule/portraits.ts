/** The players' portraits, and the menu that opens under one. */

import { rowsOf } from '#content/tables/rowsOf'
import type { ElementLook } from '../kit/elements'
import { hudText, plate, roundButton } from '../kit/hud'
import type { Box, Part, Place } from '../kit/index'
import {
  bare,
  drawing,
  ELEMENTS,
  face,
  fade,
  glow,
  group,
  holder,
  icon,
  loader,
  named,
  part,
  picture,
  progress,
  steps,
  text,
  theme,
  tile,
  use,
} from '../kit/index'
import type { Steps } from '../kit/motion'
import { box, disc, mark, marks } from '../kit/svg'

const { night, brass, lamp, state, words } = theme
/**
 * Dark enough to be read on the bright grounds: the element badges, the menu's element buttons and
 * the player's own seat number.
 */
const ON_ELEMENT = '#24140C'

const SIZE = 72
/**
 * Frames, shades, the painting, the flashes and the countdown all start from this box, so moving
 * it moves them together. Users spread it first and their own place after it, which lets a place
 * override a coordinate.
 */
const FACE = { x: 9, y: 8, w: SIZE, h: SIZE }
const square = (fill: string, stroke: Parameters<typeof box>[6] = {}) => drawing(SIZE, SIZE, box(0, 0, SIZE, SIZE, 13, fill, stroke))
/**
 * The fill is 'none', so the face beneath stays visible and several frames can lie on the same
 * spot, with pages choosing between them.
 */
const frame = (line: string, place: Place) => face(square('none', { line, width: 3 }), { ...FACE, ...place })
const shade = (alpha: number, place: Place) => face(square(night[1]), { ...FACE, alpha, ...place })
const round = (size: number, fill: string, line: string, width = 2) => drawing(size, size, disc(size / 2, size / 2, size / 2, fill, { line, width }))

/** Fades in, stays, and fades out. */
const visit = (seconds: number): Steps => [
  [0, { alpha: 0 }],
  [0.2, { alpha: 1 }],
  [seconds - 0.3, { alpha: 1 }],
  [seconds, { alpha: 0 }],
]
/**
 * Shared by the title's emblem over the face and the title text in place of the name, so that both
 * end together. With 3, visit() gives keys at 0, 0.2, 2.7 and 3 seconds. A value of 0.5 or less
 * would put those keys out of order.
 */
const TITLE_SECONDS = 3

/** Colours the face for a moment. */
const flash = (color: string) =>
  steps({
    [color]: [
      [0, { alpha: 0.75 }],
      [0.6, { alpha: 0 }],
    ],
  })

// --- what both portraits have

/** Frames with a painting, which battles show; the usual frame has none. */
const PAINTED = rowsOf('frame').flatMap(({ id }) => (Number(id) > 12001 ? [String(id)] : []))
/**
 * Both portraits spread these controllers. The pages of paint are 'none' and then the ids from
 * PAINTED as strings, and the same strings key the painting's show and the smaller face in
 * BEFORE_PAINTING. The filter is strict: frame 12001 gets no page, 12002 would.
 */
const PAGES = { isMe: ['other', 'me'], dieTime: ['none', 'counting'], paint: named('none', ...PAINTED), debug: ['none', 'computer', 'takenOver'] }

/** A painting is seen around the face, which has a ground of its own. */
const BEFORE_PAINTING = { paint: Object.fromEntries(PAINTED.map((id) => [id, { x: FACE.x + 9, y: FACE.y + 12, w: SIZE - 18, h: SIZE - 18 }])) }

/** The face is that of the hero with whom the player came. */
const faceAndPainting = (place: Place = {}): Box[] => [
  glow(130, { x: -20, y: -21, alpha: 0.45, show: { isMe: 'me' } }, theme.lamp[1], '__iconFx'),
  face(square('#353E62 > #1A2142'), FACE),
  holder('paintIcon', SIZE, SIZE, { ...FACE, show: { paint: PAINTED } }),
  group('__icon', {}, holder('faceBox', SIZE, SIZE, { ...FACE, optional: true, ...place, looks: { ...BEFORE_PAINTING, ...place.looks } })),
]

/**
 * Two frames lie on the same spot and isMe shows one of them. The brass one is common to both
 * portraits; the player's own differs, lamp colours for a human and pale blue for a ghost.
 */
const frames = (own: string) => [frame(`${brass[1]} > ${brass[3]}`, { show: { isMe: 'other' } }), frame(own, { show: { isMe: 'me' } })]

/**
 * Both portraits add these last, so they lie above the face and its frames. The two debug labels
 * share one place, because debug is on one page at a time. On the page 'silent' nothing of
 * voiceCom is seen, as its disc and both icons belong to other pages. titleFx has alpha 0 until
 * its t0 is played, and t0 ends at 0 again.
 */
const overlays = (): Box[] => [
  hudText('dieTxt', '', { ...FACE, optional: true, size: 32, align: 'center', show: { dieTime: 'counting' } }),
  part(
    'voiceCom',
    { x: 60, y: 2, w: 28, h: 28, opaque: false, controllers: { state: ['silent', 'speaking', 'shielded'] } },
    face(round(28, night[1], brass[2], 1.5), { show: { state: ['speaking', 'shielded'] } }),
    icon('sound', 18, 'good', { at: 'center', show: { state: 'speaking' } }),
    icon('soundOff', 18, 'danger', { at: 'center', show: { state: 'shielded' } }),
  ),
  part(
    'titleFx',
    { ...FACE, alpha: 0, opaque: false, controllers: { titleCamp: ['all', 'human', 'ghost'] }, transitions: { t0: steps({ '': visit(TITLE_SECONDS) }) } },
    glow(120, { at: 'center', alpha: 0.9, looks: { titleCamp: { ghost: { color: theme.camp.ghost } } } }),
    holder('titleIcon', 60, 60, { at: 'center' }),
  ),
  hudText('', 'AI', { x: 14, y: 52, color: 'good', show: { debug: 'computer' } }),
  hudText('', '托管', { x: 14, y: 52, color: 'accent', show: { debug: 'takenOver' } }),
  holder('stickerLayer', 0, 0, { x: 45, y: 60 }),
]

/**
 * Name and title use the same box, so one can fade into the other without a shift. It is wider
 * than the component but has the same middle: -14 + 88 / 2 = 30, half of 60.
 */
const NAME: Parameters<typeof hudText>[2] = { x: -14, w: 88, h: 26, align: 'center' }

/** At the start, the title is shown for a moment in place of the name. */
const NameTextCom = bare(
  60,
  26,
  {
    opaque: false,
    transitions: {
      showTitle: steps({ titleTxt: visit(TITLE_SECONDS), nameTxt: visit(TITLE_SECONDS).map(([at, { alpha = 0 }]) => [at, { alpha: 1 - alpha }]) }),
    },
  },
  hudText('nameTxt', '', NAME),
  hudText('titleTxt', '', { ...NAME, color: 'accent', alpha: 0 }),
)

/**
 * It has the shared pages and no state controller, so nothing here greys or hides the face. The
 * order of the spreads is the drawing order: face, frames, overlays.
 */
const GhostHeroComp = bare(90, 120, { as: 'button', controllers: PAGES }, ...faceAndPainting(), ...frames('#FFFFFF > #C9D6FA'), ...overlays())

// --- a human's

const BADGE = 32
/**
 * Keyed by element id, so the ids must be valid pages of the element controller that badgePage
 * declares. Pages without an entry keep the drawing's own colour.
 */
const byElement = { element: Object.fromEntries(ELEMENTS.map(({ id, main }) => [id, { color: main }])) }
/**
 * The controllers are merged after the details are spread. Without that, a page with controllers
 * of its own, such as FiveMarked with c1, would replace the element controller and lose its
 * colours. The centred pivot lets FiveKnown shrink towards its middle.
 */
const badgePage = (details: Part, ...boxes: Box[]) =>
  bare(BADGE, BADGE, { opaque: false, pivot: [0.5, 0.5], ...details, controllers: { element: ELEMENTS.length + 1, ...details.controllers } }, ...boxes)
/**
 * Drawn from white to light grey, so that the colour from byElement tints it and the shading
 * remains.
 */
const elementGround = () => face(round(BADGE, '#FFFFFF > #DADADA', night[0], 2.5), { looks: byElement })
/**
 * The text starts empty and must be filled from outside. The dark default suits a coloured ground;
 * FiveMarked has a dark ground and passes 'main' instead.
 */
const elementName = (color = ON_ELEMENT) => text('txt', '', { style: 'heading', size: 18, color, w: BADGE, h: BADGE - 2, align: 'center' })
/** Around the element of a player whose next fall is his last. */
const lastFall = (name: string) =>
  part(name, { w: BADGE, h: BADGE, opaque: false, controllers: { c1: 4 } }, face(round(BADGE, 'none', state.down, 2.5), { show: { c1: 1 } }))

/** An element that is only guessed is shown as an outline. */
const FiveMarked = badgePage(
  { controllers: { c1: 1 } },
  face(round(BADGE, night[2], night[5])),
  face(round(BADGE, 'none', '#FFFFFF'), { looks: byElement }),
  elementName('main'),
)
/**
 * Played when the element becomes known: the whole badge drops from 2.2 times its size to 1 in
 * half a second, while the glow named 'shine' stays until 1.2 seconds. The letter sits one level
 * deeper than on the other two pages, as txt inside txtComp, so a lookup must allow for both.
 */
const FiveKnown = badgePage(
  {
    transitions: {
      t0: steps({
        '': [
          [0, { scale: 2.2 }],
          [0.5, { scale: 1, ease: 'backOut' }],
        ],
        shine: visit(1.2),
      }),
    },
  },
  glow(84, { at: 'center', alpha: 0 }, lamp[0], 'shine'),
  elementGround(),
  lastFall('bgCompMc'),
  lastFall('bgComp'),
  part('txtComp', { w: BADGE, h: BADGE, opaque: false }, elementName()),
)
/**
 * The dark disc comes last, so it dims the letter together with the ground.
 */
const FiveOut = badgePage({}, elementGround(), elementName(), face(round(BADGE, night[1], night[0]), { alpha: 0.45 }))

/**
 * The page 'empty' has no url in the loader and shows a plain disc with a question mark instead.
 * The other three pages load a component by its key in items, so renaming one of those means
 * changing its url here too.
 */
const HumanHeroFiveComp = bare(
  BADGE,
  BADGE,
  { opaque: false, controllers: { five: ['empty', 'marked', 'known', 'out'] } },
  face(round(BADGE, night[2], night[5]), { show: { five: 'empty' } }),
  text('', '?', { style: 'label', size: 18, color: 'dim', at: 'center', show: { five: 'empty' } }),
  loader('loader', { w: BADGE, h: BADGE, looks: { five: { marked: { url: 'FiveMarked' }, known: { url: 'FiveKnown' }, out: { url: 'FiveOut' } } } }),
)

/**
 * Sets the number of dashes, the page counts of hpNum and ctrlStyleColor, and the components
 * Falls0 to Falls3. Changing it is not enough by itself: the list 3, 2, 1, 0 and the url 'Falls3'
 * in HumanHeroComp, FALL_COLORS and the width 54 are written out for three. The dashes start at 4,
 * 20 and 36, and the last ends at 49.
 */
const FALLS = 3
/**
 * Keyed by the page of ctrlStyleColor, not by the falls left. The colour and the number of dashes
 * come from separate controllers, so both have to be set. The dashes are white to take the tint.
 */
const FALL_COLORS = { 0: { color: brass[1] }, 1: { color: lamp[2] }, 2: { color: state.down }, 3: { color: brass[1] } }

/** One lit dash for each fall that the player can still survive, on a ground without which they would be lost on lit floors. */
const falls = (left: number) =>
  drawing(
    54,
    11,
    [
      box(0, 0, 54, 11, 5.5, night[0], { alpha: 0.8 }),
      ...Array.from({ length: FALLS }, (_, i) => box(4 + 16 * i, 3, 13, 5, 2.5, i < left ? '#FFFFFF' : night[4])),
    ].join(''),
  )

const seat = (fill: string, place: Place) => face(drawing(24, 24, box(0, 0, 24, 24, 8, fill)), { x: 9, y: 8, ...place })
/**
 * There is one text for each page of isMe, because the seat under the number changes from dark to
 * bright and the number must contrast with it. The two have different names and are filled
 * separately.
 */
const seatNumber = (name: string, color: string, page: string) =>
  text(name, '', { style: 'label', size: 18, color, x: 9, y: 7, w: 24, h: 25, align: 'center', show: { isMe: page } })
/**
 * The labels share one place just below the dashes, which end at 82 + 11 = 93. That works because
 * saveType shows one of them at a time, and none on 'none'.
 */
const rescue = (label: string, page: string) => hudText('', label, { x: 1, y: 94, w: 88, h: 26, align: 'center', color: 'good', show: { saveType: page } })

/**
 * The picture must be called 'light', the name that flash() animates. It is invisible at rest,
 * jumps to 0.75 and fades within 0.6 seconds.
 */
const HealFlash = bare(SIZE, SIZE, { opaque: false, transitions: { t0: flash('light') } }, picture('light', square(words.good), { alpha: 0 }))

/**
 * Order matters here: the shade lies over the greyed face, and the frames for 'downed' and for
 * 'out' or 'ghost' come after the usual ones to cover them. 'full' and 'hurt' look the same. The
 * page of hpNum counts falls already used, not those left: page 0 loads Falls3, page 1 Falls2 and
 * page 3 Falls0. The alarm glow needs visit(0.7), which holds full strength from 0.2 to 0.4
 * seconds.
 */
const HumanHeroComp = bare(
  90,
  120,
  {
    as: 'button',
    controllers: {
      ...PAGES,
      state: ['full', 'hurt', 'downed', 'out', 'ghost'],
      hpNum: FALLS + 1,
      ctrlStyleColor: FALLS + 1,
      like: ['none', 'plain', 'noble'],
      saveType: ['none', 'rescued', 'rescuing', 'beingRescued'],
      addHpEffect: ['none', 'healing'],
    },
    transitions: { t2: steps({ alarm: visit(0.7) }) },
  },
  glow(150, { x: -30, y: -31, alpha: 0 }, state.down, 'alarm'),
  ...faceAndPainting({ show: { state: ['full', 'hurt', 'downed'] }, looks: { state: { downed: { gray: true } } } }),
  shade(0.55, { show: { state: 'downed' } }),
  icon('human', 52, night[5], { x: 19, y: 18, show: { state: 'out' } }),
  face(drawing(28, 28, mark(marks.close, 0, 0, 28, words.dim)), { x: 31, y: 30, show: { state: 'out' } }),
  icon('ghost', 48, theme.camp.ghost, { x: 21, y: 20, alpha: 0.5, show: { state: 'ghost' } }),
  part('hurtAnim', { ...FACE, opaque: false, transitions: { t0: flash('light') } }, picture('light', square(state.down), { alpha: 0 })),
  loader('addHpEffect', { ...FACE, url: 'HealFlash', show: { addHpEffect: 'healing' } }),
  ...frames(`${lamp[0]} > ${lamp[1]}`),
  frame(state.down, { show: { state: 'downed' } }),
  frame(night[4], { show: { state: ['out', 'ghost'] } }),
  seat(night[0], { show: { isMe: 'other' } }),
  seat(lamp[1], { show: { isMe: 'me' } }),
  seatNumber('otherIndexTxt', 'main', 'other'),
  seatNumber('meIndexTxt', ON_ELEMENT, 'me'),
  progress('hpProgress', { x: 13, y: 64, w: 48, h: 12, color: 'danger', hidden: true }),
  loader('__hpBar', {
    x: 7,
    y: 82,
    w: 54,
    h: 11,
    url: 'Falls3',
    looks: { hpNum: Object.fromEntries([3, 2, 1, 0].map((left, used) => [used, { url: `Falls${left}` }])), ctrlStyleColor: FALL_COLORS },
  }),
  use('fiveComp', HumanHeroFiveComp, { x: 59, y: 58 }),
  rescue('救起了你', 'rescued'),
  rescue('正在救你', 'rescuing'),
  rescue('救援中', 'beingRescued'),
  loader('likeLoader', { ...FACE, url: 'BattleLikeCom' }),
  ...overlays(),
)

// --- the menu: two columns of buttons

const cell = (i: number) => ({ x: 9 + 64 * (i % 2), y: 8 + 64 * Math.floor(i / 2) })
const WITH_ELEMENTS = { c1: ['all', 'elements'] }
/** On pages without the elements, the other entries move up into the first row. */
const alone = (i: number) => ({ c1: { player: cell(i), ghost: cell(i) } })

/**
 * Names count from 1 while cells count from 0: the first element is btn1 in cell 0, at 9, 8. btn0
 * is the profile button below.
 */
const elementEntry = ({ name, light, main }: ElementLook, i: number) =>
  tile(
    `btn${i + 1}`,
    { ...cell(i), w: 64, h: 64, show: WITH_ELEMENTS },
    face(round(54, `${light} > ${main}`, night[0], 2.5), { at: 'center' }),
    text('', name, { style: 'heading', color: ON_ELEMENT, at: 'center', y: -1 }),
  )

/**
 * The plate is 208 high, three rows of 64 and 16 of margin, and the elements fill its cells from
 * the first. The profile takes cell 5, at 73, 136. The two voice buttons keep the column of cell 7
 * but stand at 208, right under the plate; they share the spot, since voiceState shows one or
 * neither. On 'player' and 'ghost' the plate is gone and these entries move to cells 0 and 1.
 */
const MaskUI = bare(
  146,
  272,
  {
    opaque: false,
    controllers: { c1: ['all', 'player', 'elements', 'unused', 'ghost'], voiceState: ['shield', 'unshield', 'none'] },
    transitions: { t0: fade(0, 1, 0.12), t1: fade(1, 0, 0.12) },
  },
  plate({ w: 146, h: 208, show: WITH_ELEMENTS }),
  ...ELEMENTS.map(elementEntry),
  roundButton('btn0', 'profile', { ...cell(5), show: { c1: ['all', 'player', 'ghost'] }, looks: alone(0) }),
  roundButton('btn6', 'soundOff', { ...cell(7), y: 208, show: { voiceState: 'shield' }, looks: alone(1) }),
  roundButton('btn7', 'sound', { ...cell(7), y: 208, show: { voiceState: 'unshield' }, looks: alone(1) }),
)

/**
 * The menu starts hidden and hangs from 122, near the lower edge of the row of portraits.
 */
const BattleHeroIconUI = bare(540, 124, { opaque: false }, use('maskUI', MaskUI, { y: 122, hidden: true }))

/**
 * The keys are also the names by which loaders find these components, for instance 'HealFlash' and
 * 'Falls2'.
 */
export const items = {
  BattleHeroIconUI,
  HumanHeroComp,
  GhostHeroComp,
  NameTextCom,
  HumanHeroFiveComp,
  FiveMarked,
  FiveKnown,
  FiveOut,
  HealFlash,
  MaskUI,
  ...Object.fromEntries(Array.from({ length: FALLS + 1 }, (_, left) => [`Falls${left}`, falls(left)])),
}
