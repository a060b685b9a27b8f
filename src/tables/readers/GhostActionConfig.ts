import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** The animations of a ghost's skin, as rows of the table "roleAction"; 0: none. */
export class GhostActionTypeData extends rowOf<'ghostAction'>() {
  id = 0
  appearAni = 0
  standAniId = 0
  moveAniId = 0
  /** Moving under a status that changes the gait. */
  runStatusAnid = 0
  attackHitAniId = 0
  attackShieldAniId = 0
  attackNoHitAniId = 0
  killAniId = 0
  hitId = 0
  hitPhotographAniId = 0
}

export class GhostActionConfig extends BaseConfig<GhostActionTypeData> {
  declare static readonly inst: GhostActionConfig
  protected readonly typeDataClass = GhostActionTypeData
}

registerTable('ghostAction', GhostActionConfig)
