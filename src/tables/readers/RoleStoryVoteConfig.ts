/*
 * Holds the votes on story chapters and finds them by role, then by chapter. The grouping is
 * shared with the story table, so both list a role's chapters in the same order.
 */
import { BaseConfig } from '#tables/BaseConfig'
import { derived } from '#tables/derived'
import { chaptersByRole } from '#tables/readers/RoleStoryConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** Players vote on how a chapter goes on. */
export class RoleStoryVoteTypeData extends rowOf<'roleStoryVote'>() {
  /** `option1` and so on are filled up to this one. */
  optionNum!: number
}

export class RoleStoryVoteConfig extends BaseConfig<RoleStoryVoteTypeData> {
  declare static readonly inst: RoleStoryVoteConfig
  protected readonly typeDataClass = RoleStoryVoteTypeData

  private readonly byRole = derived(chaptersByRole<RoleStoryVoteTypeData>)

  getRoleStoryList(roleId: number): readonly RoleStoryVoteTypeData[] {
    return this.byRole(this.dicList).get(roleId) ?? []
  }

  /**
   * Null if the role has no votes at all or none for this chapter; `storyId` is unique only within
   * a role.
   */
  getRoleStoryVoteTD(roleId: number, storyId: number): RoleStoryVoteTypeData | null {
    return this.getRoleStoryList(roleId).find((story) => story.storyId === storyId) ?? null
  }
}

registerTable('roleStoryVote', RoleStoryVoteConfig)
