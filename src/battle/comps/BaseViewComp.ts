import { BaseComponent } from '#battle/ecs/BaseComponent'
import type { SightPolygon } from '#battle/geometry/SightPolygon'
import { GlobalValue } from '#common/GlobalValue'
import { Color } from '#platform/util/Color'

interface LightRow {
  color: string
  range: number
  intensity: number
}

/** The base of flashlights and point lights. What such a light reaches is also visible. */
export abstract class BaseViewComp<Row extends LightRow = LightRow> extends BaseComponent {
  private isOn = false
  /** false: it also reaches through walls. */
  calcOcclusion = true
  /** The visible area. `ViewSystem` overwrites it with each computation. */
  sightPoly: SightPolygon | undefined = undefined
  /** Id of the component's light in `LightMgr`; 0 is the viewed role's own. */
  lightID: number | undefined = undefined
  /** User ids and entity keys of those for whom this area is visible. */
  readonly shareViewList = new Set<string>()
  typeData: Row | undefined = undefined
  lightColor = new Color()
  lightIntensity = 0
  /** Whether the values of the light have been computed. */
  dirty = false
  /** The range before scaling. */
  viewRangeValue = 0
  /** Range of the light, in scene units. */
  private reach = 0

  /** An effect that only others see gives no light, either. */
  get enable(): boolean {
    return this.isOn && !this.entity?.effectComp?.isForOthers
  }

  set enable(isOn: boolean) {
    this.isOn = isOn
  }

  abstract get scopeScale(): number

  /** In pixels of the canvas, whose size may change during a battle. */
  get lightRange(): number {
    return this.reach * GlobalValue.renderScale
  }

  set lightRange(pixels: number) {
    this.reach = pixels / GlobalValue.renderScale
  }

  get viewRange(): number {
    return this.viewRangeValue * this.scopeScale
  }

  /** Sets the range before scaling. */
  set viewRange(range: number) {
    this.viewRangeValue = range
  }

  updateLightData(): void {
    const row = this.typeData
    if (!row) return
    this.lightColor = Color.fromHex(row.color)
    this.reach = row.range * this.scopeScale
    this.lightIntensity = row.intensity
    this.dirty = true
  }

  /** The scale with which `viewRange` becomes `range`. */
  protected scaleFor(range: number): number {
    return this.viewRangeValue > 0 ? range / this.viewRangeValue : 1
  }
}
