/*
 * Builds a pill-shaped button that leads back to the room, with a status tag at the lower right
 * for each of the three statusC pages.
 */
import { bare, icon, pill, tag, text, tile, uiPackage } from './kit/index'

const SIZE = { w: 264, h: 56 }
const status = (words: string, kind: 'plain' | 'done' | 'time', page: number) =>
  tag('', words, kind, { at: 'bottom-right', x: -18, y: -14, w: 80, touch: false, show: { statusC: page } })

/** The window lies at the screen's upper edge, in its middle. */
const TOP = 84

/**
 * The root is 84 + 56 = 140 high, so the button fills its lower 56 units.
 */
const MainUI = bare(
  SIZE.w,
  TOP + SIZE.h,
  { opaque: false, controllers: { statusC: 3 } },
  tile(
    'btnMC',
    { ...SIZE, y: TOP },
    pill({ ...SIZE, solid: true }),
    icon('enter', 32, undefined, { at: 'left', x: 20 }),
    text('', '返回房间', { style: 'heading', size: 22, at: 'left', x: 62, w: 96 }),
  ),
  status('未点灯', 'plain', 0),
  status('已点灯', 'done', 1),
  status('房主', 'time', 2),
)

uiPackage('BackRoom', { MainUI })
