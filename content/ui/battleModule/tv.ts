/** A spectator's panel, with the controls of a replay. */
import { hudDisc, hudText, plate, roundButton } from '../kit/hud'
import { bare, button, drawing, face, icon, part, SELECTED, steps, text, theme, UNSELECTED, use } from '../kit/index'
import { trackAndBar } from '../kit/standard'
import { mark, marks } from '../kit/svg'

const [W, H] = [640, 76]
/**
 * The position in this list is the page of the speed button's c1: page 0 shows ×1, page 1 ×2 and
 * page 2 ×4. The page count follows the length, but whatever sets the page must keep to the same
 * order.
 */
const SPEEDS = [1, 2, 4]

/**
 * Despite the name nothing moves; the bar fades in 0.2 seconds. It is made visible at 0 in both
 * directions, because it starts hidden and a fade would not be seen otherwise. When it leaves, it
 * becomes invisible at the end, and btnAppear comes back at that moment, not before.
 */
const sliding = (isIn: boolean) =>
  steps({
    bar: [
      [0, { alpha: Number(!isIn), visible: true }],
      [0.2, { alpha: Number(isIn), visible: isIn }],
    ],
    btnAppear: [
      [0, { visible: false }],
      [0.2, { visible: !isIn }],
    ],
  })

/**
 * At rest the bar is hidden and btnAppear is seen, which is also how 'disappear' ends. 'appear'
 * swaps the two.
 */
const RecordControlBar = bare(
  1280,
  720,
  { opaque: false, transitions: { appear: sliding(true), disappear: sliding(false) } },
  part(
    'bar',
    { at: 'bottom-left', x: 16, y: -128, w: W, h: H, hidden: true },
    plate({ at: 'fill' }),
    part(
      'btnPause',
      { as: 'check', x: 8, y: 6, w: 64, h: 64 },
      hudDisc(56, 'amber', { at: 'center' }),
      // It is on while the film is paused.
      icon('pause', 28, theme.inkOnLamp, { at: 'center', show: UNSELECTED }),
      icon('play', 28, theme.inkOnLamp, { at: 'center', show: SELECTED }),
    ),
    roundButton(
      'switchSpeed',
      '',
      { x: 76, y: 6, controllers: { c1: SPEEDS.length } },
      ...SPEEDS.map((speed, c1) => text('', `×${speed}`, { style: 'label', at: 'center', w: 56, align: 'center', show: { c1 } })),
    ),
    part(
      'playProgress',
      { as: 'progress', x: 156, y: 16, w: 324, h: 44 },
      ...trackAndBar(324, 14, 'lamp', 0, 'bottom-left'),
      hudText('curTime', '00:00', { y: -4, w: 100 }),
      hudText('totalTime', '00:00', { x: 224, y: -4, w: 100, align: 'right', color: 'dim' }),
    ),
    roundButton('btnExit', 'exit', { x: 496, y: 6 }),
    roundButton('btnDisappear', '', { x: 566, y: 6 }, face(drawing(28, 28, mark(marks.down, 2, 3, 24, theme.brass[0])), { at: 'center' })),
  ),
  roundButton('btnAppear', 'more', { at: 'bottom-left', x: 24, y: -134 }),
)

/**
 * The exit button is left out for a replay, because the record bar, shown on that page, has a
 * btnExit of its own.
 */
const TvAudienceUI = bare(
  1280,
  720,
  { opaque: false, controllers: { ctrlType: ['human', 'ghost', 'replay'] } },
  button('btnExit1', '退出观战', { at: 'bottom-left', x: 16, y: -28, w: 200, icon: 'exit', show: { ctrlType: ['human', 'ghost'] } }),
  use('recordControlBar', RecordControlBar, { at: 'fill', show: { ctrlType: 'replay' } }),
)

export const items = { TvAudienceUI, RecordControlBar }
