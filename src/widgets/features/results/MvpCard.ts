/*
 * Fills a card with one player of a battle and answers the taps on it. `setData` keeps its
 * arguments in `shown`, which the tap handlers and `updateFollow` read until `clear` drops it. A
 * handler that waits for an answer holds on to the object it began with and compares it with
 * `shown` afterwards, so that a late answer doesn't change a card that was cleared or filled anew.
 */
import type { IBattleSettlement, SettlementUser } from '#common/define/settlement'
import { GlobalValue } from '#common/GlobalValue'
import { isMe } from '#common/users'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiImage } from '#platform/ui/FuiImage'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { nameWithDots } from '#widgets/features/profile/playerName'
import { showVip } from '#widgets/features/results/looks'
import { battleModel, like, openProfile } from '#widgets/features/results/resultActions'
import { RoleFigure } from '#widgets/features/roles/RoleFigure'
import { followPlayer } from '#widgets/features/social/players'
import { removeAvatar, showAvatar } from '#widgets/frames/avatars'
import { selectPage } from '#widgets/selectPage'

/** The best player of a battle, to be liked and followed. */
export class MvpCard extends MyFuiComponent {
  private dbBox!: FuiComponent
  private avatarBox!: FuiComponent
  protected vipCom!: FuiObject
  private iconBox!: FuiComponent | FuiLoader | FuiImage
  private txtUsername!: FuiTextField

  private shown: { mvp: SettlementUser; record: IBattleSettlement; from: string } | undefined = undefined
  declare private figure: RoleFigure

  override onConstruct(): void {
    super.onConstruct()
    this.figure = new RoleFigure(this.dbBox)
  }

  /** `from` names this screen to the profile that opens from here. */
  setData(mvp: SettlementUser, record: IBattleSettlement, from: string): void {
    this.shown = { mvp, record, from }
    this.txtUsername.text = nameWithDots(mvp.userName)
    this.figure.show(RoleSkinConfig.inst.getWorn(mvp.skinId, RoleConfig.inst.getTypeData(mvp.roleID, false))?.id)
    this.vipCom.visible = showVip(this.iconBox, mvp)
    // With `noble` set to null the avatar gets no VIP data; `vipCom` shows the level on this card.
    showAvatar(this.avatarBox, { ...mvp, noble: null })
    // Nobody can like himself, and a spectator can't like at all.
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
    if (!shown || !(await this.guarded('like', () => like(shown.mvp, shown.record)))) return
    const model = battleModel()
    // Noted before the check below, because the like has been accepted even if the card shows
    // something else by now.
    if (model) model.likedUserId = String(shown.mvp.userID)
    // Each `setData` makes a new object, so this also differs when the same player was set again.
    if (shown !== this.shown) return
    selectPage(this, 'showLike', 0)
    this.getTransition('like').play()
  }

  @Click('btnFollow')
  async onFollow(): Promise<void> {
    const shown = this.shown
    if (!shown) return
    // Switched before the answer, so the button doesn't wait for the server; after a failure
    // `updateFollow` decides anew whether it shows.
    selectPage(this, 'showFollow', 0)
    const isFollowed = await followPlayer(String(shown.mvp.userID))
    if (shown !== this.shown) return
    // The new number of follows can arrive before the answer, and has shown the button again.
    if (isFollowed) selectPage(this, 'showFollow', 0)
    else this.updateFollow()
  }

  @Click('avatarBox')
  onAvatar(): void {
    // After `clear` both are undefined, and `openProfile` does nothing without a user.
    openProfile(this.shown?.mvp, this.shown?.from)
  }

  override dispose(): void {
    // Also frees the figure and the avatar of a card that is disposed while it still shows a
    // player.
    this.clear()
    super.dispose()
  }
}
