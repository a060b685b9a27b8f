/*
 * Keeps the seats of a shared room in step with the room proxy and sends the player's taps for
 * ready, start and change of role. setData() fills all seats; the narrower methods then redraw one
 * seat or the buttons, and resetUi() empties the panel. Seats are found once, in onConstruct(),
 * and a member at position n sits at index n - 1. The best equipment is remembered as a seat, not
 * as a member, so its value changes as soon as that seat is filled anew. Subclasses change the
 * layout through findSeats() and fillSeat().
 */
import { ClientLogEnum, RoomSubId } from '#common/define/ClientLogEnum'
import { LogId, RoleType, RoomState } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { isSameUser } from '#common/users'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { Toasts } from '#framework/ui/Toasts'
import { isAI } from '#models/isAI'
import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import type { RoomPanel } from '#modules/RoomModule/panels/RoomPanel'
import { RoomChat } from '#modules/RoomModule/RoomChat'
import { equipsValueOf, RoomDefine } from '#modules/RoomModule/RoomDefine'
import { campOf, openChangeRole, ownsRoom } from '#modules/RoomModule/roomActions'
import type { RoomItemBox } from '#modules/RoomModule/seats/RoomItemBox'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { reportRoom } from '#session/handlers/match/roomScreens'
import { selectPage } from '#widgets/selectPage'

/** The page of "c1" with the start button; the others are those of `RoomState`. */
const OWNER_PAGE = 0

/** A room with several seats: its chat line, its ready and start buttons, and the badge of the best equipment. */
export abstract class RoomBaseHumanUI extends MyFuiComponent implements RoomPanel {
  /** By position, from 1. */
  protected seats: RoomItemBox[] = []
  private startBtn!: FuiButton
  private btnChangeRole!: FuiButton
  private chat!: RoomChat
  /** The seat with the best equipment. */
  private maxItem: RoomItemBox | undefined = undefined

  override onConstruct(): void {
    super.onConstruct()
    // Subclasses use the seats right after super.onConstruct(), so they have to exist by then.
    this.seats = this.findSeats()
    this.chat = new RoomChat(this)
    // In the tutorial the finger receives the end of a tap, so for new players the button reacts to its beginning. Both are bound, because the panel is still used after the tutorial.
    this.startBtn.on(FuiEvents.TOUCH_BEGIN, () => {
      if (GlobalValue.userInfo.isNewPlayer()) this.startBtnClick()
    })
    this.startBtn.on(FuiEvents.CLICK, () => {
      if (!GlobalValue.userInfo.isNewPlayer()) this.startBtnClick()
    })
    FuiUtil.adaptScreenSafeArea(this)
  }

  protected findSeats(): RoomItemBox[] {
    const seats: RoomItemBox[] = []
    // The next name comes from the number of seats found so far: after the first push it is
    // "item2". The search ends at the first missing name, so a gap would hide all later seats.
    for (let seat = this.findChild<RoomItemBox>('item1'); seat; seat = this.findChild<RoomItemBox>(`item${seats.length + 1}`)) seats.push(seat)
    return seats
  }

  /** Also set if the player is a spectator or commentator. */
  protected get myInfo(): RoomMemberVo | undefined {
    return MVCMgr.roomProxy.getRoomInfoByUserID(GlobalValue.userInfo.userID)
  }

  getItem(userID: string): RoomItemBox | undefined {
    return this.seats.find(({ memberInfo }) => isSameUser(memberInfo?.userID, userID))
  }

  protected fillSeat(pos: number, member: RoomMemberVo | undefined): void {
    // Position 3 is index 2. A position without a seat is ignored.
    this.seats[pos - 1]?.setData(member)
  }

  // --- for the window

  setData(): void {
    this.chat.enterRoom()
    // Empty positions are filled as well, with undefined, so nobody from an earlier state stays
    // visible.
    for (let pos = 1; pos <= this.seats.length; pos++) this.fillSeat(pos, MVCMgr.roomProxy.getInfoByPos(pos))
    // Without an own entry the seats are shown, but there is no status to choose the buttons by.
    if (!this.myInfo) return
    this.updateBtnState()
    this.showMaxEquipsValue(this.seats)
  }

  owerChange(): void {
    // All seats, because the former owner's has to change as well as the new owner's.
    for (const seat of this.seats) seat.stateChange()
    this.updateBtnState()
  }

  stateChange(member: RoomMemberVo): void {
    const seat = this.getItem(member.userID)
    if (!seat) {
      // A change for somebody without a seat here is reported and otherwise ignored.
      reportRoom(RoomSubId.ROOM_SUB_1, member)
      return
    }
    seat.stateChange()
    this.updateBtnState()
  }

  userEnterSeat(member: RoomMemberVo, changePos = 0): void {
    const seat = this.seats[member.pos - 1]
    if (!seat) return
    // Read before the seat is filled. If the newcomer takes the best seat itself, maxItem would
    // already hold him, and his 700 would be compared with 700 instead of the former value.
    const best = equipsValueOf(this.maxItem?.memberInfo)
    this.fillSeat(member.pos, member)
    this.updateBtnState()
    // A change of place moves the value to another seat, so all seats are compared again, without
    // animation.
    if (changePos) this.showMaxEquipsValue(this.seats, false)
    else if (!isAI(member.userID) && equipsValueOf(member) > best) {
      this.maxItem = seat
      RoomDefine.showEquipsValue(seat)
    }
  }

  userLeaveSeat({ pos }: RoomMemberVo): void {
    this.fillSeat(pos, undefined)
    this.updateBtnState()
    // Compares seats, not members, so it still works although the seat was emptied above.
    if (this.seats[pos - 1] === this.maxItem) RoomDefine.resetDataEquipValue()
    this.showMaxEquipsValue(this.seats, false)
  }

  updateSelectItems(userID: string, itemList: RoomMemberVo['itemList']): void {
    this.getItem(userID)?.card?.setItemData(itemList?.[0])
  }

  updateRoleData(member: RoomMemberVo): void {
    // Somebody without a seat here must not be written into one, so his position is used only if
    // he is found.
    if (this.getItem(member.userID)) this.fillSeat(member.pos, member)
  }

  updateSelectRole(member: RoomMemberVo): void {
    this.updateRoleData(member)
  }

  resetUi(): void {
    for (let pos = 1; pos <= this.seats.length; pos++) this.fillSeat(pos, undefined)
    // Otherwise the next room's members would be measured against a seat of this one.
    this.maxItem = undefined
    this.unScheduleAll()
  }

  // --- showing

  protected updateBtnState(): void {
    const own = this.myInfo
    if (!own) return
    // The hand points an owner to the start once five are ready, or whenever noGhostGuideHand is
    // set; another member sees it until he is ready.
    const isUrged = ownsRoom() ? GlobalDefine.noGhostGuideHand || MVCMgr.roomProxy.isFiveReady() : own.status === RoomState.noReady
    selectPage(this, 'c1', ownsRoom() ? OWNER_PAGE : own.status)
    selectPage(this, 'handC', isUrged)
    selectPage(this.btnChangeRole, 'roleTypeC', campOf(own) === RoleType.GHOST)
  }

  /** The badge is animated for a single best member, and only if there are others in the room. */
  showMaxEquipsValue(seats: readonly RoomItemBox[], isAnimated = true): void {
    // Read and cleared before anything else, so a return to the room suppresses one animation and
    // not the next one too.
    const isBack = RoomDefine.backRoom
    RoomDefine.backRoom = false
    const people = seats.filter(({ memberInfo }) => memberInfo && !isAI(memberInfo.userID))
    // Robots are left out. With no people Math.max() gives -Infinity, which exceeds nothing, so
    // maxItem stays and nothing is animated.
    const best = Math.max(...people.map(({ memberInfo }) => equipsValueOf(memberInfo)))
    const leaders = people.filter(({ memberInfo }) => equipsValueOf(memberInfo) === best)
    // Only a higher value moves the badge's seat; a tie keeps it. With 500, 800 and 800 the first
    // 800 is remembered, but two leaders mean no animation.
    if (best > equipsValueOf(this.maxItem?.memberInfo)) this.maxItem = leaders[0]
    if (isAnimated && !isBack && people.length > 1 && leaders.length === 1 && this.maxItem) RoomDefine.showEquipsValue(this.maxItem)
  }

  // --- taps

  /** Gives the reply's code, or 0 if nothing was sent or the line was changed meanwhile. */
  sendBtnClick(): Promise<number> {
    return this.chat.sendBtnClick()
  }

  speechToTextBtnClick(): void {
    this.chat.speechToTextBtnClick()
  }

  @Click('prepareBtn')
  prepareBtnClick(): void {
    // The status comes from the room's data, so a tap by somebody who is already ready sends
    // nothing.
    if (this.myInfo?.status === RoomState.noReady) MatchHandler.instance.TeamRoomPrepare()
  }

  @Click('cancleBtn')
  cancleBtnClick(): void {
    if (this.myInfo?.status === RoomState.ready) MatchHandler.instance.TeamRoomCancelPrepare()
  }

  startBtnClick(): void {
    CMD.instance.operlog(LogId.Log_2235)
    if (!this.myInfo || !ownsRoom()) return
    // acceptStartOrExit() is asked last, so a tap refused because of unready members doesn't count
    // there.
    if (!MVCMgr.roomProxy.isAllReady()) Toasts.show('有人未准备，无法开始游戏')
    else if (RoomDefine.acceptStartOrExit()) {
      CMD.instance.operlog(LogId.Log_2235)
      MatchHandler.instance.TeamRoomMatch()
    }
  }

  @Click('btnChangeRole')
  changeRoleBtnClick(): void {
    CMD.instance.operlog(LogId.Log_2230)
    // A seat is needed here, whereas myInfo is also set for spectators and commentators.
    const own = MVCMgr.roomProxy.myRoomMemberVo
    if (own) openChangeRole(own, campOf(own))
    else CMD.instance.clientErrorLog(ClientLogEnum.ROOM_ERROR, 'myInfo找不到了')
  }
}
