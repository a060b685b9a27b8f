/*
 * Builds the two screens that show rewards taken from a pass. uiSkin holds both above one veil,
 * and advC shows either the first, with an offer to unlock more, or the second, with a confirm
 * button alone. Both come from page(), which lays the glow, the heading and the list of rewards,
 * so a change there reaches both.
 */
import type { Box } from './kit/index'
import { bare, brush, button, glow, holder, icon, list, panel, part, rewardCell, screen, steps, tag, text, theme, uiPackage, use, veil } from './kit/index'
import { appear, MIDDLE, stamp } from './kit/results'
import { figureSpot } from './kit/roles'

const CARD = 138

const ItemPassGainBox = bare(
  CARD,
  168,
  { transitions: { t0: steps({ uiCom: stamp(0) }) } },
  part('uiCom', { x: 14, y: 8, w: 110, h: 110, pivot: MIDDLE }, holder('box', 110, 110)),
  text('txtName', '', { style: 'label', x: 2, y: 130, w: CARD - 4, align: 'center' }),
)

const GainItemCom = bare(
  1000,
  200,
  { controllers: { posC: ['few', 'many'] } },
  panel({ at: 'fill' }),
  // The seventh of many is cut, which shows that the list goes on.
  list('itemList', 'ItemPassGainBox', { at: 'center', w: 6.5 * CARD, h: 168, axis: 'x', gap: 0, align: 'center', select: 'none' }),
)

/**
 * Seven cells of 96 and six gaps of 10 fill the 732 of the list exactly: 672 + 60.
 */
const GainUpItemCom = bare(
  740,
  168,
  { opaque: false },
  text('', '进阶通行证还有更多奖励', { style: 'heading', w: 420 }),
  icon('emoney', 32, theme.lamp[1], { x: 600, y: 4 }),
  text('txtEmoney', '', { style: 'number', x: 640, y: 4, w: 96 }),
  list('rewardList', 'ItemPassBaseBox', { y: 68, w: 732, h: 96, axis: 'x', gap: 10, select: 'none' }),
)

/**
 * Hangs the common boxes on top. With 36 the rewards stand at 144 and end at 344, which leaves
 * room for the panel at 368; with 150 they end at 458, above the button at 496. The extra boxes
 * aren't moved by top, so their places have to be chosen to match it.
 */
function page(top: number, ...more: Box[]): Box {
  return bare(
    1280,
    720,
    { opaque: false, transitions: { t0: steps({ '': appear(0) }) } },
    glow(760, { at: 'top', y: top - 30, h: 300, alpha: 0.3, touch: false }),
    brush('获得奖励', 72, { at: 'top', y: top, touch: false }),
    use('itemReward', 'GainItemCom', { at: 'top', y: top + 108 }),
    ...more,
  )
}

const MainRewardUI = page(
  36,
  panel({ x: 140, y: 368, w: 1000, h: 224 }),
  part(
    'roleCom',
    { x: 160, y: 368, w: 200, h: 224, controllers: { roleC: ['first', 'top'] } },
    figureSpot('dbBox', 0.72, { x: 100, y: 212 }),
    tag('', '满级奖励', 'news', { y: 10, show: { roleC: 'top' } }),
  ),
  use('upReward', 'GainUpItemCom', { x: 384, y: 388 }),
  button('btnSure', '确定', { x: 404, y: 616, w: 220 }),
  button('btnBuy', '解锁进阶', { style: 'primary', x: 656, y: 616, w: 220 }),
)
const MainUpRewardUI = page(150, button('btnSure', '确定', { style: 'primary', x: 530, y: 496, w: 220 }))

const uiSkin = screen(
  { controllers: { advC: 2 } },
  // On the common backdrop, which alone is lighter.
  veil(...theme.veil),
  use('rewardCom', 'MainRewardUI', { at: 'center', show: { advC: 0 } }),
  use('upRewardCom', 'MainUpRewardUI', { at: 'center', show: { advC: 1 } }),
)

// ItemPassBaseBox is made here at 96, the height of rewardList, which asks for it by name.
uiPackage('ItemPassCheckGain', { uiSkin, MainRewardUI, MainUpRewardUI, GainItemCom, GainUpItemCom, ItemPassGainBox, ItemPassBaseBox: rewardCell(96) })
