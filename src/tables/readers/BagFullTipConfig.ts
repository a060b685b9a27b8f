/*
 * Finds the message for a bonus type in three stages: the first row that lists the type, then the
 * default row, then a fixed text. A stage counts only if it gives a non-empty text, so callers
 * never get an empty one.
 */
import { Log } from '#common/Log'
import { BaseConfig } from '#tables/BaseConfig'
import { listOf } from '#tables/listOf'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

const TAG = 'BagFullTipConfig'
const DEFAULT_ROW = 1
const LAST_RESORT = '背包已满'

/** The message that a reward was sent by mail because the bag is full. */
export class BagFullTipTypeData extends rowOf<'bagFullTip'>() {
  bonusTypes!: number[] | null
}

export class BagFullTipConfig extends BaseConfig<BagFullTipTypeData> {
  declare static readonly inst: BagFullTipConfig
  protected readonly typeDataClass = BagFullTipTypeData

  getTipTextByBonusType(bonusType: number): string {
    const own = this.dicList.find((row) => listOf(row.bonusTypes).includes(bonusType))?.text
    // A row that lists the type but has an empty text falls through to the default as well.
    if (own) return own
    const text = this.getTypeData(DEFAULT_ROW)?.text
    if (text) Log.w(TAG, `奖励类型 ${bonusType} 提示文案未配置，使用默认提示：`, text)
    else Log.e(TAG, `奖励类型 ${bonusType} 提示文案未配置，且配置中找不到ID为1的默认提示，使用程序默认提示：`, LAST_RESORT)
    return text || LAST_RESORT
  }
}

registerTable('bagFullTip', BagFullTipConfig)
