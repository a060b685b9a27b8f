import type { OnlineClient } from '#app/testing'
import { enterLobby } from '#app/testing'
import { ByteTool } from '#common/ByteTool'
import { GlobalValue } from '#common/GlobalValue'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'

export const enterSeasoned = () => enterLobby({ server: { guest: 'seasoned' } })

export function listOf(module: string, name: string): FuiList {
  return ModuleMgr.getOpenedModule(module)!.mainWin!.getChildRecursive<FuiList>(name)
}

/** Taps the first cell in view that shows such an item; cells have no names of their own. */
export async function tapItem({ tester }: OnlineClient, list: FuiList, fits: (item: ItemInfo) => boolean): Promise<void> {
  const find = () => list.children.find((cell: FuiObject & { itemInfo?: ItemInfo | null }) => cell.itemInfo && fits(cell.itemInfo))
  await tester.until(() => !!find())
  const cell = find()!
  cell.name = 'wanted'
  await tester.tap('wanted')
  cell.name = ''
}

/** As if the player had never seen that notice. */
export function forgetFlag(index: number): void {
  GlobalValue.userInfo.frontIndex = ByteTool.setBytesBit(GlobalValue.userInfo.frontIndex, index + 1, 0)
}
