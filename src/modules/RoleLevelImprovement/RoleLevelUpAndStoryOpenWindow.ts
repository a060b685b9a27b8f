/*
 * Adds a box with the opened chapter to the level popup, and a button that leaves for the role's
 * book at its story page.
 */
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import type { RoleLevelUpData } from '#models/RoleProxy'
import { LONG_TIMING, RoleLevelImproveWindow } from '#modules/RoleLevelImprovement/RoleLevelImproveWindow'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { RoleStoryConfig } from '#tables/readers/RoleStoryConfig'
import { SeletRoleType } from '#widgets/features/roles/SeletRoleType'

/** Announces a new level that has opened a chapter of the role's story. */
export class RoleLevelUpAndStoryOpenWindow extends RoleLevelImproveWindow {
  protected override readonly timing = LONG_TIMING

  override onStartUp(rise: RoleLevelUpData): void {
    super.onStartUp(rise)
    // The module chooses this popup by the same lookup with the same id and level, so the chapter
    // shown is the one that led here.
    this.fillItem('storyOpenItem', { txtChapter: RoleStoryConfig.inst.openNewStory(rise.info.id, rise.info.level)?.storyId })
  }

  @Click('btnGoStory')
  onGoStory(event: FuiEvent): void {
    event.stopPropagation()
    // leaveFor also makes the popup untouchable, so a second tap can't start the move again.
    this.leaveFor(UIDefine.RoleBook, { roleID: this.rise.info.id, selectType: SeletRoleType.ROLE_STORY })
  }
}
