/*
 * A login notice with a button for each of the two skins. Both lead through lookAtSkin to the role
 * book.
 */
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { LoginNotice } from '#widgets/features/activity/families/LoginNotice'

/** Announces two skins. */
export class Activity38Window extends LoginNotice {
  protected readonly dayFlag = FrontIndexDefine.activity38index

  @Click('btnSeeBoy')
  onSeeBoy(): void {
    this.lookAtSkin(108, 10803)
  }

  @Click('btnSeeGirl')
  onSeeGirl(): void {
    this.lookAtSkin(111, 11102)
  }

  private lookAtSkin(roleID: number, skinID: number): void {
    // The opening is handed over as a callback, so the inherited method decides when it runs.
    this.openAndSkipPopups(() => ModuleMgr.openModule(UIDefine.RoleBook, true, { roleID, skinID }))
  }
}
