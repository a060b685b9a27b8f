import { BaseConfig } from '#tables/BaseConfig'
import { rowOf } from '#tables/rowOf'

/** A step of a tutorial; steps run in the order of their ids. */
export class GuideTypeData extends rowOf<'guide'>() {
  id = 0
  /** Its kind, which tells what `param` holds. */
  typeFun!: number
  /** 1: it waits for the lobby's connection, and begins anew after a reconnect. */
  typeScoket = 0
  logId = 0
}

export class GhostGuideTypeData extends GuideTypeData {
  /** Of row 0, which is no step: the ghost's skin, and the seconds until it is offered. */
  args!: { skinId: number; skinTime: number } | undefined
}

export abstract class BaseGuideConfig<Row extends GuideTypeData = GuideTypeData> extends BaseConfig<Row> {
  /** The steps from that one on. */
  getDataList(guideId: number): Row[] {
    return Object.values(this.dic)
      .filter((row) => row.id && row.id >= guideId)
      .sort((a, b) => a.id - b.id)
  }
}
