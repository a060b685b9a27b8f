import { BaseComponent } from '#battle/ecs/BaseComponent'
import type { SightPolygon } from '#battle/geometry/SightPolygon'
import { GlobalValue } from '#common/GlobalValue'
import { Color } from '#platform/util/Color'

interface LightRow {
  color: string
  range: number
  intensity: number
}

/** A light that also gives sight: what a flashlight and a point light have in common. */
export abstract class BaseViewComp<Row extends LightRow = LightRow> extends BaseComponent {
  enable = false
  /** False: walls don't matter, it sees by range alone. */
  calcOcclusion = true
  /** The result of the last computation, into which the view system writes the next one. */
  sightPoly: SightPolygon | undefined = undefined
  /** Id of the component's light in `LightMgr`; 0 is the viewed role's own. */
  lightID: number | undefined = undefined
  /** User ids and entity keys of those who see through it. */
  readonly shareViewList = new Set<string>()
  typeData: Row | undefined = undefined
  lightColor = new Color()
  lightIntensity = 0
  /** The range before scaling. */
  viewRangeValue = 0
  /** Range of the light, in scene units. */
  private reach = 0

  abstract get scopeScale(): number

  /** Canvas pixels, of the canvas as it is now: the window may be resized during a battle. */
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
  }

  /** The scale that makes `viewRange` this range. A view without a range has nothing to scale. */
  protected scaleFor(range: number): number {
    return this.viewRangeValue > 0 ? range / this.viewRangeValue : 1
  }
}
