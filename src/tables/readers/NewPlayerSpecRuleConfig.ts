import type { RoleType } from '#common/define/Enums'
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'
import type { ScriptRef } from '#tables/ScriptRef'

/** A rule that makes battles easier for new players. */
export class NewPlayerSpecRuleTypeData extends rowOf<'newPlayerSpecRule'>() {
  roleType!: RoleType
  /** The rule's hint: a picture or a component. */
  url!: { img?: string; fui?: string } | null
  /** For players with at most `cnt` games. */
  conditionArgs!: { cnt: number } | null
  clientScripts!: ScriptRef[] | null
  /** 1: the ghost gets the scripts, else the player's hero. */
  whoAddScript = 0
}

export class NewPlayerSpecRuleConfig extends BaseConfig<NewPlayerSpecRuleTypeData> {
  declare static readonly inst: NewPlayerSpecRuleConfig
  protected readonly typeDataClass = NewPlayerSpecRuleTypeData
}

registerTable('newPlayerSpecRule', NewPlayerSpecRuleConfig)
