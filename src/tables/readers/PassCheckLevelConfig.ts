import { GlobalValue } from '#common/GlobalValue'
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** A level of the season pass. */
export class PassCheckLevelTypeData extends rowOf<'pass_check_level', 'scale'>() {
  /** Whether the reward needs the advanced pass. */
  advance!: boolean
  /** 1: the preview stands still. */
  stopAni = 0
  /** What a player of this level begins the next season with. */
  inheritLevel!: number
  private percent = 0

  /** Scale of the preview; the table has it in per cent. */
  get scale(): number {
    return this.percent / 100 || 1
  }

  set scale(percent: number) {
    this.percent = percent
  }

  get canGetReward(): boolean {
    const pass = GlobalValue.userInfo.passCheck
    return !pass.getLeReward(this.level) && pass.level >= this.level && (!this.advance || pass.adv === 1)
  }
}

export class PassCheckLevelConfig extends BaseConfig<PassCheckLevelTypeData> {
  declare static readonly inst: PassCheckLevelConfig
  protected readonly typeDataClass = PassCheckLevelTypeData

  /** The rows come in the order of the levels. */
  override parseAll(): void {
    if (this.allDecoded) return
    super.parseAll()
    this._dicList.sort((a, b) => a.level - b.level)
  }
}

registerTable('pass_check_level', PassCheckLevelConfig)
