/*
 * Holds the story chapters of roles and answers, for the current player, which are unlocked,
 * rewarded or voted on. Chapters are grouped by role, and the checks on a role or on the whole
 * role book run over those groups. Levels, reward bits and vote bits are asked from outside at
 * each call, so no player state is kept here.
 */
import { hasBit } from '#common/CBitOperation'
import { BaseConfig } from '#tables/BaseConfig'
import { derived, groupBy } from '#tables/derived'
import { RoleConfig, roleLevel } from '#tables/readers/RoleConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'
import { tableHooks } from '#tables/tableHooks'

/** A chapter of a role's story; `storyId` counts from 1. */
export class RoleStoryTypeData extends rowOf<'roleStory'>() {
  /** The role level that unlocks it. */
  unlockConditon!: { value?: number } | null
  storyBonus!: object | null

  /**
   * A missing level and 0 both count as 1.
   */
  get unLockLevel(): number {
    return this.unlockConditon?.value || 1
  }

  get unLock(): boolean {
    return !this.unlockConditon || roleLevel(this.roleId) >= this.unLockLevel
  }

  get hasGetReward(): boolean {
    return this.isSetIn(tableHooks.roles.getRoleStoryReward(this.roleId))
  }

  get hasVote(): boolean {
    return this.isSetIn(tableHooks.roles.getRolePlotVotes(this.roleId))
  }

  /**
   * Chapters count from 1 but bits from 0: chapter 3 looks at bit 2. Without a mask, no bit is
   * set.
   */
  private isSetIn(bits = 0): boolean {
    return hasBit(bits, this.storyId - 1)
  }
}

export class RoleStoryConfig extends BaseConfig<RoleStoryTypeData> {
  declare static readonly inst: RoleStoryConfig
  protected readonly typeDataClass = RoleStoryTypeData

  private readonly byRole = derived(chaptersByRole<RoleStoryTypeData>)

  getRoleStoryList(roleId: number): readonly RoleStoryTypeData[] {
    return this.byRole(this.dicList).get(roleId) ?? []
  }

  /**
   * Filtered anew at each call, because the role's level can rise in between.
   */
  getHasOpenStoryList(roleId: number): RoleStoryTypeData[] {
    return this.getRoleStoryList(roleId).filter((story) => story.unLock)
  }

  /** The chapter that a new role level opens. */
  openNewStory(roleId: number, level: number): RoleStoryTypeData | null {
    // Matches the exact level: with chapters at 3 and 5, level 4 gives null.
    return this.getRoleStoryList(roleId).find((story) => story.unLockLevel === level) ?? null
  }

  roleStoryCanReward(roleId: number): boolean {
    return this.getRoleStoryList(roleId).some((story) => story.storyBonus && story.unLock && !story.hasGetReward)
  }

  // --- red dots: rewards of chapters that were opened since the player last looked. The role book notes when that was.

  allRoleHasCanReward(): boolean {
    const seenLevels = tableHooks.roles.getCustomData('allRoleStory')
    return RoleConfig.inst.getAllSortedList(true).some(({ id }) => this.hasNewReward(id, seenLevels?.[id]))
  }

  roleStorylLeftRed(): boolean {
    return RoleConfig.inst.getAllSortedList(true).some((role) => this.showStoryRedPoint(role))
  }

  showStoryRedPoint({ id }: { id: number }): boolean {
    return this.hasNewReward(id, tableHooks.roles.getCustomData(id)?.lastLevel)
  }

  /**
   * Strictly above: seen at level 5, a role at 5 shows nothing, while at 6 any unclaimed reward
   * counts, even of an earlier chapter.
   */
  private hasNewReward(roleId: number, seenLevel = 0): boolean {
    return roleLevel(roleId) > seenLevel && this.roleStoryCanReward(roleId)
  }
}

/** In the order of the chapters. */
export function chaptersByRole<Row extends { roleId: number; storyId: number }>(rows: readonly Row[]): Map<number, Row[]> {
  // Sorts a copy, since sorting in place would reorder the caller's list.
  return groupBy(
    [...rows].sort((a, b) => a.storyId - b.storyId),
    (row) => row.roleId,
  )
}

registerTable('roleStory', RoleStoryConfig)
