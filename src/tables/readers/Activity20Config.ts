/*
 * Works out how far the player has come with goals of equipment, either by counting what his roles
 * wear now or by reading the count in the activity's record. `taskCount` feeds `canGetReward`,
 * which together with the claimed rewards gives `taskState`; the config's questions about the
 * whole table build on these. The count of worn items is taken afresh at each reading, so it can
 * also fall.
 */
import { above } from '#common/above'
import { ActivityId, TaskState } from '#common/define/Enums'
import type { ActivityData } from '#models/vo/ActivityInfo'
import { activityRecord } from '#tables/activityRecord'
import { BaseConfig } from '#tables/BaseConfig'
import { listOf } from '#tables/listOf'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'
import { tableHooks } from '#tables/tableHooks'
import { compareTasks, stateOfTask, statesById, taskSortPriority } from '#tables/taskStates'

export enum conditionType {
  /** Wear this many on one role. */
  equip = 'equip',
  /** Improve this many; the server counts. */
  feedEquip = 'EVENT_FEED_EQUIP',
}

/** A goal of equipment. */
export class Activity20TypeData extends rowOf<'activity20'>() {
  /** `level`: the lowest quality that counts. */
  condition!: { type?: conditionType; num?: number; subType?: number[]; level?: number } | null

  get num(): number {
    // A missing number or a 0 becomes 1, so that such a goal isn't met by a count of 0.
    return this.condition?.num || 1
  }

  get type(): conditionType {
    return this.condition?.type ?? conditionType.equip
  }

  get hasGetReward(): boolean {
    // The claimed ids are the values of `finish`; its keys play no part.
    return Object.values(activityRecord(ActivityId.BeStronger)?.finish ?? {}).includes(this.id)
  }

  /** Also true after the reward was claimed. */
  get canGetReward(): boolean {
    return this.taskCount >= this.num
  }

  /** Never more than `num`. */
  get taskCount(): number {
    if (this.type === conditionType.equip) return this.roleHasEquippedItemAmount()
    if (this.type !== conditionType.feedEquip) return 0
    // A claimed task shows its full number, whatever the record says. Otherwise the count is
    // capped: 7 with a `num` of 5 reads as 5.
    return this.hasGetReward ? this.num : Math.min(activityRecord(ActivityId.BeStronger)?.task?.[this.id]?.num ?? 0, this.num)
  }

  /** The number of counted items on the role that wears most of them. */
  roleHasEquippedItemAmount(): number {
    // Without `subType` the list is empty, and no item counts.
    const subTypes = listOf(this.condition?.subType)
    const counts = (rid: string) => {
      const row = tableHooks.items.getItemInfoByRid(rid)?.itemTypeData
      return !!row && subTypes.includes(row.subType) && row.quality >= (this.condition?.level || 1)
    }
    const worn = tableHooks.roles.getAllRoleList().map(({ id }) => above.EquipModel?.inst.getEquippedRidListByRoleID(id).filter(counts).length ?? 0)
    // The best single role decides, not the sum: roles with 2 and 3 fitting items and a `num` of 4
    // give 3. The 0 keeps the maximum from being -Infinity when there are no roles.
    return Math.min(Math.max(0, ...worn), this.num)
  }

  get taskState(): TaskState {
    return stateOfTask(this.hasGetReward, this.canGetReward)
  }

  get taskSortPriority(): number {
    return taskSortPriority[this.taskState]
  }
}

export class Activity20Config extends BaseConfig<Activity20TypeData> {
  declare static readonly inst: Activity20Config
  protected readonly typeDataClass = Activity20TypeData

  readonly rank = compareTasks

  get actData(): ActivityData | null {
    return activityRecord(ActivityId.BeStronger) ?? null
  }

  getTaskList(): Activity20TypeData[] {
    // Sorts a copy, because `sort` would reorder `dicList` itself.
    return [...this.dicList].sort(this.rank)
  }

  getAllTaskState(): Record<number, TaskState> {
    return statesById(this.dicList)
  }

  finishAllTask(): boolean {
    return this.dicList.every((task) => task.hasGetReward)
  }

  /** Whether a reward waits to be claimed. */
  canReward(): boolean {
    // `canGetReward` wouldn't do here, since it can stay true after the claim.
    return this.dicList.some((task) => task.taskState === TaskState.COMPLETED)
  }
}

registerTable('activity20', Activity20Config)
