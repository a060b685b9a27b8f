/** The page of a replay: the map on the left; cards, commentary, ranking and buttons on the right. */
import { hudText } from '../kit/hud'
import type { Box, Place } from '../kit/index'
import {
  bare,
  button,
  face,
  fade,
  glow,
  holder,
  icon,
  list,
  loader,
  loop,
  panel,
  part,
  pill,
  progress,
  pulse,
  screen,
  steps,
  stone,
  text,
  theme,
  tile,
  use,
  veil,
  well,
} from '../kit/index'
import { stage } from '../kit/results'
import { rowFace, rowFaceWithGift } from '../kit/surfaces'
import { elementBadge, FIVE, TOLD } from './elements'
import { MAP } from './map'

const { night, lamp, state } = theme
/**
 * The right column runs from 636 to 1256 and leaves 24 at the edge of the 1280; the map ends at 24
 * + 592 = 616.
 */
const [LEFT, WIDTH] = [636, 620]
/**
 * Seats count from 0, as in human0 and scoreRank0, while elements count from 1.
 */
const SEATS = [0, 1, 2, 3, 4]

// --- the cards

const flash = steps({
  '': [
    [0, { alpha: 1 }],
    [0.5, { alpha: 0 }],
  ],
})
/**
 * The part starts hidden and its transition only changes alpha, so it has to be made visible
 * before t0 is played. It takes no touches, because it covers things that may.
 */
const flashing = (name: string, place: Place, ...boxes: Box[]) => part(name, { ...place, hidden: true, touch: false, transitions: { t0: flash } }, ...boxes)

/**
 * The index is a page of "style" in exploFive. The length also sets the pages of "ctrlStyleColor"
 * in HumanState, so a colour added here adds a page to both.
 */
const STYLES = [lamp[0], lamp[1], state.down, state.out]

/**
 * "ctrlExplo" decides first. On page 1 the coloured stone with its title is shown, whatever the
 * element. On page 0, "ctrlElement" 0 gives the question mark and 1 to 5 a faint badge of that
 * element, which keeps a guess apart from what is known.
 */
const HumanFiveComp = bare(
  40,
  40,
  { controllers: { ctrlExplo: 2, ctrlElement: 6 } },
  stone(40, night[1]),
  text('', '？', { style: 'heading', size: 22, color: 'dim', at: 'center', x: 5, show: { ctrlExplo: 0, ctrlElement: 0 } }),
  ...FIVE.map((element) => elementBadge(element, 40, { alpha: 0.55, show: { ctrlExplo: 0, ctrlElement: element } })),
  part(
    'exploFive',
    { ...TOLD, w: 40, h: 40, controllers: { style: STYLES.length }, show: { ctrlExplo: 1 } },
    ...STYLES.map((color, style) => stone(40, color, { show: { style } })),
    text('title', '', { style: 'heading', size: 24, color: '#24140C', at: 'center', y: -1, w: 40, align: 'center' }),
  ),
  flashing('exploAnim', { x: -20, y: -20 }, glow(80, { alpha: 1 })),
)

/**
 * Cards stand 95 apart, which leaves 6 between them. Five end at 4 * 95 + 89 = 469, before the
 * ghost's box at 478.
 */
const CARD = { w: 89, h: 112 }
/**
 * Shared by the two seat numbers of a card, which lie in one place; "isMe" shows one of them.
 */
const seatNumber = { style: 'label', x: 6, y: 6, w: 24, align: 'center' } as const

/**
 * "hpNum" counts lost points, not those left. The first light is on for pages 0 to 2, the second
 * for 0 and 1, the third for 0 alone: page 0 shows three lights, page 1 two, page 3 none. The dark
 * stones stay as empty sockets. The bar disappears when the hero is out, and the name is dimmed.
 */
const HumanState = bare(
  CARD.w,
  CARD.h,
  { controllers: { state: ['healthy', 'injured', 'down', 'out'], isMe: 2, hpNum: 4, ctrlStyleColor: STYLES.length }, transitions: { t0: fade(0.5, 1, 0.3) } },
  face(rowFace(CARD.h), { at: 'fill', show: { isMe: 0 } }),
  face(rowFaceWithGift(CARD.h), { at: 'fill', show: { isMe: 1 } }),
  text('meIndexTxt', '', { ...seatNumber, color: 'accent', show: { isMe: 1 } }),
  text('otherIndexTxt', '', { ...seatNumber, show: { isMe: 0 } }),
  icon('down', 20, 'danger', { x: 8, y: 33, show: { state: 'down' } }),
  icon('out', 20, 'off', { x: 8, y: 33, show: { state: 'out' } }),
  use('fiveComp', HumanFiveComp, { x: 38, y: 10 }),
  text('nameTxt', '', { style: 'hint', color: 'main', x: 4, y: 54, w: CARD.w - 8, align: 'center', looks: { state: { out: { alpha: 0.5 } } } }),
  ...[0, 1, 2].flatMap((i) => [
    stone(10, night[0], { x: 24 + 15 * i, y: 81 }),
    stone(10, lamp[1], { x: 24 + 15 * i, y: 81, show: { hpNum: [0, 1, 2].slice(0, 3 - i) } }),
  ]),
  progress('hpProgress', { x: 8, y: 93, w: CARD.w - 16, color: 'danger', show: { state: ['healthy', 'injured', 'down'] } }),
  flashing('hurtAnim', { x: 4, y: 4, w: CARD.w - 8, h: CARD.h - 8 }, veil(state.down, 0.6)),
)

/**
 * An empty button: it takes the touch, and the badge is drawn beneath it by TagFiveElement.
 */
const TagElement = bare(48, 56, { as: 'button' })
/**
 * The list of buttons has to stay in step with the badges under it. Cells are 48 wide without a
 * gap, so 5 * 48 fills the 240. The first runs from 12 to 60 with its middle at 36, and the first
 * badge, 15 + 21, has its middle there too.
 */
const TagFiveElement = bare(
  264,
  64,
  {},
  pill({ w: 264, h: 64, solid: true }),
  ...FIVE.map((element) => elementBadge(element, 42, { x: 15 + 48 * (element - 1), y: 11 })),
  list('tagList', 'TagElement', {
    x: 12,
    y: 4,
    w: 240,
    h: 56,
    axis: 'x',
    gap: 0,
    select: 'none',
    scroll: false,
    rows: Object.fromEntries(FIVE.map((element) => [`tag${element}`, ''])),
  }),
)

/**
 * tagFiveElement starts hidden and has no place of its own here, so it needs a position before it
 * is shown. It comes last in order to lie over the cards.
 */
const HeroStateList = bare(
  WIDTH,
  CARD.h,
  { opaque: false },
  ...SEATS.map((seat) => use(`human${seat}`, HumanState, { x: 95 * seat })),
  part(
    'ghost',
    { ...TOLD, x: 478, w: 142, h: CARD.h },
    well({ w: 142, h: CARD.h }),
    icon('ghost', 48, theme.camp.ghost, { at: 'top', y: 14 }),
    text('title', '', { style: 'hint', color: theme.camp.ghost, x: 6, y: 72, w: 130, align: 'center' }),
  ),
  use('tagFiveElement', TagFiveElement, { hidden: true }),
)

// --- commentary and scores

const BOARD = { w: 436, h: 312 }
/**
 * The ranking gets what the commentary leaves: 620 - 436 - 12 = 172. Rows of 56 at a step of 64
 * end at 4 * 64 + 56 = 312, exactly the height of the board.
 */
const RANK = { w: WIDTH - BOARD.w - 12, h: 56 }
const GHOST = { ctrlType: 'ghost' }
/**
 * The score takes the same column as the ranking, which the page shows for 'human' only.
 */
const SCORE = { x: BOARD.w + 12, w: RANK.w, align: 'center', show: GHOST } as const

/**
 * 408 wide, so that a row fits into the list's 412. The message starts at 62 to leave room for the
 * time.
 */
const EventInfoItem = bare(
  BOARD.w - 28,
  32,
  { ...TOLD, controllers: { ctrlType: 2 } },
  text('txtTime', '', { style: 'hint', y: 3 }),
  text('title', '', { size: 20, x: 62, w: BOARD.w - 92, h: 31 }),
)

/**
 * This "ctrlType" is not the one of TrainingPanel, though the pages are the same. Both have to be
 * set alike, or the score and the ranking would lie over each other, or both be gone. t0 begins at
 * full alpha, so a new gain is seen at once even after the last one has faded.
 */
const EventBoard = bare(
  WIDTH,
  BOARD.h,
  {
    opaque: false,
    controllers: { ctrlType: ['human', 'ghost'] },
    transitions: {
      t0: steps({
        txtScoreDelta: [
          [0, { alpha: 1 }],
          [1.5, { alpha: 0, ease: 'quadIn' }],
        ],
      }),
    },
  },
  well({ ...BOARD }),
  list('eventInfoList', 'EventInfoItem', { x: 16, y: 12, w: BOARD.w - 24, h: BOARD.h - 24, gap: 0, select: 'none' }),
  panel({ x: SCORE.x, w: RANK.w, h: BOARD.h, show: GHOST }),
  icon('kill', 72, theme.camp.ghost, { x: SCORE.x + 50, y: 40, show: GHOST }),
  text('', '我的得分', { ...SCORE, color: 'dim', y: 132 }),
  text('txtMyScore', '0', { ...SCORE, style: 'title', color: 'accent', y: 170 }),
  text('txtScoreDelta', '', { ...SCORE, style: 'number', color: 'good', y: 228 }),
)

/**
 * Without a colour the style's own is used. Score and BestScore are separate components, so a
 * number written into one does not appear in the other when ldrScore changes between them.
 */
const score = (color?: string) => bare(64, 31, { opaque: false }, text('', '0', { style: 'number', color, w: 64, align: 'right' }))

/**
 * "first" is independent of "state": the leader may be another hero, one's own or one who is out.
 * It swaps the score's component and adds the mark, while 'out' dims the head and the score and
 * keeps the plain row.
 */
const HumanScoreRank = bare(
  RANK.w,
  RANK.h,
  { controllers: { state: ['other', 'own', 'out'], first: 2 } },
  face(rowFace(RANK.h), { at: 'fill', show: { state: ['other', 'out'] } }),
  face(rowFaceWithGift(RANK.h), { at: 'fill', show: { state: 'own' } }),
  holder('headImg', 42, 42, { x: 8, y: 7, looks: { state: { out: { alpha: 0.35 } } } }),
  text('txtSeat', '', { style: 'hint', x: 58, y: 15, w: 40, optional: true }),
  loader('ldrScore', { x: 98, y: 12, w: 64, h: 31, url: 'Score', looks: { state: { out: { alpha: 0.5 } }, first: { 1: { url: 'BestScore' } } } }),
  icon('owner', 22, 'accent', { x: 0, y: -4, show: { first: 1 } }),
)

/**
 * The banner and its "mouse" part each have a transition called t0: the banner's fades it in, the
 * part's pulses the icon. Play the one on the right object.
 */
const DirectorBrocast = bare(
  480,
  64,
  { transitions: { t0: fade(0, 1), t1: fade(1, 0) } },
  pill({ w: 480, h: 64, solid: true }),
  part('mouse', { x: 18, y: 14, pivot: [0.5, 0.5], transitions: { t0: pulse() } }, icon('call', 36)),
  part('content', { ...TOLD, x: 68, y: 15, w: 390, h: 34 }, text('title', '', { w: 390 })),
)

// --- the buttons

const BUTTON = { w: 200, h: 64 }
/**
 * Both buttons share the two looks of "active": plain row with its words, or marked row with the
 * words for running. The glow starts hidden, and its endless pulse is set to start by itself, so
 * showing the part is enough. Extra controllers are spread after "active", so one of that name
 * would replace it. The extra boxes come last and lie over the glow.
 */
const speedUp = (words: string, controllers: object, ...boxes: Box[]) =>
  tile(
    '',
    { ...BUTTON, controllers: { active: 2, ...controllers } },
    face(rowFace(BUTTON.h), { at: 'fill', show: { active: 0 } }),
    face(rowFaceWithGift(BUTTON.h), { at: 'fill', show: { active: 1 } }),
    part(
      'speedUpAnim',
      { x: -6, y: -8, w: 80, h: 80, pivot: [0.5, 0.5], hidden: true, transitions: { t0: loop(pulse()) }, auto: ['t0'] },
      glow(80, { alpha: 0.9 }),
    ),
    text('', words, { style: 'heading', size: 24, x: 62, y: 15, show: { active: 0 } }),
    text('', '加速中', { style: 'heading', size: 24, color: 'accent', x: 62, y: 15, show: { active: 1 } }),
    ...boxes,
  )

/**
 * The number and the plus share one place, but only the plus depends on "ctrlGetMore", so the
 * title has to be empty on page 1. The holder's 100 at a scale of 0.44 come to 44 on the button.
 */
const SpeedUpCardCom = speedUp(
  '加速卡',
  { ctrlGetMore: 2 },
  holder('iconLoader', 100, 100, { x: 12, y: 10, scale: 0.44 }),
  hudText('title', '', { size: 22, color: 'accent', x: 142, y: 17, w: 48, align: 'center' }),
  text('', '+', { style: 'number', color: 'accent', x: 142, y: 15, w: 48, align: 'center', show: { ctrlGetMore: 1 } }),
)
const SpeedUpVip = speedUp('贵族加速', {}, icon('vip', 38, undefined, { x: 15, y: 13 }))

/**
 * The map and the coffers are named by strings because they are components of the same package,
 * made with the map. The buttons fill the column with gaps of 12: 636 + 196 = 832, 844 + 200 =
 * 1044, 1056 + 200 = 1256. heroStateList comes last, although it stands at the top, so that its
 * row of element buttons can open over the boxes below.
 */
const TrainingPanel = screen(
  { opaque: false, controllers: { ctrlType: ['human', 'ghost'] } },
  stage(
    use('map', 'GymMap', { x: 24 + MAP / 2, y: 104 + MAP / 2, pivot: [0.5, 0.5, 1] }),
    well({ x: LEFT, y: 226, w: WIDTH, h: 72 }),
    icon('time', 32, undefined, { x: LEFT + 20, y: 246 }),
    text('txtTime', '00:00', { style: 'number', size: 30, x: LEFT + 62, y: 242, w: 120 }),
    text('', '玄关', { style: 'hint', size: 20, x: LEFT + 220, y: 247 }),
    ...FIVE.map((element) => use(`coffer${element}`, `CofferBox${element}`, { x: LEFT + 244 + 66 * element, y: 257, pivot: [0.5, 0.4, 1] })),
    use('eventBoard', EventBoard, { x: LEFT, y: 308 }),
    ...SEATS.map((seat) => use(`scoreRank${seat}`, HumanScoreRank, { x: LEFT + WIDTH - RANK.w, y: 308 + 64 * seat, show: { ctrlType: 'human' } })),
    button('btnTrainingAsset', '训练任务', { x: LEFT, y: 632, w: 196, icon: 'task' }),
    holder('taskReadPoint', 30, 30, { x: LEFT + 174, y: 622, touch: false }),
    use('btnSpeedUpNor', SpeedUpCardCom, { x: LEFT + 208, y: 632 }),
    use('btnSpeedUpVip', SpeedUpVip, { x: LEFT + 420, y: 632 }),
    use('directorBrocast', DirectorBrocast, { x: 80, y: 620, hidden: true }),
    use('heroStateList', HeroStateList, { x: LEFT, y: 104 }),
  ),
)

/**
 * EventInfoItem, TagElement, Score and BestScore are reached by name from the lists and the
 * loader, so their keys have to match those strings.
 */
export const replay = {
  HumanFiveComp,
  HumanState,
  TagElement,
  TagFiveElement,
  HeroStateList,
  EventInfoItem,
  EventBoard,
  Score: score(),
  BestScore: score(lamp[1]),
  HumanScoreRank,
  DirectorBrocast,
  SpeedUpCardCom,
  SpeedUpVip,
  TrainingPanel,
}
