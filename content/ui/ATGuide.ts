/** The panels of a trial's battle. */
import { BundleDefine } from '#common/define/Enums'
import { BY_CENTRE, plate } from './kit/hud'
import type { Box } from './kit/index'
import { area, bare, brush, button, fade, glow, icon, panel, part, screen, steps, text, theme, uiPackage, use, veil } from './kit/index'
import { comeIn, pivotFor } from './kit/notices'
import { appear, MIDDLE, stamp, vanish } from './kit/results'
import { backdrop, captioned, sequence, stagePart } from './kit/teaching'

const CENTRED = { at: 'top', w: 560, align: 'center' } as const
/**
 * The parts that follow it on a screen have touch: false, so a tap on them lands here too and goes
 * no further. A button needs touch left on in the part that holds it.
 */
const takesTouches = area('img', { at: 'fill' })

// --- before the start

const PlayStory = screen(
  { transitions: { t0: fade(0, 1, 0.3), t1: fade(1, 0, 0.3) } },
  takesTouches,
  part(
    'downUI',
    { at: 'bottom', y: -28, w: 880, h: 104, touch: false },
    panel({ w: 880, h: 104 }),
    icon('story', 52, undefined, { at: 'left', x: 28 }),
    text('msgTxt', '', { size: 26, at: 'left', x: 100, w: 750, h: 40 }),
  ),
)

/**
 * The part has to be called 'word': the t0 transitions of the stages around it stamp it by that
 * name.
 */
const heading = (words: string, y: number, edge?: string) =>
  part('word', { at: 'top', y, w: 560, h: 124, pivot: MIDDLE, opaque: false, touch: false }, brush(words, 100, { at: 'center' }, edge))

const GuideBegin = screen(
  {},
  takesTouches,
  stagePart(
    'mc',
    { touch: false, transitions: { t0: steps({ '': appear(0), word: stamp(0.1) }) } },
    glow(720, { at: 'top', y: 110, h: 260 }),
    heading('试炼开始', 176),
  ),
)

/**
 * The rules stay fixed here, while numTxt starts empty and has to be filled from outside.
 */
const MovieDescMc1 = screen(
  {},
  ...backdrop('img', 0.9),
  stagePart(
    'mc',
    { touch: false },
    text('', '试炼的规矩', { ...CENTRED, style: 'title', size: 44, color: 'accent', y: 110 }),
    sequence({ at: 'center', y: -30 }, captioned('task', '看清目标'), captioned('time', '限时完成'), captioned('gift', '领取奖励')),
    text('', '失败了也没关系，可以马上再来一次。', { ...CENTRED, size: 26, y: 478 }),
    text('numTxt', '', { ...CENTRED, style: 'heading', y: 600 }),
  ),
)

// --- during the trial

const TaskDescUI = bare(
  270,
  60,
  { opaque: false },
  plate({ x: 10, y: 6, w: 260, h: 48 }),
  icon('task', 28, undefined, { at: 'left', x: 20 }),
  text('desc', '', { style: 'label', size: 20, color: 'accent', at: 'left', x: 56, w: 206, h: 30 }),
)

/**
 * The green face, the red face and the red effect share this size, so they lie exactly over each
 * other when one takes the other's place.
 */
const CLOCK = { w: 152, h: 52, touch: false }
const DANGER = '#FF8A6C'

/**
 * Two pairs of digits, txt0 to txt3 from left to right, around a colon. With a width of 22 the
 * inner digits have their middles at 77 and 109, and the colon at 82 has its own at 93, halfway
 * between. The names repeat for every face, so each set needs a part of its own.
 */
function digits(color: string, show?: { c1: number }): Box[] {
  const style = { style: 'number', size: 30, color, y: 3, w: 22, h: 46, align: 'center', show } as const
  return [...[46, 66, 98, 118].map((x, i) => text(`txt${i}`, '0', { ...style, x })), text('', ':', { ...style, x: 82, y: 1 })]
}

/**
 * `show` goes to every piece, because the face is a bare list without a parent that could hide it
 * as a whole. The green face passes none and stays complete.
 */
const clockFace = (color: string, show?: { c1: number }) => [
  plate({ w: CLOCK.w, h: CLOCK.h, show }),
  icon('time', 26, color, { at: 'left', x: 14, show }),
  ...digits(color, show),
]

/**
 * Takes the place of the red face: that one shows on page 0 of c1, this on page 1, so the two are
 * never seen together. Its t0 lets a number shrink from 1.25 to full size in a quarter of a
 * second, and can be played anew for each number.
 */
const lastSecond = part(
  'mc',
  {
    at: 'center',
    w: 100,
    h: 52,
    as: 'label',
    pivot: MIDDLE,
    show: { c1: 1 },
    transitions: {
      t0: steps({
        '': [
          [0, { scale: 1.25 }],
          [0.25, { scale: 1 }],
        ],
      }),
    },
  },
  text('title', '', { style: 'number', size: 48, color: DANGER, at: 'center', w: 100, h: 52, align: 'center', outline: true }),
)

/**
 * Green gives way to red at once, while a copy of the digits grows to 1.6 and fades within half a
 * second. The first frame sets the copy's visibility, scale and alpha again, so a second run
 * doesn't start from the hidden end state.
 */
const turningRed = steps({
  greenCom: vanish(),
  redCom: appear(0),
  redCom4Fx: [
    [0, { visible: true, scale: 1, alpha: 0.9 }],
    [0.5, { visible: false, scale: 1.6, alpha: 0 }],
  ],
})

/** Stands where other battles have their clock. Code puts it into the middle, where deeds are told. */
const RemainTimeUI = bare(
  CLOCK.w,
  CLOCK.h,
  { ...pivotFor([(1280 - CLOCK.w) / 2, 0], [310, 10], CLOCK.w, CLOCK.h), opaque: false, transitions: { t0: turningRed } },
  part('greenCom', CLOCK, ...clockFace(theme.words.good)),
  part('redCom', { ...CLOCK, controllers: { c1: 2 } }, ...clockFace(DANGER, { c1: 0 }), lastSecond),
  part('redCom4Fx', { ...CLOCK, pivot: MIDDLE }, ...digits(DANGER)),
)

/**
 * The text ends at 48 + 330 = 378, which leaves 14 on the right, as much as the lamp has on the
 * left.
 */
const CommTxtCom1 = bare(
  392,
  48,
  { ...BY_CENTRE, opaque: false, transitions: { t0: comeIn(), t1: fade(1, 0) } },
  plate({ w: 392, h: 48 }),
  icon('lamp', 28, undefined, { at: 'left', x: 14 }),
  text('txt', '', { style: 'label', size: 22, at: 'left', x: 48, w: 330, h: 40, align: 'center' }),
)

// --- outcomes

const comingAndGoing = { transitions: { t0: steps({ '': appear(0), word: stamp(0.1) }), t1: steps({ '': vanish() }) } }

/**
 * The stage keeps its touch, unlike that of GuidePass, because it holds the two buttons. Their
 * middles are 260 apart and each is 220 wide, which leaves a gap of 40.
 */
const GuideFail = screen(
  {},
  ...backdrop('img', 0.7),
  stagePart(
    'mc',
    comingAndGoing,
    icon('out', 120, 'dim', { at: 'top', y: 120 }),
    heading('试炼失败', 238, '#1B2350'),
    text('', '差一点点，再试一次吧', { ...CENTRED, size: 26, y: 376, outline: true }),
    button('exitBtn', '退出', { at: 'top', x: -130, y: 460, w: 220 }),
    button('restartBtn', '重新挑战', { at: 'top', x: 130, y: 460, w: 220, style: 'primary' }),
  ),
)

/**
 * The countdown stands outside 'mc', so the stage's transitions neither stamp nor hide it.
 */
const GuidePass = screen(
  {},
  veil(theme.veil[0], 0.7),
  takesTouches,
  stagePart(
    'mc',
    { ...comingAndGoing, touch: false },
    glow(620, { at: 'top', y: -40 }),
    icon('achieve', 140, undefined, { at: 'top', y: 130 }),
    heading('试炼通过', 270),
  ),
  part(
    'txt',
    { at: 'center', y: 90, w: 146, h: 40, touch: false },
    text('countTxt', '', { style: 'number', size: 28, color: 'accent', at: 'left', w: 36, h: 40, align: 'center' }),
    text('', '秒后返回', { size: 26, at: 'left', x: 40, w: 160, outline: true }),
  ),
)

/**
 * GiveUpUI is not opaque, so touches beside its button reach the battle; ForibMaskUI is the
 * opposite, nothing but the area that takes them. HandWaveCom has no size, so its position is the
 * very point from which the finger is placed.
 */
const items = {
  PlayStory,
  GuideBegin,
  MovieDescMc1,
  TaskDescUI,
  RemainTimeUI,
  CommTxtCom1,
  GuideFail,
  GuidePass,
  GiveUpUI: screen({ opaque: false }, button('btn', '放弃试炼', { at: 'top-right', x: -88, y: 124, w: 150, h: 52 })),
  ForibMaskUI: screen({}, takesTouches),
  HandWaveCom: bare(0, 0, { opaque: false }, use('finger', 'commui/FingerTip', { touch: false })),
}

uiPackage('ATGuide', items, { bundle: BundleDefine.ATGuide })
