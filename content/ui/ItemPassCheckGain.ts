import type { Box } from './kit/index'
import { area, bare, brush, button, glow, holder, icon, list, panel, part, rewardCell, screen, steps, tag, text, theme, uiPackage, veil } from './kit/index'
import { appear, MIDDLE, stamp } from './kit/results'
import { figureHolder } from './kit/roles'

const CARD = 138

const ItemPassGainBox = bare(
  CARD,
  168,
  { transitions: { t0: steps({ uiCom: stamp(0) }) } },
  part('uiCom', { x: 14, y: 8, w: 110, h: 110, pivot: MIDDLE }, holder('box', 110, 110)),
  text('txtName', '', { style: 'label', x: 2, y: 130, w: CARD - 4, align: 'center' }),
)

function page(name: string, adv: number, top: number, ...more: Box[]): Box {
  return part(
    name,
    { at: 'center', w: 1280, h: 720, opaque: false, show: { advC: adv }, transitions: { t0: steps({ '': appear(0) }) } },
    glow(760, { at: 'top', y: top - 30, h: 300, alpha: 0.3, touch: false }),
    brush('获得奖励', 72, { at: 'top', y: top, touch: false }),
    part(
      'itemReward',
      { at: 'top', y: top + 108, w: 1000, h: 200, controllers: { posC: ['few', 'many'] } },
      panel({ at: 'fill' }),
      list('itemList', 'ItemPassGainBox', { at: 'center', w: 7 * CARD, h: 168, axis: 'x', gap: 0, align: 'center', select: 'none' }),
    ),
    ...more,
  )
}

const offer = [
  panel({ x: 140, y: 368, w: 1000, h: 224 }),
  part(
    'roleCom',
    { x: 160, y: 368, w: 200, h: 224, controllers: { roleC: ['first', 'top'] } },
    figureHolder('dbBox', 0.72, { x: 100, y: 212 }),
    tag('', '满级奖励', 'news', { y: 10, show: { roleC: 'top' } }),
  ),
  text('', '解锁进阶通行证，还可立即领取', { style: 'heading', x: 384, y: 388, w: 420 }),
  icon('emoney', 32, theme.lamp[1], { x: 984, y: 392 }),
  text('txtEmoney', '', { style: 'number', x: 1024, y: 392, w: 96 }),
  list('rewardList', 'RewardCell', { x: 384, y: 456, w: 732, h: 96, axis: 'x', gap: 10, select: 'none' }),
]

const uiSkin = screen(
  { controllers: { advC: 2 } },
  veil(...theme.veilReward),
  area('$blockTouch', { at: 'fill' }),
  page(
    'rewardCom',
    0,
    36,
    ...offer,
    button('btnSure', '确定', { x: 404, y: 616, w: 220 }),
    button('btnBuy', '解锁进阶', { style: 'primary', x: 656, y: 616, w: 220 }),
  ),
  page('upRewardCom', 1, 150, button('btnSure', '确定', { style: 'primary', x: 530, y: 496, w: 220 })),
)

uiPackage('ItemPassCheckGain', { uiSkin, ItemPassGainBox, RewardCell: rewardCell(96) })
