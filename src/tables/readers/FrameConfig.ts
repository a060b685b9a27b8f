import type { FrameType } from '#common/define/Enums'
import { Log } from '#common/Log'
import { Color } from '#platform/util/Color'
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A decoration: a frame, a bubble or a colour. */
export class FrameTypeData extends rowOf<'frame'>() {
  /** Red, green, blue. Default colours may leave it empty. */
  color!: [number, number, number] | null
  /** Kept out of the lists of decorations. */
  isExtra!: boolean

  get ccColor(): Color {
    return new Color(...(this.color ?? []))
  }
}

export class FrameConfig extends BaseConfig<FrameTypeData> {
  declare static readonly inst: FrameConfig
  protected readonly typeDataClass = FrameTypeData

  getDataById(id: number | string): FrameTypeData | null {
    const row = this.dicList.find((one) => one.id === Number(id))
    if (!row) Log.w('FrameConfig', '没有找到id', id, '对应的数据')
    return row ?? null
  }

  getDatasByType(type: FrameType): FrameTypeData[] {
    return this.dicList.filter((row) => row.type === type && !row.isExtra)
  }

  /** Name colours have type 6, which players never choose and `FrameType` therefore lacks. */
  getDefaultByType(type: FrameType | 6): FrameTypeData | null {
    return this.dicList.find((row) => row.type === type && row.isDefault) ?? null
  }
}

registerTable('frame', FrameConfig)
