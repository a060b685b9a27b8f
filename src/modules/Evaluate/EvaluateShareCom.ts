import type { SettlementUser } from '#common/define/settlement'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { SensitiveWordMgr } from '#framework/host/SensitiveWordMgr'
import { MyComponent } from '#framework/module/MyComponent'
import { fillRows } from '#modules/Evaluate/EvaluateItem'
import { app } from '#platform/engine/App'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { showRolePicture } from '#widgets/features/results/looks'
import { bestTitleOf, totalScoreOf } from '#widgets/features/results/record'
import type { ScoreLine } from '#widgets/features/results/scoreLines'
import { removeAvatar, showAvatar } from '#widgets/frames/avatars'
import { hintHooks } from '#widgets/hints/hintHooks'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

/** The evaluation as a picture for others. */
export class EvaluateShareCom extends MyComponent(FuiComponent) {
  private avatarBox!: FuiComponent
  private txtUserInfo!: FuiTextField
  private txtInviteCode!: FuiTextField

  setData(user: SettlementUser, lines: readonly ScoreLine[], resultPage: number): void {
    showRolePicture(this.getChild('roleImgContainer'), user.skinId)
    showPicture(this.getChild('roleNameContainer'), 'roleName', `${user.roleID}_b`)
    for (const row of fillRows(this, lines)) row.draw(1)
    selectPage(this.getChild<FuiComponent>('resultCom'), 'result', resultPage)
    selectPage(this.getChild<FuiComponent>('titleCom'), 'title', bestTitleOf(user))
    this.getChild('lblScore').text = `s${totalScoreOf(user)}`
    void this.showSender()
  }

  private async showSender(): Promise<void> {
    const { userInfo } = GlobalValue
    showAvatar(this.avatarBox, { ...userInfo, noble: null })
    this.txtInviteCode.text = userInfo.inviteCode
    this.txtUserInfo.setVar('username', '加载中...').setVar('id', userInfo.userID).flushVars()
    const name = await SensitiveWordMgr.instance.replaceSensitiveWord(userInfo.userName, true)
    if (!this.isDisposed) this.txtUserInfo.setVar('username', name).flushVars()
  }

  share(): void {
    this.visible = true
    const picture = this.capture()
    this.visible = false
    OpenTarnApi.shareImage('', picture, (result) => Log.i('Evaluate', 'shareImage', result))
  }

  /** The path of a file, or the picture itself. */
  private capture(): string {
    if (!app.isNative) return hintHooks.captrueToBase64(this)
    const path = `${OpenTarnApi.getExternalFilesDir()}/shareImg`
    hintHooks.captrueToFile(this, path)
    return path
  }

  override dispose(): void {
    removeAvatar(this.avatarBox)
    super.dispose()
  }
}
