/*
 * Builds a success screen around an empty 640 by 400 holder, and a row-sized highlight with a
 * pulsing transition.
 */
import { area, bare, brush, chosen, deeperVeil, holder, screen, steps, text, theme, uiPackage } from './kit/index'

const ROW = { w: 612, h: 76 }

/**
 * The alpha reaches 1 at 0.3, dips to 0.3 at 0.8 and ends at 1, so the highlight stays lit.
 */
const shine = steps({
  '': [
    [0, { alpha: 0 }],
    [0.3, { alpha: 1 }],
    [0.8, { alpha: 0.3 }],
    [1.2, { alpha: 1 }],
  ],
})

uiPackage('EquipUp', {
  MainUI: screen(
    {},
    deeperVeil(theme.veilReward[1]),
    area('bg', { at: 'fill' }),
    brush('突破成功', 84, { at: 'center', y: -262, touch: false }),
    holder('itemTipsPos', 640, 400, { at: 'center', y: 20, touch: false }),
    text('txtClose', '点击空白处关闭', { style: 'hint', at: 'center', y: 284, w: 300, align: 'center', touch: false }),
  ),
  ItemAniCom: bare(ROW.w, ROW.h, { opaque: false, transitions: { t0: shine } }, chosen({ h: ROW.h, w: ROW.w + 14, x: 5, y: 10 })),
})
