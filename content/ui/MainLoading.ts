/** Shown before anything else is there, and over everything that takes its time. Built into the client. */
import { skinLooks } from '#content/skinLooks'
import {
  bare,
  button,
  drawing,
  figure,
  glow,
  icon,
  logo,
  loop,
  paper,
  part,
  picture,
  scenery,
  screen,
  seal,
  steps,
  stone,
  text,
  theme,
  trackAndBar,
  uiPackage,
  veil,
} from './kit/index'

const BAR = { w: 680, h: 26 }
/** Room beyond the bar's end, for the light of the lamp. */
const BEYOND = 120
const TIP = { size: 20, color: 'dim', at: 'bottom', x: 36, y: -20 } as const
/** Five humans walk on the bar. The last one drawn leads them, and her lamp hangs over the bar's tip. */
const walkers = [10301, 11201, 10201, 10401, 10101].map((skin, i, { length }) => {
  const leads = i === length - 1
  const x = BAR.w - 3 - [324, 240, 162, 88, 0][i]
  return figure(skinLooks[skin], leads ? 0.62 : 0.5, { x, y: 174, follow: { bar: 'right-right' } }, { without: leads ? [] : ['pole', 'lamp'] })
})

const town = scenery(3, { moon: [1096, 128], warmth: [640, 230, 340] })
/** For the login, which follows. */
const Town = bare(1280, 720, { opaque: false }, town)
/** Tied to the lower edge like the town, so that it stays in the warm light. */
const title = logo({ at: 'bottom', x: 16, y: -396 }, 1.08)

/** Scenery of the scenes in which phones get ready. */
const Entrance = screen({}, town, title)
const Splash = screen({}, veil(theme.night[1], 1), logo({ at: 'center', x: 16 }, 1.08))

const Prime = screen(
  { controllers: { bgC: ['usual', 'server', 'guide'], isIOS: ['no', 'yes'] } },
  town,
  veil('#16307A', 0.26, { show: { bgC: 'server' } }),
  veil('#7A3A16', 0.2, { show: { bgC: 'guide' } }),
  title,
  part(
    'progressBar',
    { at: 'bottom', x: BEYOND / 2, y: -118, w: BAR.w + BEYOND, h: 200, as: 'progress', opaque: false },
    ...trackAndBar(BAR.w, BAR.h, 'lamp', 0, 'bottom-left'),
    glow(150, { x: BAR.w - 78, y: 112, follow: { bar: 'right-right' }, alpha: 0.75 }),
    ...walkers,
  ),
  text('txtLoad', '', { at: 'bottom', x: -170, y: -74, w: 340 }),
  text('txtLoadDes', '', { at: 'bottom', x: 130, y: -74, w: 420, align: 'right', color: 'dim' }),
  text('', '小提示', { style: 'label', color: 'accent', at: 'bottom', x: -190, y: -22, show: { isIOS: 'no' } }),
  text('', '队友的灯灭了？靠近他，就能重新点亮。', { ...TIP, show: { isIOS: 'no', bgC: ['usual', 'server'] } }),
  // Before the lessons of both sides.
  text('', '玄关要紧：一边想打开它，一边想守住它。', { ...TIP, show: { isIOS: 'no', bgC: 'guide' } }),
)

const arc = drawing(96, 96, `<path d="M48 4a44 44 0 0 1 44 44" fill="none" stroke="${theme.lamp[1]}" stroke-width="5" stroke-linecap="round"/>`)

/** Covers the window and takes its touches. The sign appears after a moment, so that quick openings show none. */
const Tiny = screen(
  {
    transitions: {
      turning: loop(
        steps({
          'box/sign': [
            [0, { turn: 0 }],
            [1.1, { turn: 360, ease: 'linear' }],
          ],
        }),
      ),
      late: steps({
        box: [
          [0, { alpha: 0 }],
          [0.35, { alpha: 0 }],
          [0.5, { alpha: 1, ease: 'linear' }],
        ],
      }),
    },
    auto: ['turning', 'late'],
  },
  part(
    'box',
    { at: 'center', w: 160, h: 160, touch: false },
    stone(120, theme.night[1], { at: 'center', alpha: 0.8 }),
    glow(160, { at: 'center' }),
    icon('ready', 52, undefined, { at: 'center' }),
    picture('sign', arc, { at: 'center', pivot: [0.5, 0.5] }),
  ),
)

/** When the start-up cannot go on. Alerts come with packages that may not be there yet. */
const Trouble = screen(
  { controllers: { why: ['failed', 'slow'] } },
  veil(...theme.veil),
  paper(
    { at: 'center', w: 600, h: 320 },
    seal('news', 48, { at: 'top', y: 32 }),
    text('', '加载失败，请检查网络后重试。', { at: 'top', y: 124, show: { why: 'failed' } }),
    text('', '加载时间过长，网络可能不稳定。', { at: 'top', y: 104, show: { why: 'slow' } }),
    text('', '可以继续等待，或重新进入游戏。', { at: 'top', y: 142, show: { why: 'slow' } }),
    button('btnRetry', '重试', { at: 'bottom', y: -36, w: 240, style: 'primary' }),
  ),
)

uiPackage('MainLoading', { Entrance, Splash, Prime, Tiny, Trouble, Town }, { bundle: 'mainLoading' })
