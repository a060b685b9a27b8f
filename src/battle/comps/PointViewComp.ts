import { BaseViewComp } from '#battle/comps/BaseViewComp'
import type { PointLightTypeData } from '#tables/readers/PointLightConfig'

/** A round light. With an empty `shareViewList` it shines for everybody; otherwise the view system enables it for those listed. */
export class PointViewComp extends BaseViewComp<PointLightTypeData> {
  static override readonly field = 'pointViewComp'

  override lightIntensity = 1
  /** Scripts fade the light with it. */
  intensityScale = 1
  private scale = 1

  override get scopeScale(): number {
    return this.scale
  }

  override set scopeScale(scale: number) {
    this.scale = scale
    this.updateLightData()
  }

  setLightData(row: PointLightTypeData | undefined): void {
    this.typeData = row
    this.updateLightData()
  }

  setPointScope(range: number): void {
    this.scopeScale = this.scaleFor(range)
  }
}
