/*
 * Decides whether a title is enabled on the current channel and whether a given side sees it, and
 * builds image names from its id. `Enable` and `isShow` are separate checks, and neither calls the
 * other.
 */
import { ChannelFun } from '#common/ChannelFun'
import type { RoleType } from '#common/define/Enums'
import { BaseConfig } from '#tables/BaseConfig'
import { listOf } from '#tables/listOf'
import { ChannelShieldConfig } from '#tables/readers/ChannelShieldConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

const SHOWN_ALWAYS = 1
const SHOWN_TO_ITS_SIDE = 2

export class TitleTypeData extends rowOf<'title'>() {
  /** The table's value; `Enable` also asks the channel. */
  enable!: number
  /** Raises its level; titles without it show none. */
  materialId!: number

  get Enable(): number {
    if (!this.enable) return 0
    const shielded = ChannelShieldConfig.inst.getTypeData(ChannelFun.getPidRaw())?.title
    // A title on the channel's list gives 0; otherwise the table's own number is passed on.
    return listOf(shielded).includes(this.id) ? 0 : this.enable
  }

  get titleImg(): string {
    // Id 7 gives `title_7`.
    return `title_${this.id}`
  }

  get titleNameChating(): string {
    return `title_name_${this.id}`
  }

  get titleRankChating(): string {
    return 'title_rank'
  }

  isShow(roleType: RoleType): boolean {
    // With a `dispType` of 2 the role types must be equal; values other than 1 and 2 hide the
    // title.
    return this.dispType === SHOWN_ALWAYS || (this.dispType === SHOWN_TO_ITS_SIDE && this.roleType === roleType)
  }
}

export class TitleConfig extends BaseConfig<TitleTypeData> {
  declare static readonly inst: TitleConfig
  protected readonly typeDataClass = TitleTypeData
}

registerTable('title', TitleConfig)
