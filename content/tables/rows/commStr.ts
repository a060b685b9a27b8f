/*
 * Turns a map of keys to Chinese messages into rows with a `key` and a `text`, in the order
 * written here. As the keys are properties of one object, no key can end up in two rows.
 */
import { sample } from '../sample'

/**
 * Values are put in at two kinds of gaps: `%s` in `dan_keep_low_dan`, and names in braces such as
 * `{materialName}` elsewhere. New wording has to keep these gaps letter for letter.
 */
const texts: Record<string, string> = {
  comma: '，',
  period: '。',
  colon: '：',

  tip_no_money: '铜钱不足',
  tip_no_smoney: '青玉不足',
  tip_no_emoney: '朱玉不足',
  tip_no_money_goto_get: '铜钱不足，是否前往获取？',
  tip_no_smoney_goto_get: '青玉不足，是否前往获取？',
  tip_no_emoney_goto_get: '朱玉不足，是否前往获取？',
  tip_no_ghost_role: '你还没有审判者角色',
  tip_activity_expired_cant_receive_bonus: '活动已结束，无法领取奖励',

  tip_bad_network_pc: '网络不稳定，请检查网络连接',
  tip_bad_network_wifi: '无线网络不稳定，可以靠近路由器或改用移动数据',
  tip_bad_network_mobile: '移动网络不稳定，请换个信号好的地方',

  dan_keep_personal_victory: '个人胜利，段位不变',
  dan_keep_low_dan: '%s段位失败不掉星',
  dan_keep_high_score: '表现出色，段位不变',

  ageTip: '本游戏适合12周岁以上的玩家。\n未成年人请在监护人陪同下游玩，并注意休息：每玩一小时，就抬头看看远处的灯火。',

  title_upgrade_confirm: '使用{materialName}×{materialNum}升级称号？',
  title_already_lv_max_exchange_material_confirm: '称号已满级，是否将材料兑换为{exchangeMoney}铜钱？',
  customize_combine_confirm: '是否用{materialName}×{materialNum}合成{customizeName}？',
  customize_equipped: '{customizeTypeName}已装备',
  customize_sticker_not_have: '你还没有这个表情',
  customize_sticker_saved: '表情已保存',
  customize_spray_paint_not_have: '你还没有这个喷漆',
  customize_spray_paint_saved: '喷漆已保存',
  customize_already_have_exchange_material_confirm: '你已拥有该外观，是否将{materialName}×{materialNum}兑换为{exchangeMoney}铜钱？',

  month_card_activated_goto_setup_confirm: '{nameStr}已激活，获得{rewardStr}，是否前往设置？',
  month_card: '月卡',
  month_card_reward: '月卡每日奖励与专属装饰',
  week_card: '周卡',
  week_card_reward: '周卡每日奖励与专属装饰',
  season_card: '季卡',
  season_card_reward: '季卡每日奖励与专属装饰',
}

/**
 * The first entry, for example, becomes `{ key: 'comma', text: '，' }`.
 */
export default sample(
  'commStr',
  Object.entries(texts).map(([key, text]) => ({ key, text })),
)
