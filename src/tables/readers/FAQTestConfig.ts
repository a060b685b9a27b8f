import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A question of the help's quiz. */
export class FAQTestTypeData extends rowOf<'faqTest'>() {
  /** 1: one option is right, else several may be. */
  type!: number
  option!: string[]
  /** The right options, counted from 1. */
  answer!: number[]
}

export class FAQTestConfig extends BaseConfig<FAQTestTypeData> {
  declare static readonly inst: FAQTestConfig
  protected readonly typeDataClass = FAQTestTypeData
}

registerTable('faqTest', FAQTestConfig)
