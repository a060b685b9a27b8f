/*
 * Shows a newly gained character in the middle of a veiled screen: t0 swells the figure in while
 * its copy grows on and fades out.
 */
import type { Place } from './kit/index'
import { brush, button, glow, holder, part, screen, steps, theme, uiPackage, veil } from './kit/index'

/**
 * Shared so that the copy and the figure lie exactly on each other. The 1.5 is also where t0
 * leaves roleImg, so change them together.
 */
const CUT = { at: 'center', y: -10, scale: 1.5, pivot: [0.5, 0.5] } satisfies Place

/** A copy of the figure swells and fades like a light around it. */
const t0 = steps({
  roleImg: [
    [0, { alpha: 0, scale: 1.2 }],
    [0.4, { alpha: 1, scale: 1.5, ease: 'backOut' }],
  ],
  roleImgCopy: [
    [0, { alpha: 0, scale: 1.5 }],
    [0.4, { alpha: 0.6, scale: 1.5 }],
    [1, { alpha: 0, scale: 2.2 }],
  ],
})

const GetNewRoleWindow = screen(
  { transitions: { t0 } },
  part('bgCom', { w: 1280, h: 720 }, veil(theme.veilReward[0], theme.veilReward[1])),
  glow(620, { at: 'center' }),
  brush('获得新角色', 84, { at: 'center', y: -270 }),
  holder('roleImg', 300, 268, CUT),
  holder('roleImgCopy', 300, 268, CUT),
  button('btnClose', '确定', { style: 'primary', at: 'center', y: 270, w: 300, h: 88 }),
)

uiPackage('NewRoleTips', { GetNewRoleWindow })
