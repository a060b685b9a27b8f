import { BaseViewComp } from '#battle/comps/BaseViewComp'
import type { PointLightTypeData } from '#tables/readers/PointLightConfig'

/** A round light. It is visible for everybody, or if `shareViewList` isn't empty, only for those in the list. */
export class PointViewComp extends BaseViewComp<PointLightTypeData> {
  static override readonly field = 'pointViewComp'

  override lightIntensity = 1
  /** For scripts that fade the light. */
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
