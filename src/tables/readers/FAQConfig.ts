import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A line of the help; neighbours with the same `question` make a page. */
export class FAQTypeData extends rowOf<'faq'>() {
  /** 1: for humans, else for the ghost. */
  type!: number
  /** 1: the player asks, else it is an answer. */
  qa!: number
}

export class FAQConfig extends BaseConfig<FAQTypeData> {
  declare static readonly inst: FAQConfig
  protected readonly typeDataClass = FAQTypeData
}

registerTable('faq', FAQConfig)
