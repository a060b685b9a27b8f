import { DISPLAY_TYPE } from '#common/define/Enums'
import type { BaseStarConfig } from '#tables/BaseStarConfig'
import { ConveneGradeConfig } from '#tables/readers/ConveneGradeConfig'
import { ConveneTextConfig } from '#tables/readers/ConveneTextConfig'
import { Star1Config } from '#tables/readers/Star1Config'
import { Star2Config } from '#tables/readers/Star2Config'

/** The tables for what a player shows: his grade in the ranked mode or his level in the free mode. */
export class DanModel {
  private static _inst: DanModel | undefined

  static get inst(): DanModel {
    DanModel._inst ??= new DanModel()
    return DanModel._inst
  }

  getStarConfig(displayType: DISPLAY_TYPE): BaseStarConfig {
    return displayType === DISPLAY_TYPE.free ? Star2Config.getInstance() : Star1Config.getInstance()
  }

  getConveneConfig(displayType: DISPLAY_TYPE): ConveneGradeConfig | ConveneTextConfig {
    return displayType === DISPLAY_TYPE.free ? ConveneGradeConfig.getInstance() : ConveneTextConfig.getInstance()
  }
}
