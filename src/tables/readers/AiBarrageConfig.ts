import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A line that the computer's players say in a room; ids run from 1 without gaps. */
export class AiBarrageTypeData extends rowOf<'aiBarrage'>() {
  id = 0
  /** The pause before it, in seconds. */
  gapRange!: [min: number, max: number] | null
  /** Which of them says it, from 1. */
  avatarPos!: number

  get gapStartTime(): number {
    return this.gapRange?.[0] ?? 0
  }

  /** How much later it may come. */
  get gapTime(): number {
    return this.gapRange ? this.gapRange[1] - this.gapRange[0] : 0
  }
}

export class AiBarrageConfig extends BaseConfig<AiBarrageTypeData> {
  declare static readonly inst: AiBarrageConfig
  protected readonly typeDataClass = AiBarrageTypeData

  get aiLength(): number {
    return this.dicList.length
  }
}

registerTable('aiBarrage', AiBarrageConfig)
