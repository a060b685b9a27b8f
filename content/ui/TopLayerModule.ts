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

/** They stand side by side: over the lobby below the way back to a room, over other screens in the row of their heads, because lists begin right below it. */
const H = 64
const TIP = { w: 272, h: H }
const INVITATION = { w: 360, h: H }
const GAP = 8
const TOP = { at: 'top', y: 8, looks: { overLobby: { 1: { y: 148 } } } } as const

const DanGradingCom = bare(
  INVITATION.w,
  H,
  { opaque: false, controllers: { empty: ['filled', 'empty'] }, transitions: { t0: move('btnbig', AWAY, THERE), t1: move('btnbig', THERE, AWAY) } },
  tile(
    'btnbig',
    { ...INVITATION, show: { empty: 'filled' } },
    pill({ ...INVITATION, solid: true }),
    holder('comGradeIcon', 96, 96, { x: 18, y: 5, scale: 0.56, touch: false }),
    text('labName', '', { style: 'label', size: 22, x: 80, y: 4, w: 228 }),
    text('txtInviteCamp', '', { size: 18, color: 'accent', x: 80, y: 33, w: 228 }),
    icon('invite', 32, undefined, { at: 'right', x: -18 }),
  ),
)

const NewRewardTipCom = bare(
  TIP.w,
  H,
  {
    opaque: false,
    transitions: { show: move('btn', AWAY, THERE), hide: move('btn', THERE, AWAY), click: move('btn', THERE, { y: 0, alpha: 0, scale: 1.1 }) },
  },
  tile(
    'btn',
    TIP,
    slip(
      { at: 'fill' },
      icon('gift', 32, 'accent', { at: 'left', x: 16 }),
      text('', '有新的活动奖励可领', { style: 'heading', size: 22, at: 'left', x: 58, y: -1 }),
    ),
  ),
)

const MainUI = screen(
  { opaque: false, controllers: { overLobby: 2 } },
  use('danGradingCom', DanGradingCom, { ...TOP, x: (TIP.w + GAP) / 2 }),
  use('newRewardTipCom', NewRewardTipCom, { ...TOP, x: -(INVITATION.w + GAP) / 2 }),
)

uiPackage('TopLayerModule', { MainUI, DanGradingCom, NewRewardTipCom })
