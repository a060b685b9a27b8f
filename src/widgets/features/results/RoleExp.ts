import type { IBattleSettlement, SettlementDrops, SettlementUser } from '#common/define/settlement'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import { CommConfig } from '#tables/readers/CommConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { RoleLevelUpExpConfig } from '#tables/readers/RoleLevelUpExpConfig'
import { isPending } from '#widgets/features/results/pending'

/** The experience of the played role on its way from before the battle to after it. */
export class RoleExp {
  readonly drops: SettlementDrops
  readonly oldLevel: number
  readonly weekExp: number
  level: number
  gained = 0
  /** Within `level`. */
  exp: number
  private readonly maxLevel: number

  constructor(
    private readonly record: IBattleSettlement,
    { roleID }: SettlementUser,
  ) {
    const { settlementData: data = {} } = record
    this.drops = data.dropList ?? {}
    this.level = this.oldLevel = data.oldRoleLevel || 1
    this.exp = data.oldExp ?? 0
    this.weekExp = data.nowWeekExp ?? 0
    this.maxLevel = RoleConfig.inst.getTypeData(roleID)?.maxLevel ?? 0
  }

  /** Whether the role had reached the highest level before the battle. */
  get isCapped(): boolean {
    return this.oldLevel >= this.maxLevel
  }

  get isAtTop(): boolean {
    return this.level >= this.maxLevel
  }

  get isWeekFull(): boolean {
    return this.weekExp >= CommConfig.inst.roleWeekExpLimit
  }

  get hasBonus(): boolean {
    return !!(this.drops.douCntExp || this.drops.douTimeExp)
  }

  get total(): number {
    return this.isCapped ? 0 : (this.drops.totalExp ?? 0)
  }

  /** Whether some may still come when the battle ends. */
  get isPending(): boolean {
    return !this.isCapped && !this.isWeekFull && isPending(this.record, this.total)
  }

  private get needed(): number {
    return RoleLevelUpExpConfig.inst.getTypeData(this.level, false)?.levelUpExp ?? 0
  }

  /** Passes every level on the way, however long the frame was. */
  advance(share: number, reached: (level: number) => void): void {
    const gained = Math.trunc(this.total * share)
    this.exp += gained - this.gained
    this.gained = gained
    while (!this.isAtTop && this.needed > 0 && this.exp >= this.needed) {
      this.exp -= this.needed
      reached(++this.level)
    }
  }

  fill(bar: FuiProgressBar): void {
    bar.max = this.isAtTop ? 1 : this.needed
    bar.value = this.isAtTop ? 1 : this.exp
  }
}
