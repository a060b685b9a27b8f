/*
 * Declares the window shown when a title is gained: the emblem and its name in the middle, a list
 * of titles at the right and a row of buttons below. Controllers choose which button words and
 * light are seen, while named transitions fade the window, bring the emblem in or out and make the
 * wearer's strip pulse.
 */
import {
  bare,
  brush,
  button,
  chosen,
  fade,
  glow,
  holder,
  list,
  loader,
  part,
  pictureHolder,
  screen,
  steps,
  text,
  theme,
  uiPackage,
  veil,
  well,
} from './kit/index'
import { appear, cover, stage, vanish } from './kit/results'
import { TITLE_EMBLEM } from './kit/titleArt'

/**
 * The selection frame is 2 larger than the well on every side and takes no touch, so it does not
 * get in the way of pressing the item.
 */
const TitleGainListItem = bare(
  220,
  80,
  { as: 'radio' },
  well({ x: 4, y: 4, w: 212, h: 72 }),
  pictureHolder('iconContainer', TITLE_EMBLEM, 60, { x: 12, y: 10 }),
  text('title', '', { style: 'label', x: 82, y: 26, w: 126 }),
  chosen({ x: 2, y: 2, w: 216, h: 76, touch: false, show: { button: 'selected' } }),
)

/**
 * The key light is the name of the glow in LightFx; the glow's middle pivot makes it swell outward
 * evenly.
 */
const swell = steps({
  light: [
    [0, { scale: 0.4, alpha: 0 }],
    [0.3, { scale: 1.2, alpha: 0.9 }],
    [0.9, { scale: 1, alpha: 0.4 }],
  ],
})
const LightFx = bare(560, 560, { opaque: false, transitions: { t0: swell } }, glow(560, { pivot: [0.5, 0.5] }, theme.lamp[1], 'light'))

/**
 * btnEquip has no words of its own: two texts lie over it, and the index in the array is the
 * btnType that shows each. They take no touch, so presses reach the button. With equipped at 1,
 * the button and both texts give way to 已佩戴.
 */
const buttonsCom = part(
  'buttonsCom',
  { x: 316, y: 596, w: 648, h: 64, opaque: false, controllers: { btnType: 2, equipped: 2 } },
  button('btnClose', '关闭', { w: 200 }),
  button('btnGoto', '前往查看', { x: 224, w: 200 }),
  button('btnEquip', '', {
    style: 'primary',
    x: 448,
    w: 200,
    show: { equipped: 0 },
  }),
  ...['立即佩戴', '替换佩戴'].map((words, btnType) =>
    text('', words, { style: 'heading', color: theme.inkOnLamp, x: 448, y: 13, w: 200, align: 'center', touch: false, show: { equipped: 0, btnType } }),
  ),
  text('', '已佩戴', { style: 'heading', color: 'good', x: 448, y: 13, w: 200, align: 'center', show: { equipped: 1 } }),
)

const equipTip = part(
  'equipTip',
  { x: 460, y: 478, w: 360, h: 88, pivot: [0.5, 0.5] },
  well({ w: 360, h: 88 }),
  holder('avatar', 64, 64, { x: 14, y: 12 }),
  text('txtUsername', '', { style: 'label', size: 24, x: 94, y: 27, w: 176 }),
  pictureHolder('titleIcon', TITLE_EMBLEM, 72, { x: 276, y: 8 }),
)

/**
 * Scale returns to 1 at the end, so the strip can pulse again from the same size.
 */
const equip = steps({
  equipTip: [
    [0, { scale: 1 }],
    [0.15, { scale: 1.1 }],
    [0.4, { scale: 1 }],
  ],
})

/**
 * Transitions find their parts by name, so equipTip and iconContainer must keep theirs. The light
 * loader, emblem, strip and buttons are all centred on x 640, for example 530 + 110 and 316 + 324.
 */
const TitleGainWindow = screen(
  {
    controllers: { lightFx: 2 },
    transitions: {
      show: fade(0, 1),
      close: fade(1, 0),
      equip,
      showIcon: steps({ iconContainer: appear(0, 0.3) }),
      hideIcon: steps({ iconContainer: vanish() }),
    },
  },
  veil(theme.night[0], 0.92),
  cover(),
  stage(
    loader('lightFxLoader', { x: 360, y: 0, w: 560, h: 560, url: 'LightFx', touch: false, show: { lightFx: 1 } }),
    brush('获得称号', 76, { x: 482, y: 48 }),
    holder('iconContainer', 220, 220, { x: 530, y: 166 }),
    part('lblTitleName', { as: 'label', x: 440, y: 404, w: 400, h: 52 }, text('title', '', { style: 'title', color: 'accent', w: 400, align: 'center' })),
    equipTip,
    list('lstTitle', 'TitleGainListItem', { x: 1000, y: 166, w: 220, h: 400, select: 'none' }),
    buttonsCom,
  ),
)

uiPackage('TitleGain', { TitleGainWindow, TitleGainListItem, LightFx })
