import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { LoginNotice } from '#widgets/features/activity/families/LoginNotice'

/** Announces two skins. */
export class Activity38Window extends LoginNotice {
  protected readonly dayFlag = FrontIndexDefine.activity38index
  protected readonly looks = {
    btnSeeBoy: () => ModuleMgr.openModule(UIDefine.RoleBook, true, { roleID: 108, skinID: 10803 }),
    btnSeeGirl: () => ModuleMgr.openModule(UIDefine.RoleBook, true, { roleID: 111, skinID: 11102 }),
  }
}
