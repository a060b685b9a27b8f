/** The notices of a higher and of a lower level. */
import badges from '#content/pictures/vipIcon'
import { sentence } from '../kit/activity'
import { area, bare, brush, button, dialog, glow, holder, list, markButton, panel, part, screen, steps, text, theme, veil } from '../kit/index'
import { namedReward, namedRewards } from '../kit/offers'
import { face, loader } from '../kit/pictures'
import { appear, MIDDLE, stamp } from '../kit/results'
import { BOX } from './icons'
import { LEVELS } from './privilegeData'

/**
 * Page 1 of the showC on 'uiCom', where the notice turns from the hint to the privileges. It works
 * only on parts inside 'uiCom'.
 */
const details = { showC: 1 }
/** The scale of the cells below. */
const BENEFIT = BOX / 110
/** The emblem of each level, which the window shows by its page "level". */
const emblems = Object.fromEntries(
  Array.from({ length: LEVELS }, (_, i) => [
    `Emblem${i + 1}`,
    bare(320, 272, { pivot: MIDDLE, transitions: { t0: steps({ '': stamp(0.3) }) } }, face(badges[i + 1], { y: 10, w: 320, h: 251 })),
  ]),
)
/**
 * Runs in two steps. On page 0 of showC the emblem stands with a hint, which the transition brings
 * in after 2.4; on page 1 the panel and the buttons take over. The loader picks the emblem by
 * `level`: the keys keep the order in which they were made, so index 0 is Emblem1 and belongs to
 * page 1. Page 0 sets no emblem. Ten privileges fill the list exactly: 10 * 124 - 9 * 12 = 1132.
 */
const VipUpUI = screen(
  { controllers: { level: LEVELS + 1 }, transitions: { t0: steps({ 'uiCom/txtGoOn': appear(2.4) }) } },
  veil(...theme.veilReward),
  area('comBg', { at: 'fill' }),
  glow(520, { at: 'center', y: 20, touch: false }),
  loader('loader', {
    at: 'center',
    y: 16,
    w: 320,
    h: 272,
    touch: false,
    looks: { level: Object.fromEntries(Object.keys(emblems).map((url, i) => [i + 1, { url }])) },
  }),
  part(
    'uiCom',
    { at: 'center', w: 1280, h: 720, opaque: false, controllers: { showC: 2 } },
    brush('贵族升级', 84, { x: 465, y: 40, touch: false }),
    text('txtGoOn', '点击查看新的特权', { color: 'dim', x: 440, y: 600, w: 400, align: 'center', touch: false, show: { showC: 0 } }),
    panel(
      { x: 50, y: 160, w: 1180, h: 410, show: details },
      text('', '贵族特权', { style: 'heading', y: 16, w: 1180, align: 'center' }),
      list('lstPriv', 'vipUpPrivItem', { x: 24, y: 60, w: 1132, h: 146, axis: 'x', gap: -12, align: 'center', select: 'none' }),
      text('', '每周福利', { style: 'heading', y: 220, w: 1180, align: 'center' }),
      namedRewards('lstBene', 'vipUpBeneItem', BOX, { x: 24, y: 266, w: 1132, gap: 12 }),
    ),
    button('btnIKnow', '我知道了', { x: 404, y: 600, w: 220, show: details }),
    button('btnSet', '一键装扮', { style: 'primary', x: 656, y: 600, w: 220, show: details }),
  ),
)

/**
 * Five cells and their gaps take 5 * 124 + 4 * 16 = 684 of the 700, and two rows take 300 of the
 * 320. The dialog's own closing button is off, as 'btnClose' stands in for it.
 */
const VipDownUI = dialog(
  '贵族等级下降',
  { icon: 'vip', close: false, w: 820, h: 620 },
  markButton('btnClose', 'close', { x: 730, y: 18 }),
  sentence({ x: 48, y: 120 }, {}, '你的贵族等级已从', ['labOldLevel'], '级降至', ['labLevel'], '级，充值即可恢复以下特权'),
  list('lstIcon', 'vipBox2', { x: 68, y: 176, w: 700, h: 320, columns: 5, gap: 16, select: 'none' }),
  button('btnShop', '前往商店', { style: 'primary', at: 'bottom', y: -40, w: 220 }),
)

/**
 * The holder is 126 wide, 8 more on each side than the 110 that BENEFIT scales to 96. The offsets
 * take that scaled margin back: the inner corner lands at x 8 - 8 * BENEFIT + 8 * BENEFIT = 8 and
 * at y 0.
 */
const vipUpBeneItem = namedReward(holder('itemIcon', 126, 126, { x: 8 - 8 * BENEFIT, y: -8 * BENEFIT, scale: BENEFIT }), BOX, { name: 'labName' })

/**
 * The emblems are spread in under their own names, since the loader above looks them up by these.
 */
export const items = { VipUpUI, ...emblems, vipUpBeneItem, VipDownUI }
