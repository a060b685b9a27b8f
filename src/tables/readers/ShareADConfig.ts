import { GlobalValue } from '#common/GlobalValue'
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** Rows of the table. */
export enum Advertisement {
  NewBox = 1,
  UpgradeBox,
  SpeedUpBox,
  /** The gift of the day's first win goes to somebody else. */
  OtherReceiver,
}

/** What watching an advertisement or sharing brings. */
export class ShareADTypeData extends rowOf<'shareAD'>() {
  /** 0: it is off. */
  dayLimit!: number
  /** `disTime`: seconds off a box's wait. */
  args!: { disTime?: number; bonus?: object } | null
}

export class ShareADConfig extends BaseConfig<ShareADTypeData> {
  declare static readonly inst: ShareADConfig
  protected readonly typeDataClass = ShareADTypeData

  /** Whether it can be watched once more today. */
  isLeftToday(id: Advertisement): boolean {
    return (GlobalValue.userInfo.dayShareAd?.[id]?.cnt ?? 0) < (this.getTypeData(id, false)?.dayLimit ?? 0)
  }
}

registerTable('shareAD', ShareADConfig)
