import { RoleType } from '#common/define/Enums'
import { BaseConfig } from '#tables/BaseConfig'
import { BaseCustomizeTypeData } from '#tables/BaseCustomizeTypeData'
import { registerTable } from '#tables/registry'

/** An expression that players show each other in battles. */
export class StickerTypeData extends BaseCustomizeTypeData {
  resId!: string
  /** 1: players may choose it. */
  customize!: number
  roleType!: RoleType | undefined
  /** Where `effectId` is shown, as bits: 1 on the portrait, 2 on the role in the scene. */
  displayType!: number
  effectId!: number
  x!: number
  y!: number
  width!: number
  height!: number
}

export class StickerConfig extends BaseConfig<StickerTypeData> {
  declare static readonly inst: StickerConfig
  protected readonly typeDataClass = StickerTypeData

  getCustomizeList(roleType: RoleType): StickerTypeData[] {
    return this.dicList.filter((row) => row.customize === 1 && isForSide(row, roleType))
  }
}

export function isForSide(row: { roleType: RoleType | undefined }, roleType: RoleType | undefined): boolean {
  return row.roleType === RoleType.ALL || row.roleType === roleType
}

registerTable('sticker', StickerConfig)
