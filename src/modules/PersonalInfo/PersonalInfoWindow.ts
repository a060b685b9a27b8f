/*
 * Shows one player's card and keeps it in step with the game while it is open. `onStartUp`
 * receives the finished `Card`, stores it and fills the window; the larger part, `showProfile`, is
 * skipped for a hidden profile. Buttons either open another module or hand the request to
 * `CardActions`. What such a request changes comes back through the notification methods, which
 * update the stored card and then the view. The same window can be started again for another
 * player, so state that belongs to one opening is replaced in `onStartUp`.
 */
import { ComplainBeType, GmMeasure, GmTap, PenaltyNotice } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { isMe, isSameUser } from '#common/users'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { enableRootTouches, restoreRootTouches } from '#framework/ui/rootTouches'
import { isPunished } from '#models/isPunished'
import { CampPanel } from '#modules/PersonalInfo/CampPanel'
import { CardActions } from '#modules/PersonalInfo/CardActions'
import type { Card, CardUser, RedPacket } from '#modules/PersonalInfo/card'
import { canInvite, giftTypeOf, shownAchievements } from '#modules/PersonalInfo/card'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { RecordPlayer } from '#services/replay/RecordPlayer'
import { AchievementIDConfig } from '#tables/readers/AchievementIDConfig'
import { TitleConfig } from '#tables/readers/TitleConfig'
import { TitleLevelConfig } from '#tables/readers/TitleLevelConfig'
import { medalIn } from '#widgets/features/profile/medalIn'
import { showName } from '#widgets/features/profile/playerName'
import { showTitleIcon, showTitleName } from '#widgets/features/profile/titlePictures'
import { removeAvatar, showAvatar } from '#widgets/frames/avatars'
import { selectPage } from '#widgets/selectPage'

/**
 * The list of medals is padded with empty cells up to this number.
 */
const MIN_MEDALS = 4

/** Shows the card of a player. */
export class PersonalInfoWindow extends MyModuleWindow {
  override _autoSize = false
  protected override frameOptions = { showClose: true }

  private uiCom?: FuiComponent
  private labName!: FuiTextField
  private labName2!: FuiTextField
  private txtAddr!: FuiTextField
  private labFans!: FuiTextField
  private titleLevel!: FuiTextField
  private imgHead!: FuiComponent
  private imgHead2!: FuiComponent
  private titleIcon!: FuiComponent
  private titleName!: FuiComponent
  private titleNameBg!: FuiComponent
  private btnCom!: FuiComponent
  private btnGift!: FuiButton
  private lstAch!: FuiList
  private clickBlockArea!: FuiObject

  /**
   * Both are set in `onStartUp`, so methods that read them rely on the window having been started.
   */
  declare private card: Card
  declare private actions: CardActions
  private camps: CampPanel[] = []
  private closeCb: (() => void) | undefined = undefined

  protected override initView(): void {
    super.initView()
    this.camps = [new CampPanel(this, 'Human'), new CampPanel(this, 'Ghost')]
    this.clickBlockArea.on(FuiEvents.TOUCH_BEGIN, () => this.closeWindow())
  }

  override findController(name: string): FuiController | null {
    // Looks in `uiCom` first; if that is not set or has no such controller, the window's own are
    // searched.
    return this.uiCom?.findController(name) ?? super.findController(name)
  }

  override onStartUp(card: Card): void {
    const { user, open } = card
    // Root touches may be disabled, as in a battle. The same key must be given to
    // `restoreRootTouches` when the card goes away.
    enableRootTouches(UIDefine.PersonalInfo)
    this.card = card
    this.closeCb = card.closeCb
    // Fresh actions for each opening: an invitation still pending for the previous player is not
    // carried over, and a late reply can tell that its card is gone.
    this.actions = new CardActions(user, this.rememberOpening())
    this.showTitle(user)
    this.btnGift.visible = !!card.gift?.canGrap
    // The open and the hidden layout each have their own name field, so both are filled.
    for (const field of [this.labName, this.labName2]) showName(field, user)
    this.txtAddr.text = user.province || user.country || ''
    selectPage(this, 'open', open)
    selectPage(this, 'me', isMe(user.userID))
    showAvatar(open ? this.imgHead : this.imgHead2, user)
    if (open) this.showProfile(card)
  }

  private showProfile(card: Card): void {
    const { user } = card
    // Sending gifts is switched off when the card was opened from the battle module while a
    // recording is being watched.
    const isReplay = card.from === UIDefine.BattleModule && RecordPlayer.inst.isWatchRecord
    selectPage(this, 'sex', user.sex || 0)
    selectPage(this, 'invite', canInvite(card))
    selectPage(this, 'sendGift', !isReplay)
    // The controller is given page 0 or 1: a missing privilege gives 0, and a privilege of 3 gives
    // min(1, 3) = 1.
    selectPage(this, 'privilege', Math.min(1, card.privilege ?? 0))
    for (const camp of this.camps) camp.show(user)
    this.showFollow(MVCMgr.friendProxy.isInFollow(user.userID))
    this.showMedals(user)
    this.showSanctions()
  }

  private showTitle({ useTitle }: CardUser): void {
    const title = useTitle?.id ? TitleConfig.inst.getTypeData(useTitle.id) : null
    selectPage(this, 'title', !!title)
    showTitleName(this.titleName, this.titleNameBg, title)
    if (!title) return
    showTitleIcon(this.titleIcon, title.id)
    // A title with a single level shows no level. For the others a missing or zero level counts as
    // 1.
    this.titleLevel.text = title.maxLv === 1 ? '' : TitleLevelConfig.inst.getSymbolCombineStr(useTitle?.lv || 1)
  }

  private showFollow(isFollowed: boolean): void {
    selectPage(this, 'cancel', isFollowed)
    // Thousands are grouped, so 12345 appears as 12,345; a missing number appears as 0.
    this.labFans.text = (this.card.user.fansNum ?? 0).toLocaleString('en-US')
  }

  private showMedals({ achievement }: CardUser): void {
    const ids = shownAchievements(achievement)
    this.lstAch.defaultItem ||= FuiPackage.itemUrl(UIDefine.PersonalInfo, 'AchCom')
    // The renderer holds the `ids` of this call, so it is replaced for each player, and before the
    // count below is set.
    this.lstAch.itemRenderer = (index, item) => {
      const [cell, id] = [item as FuiComponent, ids[index]]
      selectPage(cell, 'empty', !id)
      if (!id) return
      medalIn(cell.getChild('achBox')).setData(id, achievement)
      cell.getChild('txtName').text = AchievementIDConfig.inst.getTypeData(id)?.name
    }
    // Two achievements give max(2, 4) = 4 cells, of which the last two find no id and select their
    // empty page; six give six cells.
    this.lstAch.numItems = Math.max(ids.length, MIN_MEDALS)
  }

  private showSanctions(): void {
    selectPage(this.btnCom, 'btnC', isPunished(this.card.user.gagEndTime))
    selectPage(this.btnCom, 'btnSealC', isPunished(this.card.user.sealEndTime))
  }

  // --- buttons

  @Click('btnBan')
  onBan(): void {
    this.openTools({ type: GmTap.banSpeakTap })
  }

  /**
   * Lifting a gag and lifting a seal lead to the same page of the tools and differ only in
   * `subIdx`.
   */
  @Click('btnUnBan')
  onUnban(): void {
    this.openTools({ type: GmTap.sealOrBanUserTap, subIdx: PenaltyNotice.LiftGag })
  }

  @Click('btnWarn')
  onWarn(): void {
    this.openTools({ type: GmTap.warnTap, subIdx: GmMeasure.Warn })
  }

  @Click('btnKick')
  onKick(): void {
    this.openTools({ type: GmTap.warnTap, subIdx: GmMeasure.Kick })
  }

  @Click('btnSeal')
  onSeal(): void {
    this.openTools({ type: GmTap.sealAccountTap })
  }

  @Click('btnUnSeal')
  onUnseal(): void {
    this.openTools({ type: GmTap.sealOrBanUserTap, subIdx: PenaltyNotice.LiftSeal })
  }

  /** Opens the game managers' tools on this page. */
  private openTools(page: { type: GmTap; subIdx?: number }): void {
    const { user, tipOffRid } = this.card
    ModuleMgr.openModule(UIDefine.GmModule, false, { ...page, tipOffRid, userInfo: user })
  }

  /**
   * The tap leaves the view as it is. The button and the number of fans change when
   * `$FRIEND_FOLLOW_ADD` arrives.
   */
  @Click('btnFollow')
  onFollow(): void {
    this.actions.follow()
  }

  @Click('btnCancel')
  onUnfollow(): void {
    this.actions.unfollow()
  }

  @Click('btnChat')
  onChat(): void {
    this.actions.chat()
  }

  @Click('btnInvite')
  onInvite(): void {
    this.actions.invite()
  }

  /**
   * The button stays until `$CHATING_GIFT_STATUS` brings the new state of the packet.
   */
  @Click('btnGift')
  onGrab(): void {
    if (this.card.gift) this.actions.grab(this.card.gift)
  }

  @Click('btnSendGift')
  onSendGift(): void {
    const type = giftTypeOf(this.card)
    // The type is added to a copy, so the card's own user stays unchanged.
    ModuleMgr.openModule(UIDefine.Gift, false, type ? { ...this.card.user, type } : this.card.user)
    if (GlobalValue.isInBattle) this.closeWindow()
  }

  @Click('btnReport')
  onReport(): void {
    const { user, content, contentTime } = this.card
    ModuleMgr.openModule(UIDefine.Complain, false, { userID: user.userID, userName: user.userName, content, contentTime, beType: ComplainBeType.PLAYER })
  }

  // --- notifications

  $FRIEND_FOLLOW_ADD({ userID }: { userID: string }): void {
    this.followChanged(userID, 1)
  }

  $FRIEND_FOLLOW_DEL(userID: string): void {
    this.followChanged(userID, -1)
  }

  /** The list comes anew after a reconnect: the answer to the tap may have been lost. */
  $FRIEND_FOLLOW_UPDATE(): void {
    this.showFollow(MVCMgr.friendProxy.isInFollow(this.card.user.userID))
  }

  private followChanged(userID: string, fans: 1 | -1): void {
    const { user } = this.card
    // Follow notifications can concern any player, but the card counts only those about its own.
    if (!isSameUser(userID, user.userID)) return
    // The new number is stored in the user, where `showFollow` reads it. It can't fall below zero:
    // unfollowing with a missing number gives max(0, 0 - 1) = 0.
    user.fansNum = Math.max(0, (user.fansNum ?? 0) + fans)
    this.showFollow(fans > 0)
  }

  async $MODULE_OPEN_COMPLETE(moduleId: string): Promise<void> {
    // Taken before the wait: while the invitation is being sent, the card may be opened anew, and
    // that later opening must not be closed.
    const isSameOpening = this.rememberOpening()
    // The module is checked first, because `onRoomOpened` uses up the pending invitation and must
    // run for the room alone.
    if (moduleId === UIDefine.RoomModule && (await this.actions.onRoomOpened()) && isSameOpening()) this.closeWindow()
  }

  $CHATING_GIFT_STATUS(packet: RedPacket): void {
    // Compared as strings, so that 7 and '7' count as the same packet.
    if (String(packet.paperID) !== String(this.card.gift?.paperID)) return
    this.card.gift = packet
    this.btnGift.visible = !!packet.canGrap
  }

  $USER_DATA_UPDATE(): void {
    // The sanction buttons are filled only for an open profile.
    if (this.card.open) this.showSanctions()
  }

  // --- closing

  /** In the lobby the card is only hidden, because another one is usually opened soon. */
  override closeWindow(): void {
    this.hide(() => {
      // Once a game has started, and until its settlement, the module is closed as well.
      if (GlobalValue.gameStart && !GlobalValue.isInSettlement) ModuleMgr.closeModule(UIDefine.PersonalInfo)
    })
  }

  override onHide(): void {
    super.onHide()
    restoreRootTouches(UIDefine.PersonalInfo)
    const { closeCb } = this
    // Cleared before the call, so a callback that itself closes the card can't be called a second
    // time.
    this.closeCb = undefined
    closeCb?.()
  }

  override dispose(): void {
    // One window may have shown both layouts during its life, so both boxes are emptied.
    for (const box of [this.imgHead, this.imgHead2]) removeAvatar(box)
    restoreRootTouches(UIDefine.PersonalInfo)
    super.dispose()
  }
}
