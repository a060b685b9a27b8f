/*
 * Fills a hidden component with the player's result and shares it as a picture. `setData` has to
 * come before `share`, and everything it sets is there at once except the name, which passes
 * through the word filter first and arrives later. The rows are the same as in the evaluation
 * itself, but are drawn in their final state.
 */
import { BundleDefine } from '#common/define/Enums'
import type { SettlementUser } from '#common/define/settlement'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { SensitiveWordMgr } from '#framework/host/SensitiveWordMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { fillRows } from '#modules/Evaluate/EvaluateItem'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { sharePicture } from '#widgets/capture/CaptureUtil'
import { showRolePicture } from '#widgets/features/results/looks'
import { bestTitleOf, totalScoreOf } from '#widgets/features/results/record'
import type { ScoreLine } from '#widgets/features/results/scoreLines'
import { removeAvatar, showAvatar } from '#widgets/frames/avatars'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

/** The evaluation as a picture for others. */
export class EvaluateShareCom extends MyFuiComponent {
  private avatarBox!: FuiComponent
  private txtUserInfo!: FuiTextField
  private txtInviteCode!: FuiTextField

  /** Shown only while the picture is taken. */
  override onConstruct(): void {
    super.onConstruct()
    this.visible = false
  }

  setData(user: SettlementUser, lines: readonly ScoreLine[], resultPage: number): void {
    showRolePicture(this.getChild('roleImgContainer'), user.skinId)
    showPicture(this.getChild('roleNameContainer'), BundleDefine.ROLE_NAME, `${user.roleID}_b`)
    // A share of 1 gives the full numbers without counting, as a picture has no time for it.
    for (const row of fillRows(this, lines)) row.draw(1)
    selectPage(this.getChild<FuiComponent>('resultCom'), 'result', resultPage)
    selectPage(this.getChild<FuiComponent>('titleCom'), 'title', bestTitleOf(user))
    this.getChild('lblScore').text = `s${totalScoreOf(user)}`
    void this.showSender()
  }

  private async showSender(): Promise<void> {
    const { userInfo } = GlobalValue
    // Overrides `noble` in a copy, so the player's own record stays unchanged.
    showAvatar(this.avatarBox, { ...userInfo, noble: null })
    this.txtInviteCode.text = userInfo.inviteCode
    // A placeholder stands in for the name until the filter has answered.
    this.txtUserInfo.setVar('username', '加载中...').setVar('id', userInfo.userID).flushVars()
    const name = await SensitiveWordMgr.instance.replaceSensitiveWord(userInfo.userName, true)
    // The component may have been disposed during the wait, and its text must not be touched then.
    if (!this.isDisposed) this.txtUserInfo.setVar('username', name).flushVars()
  }

  share(): void {
    this.visible = true
    sharePicture(this, (result) => Log.i('Evaluate', 'shareImage', result))
    // Runs as soon as `sharePicture` returns and does not wait for the result, so the picture has
    // to be taken within that call.
    this.visible = false
  }

  override dispose(): void {
    // The avatar is removed while its box still exists.
    removeAvatar(this.avatarBox)
    super.dispose()
  }
}
