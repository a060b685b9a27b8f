import { activityPage, sentence, taskItems, taskList, videoButton } from './kit/activity'
import { banner, button, holder, icon, tag, text, theme, uiPackage } from './kit/index'

const CURRENCIES = ['money', 'smoney', 'emoney'] as const
const forSale = { buy: [...CURRENCIES], buyed: 0 }

const MainUI = activityPage(
  { cut: { y: 480 } },
  banner(
    { accent: 'lake', title: '等级好礼', sentence: '等级越高，礼越厚', seed: 25 },
    sentence({ x: 256, y: 48 }, { size: 20 }, ['txtYear', '2026'], '年', ['txtMonth'], '月', ['txtDay'], '日', ['txtTime', '24:00'], '截止'),
    holder('dbCom1', 200, 270, { x: 740, y: 14, scale: 0.54, touch: false }),
    holder('dbCom2', 200, 270, { x: 870, y: 14, scale: 0.54, touch: false }),
    videoButton('btnVideo1', '霜华', { x: 440, y: 100, w: 136 }),
    videoButton('btnVideo2', '小焰', { x: 588, y: 100, w: 136 }),
  ),
  taskList(),
)

uiPackage('Activity25', {
  MainUI,
  ...taskItems(1036, {
    controllers: { buy: ['free', ...CURRENCIES], buyed: 2, zk: 2 },
    more: [
      tag('txtZk', '5折', 'news', { x: 668, y: 34, w: 56, show: { zk: 1 } }),
      button('btnBuy', '', { at: 'right', x: -20, w: 152, show: forSale }),
      ...CURRENCIES.map((buy) => icon(buy, 28, theme.currency[buy][0], { at: 'right', x: -128, touch: false, show: { buy, buyed: 0 } })),
      text('', '已购买', { style: 'heading', size: 24, color: 'good', at: 'right', x: -20, w: 152, align: 'center', show: { ...forSale, buyed: 1 } }),
    ],
  }),
})
