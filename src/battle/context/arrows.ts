/** Creates the arrows and circles that are shown while aiming. Their package items are named by tables, so their classes depend on the kind of arrow. */
import type { BattleAreaCircleComp } from '#battle/hud/controls/aim/BattleAreaCircleComp'
import type { BattleSelectSkinComp } from '#battle/hud/controls/aim/BattleSelectSkinComp'
import { GlobalValue } from '#common/GlobalValue'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'

const ARROW_PACKAGE = 'arrowFui'

interface ArrowKinds {
  arrow: FuiComponent
  circle: BattleAreaCircleComp
  skinStrip: BattleSelectSkinComp
}

const classes: { [Kind in keyof ArrowKinds]?: new () => ArrowKinds[Kind] } = {}

export function bindArrowKind<Kind extends keyof ArrowKinds>(kind: Kind, type: (typeof classes)[Kind]): void {
  classes[kind] = type
}

/** Returns null without a name, or if the package has no such item. */
export function createArrow<Kind extends keyof ArrowKinds>(kind: Kind, item: string): ArrowKinds[Kind] | null {
  return item && FuiPackage.has(ARROW_PACKAGE, item) ? FuiPackage.create(ARROW_PACKAGE, item, classes[kind]) : null
}

/** Shows the part in the middle of the screen, where the hero is. */
export function showOnHero(part: FuiObject, layer: FuiComponent | null): void {
  const { width, height } = GlobalValue.getScreenSize()
  part.setPosition(width / 2, height / 2)
  part.visible = true
  layer?.addChild(part)
}
