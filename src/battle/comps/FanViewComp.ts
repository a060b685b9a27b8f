import { BaseViewComp } from '#battle/comps/BaseViewComp'
import { BattleInt } from '#battle/define/BattleInt'
import { CombatDefine } from '#battle/define/CombatDefine'
import { GlobalValue } from '#common/GlobalValue'
import type { FanLightTypeData } from '#tables/readers/FanLightConfig'

/** The flashlight of a role. Only that of the viewed role is enabled. */
export class FanViewComp extends BaseViewComp<FanLightTypeData> {
  static override readonly field = 'fanViewComp'

  /** Degrees. If it isn't 0, obstacles behind the role are ignored. The cone itself always has `Config.flashlightAngle`. */
  angle = 0
  /** How far behind the role the cone begins. Only the testers' light panel changes it; nothing is drawn by it. */
  offsetBehind = 0
  private readonly scales = new BattleInt(0, false)

  /** The largest of the scales that were set. */
  override get scopeScale(): number {
    return this.scales.value
  }

  /** The radius of the lit circle around the role, in pixels of the canvas. */
  get lightCenterRange(): number {
    return (this.typeData?.centerRange ?? 0) * GlobalValue.renderScale
  }

  setLightData(row: FanLightTypeData | undefined, angle: number): void {
    this.typeData = row
    this.angle = angle
    this.updateLightData()
  }

  setFanScope(range: number, reason: string = CombatDefine.VIEW_SCOPE_TYPE_BY_USERATTR): void {
    this.scales.setFlagValue(reason, this.scaleFor(range))
    this.updateLightData()
  }

  removeFanScope(reason: string): void {
    this.scales.unflag(reason)
    this.updateLightData()
  }
}
