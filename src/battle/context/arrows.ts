/** Makes what is shown while aiming. The tables name the items, so the class goes by the kind and not by the item. */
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

/** null without a name, or when the package lacks the item. */
export function createArrow<Kind extends keyof ArrowKinds>(kind: Kind, item: string): ArrowKinds[Kind] | null {
  return item && FuiPackage.has(ARROW_PACKAGE, item) ? FuiPackage.create(ARROW_PACKAGE, item, classes[kind]) : null
}

/** Puts the part on the middle of the screen, where the camera keeps the hero. */
export function showOnHero(part: FuiObject, layer: FuiComponent | null): void {
  const { width, height } = GlobalValue.getScreenSize()
  part.setPosition(width / 2, height / 2)
  part.visible = true
  layer?.addChild(part)
}
