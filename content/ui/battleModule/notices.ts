/** How the battle stands: clock, tasks, prompts, the warning, points and breath. */
import { BY_CENTRE, hudDisc, hudRich, hudText, plate } from '../kit/hud'
import type { Place } from '../kit/index'
import { bare, drawing, face, fade, font, glow, holder, icon, loader, part, picture, pill, progress, steps, text, theme } from '../kit/index'
import { comeIn, edgeWarning, line, notice, pivotFor, ringDrawing } from '../kit/notices'
import { box } from '../kit/svg'

const RED = '#FF8A6E'

// --- the clock

const CLOCK = { w: 132, h: 48 }
/**
 * `greenCom`, `redCom` and `redCom4Fx` each hold a text named `txtTime`, so the time has to be
 * written into the one that is showing, and into the copy before it flashes.
 */
const digits = (color: string) => line('txtTime', '00:00', 44, 84, { size: 28, color })
const watch = (color: string) => icon('time', 24, color, { at: 'left', x: 14 })
/**
 * Hides the normal clock and lets a copy of the red digits grow and fade over it. It doesn't show
 * `redCom`, which starts hidden and has to be made visible separately. `greenCom` stays at alpha 0
 * afterwards.
 */
const flash = steps({
  greenCom: [[0, { alpha: 0 }]],
  redCom4Fx: [
    [0, { scale: 1, alpha: 1 }],
    [0.6, { scale: 1.6, alpha: 0 }],
  ],
})
/**
 * The empty name stands for the part that owns the transition, here `mc`.
 */
const popDigit = steps({
  '': [
    [0, { scale: 1.7 }],
    [0.3, { scale: 1 }],
  ],
})

const BattleRemainTimeUI = bare(
  CLOCK.w,
  CLOCK.h,
  { opaque: false, touch: false, transitions: { t0: flash, t1: comeIn('greenCom') } },
  pill(CLOCK),
  part('greenCom', { ...CLOCK, pivot: [0.5, 0.5] }, watch('accent'), digits('main')),
  part(
    'redCom',
    { ...CLOCK, hidden: true, controllers: { c1: ['whole', 'final'] } },
    watch(RED),
    digits(RED),
    part(
      'mc',
      { as: 'label', x: 102, w: 20, h: CLOCK.h, pivot: [0.5, 0.5], show: { c1: 'final' }, transitions: { t0: popDigit } },
      line('title', '', 0, 20, { size: 28, color: 'accent' }),
    ),
  ),
  part('redCom4Fx', { ...CLOCK, pivot: [0.5, 0.5], alpha: 0 }, digits(RED)),
)

// --- tasks and prompts

const taskLine = (color: string) => bare(300, 30, { as: 'label', opaque: false }, hudText('title', '', { size: 20, x: 4, w: 296, h: 30, color }))

/**
 * `page` is a page number of `c1` in PromptComp: 1 for red, 2 for blue.
 */
const blink = (name: string, color: string, page: number) =>
  part(
    name,
    { w: 300, h: 28, show: { c1: page }, transitions: { t0: fade(1, 0.3, 0.6) } },
    face(drawing(300, 26, box(0, 0, 300, 26, 8, color, { alpha: 0.55 })), { y: 1 }),
  )
/**
 * On page 3 the words move from x 30 to 132, past the skill's name, which ends at 130.
 */
const WORDS: Place = { x: 30, w: 270, h: 28, looks: { c1: { 3: { x: 132 } } } }
/**
 * The two texts share one place and `txtType` chooses between them, so new words must go into the
 * one that is shown. The coloured bars come first, to lie behind icon and words.
 */
const PromptComp = bare(
  300,
  28,
  { opaque: false, controllers: { c1: 4, txtType: 2 } },
  blink('bgRed', theme.seal[1], 1),
  blink('bgBlue', theme.element.water[2], 2),
  holder('iconBox', 22, 22, { x: 4, y: 3 }),
  part('skillComp', { x: 30, w: 100, h: 28, show: { c1: 3 } }, hudText('txt', '', { w: 100, h: 28, color: 'accent' })),
  hudRich('txt', '', { ...WORDS, show: { txtType: 0 } }),
  hudRich('imgTxt', '', { ...WORDS, style: 'heading', color: 'accent', show: { txtType: 1 } }),
)

/**
 * The words start hidden, so the coloured edge can show without them until `nearCom` is made
 * visible.
 */
const DangerousCom = edgeWarning(
  '#D8261A',
  0.5,
  part(
    'nearCom',
    { at: 'top', x: -50, y: 68, w: 244, h: 30, hidden: true },
    plate({ at: 'fill' }),
    icon('ghost', 22, 'danger', { at: 'left', x: 10 }),
    line('', '审判者就在附近，快跑！', 38, 202, { size: 18, h: 30, color: 'danger' }),
  ),
)

// --- points and breath

const rise = steps({
  txt: [
    [0, { y: 0, alpha: 1 }],
    [0.6, { alpha: 1 }],
    [1, { y: -56, alpha: 0 }],
  ],
})
/**
 * `rise` lifts the number by 56 within a second and keeps it opaque for the first 0.6. The text is
 * white because the colour lies in the fonts, addHpFont and subHpFont. Each has the digits and its
 * own sign and no other characters.
 */
const HPChangeComp = bare(
  160,
  44,
  { ...BY_CENTRE, opaque: false, controllers: { c1: ['gain', 'loss'] }, transitions: { t0: rise } },
  text('txt', '', { size: 30, w: 160, h: 44, align: 'center', color: '#FFFFFF' }),
)

const POINTS = { w: 168, h: 52 }
/**
 * `t1` holds the notice for 1.2 s, fades it by 1.4 and leaves it at alpha 0. The bright ring lies
 * exactly on the dim one and is filled radially, to show a share. The holder is centred in them:
 * 17 + 10 equals 10 + 17.
 */
const EvaluateUI = notice(
  POINTS.w,
  POINTS.h,
  {
    ...pivotFor([640, 610], [266, 656], POINTS.w, POINTS.h),
    transitions: {
      t1: steps({
        '': [
          [0, { alpha: 1 }],
          [1.2, { alpha: 1 }],
          [1.4, { alpha: 0 }],
        ],
      }),
    },
  },
  part(
    'mc',
    { ...POINTS, controllers: { scoreType: ['deed', 'skill'] } },
    face(ringDrawing(34, theme.night[5], 3), { x: 10, y: 9 }),
    picture('img', ringDrawing(34, theme.lamp[1], 3), { x: 10, y: 9, fill: 'radial' }),
    holder('boxComp', 20, 20, { x: 17, y: 16 }),
    text('nameTxt', '', { style: 'label', size: 18, x: 54, y: 3, w: 110, h: 24 }),
    text('scoreTxt', '{score}', { style: 'label', size: 18, x: 54, y: 26, w: 110, h: 24, color: 'accent', looks: { scoreType: { skill: { color: 'good' } } } }),
  ),
)

/**
 * Shared by OxygenProgress and the loader that fetches it by name, so that the bar fits its place.
 */
const BREATH = { w: 204, h: 14 }
/**
 * `c1` changes the icon's colour and nothing else. The words in `mc` aren't bound to it, so they
 * have to be shown and hidden separately.
 */
const OxygenBarUI = bare(
  240,
  54,
  { opaque: false, touch: false, controllers: { c1: ['normal', 'low'] } },
  icon('water', 24, theme.element.water[1], { show: { c1: 'normal' } }),
  icon('water', 24, RED, { show: { c1: 'low' } }),
  loader('barLoader', { x: 32, y: 5, ...BREATH, url: 'OxygenProgress' }),
  part(
    'mc',
    { y: 26, w: 240, h: 28, transitions: { t0: fade(1, 0.4, 0.8) } },
    hudText('', '缺氧了，快浮上去', { w: 240, h: 28, color: 'danger', align: 'center' }),
  ),
)

/**
 * The height of the common middle of glow, disc and holder. The last two are placed by their
 * corner, hence the 28 and 20 taken off, half of 56 and of 40.
 */
const OVER_BOX = -110
const preItemUI = bare(
  0,
  0,
  { opaque: false, controllers: { type: ['key', 'other'] }, transitions: { t0: comeIn() } },
  glow(110, { ...BY_CENTRE, y: OVER_BOX, show: { type: 'key' } }),
  hudDisc(56, 'night', { x: -28, y: OVER_BOX - 28 }),
  holder('box', 40, 40, { x: -20, y: OVER_BOX - 20 }),
)

/**
 * The number starts 26 after the sign, which is 22 wide. From x 10 a tally ends at 70, and the
 * second, from 74, ends at 134 on the plate of 140.
 */
const tally = (name: string, sign: string, x: number) => [icon(sign, 22, 'accent', { at: 'left', x }), line(name, '0', x + 26, 34, { size: 20, h: 32 })]
const ShootOutUI = bare(
  140,
  32,
  { opaque: false, touch: false },
  plate({ w: 140, h: 32 }),
  ...tally('shootNumTxt', 'attack', 10),
  ...tally('outNumTxt', 'kill', 74),
)

export const items = {
  BattleRemainTimeUI,
  BattleNormalTaskUI: taskLine('main'),
  BattleGameTaskUI: taskLine('accent'),
  BattlePromptUI: bare(300, 112, { opaque: false }),
  PromptComp,
  DangerousCom,
  HPChangeComp,
  addHpFont: font('+0123456789', 30, theme.words.good, theme.night[0]),
  subHpFont: font('-0123456789', 30, RED, theme.night[0]),
  EvaluateUI,
  OxygenProgress: progress('', BREATH),
  OxygenBarUI,
  preItemUI,
  ShootOutUI,
}
