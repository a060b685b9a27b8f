/*
 * Builds the phone binding dialog, where `state` moves from the offer to bind (0) to the claim of
 * the reward (1).
 */
import { rewardList } from './kit/activity'
import { button, dialog, rewardCell, text, uiPackage } from './kit/index'

/**
 * Both buttons stand in this one place, so their `state` conditions must never hold together.
 */
const ACTION = { style: 'primary', at: 'bottom', y: -40, w: 240 } as const

const MainUI = dialog(
  '绑定手机',
  { icon: 'profile', w: 640, h: 420, controllers: { state: 2 } },
  text('', '绑定手机号，账号更安全，还有一份谢礼。', { y: 118, w: 640, align: 'center', show: { state: 0 } }),
  text('', '手机已绑定，收下这份谢礼吧。', { y: 118, w: 640, align: 'center', show: { state: 1 } }),
  rewardList('lstBonus', 'RewardCell', 104, { x: 40, y: 178, w: 560 }),
  button('btnBind', '去绑定', { ...ACTION, show: { state: 0 } }),
  button('btnGet', '领取', { ...ACTION, show: { state: 1 } }),
)

uiPackage('BindPhone', { MainUI, RewardCell: rewardCell(104) })
