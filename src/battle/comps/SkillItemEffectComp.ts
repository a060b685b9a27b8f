import type { Id } from '#battle/define/snapshot'
import { BaseComponent } from '#battle/ecs/BaseComponent'
import type { SkillItemEffectTypeData } from '#tables/readers/SkillItemEffectConfig'

/** Something that a skill or an item has put on the map: a trap, a shot, a statue. Times are battle ms. */
export class SkillItemEffectComp extends BaseComponent {
  static override readonly field = 'skillItemEffectComp'

  skillEffectTypeData!: SkillItemEffectTypeData
  createTime = 0
  endTime = 0
  canRecycle = false
  selected = false
  /** Keys of the heroes that have used it. */
  usedHeroUids: string[] = []
  dismantleStartTime = 0
  dismantleEndTime = 0
  /** Users who are handling it. */
  readonly openUserIds = new Set<string>()

  get isOpening(): boolean {
    return this.openUserIds.size > 0
  }

  addOpenUserId(userId: Id): void {
    this.openUserIds.add(String(userId))
  }

  removeOpenUserId(userId: Id): void {
    this.openUserIds.delete(String(userId))
  }

  restOpenUser(): void {
    this.openUserIds.clear()
  }
}
