import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

const MARKS = 4

/** A level of titles, from 1. */
export class TitleLevelTypeData extends rowOf<'titleLevel'>() {
  /** Experience to the next one. */
  nextExp!: number
}

export class TitleLevelConfig extends BaseConfig<TitleLevelTypeData> {
  declare static readonly inst: TitleLevelConfig
  protected readonly typeDataClass = TitleLevelTypeData

  /** The level in digits of a bitmap font: one to four marks of a kind, then those of the next kind. */
  getSymbolCombineStr(level: number): string {
    const kind = Math.floor((level - 1) / MARKS) + 1
    return String(kind).repeat(((level - 1) % MARKS) + 1)
  }
}

registerTable('titleLevel', TitleLevelConfig)
