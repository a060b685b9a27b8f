import type { Tester } from '#app/testing'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { ItemGainParams } from '#modules/ItemGain/ItemGainWindow'

/** Waits for the reward screen and closes it as a player does. The result is what it showed, each as "name×amount". */
export async function takeRewards(tester: Tester): Promise<string[]> {
  const shown = () => ModuleMgr.getOpenedModule(UIDefine.ItemGain)?.startUpParams?.data as ItemGainParams['data'] | undefined
  await tester.until(() => tester.sees('ItemGainUI/txtClose'))
  const data = shown()!
  await tester.tap('ItemGainUI/txtClose')
  await tester.until(() => shown() !== data)
  return data.itemList.map(({ itemTypeData, amount }) => `${itemTypeData.name}×${amount}`)
}
