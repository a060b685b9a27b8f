/*
 * Shows a custom room on top of the shared seat panel: its map, the button for watching, the
 * number of onlookers and, for the owner, the number of commentator applications. Each update
 * reads the room proxy again, so the panel keeps no copy of the room's state that could grow old.
 * What it holds itself is a countdown on the watch button, which runs once a second while
 * spectators wait, and a cooldown on applications. Taps either open another module or go to the
 * server through MatchHandler.
 */
import { CommentatorScreen, GameModeID, InvitePageType, ModuleRuleName } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { askSure } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import type { CustomMapItem } from '#modules/RoomModule/custom/CustomMapItem'
import type { CustomRobotLevelCom, RobotRequest } from '#modules/RoomModule/custom/CustomRobotLevelCom'
import type { RoomCustomItemBox } from '#modules/RoomModule/custom/RoomCustomItemBox'
import { secondsUntilWatching, watchRoomBattle } from '#modules/RoomModule/custom/watching'
import { RoomBaseHumanUI } from '#modules/RoomModule/panels/RoomBaseHumanUI'
import { RoomDefine } from '#modules/RoomModule/RoomDefine'
import { openRules, ownsRoom } from '#modules/RoomModule/roomActions'
import type { FuiButton } from '#platform/ui/FuiButton'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { ModeConfig } from '#tables/readers/ModeConfig'
import { Cooldown } from '#widgets/features/Cooldown'
import { selectPage } from '#widgets/selectPage'

/** Pages of "showC". */
enum PlacePage {
  Seated,
  OwnerAside,
  Watching,
}

/** Pages of the watch button. */
enum WatchPage {
  Open,
  NoGame,
  Waiting,
}

/**
 * Looked up at each use, so no proxy or table entry is held. The entry can be undefined, and
 * callers choose their own fallback.
 */
const room = () => MVCMgr.roomProxy
const limits = () => ModeConfig.inst.getTypeData(GameModeID.customRoom)

/** Six seats for players and robots of both camps, and places for spectators and a commentator. */
export class RoomCustomUI extends RoomBaseHumanUI {
  private btnPer!: FuiButton
  private btnApply!: FuiButton
  private btnCommentator!: FuiButton
  private btnAudience!: FuiButton
  private robotLevelCom!: CustomRobotLevelCom
  private mapCom!: CustomMapItem
  /**
   * Limits only players who don't own the room; an owner's request never reaches it.
   */
  private readonly applications = new Cooldown(3, '你的申请过于频繁，请稍后再试')

  override onConstruct(): void {
    super.onConstruct()
    this.robotLevelCom.visible = false
    // Seat positions count from 1, so the entry at index 0 gets position 1.
    for (const [i, seat] of (this.seats as RoomCustomItemBox[]).entries()) seat.setSeatPos(i + 1)
    // The same function and the same `this` have to be given again in dispose(), or the listener
    // isn't found.
    RoomDefine.bus.addEventListener(RoomDefine.CUSTOM_EVENT_ROBOT, this.onRobot, this)
  }

  override setData(): void {
    // The base class fills the seats first. It returns early if the player has no entry in the
    // room, but the steps below still run, which is why updateBtnState() has its own guard.
    super.setData()
    this.btnCommentator.visible = GlobalDefine.openCommentator
    this.updateRoomInfo()
    this.updateAudienceCommentartorCount()
    this.countApplications()
  }

  override owerChange(): void {
    super.owerChange()
    // The new owner's number is fetched, and the former owner's button disappears.
    this.countApplications()
  }

  override resetUi(): void {
    // The base class stops all timers, and with them the countdown of the watch button.
    super.resetUi()
    this.robotLevelCom.visible = false
  }

  updateRoomInfo(): void {
    this.mapCom.setMapItemData(room().mapID ?? 0)
    this.updateBtnState()
  }

  updateAudienceCommentartorCount(): void {
    this.updateBtnState()
    const { allAudienceDic, allCommentatorDic, commentator } = room()
    const count = allAudienceDic.size + allCommentatorDic.size
    // Three spectators and one commentator give "4"; with nobody there the button is hidden.
    this.btnPer.visible = count > 0
    this.btnPer.title = String(count)
    selectPage(this.btnPer, 'c1', allAudienceDic.has(GlobalValue.userInfo.userID) || !commentator)
  }

  updateApplyCommentartorCount(body?: { totalNum?: number }): void {
    // Without a body, or for a player who doesn't own the room, the count is 0 and the button is
    // hidden.
    const count = ownsRoom() ? (body?.totalNum ?? 0) : 0
    this.btnApply.visible = count > 0
    this.btnApply.title = String(count)
    selectPage(this.btnApply, 'isRedC', count > 0)
  }

  /** Applications that arrived before the screen was open, or before this player owned the room, aren't pushed again, so they are counted here. */
  private countApplications(): void {
    // Clears the old number at once, so it isn't left standing during the request or after the
    // room has passed to somebody else.
    this.updateApplyCommentartorCount()
    if (!ownsRoom()) return
    MatchHandler.instance.getCommentatorsApplyList((applicants) => {
      // The reply can arrive after the panel is gone. Ownership is checked again inside the
      // update, so a player who lost the room meanwhile still gets 0.
      if (!this.isDisposed) this.updateApplyCommentartorCount({ totalNum: Object.keys(applicants).length })
    }, true)
  }

  protected override updateBtnState(): void {
    // The player is just leaving.
    if (!this.myInfo) return
    super.updateBtnState()
    // A seat outranks both pages. An owner without a seat is "aside" until the game starts, and
    // from then on sees the same page as the spectators.
    const aside = ownsRoom() && !room().roomStartGameTime ? PlacePage.OwnerAside : PlacePage.Watching
    selectPage(this, 'showC', room().myRoomMemberVo ? PlacePage.Seated : aside)
    // Updates come often, so the old timer is removed before a new one starts. The direct call
    // sets the button now instead of a second later, and tells whether a timer is needed at all.
    this.unschedule(this.canAudienceShowTime, this)
    if (this.canAudienceShowTime()) this.schedule(this.canAudienceShowTime, 1000, this)
  }

  /** true: spectators still have to wait, and the button counts down. */
  private canAudienceShowTime(): boolean {
    const isPlaying = room().roomStartGameTime > 0
    // With a game started 100 s ago and no battle yet, 130 - 100 leaves 30: the title is "30" and
    // the button can't be tapped. Without a game the title is "0", but the button stays
    // untouchable because isPlaying is false.
    const left = isPlaying ? secondsUntilWatching(room(), ServerTime.instance.getTimeStamp()) : 0
    const state = left > 0 ? WatchPage.Waiting : WatchPage.Open
    this.btnAudience.title = String(left)
    this.btnAudience.touchable = isPlaying && left === 0
    selectPage(this.btnAudience, 'isGrayC', isPlaying ? state : WatchPage.NoGame)
    // Runs as the timer's own callback too, so the countdown ends itself at 0.
    if (left === 0) this.unschedule(this.canAudienceShowTime, this)
    return left > 0
  }

  // --- taps

  @Click()
  onTouch(): void {
    this.robotLevelCom.visible = false
    this.mapCom.hideMapItem()
  }

  private onRobot(request: RobotRequest): void {
    this.robotLevelCom.toggle(request)
  }

  @Click('btnPer')
  onOnlookers(): void {
    ModuleMgr.openModule(UIDefine.Commentator, true, { type: CommentatorScreen.COMMENTATOR_AND_AUDIENCE })
  }

  @Click('btnApply')
  onApplications(): void {
    // Opening the list removes the red mark, while the number stays until the next count.
    selectPage(this.btnApply, 'isRedC', 0)
    ModuleMgr.openModule(UIDefine.Commentator, true, { type: CommentatorScreen.APPLICATIONS })
  }

  @Click('btnRule')
  onRule(): void {
    openRules(ModuleRuleName.customRule)
  }

  @Click('btnAudience')
  onAudience(): void {
    watchRoomBattle()
  }

  @Click('btnLook')
  onLook(): void {
    // If the mode has no table entry the limit is 0, and 0 >= 0 refuses everybody.
    if (room().allAudienceDic.size >= (limits()?.audienceMaxNum ?? 0)) Toasts.show('旁观席人数已满，无法进入')
    else MatchHandler.instance.roomEnterAudienceSeats()
  }

  @Click('btnInvite')
  onInvite(): void {
    const { allUserDic, allAudienceDic, allCommentatorDic } = room()
    // Seated members, spectators and commentators share one limit. The fallback of 1 makes a room
    // with a single person count as full.
    if (allUserDic.size + allAudienceDic.size + allCommentatorDic.size >= (limits()?.roomMaxNum ?? 1)) Toasts.show('房间人数达到上限，无法邀请')
    else ModuleMgr.openModule(UIDefine.Invite, true, { type: InvitePageType.Send, gameModeID: GameModeID.customRoom })
  }

  @Click('btnCommentator')
  onCommentator(): void {
    const match = MatchHandler.instance
    // The order matters: a commentator is turned away first, then an owner is asked before
    // replacing somebody, then an owner applies directly. Only the last case waits for the owner's
    // answer, and only there is the cooldown asked, so the other cases don't use it up.
    if (room().getCommentatorByuserID(GlobalValue.userInfo.userID)) Toasts.show('你已在解说席位')
    else if (ownsRoom() && room().commentator) askSure('房间已有解说员\n是否撤掉原解说员，变更新解说员？', () => match.applyCommentator())
    else if (ownsRoom()) match.applyCommentator()
    else if (this.applications.accepts()) match.applyCommentator(() => Toasts.show('已成功发出解说申请，等待房主回应'))
  }

  override dispose(): void {
    // The bus outlives the panel, and without this a robot request would still reach the disposed
    // one.
    RoomDefine.bus.removeEventListener(RoomDefine.CUSTOM_EVENT_ROBOT, this.onRobot, this)
    super.dispose()
  }
}
