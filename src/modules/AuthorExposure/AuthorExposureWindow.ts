/*
 * Opens the role book at the story of one of the player's roles. refresh collects the roles that
 * have stories, and the click chooses from that list, so refresh has to run first.
 */
import { anyOf } from '#common/ArrayUtil'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { RoleStoryConfig } from '#tables/readers/RoleStoryConfig'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'
import { SeletRoleType } from '#widgets/features/roles/SeletRoleType'

/** Leads to the story of a role, if possible one that the player uses. */
export class AuthorExposureWindow extends ActivityPage {
  private withStories: number[] = []

  protected refresh(): void {
    const roles = MVCMgr.roleProxy.getAllRoleList(TypeDefine.USE_TYPE_ALL).map(({ id }) => id)
    this.withStories = roles.filter((id) => RoleStoryConfig.inst.getRoleStoryList(id).length > 0)
  }

  @Click('btnGo')
  onBtnGo(): void {
    const { lastHumanId: human, lastGhostId: ghost } = GlobalValue.userInfo
    // With stories for 3, 5 and 9, ghost 5 and human 7, only 5 is left. Without a last ghost the
    // list is empty, and the choice falls to all roles with stories.
    const inUse = ghost ? this.withStories.filter((id) => id === ghost.roleID || id === human?.roleID) : []
    const roleID = anyOf(inUse) ?? anyOf(this.withStories)
    ModuleMgr.openModule(UIDefine.RoleBook, true, { roleID, selectType: SeletRoleType.ROLE_STORY, openStory: true, showFinger: true })
  }
}
