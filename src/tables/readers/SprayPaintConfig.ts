/*
 * Registers the reader of `sprayPaint`, whose rows add a `resId` to the shared customize row.
 */
import { BaseConfig } from '#tables/BaseConfig'
import { BaseCustomizeTypeData } from '#tables/BaseCustomizeTypeData'
import { registerTable } from '#tables/registry'

/** A picture that players spray in battles. */
export class SprayPaintTypeData extends BaseCustomizeTypeData {
  resId!: string
}

export class SprayPaintConfig extends BaseConfig<SprayPaintTypeData> {
  declare static readonly inst: SprayPaintConfig
  protected readonly typeDataClass = SprayPaintTypeData

  /**
   * Makes no copy here; the `readonly` type stops callers from sorting the list in place.
   */
  getAll(): readonly SprayPaintTypeData[] {
    return this.dicList
  }
}

registerTable('sprayPaint', SprayPaintConfig)
