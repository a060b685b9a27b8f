/** The classes of the battle's widgets. Each registers itself when its file is loaded, so that no widget has to import another. */
import type { HudKey, HudWidgets } from '#battle/define/HudWidgets'
import { UIDefine } from '#common/define/UIDefine'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { reportError } from '#platform/engine/current'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiClass } from '#platform/ui/FuiPackage'
import { FuiPackage } from '#platform/ui/FuiPackage'

/** The package of the battle's own window. */
export const BATTLE_UI: string = UIDefine.BattleModule

const bindings: { type: FuiClass; pkg: string; item: string }[] = []
const childBindings: { type: FuiClass; item: string; names: string[] }[] = []
const selfBuilt: { [K in HudKey]?: new () => HudWidgets[K] } = {}

/** Objects that are created from these package items get this class. */
export function bindToBattleUi(type: FuiClass, pkg: string, ...items: string[]): void {
  for (const item of items) bindings.push({ type, pkg, item })
}

/** Like `bindToBattleUi`, for whatever stands at the children of these names in an item of the battle's package, at any depth. Of a list, the rows get the class. */
export function bindToBattleChild(type: FuiClass, item: string, ...names: string[]): void {
  childBindings.push({ type, item, names })
}

/** To be called before the battle's window is built, and again when another package has been added. */
export function applyBattleUi(): void {
  for (const { type, pkg, item } of bindings) if (FuiPackage.has(pkg, item)) FuiUtil.setExtension(pkg, item, type)
  for (const { type, item, names } of childBindings) {
    if (FuiPackage.has(BATTLE_UI, item)) for (const name of names) FuiPackage.bindChild(FuiPackage.itemUrl(BATTLE_UI, item), name, type)
  }
}

/** Creates an object from a package item, or takes it from the cache. Returns null if the battle hasn't loaded the package. */
export function createBattleUi<T extends FuiObject = FuiObject>(item: string, pkg = BATTLE_UI): T | null {
  if (FuiPackage.has(pkg, item)) return FuiUtil.createObject<T>(pkg, item)
  if (pkg === BATTLE_UI && FuiPackage.has(pkg)) reportError(new Error(`the package "${pkg}" has no item "${item}"`))
  return null
}

/** For a widget without a package item, which its constructor builds. */
export function bindToHudKey<K extends HudKey>(type: new () => HudWidgets[K], key: K): void {
  selfBuilt[key] = type as (typeof selfBuilt)[K]
}

export function constructHudWidget<K extends HudKey>(key: K): HudWidgets[K] | null {
  const type = selfBuilt[key]
  return type ? new type() : null
}
