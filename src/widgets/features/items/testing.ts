import type { OnlineClient } from '#app/testing'
import { enterLobby } from '#app/testing'
import { ByteTool } from '#common/ByteTool'
import { RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { app } from '#platform/engine/App'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { Player } from '#server/Player'

const LOST_WORDS = '结果正在确认'

export const enterSeasoned = () => enterLobby({ server: { guest: 'seasoned' } })

/** Also one on a page that a loader of the window shows. */
export function listOf(module: string, name: string): FuiList {
  const find = (around: FuiComponent): FuiList | undefined => around.findChild<FuiList>(name) ?? around.children.flatMap((child) => within(child) ?? [])[0]
  const within = (child: FuiObject) => {
    const inner = child instanceof FuiLoader ? child.component : child
    return inner instanceof FuiComponent ? find(inner) : undefined
  }
  const window = ModuleMgr.getOpenedModule(module)!.mainWin!
  return find(window) ?? window.getChildRecursive(name)
}

/** The middle of a child of the module's window, as the input port takes it. */
export function touchPointOf(module: string, name: string): [x: number, y: number] {
  const child = ModuleMgr.getOpenedModule(module)!.mainWin!.getChildRecursive(name)
  const { x, y } = child.localToGlobal(child.width / 2, child.height / 2)
  const scale = app.getCanvasSize().width / GlobalValue.getScreenSize().width
  return [x * scale, y * scale]
}

/** Taps the first cell in view that shows such an item. */
export async function tapItem({ tester }: OnlineClient, list: FuiList, fits: (item: ItemInfo) => boolean): Promise<void> {
  const find = () => list.children.find((cell: FuiObject & { itemInfo?: ItemInfo | null }) => cell.itemInfo && fits(cell.itemInfo))
  await tester.until(() => !!find())
  await tester.tapRow(find()!)
}

/** The server carries the request out, but the connection breaks before it can answer. Ends when the client is back and has said so. */
export async function cutDuring({ tester, server }: OnlineClient, route: string, ask: () => Promise<void>): Promise<void> {
  await tester.until(() => !tester.words().includes(LOST_WORDS))
  server.game.faults.add({ at: `WispwoldArea.${route}`, drop: true })
  await ask()
  await tester.reads(LOST_WORDS)
  await tester.wait(400)
}

function belongings(): unknown {
  const { money, smoney, emoney, noble, boxList, frames } = GlobalValue.userInfo
  const bag = MVCMgr.itemProxy.itemList.map(({ rid, id, amount, feedExp, entryInfo, entryRoles }) => [rid, { id, amount, feedExp, entryInfo, entryRoles }])
  const roles = [RoleType.HUMAN, RoleType.GHOST]
    .flatMap((camp) => MVCMgr.roleProxy.getRoleListByType(camp, TypeDefine.USE_TYPE_HAS_ROLE))
    .map(({ id, level, equipList, equipsValue }) => ({ id, level, equipList, equipsValue }))
  return JSON.parse(JSON.stringify({ money, smoney, emoney, noble, boxList, frames, bag: Object.fromEntries(bag), roles }))
}

/** What the client has pieced together from pushes, and what it holds once the server has sent the whole record of a login again. */
export async function belongingsAroundLogin({ tester, server }: OnlineClient, player: Player): Promise<[before: unknown, after: unknown]> {
  await tester.wait(500)
  const before = belongings()
  const [entry] = MVCMgr.itemProxy.itemList
  server.game.drop(player)
  await tester.until(() => !MVCMgr.itemProxy.itemList.includes(entry))
  return [before, belongings()]
}

/** Resets the flag, as if the player had never seen that notice. */
export function forgetFlag(index: number): void {
  GlobalValue.userInfo.frontIndex = ByteTool.setBytesBit(GlobalValue.userInfo.frontIndex, index + 1, 0)
}
