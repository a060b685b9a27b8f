/*
 * Builds the window that explains a role's skills, with a chart at the left and a list of skills
 * at the right. A huge button behind the panel catches the taps outside it.
 */
import { bare, face, glow, holder, list, panel, part, rich, roundSlot, rule, screen, seal, text, uiPackage } from './kit/index'
import { rowFace } from './kit/surfaces'

/**
 * Slot and icon share the middle x 52: 16 + 36 and 26 + 26. A long description shrinks to stay
 * within its 64 units.
 */
const SkinDescItem = bare(
  600,
  112,
  {},
  face(rowFace(112), { at: 'fill' }),
  roundSlot(72, { at: 'left', x: 16 }),
  holder('box', 52, 52, { at: 'left', x: 26 }),
  text('txtKillName', '', { style: 'heading', size: 24, color: 'accent', x: 104, y: 8, w: 480 }),
  rich('txtKillDesc', '', { size: 20, x: 104, y: 42, w: 480, h: 64, shrink: true }),
)

/**
 * The chart grows by 1.5 around its middle to 480 × 402 and so reaches under the list. It takes no
 * touches and comes before the list.
 */
const SkinDescWin = screen(
  {},
  // The window keeps its size on larger screens.
  part('bgCom', { at: 'center', w: 3200, h: 1600, as: 'button' }),
  panel(
    { at: 'center', w: 980, h: 560 },
    seal('skill', 48, { x: 32, y: 26 }),
    rich('txtTitle', '', { style: 'dialog', x: 96, y: 28, w: 700 }),
    rule(916, { x: 32, y: 92 }),
    glow(300, { x: 24, y: 160, alpha: 0.25 }),
    part('chartCom', { x: 10, y: 176, w: 320, h: 268, scale: 1.5, pivot: [0.5, 0.5], touch: false }, holder('box', 320, 268, { pivot: [0.5, 0.5] })),
    list('skillList', 'SkinDescItem', { x: 344, y: 108, w: 600, h: 428, select: 'none', verticalAlign: 'middle' }),
  ),
  text('', '点击空白处关闭', { style: 'hint', at: 'center', y: 312, touch: false }),
)

uiPackage('RoleSkillDesc', { SkinDescWin, SkinDescItem })
