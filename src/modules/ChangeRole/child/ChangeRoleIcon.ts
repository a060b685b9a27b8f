/*
 * Shows one role in the chooser's list: head, level, state and mark. The window calls setHeadData,
 * setRoleState and setSelect in turn whenever it renders an icon. The role's row is kept on the
 * icon, because a tap hands the window just the icon.
 */
import { BundleDefine, FixType } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { MyComponent } from '#framework/module/MyComponent'
import { OBJECTIONS, RoleState } from '#modules/ChangeRole/candidates'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { defaultSkinOf } from '#widgets/features/roles/roleFacts'
import { inLevelFont } from '#widgets/features/roles/roleLooks'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

export class ChangeRoleIcon extends MyComponent(FuiButton) {
  /**
   * Has no value until setHeadData has run.
   */
  declare roleTD: RoleTypeData
  roleState = RoleState.empty
  private headPos!: FuiComponent
  private txtLevel!: FuiObject
  private stateLoader!: FuiLoader

  setHeadData(role: RoleTypeData, showsLevel: boolean): void {
    const record = MVCMgr.roleProxy.getRoleInfo(role.id)
    this.roleTD = role
    showPicture(this.headPos, BundleDefine.SKIN_LARGE_IMG, defaultSkinOf(role).smallIcon).setFixed(FixType.NONE)
    // Without a record the old text stays, but the 'showLevel' page is then off.
    if (record) this.txtLevel.text = inLevelFont(record.level)
    selectPage(this, 'showLevel', showsLevel && !!record)
  }

  /** `isDisabled`: by whoever opened the chooser. */
  setRoleState(state: RoleState, isDisabled: boolean, trialCards: number): void {
    // The keys of OBJECTIONS are the states that can't be chosen, so noGym and noOwn turn grey.
    // The week limit and trial cards alone don't.
    const isGray = isDisabled || state in OBJECTIONS
    this.roleState = state
    // A grey icon takes no taps, so an objection's toast comes up when the window itself picks
    // such a role at opening.
    this.touchable = !isGray
    selectPage(this, 'isGrayC', isGray)
    selectPage(this, 'stateC', state)
    if (state === RoleState.tyk && this.stateLoader.component) this.stateLoader.component.text = trialCards
  }

  setSelect(isChosen: boolean): void {
    selectPage(this, 'selectC', isChosen)
  }
}
