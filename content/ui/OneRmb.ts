import { activityPage, mainButton, offer, panelHeading } from './kit/activity'
import { text, uiPackage } from './kit/index'
import { namedReward, namedRewards } from './kit/offers'

const MainUI = activityPage(
  {},
  ...offer(
    { accent: 'jade', emblem: 'luck', title: '一元礼包', sentence: '一枚铜板的心意，每天一份', seed: 13 },
    panelHeading('礼包内容'),
    namedRewards('lstGoods', 'ItemBtn', 144, { x: 20, y: 150, w: 580, gap: 24 }),
    text('', '每日限购一次', { color: 'dim', y: 416, w: 620, align: 'center' }),
    mainButton('btnBuy', '1元购买'),
  ),
)

uiPackage('OneRmb', { MainUI, ItemBtn: namedReward(144) })
