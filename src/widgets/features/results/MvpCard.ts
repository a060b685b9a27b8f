import type { IBattleSettlement, SettlementUser } from '#common/define/settlement'
import { GlobalValue } from '#common/GlobalValue'
import { isMe } from '#common/users'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyComponent } from '#framework/module/MyComponent'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { isAccepted } from '#net/reply'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiImage } from '#platform/ui/FuiImage'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { FriendHandler } from '#session/handlers/FriendHandler'
import { shortName } from '#widgets/features/profile/playerName'
import { RequestGuard } from '#widgets/features/RequestGuard'
import { showVip } from '#widgets/features/results/looks'
import { battleModel, like, openProfile } from '#widgets/features/results/resultActions'
import { RoleFigure } from '#widgets/features/roles/RoleFigure'
import { removeAvatar, showAvatar } from '#widgets/frames/avatars'
import { selectPage } from '#widgets/selectPage'

/** The best player of a battle, to be liked and followed. */
export class MvpCard extends MyComponent(FuiComponent) {
  private dbBox!: FuiComponent
  private avatarBox!: FuiComponent
  protected vipCom!: FuiObject
  private iconBox!: FuiComponent | FuiLoader | FuiImage
  private txtUsername!: FuiTextField

  private shown: { mvp: SettlementUser; record: IBattleSettlement; from: string } | undefined = undefined
  declare private figure: RoleFigure
  private readonly liking = new RequestGuard()

  override onConstruct(): void {
    super.onConstruct()
    this.figure = new RoleFigure(this.dbBox)
  }

  /** `from` names this screen to the profile that opens from here. */
  setData(mvp: SettlementUser, record: IBattleSettlement, from: string): void {
    this.shown = { mvp, record, from }
    this.txtUsername.text = shortName(mvp.userName)
    this.figure.show(mvp.skinId)
    this.vipCom.visible = showVip(this.iconBox, mvp)
    showAvatar(this.avatarBox, { ...mvp, noble: null })
    selectPage(this, 'showLike', !isMe(mvp.userID) && !GlobalValue.isAudience)
    this.updateFollow()
  }

  /** Called when the window is hidden, so that nothing moves on. */
  clear(): void {
    this.shown = undefined
    this.figure.free()
    removeAvatar(this.avatarBox)
  }

  updateFollow(): void {
    const userID = this.shown?.mvp.userID
    selectPage(this, 'showFollow', userID !== undefined && !isMe(userID) && !MVCMgr.friendProxy.isInFollow(String(userID)))
  }

  @Click('btnLike')
  async onLike(): Promise<void> {
    const shown = this.shown
    if (!shown || !(await this.liking.run(() => like(shown.mvp, shown.record)))) return
    const model = battleModel()
    if (model) model.likedUserId = String(shown.mvp.userID)
    if (shown !== this.shown) return
    selectPage(this, 'showLike', 0)
    this.getTransition('like').play()
  }

  @Click('btnFollow')
  async onFollow(): Promise<void> {
    const shown = this.shown
    if (!shown) return
    selectPage(this, 'showFollow', 0)
    if (!(await isAccepted(FriendHandler.instance.addFollow(String(shown.mvp.userID))))) return
    GameTextTipsMgr.getInstance().createBlack('成功关注对方')
    // The new number of follows can arrive before the answer, and has shown the button again.
    if (shown === this.shown) selectPage(this, 'showFollow', 0)
  }

  @Click('avatarBox')
  onAvatar(): void {
    openProfile(this.shown?.mvp, this.shown?.from)
  }

  override dispose(): void {
    this.clear()
    super.dispose()
  }
}
