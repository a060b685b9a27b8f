/** Notices that find the player in every screen of the lobby. */
import { bare, holder, icon, pill, screen, slip, steps, text, tile, uiPackage, use } from './kit/index'
import type { Step } from './kit/motion'

const move = (child: string, from: Step, to: Step) =>
  steps({
    [child]: [
      [0, from],
      [0.22, to],
    ],
  })

const THERE = { y: 0, alpha: 1, scale: 1 }
const AWAY = { y: -24, alpha: 0, scale: 1 }

const DanGradingCom = bare(
  460,
  96,
  { opaque: false, controllers: { empty: ['filled', 'empty'] }, transitions: { t0: move('btnbig', AWAY, THERE), t1: move('btnbig', THERE, AWAY) } },
  tile(
    'btnbig',
    { w: 460, h: 96, show: { empty: 'filled' } },
    pill({ w: 460, h: 96, solid: true }),
    holder('comGradeIcon', 96, 96, { x: 14, y: 12, scale: 0.75, touch: false }),
    text('labName', '', { style: 'label', size: 24, x: 98, y: 14, w: 290 }),
    text('txtInviteCamp', '', { size: 20, color: 'accent', x: 98, y: 50, w: 300 }),
    icon('invite', 36, undefined, { at: 'right', x: -24 }),
  ),
)

const NewRewardTipCom = bare(
  320,
  64,
  {
    opaque: false,
    transitions: { show: move('btn', AWAY, THERE), hide: move('btn', THERE, AWAY), click: move('btn', THERE, { y: 0, alpha: 0, scale: 1.1 }) },
  },
  tile(
    'btn',
    { w: 320, h: 64 },
    slip(
      { at: 'fill' },
      icon('gift', 34, 'accent', { at: 'left', x: 20 }),
      text('', '有新的活动奖励可领', { style: 'heading', size: 24, at: 'left', x: 68, y: -1 }),
    ),
  ),
)

/** Below the way back to a room, which ends at 140. */
const MainUI = screen(
  { opaque: false },
  use('danGradingCom', DanGradingCom, { at: 'top', y: 220 }),
  use('newRewardTipCom', NewRewardTipCom, { at: 'top', y: 148 }),
)

uiPackage('TopLayerModule', { MainUI, DanGradingCom, NewRewardTipCom })
