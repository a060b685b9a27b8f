import type { RoleType } from '#common/define/Enums'
import { BaseConfig } from '#tables/BaseConfig'
import { isForSide } from '#tables/readers/StickerConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** An occasion at which a sticker shows by itself; `id` is its place among the player's choices. */
export class StickerAutoUseTypeData extends rowOf<'stickerAutoUse'>() {
  roleType!: RoleType | undefined
}

export class StickerAutoUseConfig extends BaseConfig<StickerAutoUseTypeData> {
  declare static readonly inst: StickerAutoUseConfig
  protected readonly typeDataClass = StickerAutoUseTypeData

  getByRoleType(roleType: RoleType): StickerAutoUseTypeData[] {
    return this.dicList.filter((row) => isForSide(row, roleType))
  }
}

registerTable('stickerAutoUse', StickerAutoUseConfig)
