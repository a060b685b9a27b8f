import { BaseConfig } from '#tables/BaseConfig'
import { rowOf } from '#tables/rowOf'

/** A step of a tutorial; steps run in the order of their ids. */
export class GuideTypeData extends rowOf<'guide'>() {
  id = 0
  /** Kind of the step, which decides what `param` holds. */
  typeFun!: string
  /** 1: it waits for the lobby's connection, and begins anew after a reconnect. */
  typeScoket = 0
  logId = 0
  /** Only in row 0, which isn't a step. */
  args!: GuideHeader | undefined
}

/** A step of a ghost's tutorial. Their readers make plain steps. */
export class GhostGuideTypeData extends GuideTypeData {}

export interface GuideHeader {
  /** The last step of a ghost's tutorial. */
  overID?: number
  /** The step with which a tutorial continues when the player skips the fight, and the seconds after which a ghost can skip it. */
  clientGuideBattleOver?: number
  skinTime?: number
  /** The skin of the ghost that the player is given. */
  skinId?: number
}

export abstract class BaseGuideConfig extends BaseConfig<GuideTypeData> {
  /** The steps from that one on. */
  getDataList(guideId: number): GuideTypeData[] {
    return Object.values(this.dic)
      .filter((row) => row.id && row.id >= guideId)
      .sort((a, b) => a.id - b.id)
  }
}
