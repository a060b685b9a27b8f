/** Helpers for tests of widgets in a started client. */
import { UIDefine } from '#common/define/UIDefine'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { ItemInfo } from '#models/vo/ItemInfo'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { ItemConfig } from '#tables/readers/ItemConfig'

/** Adds an empty container above the client's screens. */
export function holder(width = 100, height = 100, x = 0, y = 0): FuiComponent {
  const container = MyLayerMgr.instance.gameMessageLayer.addChild(new FuiComponent())
  container.setSize(width, height)
  container.setPosition(x, y)
  return container
}

/** Adds an item of the common package to the screen. */
export function widget<T extends FuiComponent>(item: string, x = 0, y = 0): T {
  return holder(0, 0, x, y).addChild(FuiPackage.create<T>(UIDefine.commui, item)!)
}

export function itemInfo(id: number, more: Partial<ItemInfo> = {}): ItemInfo {
  return Object.assign(new ItemInfo(), { id, amount: 1, itemTypeData: ItemConfig.inst.getTypeData(id) }, more)
}

export function pageOf(component: FuiComponent | null, controllerName: string): number | undefined {
  return component?.findController(controllerName)?.selectedIndex
}
