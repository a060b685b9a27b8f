import type { USER_SEX } from '#common/define/Enums'
import { BaseConfig } from '#tables/BaseConfig'
import { getter } from '#tables/getters'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** The value of the row with that id, or with the getter's name. */
const constant = (id?: string) => getter<BattleMiscConfig>((config, name) => config.getTypeData(id ?? name)?.dataValue)

/** One constant of battles. */
export class BattleMiscTypeData extends rowOf<'battleMisc'>() {
  get dataValue() {
    return this.v_list || this.v_string || this.v_number
  }
}

export class BattleMiscConfig extends BaseConfig<BattleMiscTypeData> {
  declare static readonly inst: BattleMiscConfig
  protected readonly typeDataClass = BattleMiscTypeData

  // ms
  @constant() readonly likeShowTime!: number
  @constant() readonly replyLikeShowTime!: number
  @constant() readonly chatCd!: number
  @constant() readonly useStickerCd!: number
  @constant() readonly useSprayPaintCd!: number
  @constant('surrenderContinueTime') readonly surrenderVoteTime!: number

  // Phrases; their voices stand in the same order
  @constant('likeContent') readonly likeContentList!: string[]
  @constant('thankContent') readonly thankContentList!: string[]
  @constant('thank2Content') readonly replyLikeContentList!: string[]

  getLikeSoundList(sex: USER_SEX): number[] | undefined {
    return this.getTypeData('likeSound')?.dataValue?.[sex]
  }

  getThankSoundList(sex: USER_SEX): number[] | undefined {
    return this.getTypeData('thankSound')?.dataValue?.[sex]
  }

  getReplyLikeSoundList(sex: USER_SEX): number[] | undefined {
    return this.getTypeData('thank2Sound')?.dataValue?.[sex]
  }

  /** For constants that may be missing: "" then. Unlike `dataValue` it takes a number before a text. */
  getValueById(id: string) {
    const row = this.getTypeData(id, false)
    return row ? row.v_list || row.v_number || row.v_string : ''
  }
}

registerTable('battleMisc', BattleMiscConfig)
