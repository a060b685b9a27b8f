/** Shows rewards that arrive. */
import { UIDefine } from '#common/define/UIDefine'
import { Log } from '#common/Log'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { mayCome, queueInLobby } from '#session/rules/popups'
import type { Bonus } from '#session/rules/RewardUtil'
import { RewardUtil } from '#session/rules/RewardUtil'

/** Number of rewards that fit on the item-gain screen. */
const PAGE_SIZE = 9

export function onMsgBouns(bonus: Bonus | null | undefined): void {
  if (!bonus || bonus.isTip) return
  if (bonus.boxs?.length) MVCMgr.inputCacheProxy.boxDot = 0
  splitBonus(bonus)
}

/** Shows the rewards, in pages. Rewards that arrive during a battle, a match or a reconnect are never shown. */
export function splitBonus(bonus: Bonus): void {
  Log.i('获得奖励', bonus)
  const list = RewardUtil.analysisBonusForItemGain(bonus, true)
  if (!list?.length) return
  if (!mayCome('reward')) {
    Log.w('获得奖励', '正在战斗/匹配/重连中，不显示获奖界面')
    return
  }
  for (let start = 0; start < list.length; start += PAGE_SIZE) {
    const data = { itemList: list.slice(start, start + PAGE_SIZE) }
    // A match may begin while an earlier page is shown.
    queueInLobby((delayCookie) => ModuleMgr.openModule(UIDefine.ItemGain, true, { delayCookie, data }), { as: 'reward' })
  }
}
