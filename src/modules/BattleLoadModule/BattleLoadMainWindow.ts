/*
 * Runs the loading screen on which humans and a ghost are matched and then wait for the battle's
 * files. While matching, setData fills the seats from the room; once the users are known,
 * seatUsers places them all and remembers the ghost and the viewer's side for the tips. Loading
 * starts when the battle data is there and either all the pictures have arrived or the wait has
 * run out. Closing resets all of this for the next showing.
 */
import { ClientLogEnum } from '#common/define/ClientLogEnum'
import { RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { isMe, isSameUser } from '#common/users'
import { MVCMgr } from '#framework/MVCMgr'
import { isAI } from '#models/isAI'
import { RoomProxy } from '#models/RoomProxy'
import { BattleLoadGhostItem } from '#modules/BattleLoadModule/BattleLoadGhostItem'
import { BattleLoadImgItem } from '#modules/BattleLoadModule/BattleLoadImgItem'
import { BattleLoadTxtItem } from '#modules/BattleLoadModule/BattleLoadTxtItem'
import { moduleBus } from '#modules/BattleLoadModule/SeatPicture'
import { CMD } from '#net/CMD'
import { timers } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { BattleLoadBaseItem } from '#services/battleLoad/BattleLoadBaseItem'
import { BattleLoadTypeDefine } from '#services/battleLoad/BattleLoadTypeDefine'
import type { Tips } from '#services/battleLoad/MatchLoadWindow'
import { MatchLoadWindow } from '#services/battleLoad/MatchLoadWindow'
import type { LoadUser } from '#services/battleLoad/records'
import { viewerAmong } from '#services/battleLoad/records'
import type { BattleData } from '#session/battle/battleRecords'
import { MatchLoadTipsConfig, TipType } from '#tables/readers/MatchLoadTipsConfig'
import { selectPage } from '#widgets/selectPage'

/**
 * One picture for each human and one for the ghost.
 */
const ALL_PICTURES = RoomProxy.humanCount + 1
/** How long the seats' pictures are loaded alone, because the battle's files would delay them. */
const PICTURE_WAIT_MS = 3000
const BANNER_OFFSET_Y = 230

/** The loading screen of five humans and a ghost. */
export class BattleLoadMainWindow extends MatchLoadWindow {
  private ghostItem0!: BattleLoadGhostItem
  private vsCom!: FuiComponent
  private humanGroup!: FuiObject

  private readonly humanSeats: BattleLoadImgItem[] = []
  private fiveBlackAniCom: FuiComponent | null = null
  private ghostRoleVo: LoadUser | undefined = undefined
  /** The player's side, or that of the player whom he watches. It can differ from the room's, because in custom rooms players choose their seats. */
  private ownCamp: number | undefined = undefined
  /**
   * Kept from its arrival until the window closes; it also marks that a battle has already
   * arrived.
   */
  private startBattleData: BattleData | null = null
  /** Pictures that have arrived in this showing. */
  private loadCount = 0
  private pictureTimer = 0

  /**
   * The window's elements are built from these classes, and initView accepts a human's seat only
   * if it is a BattleLoadImgItem.
   */
  protected override initComponents(): void {
    this.registerComponent('GhostItem', BattleLoadGhostItem)
    this.registerComponent('LoadImgItem', BattleLoadImgItem)
    this.registerComponent('LoadTxtItem', BattleLoadTxtItem)
  }

  protected override initView(): void {
    super.initView()
    for (let index = 0; index < RoomProxy.humanCount; index++) {
      const seat = this.findChildRecursive(`imgItem${index}`)
      CMD.instance.clientErrorLog(ClientLogEnum.MATCH_ERROR, { imgItemStr: seat?.constructor.name, index })
      // An element that is missing or of another class is left out, so the list can be shorter
      // than humanCount.
      if (!(seat instanceof BattleLoadImgItem)) continue
      seat.initSeatData(index)
      this.humanSeats.push(seat)
    }
    this.emptySeats()
  }

  override onStartUp(): void {
    super.onStartUp()
    moduleBus().addEventListener(BattleLoadTypeDefine.ROLE_IMG_LOAD_COMPLETE, this.onRoleImgLoadCom, this)
    this.vsCom.getTransition('t0').play()
  }

  /**
   * The timer is cleared so that it can't start a battle after closing. The count has to return to
   * 0, because it is compared for equality: left at the full number, it would pass it with the
   * next picture.
   */
  protected override onClose(): void {
    super.onClose()
    moduleBus().removeEventListener(BattleLoadTypeDefine.ROLE_IMG_LOAD_COMPLETE, this.onRoleImgLoadCom, this)
    timers.clear(this.pictureTimer)
    this.emptySeats()
    this.showFullTeam(false)
    this.loadCount = 0
    this.startBattleData = null
    this.ghostRoleVo = undefined
    this.ownCamp = undefined
  }

  // --- seats

  private emptySeats(): void {
    for (const seat of [...this.humanSeats, this.ghostItem0]) seat.setData(null)
  }

  override setData(): void {
    const room = MVCMgr.roomProxy
    const own = room.myRoomMemberVo
    // Positions in the room begin at 1, so the seat with index 0 asks for position 1. For a camp
    // other than the humans' only the ghost's seat is filled, and without a camp nothing changes.
    if (room.camp === RoleType.HUMAN) for (const [i, seat] of this.humanSeats.entries()) seat.setData(room.getInfoByPos(i + 1) ?? null, own)
    else if (room.camp) this.ghostItem0.doSetData(room.getInfoByPos(1) ?? null, own)
  }

  /** Players of the own room keep their seats. The others take the free ones, beginning with the last of the list. */
  protected override seatUsers(users: readonly LoadUser[]): BattleLoadBaseItem[] {
    const own = users.find(({ userID }) => isMe(userID))
    const humans = users.filter(({ camp }) => camp === RoleType.HUMAN)
    const plays = ({ user }: BattleLoadImgItem) => humans.some(({ userID }) => isSameUser(user?.userID, userID))
    // An audience keeps no seats, so all the humans are dealt out anew. Both lists are complete
    // before the loop below, which changes the seats' users that they are built from.
    const keptSeats = GlobalValue.isAudience ? [] : this.humanSeats.filter(plays)
    const unseated = humans.filter(({ userID }) => !keptSeats.some(({ user }) => isSameUser(user?.userID, userID)))
    // If seats 0 and 2 are kept and A, B, C are unseated, seat 1 gets C, seat 3 gets B and seat 4
    // gets A. When the list runs out, the remaining seats are emptied.
    for (const seat of this.humanSeats) if (!keptSeats.includes(seat)) seat.setData(unseated.pop() ?? null, own)

    this.ownCamp = viewerAmong(users)?.camp
    // A ghost without a showPos counts as being in position 1; ghosts in other positions get no
    // seat here.
    this.ghostRoleVo = users.find(({ camp, showPos = 1 }) => camp === RoleType.GHOST && showPos === 1)
    this.ghostItem0.setData(this.ghostRoleVo ?? null, own)
    this.showFullTeam(isFullTeam(humans))
    // The humans are represented by their text items, because the seats around them aren't of the
    // base item's class.
    return [this.ghostItem0, ...this.humanSeats.map(({ loadTxtItem }) => loadTxtItem)]
  }

  private showFullTeam(isFull: boolean): void {
    // A banner that was never created counts as hidden, so closing the window doesn't create one
    // just to hide it. An unchanged state also doesn't replay the animation.
    if (isFull === (this.fiveBlackAniCom?.visible ?? false)) return
    this.fiveBlackAniCom ??= this.createObject<FuiComponent>('FiveBlackAni')
    const banner = this.fiveBlackAniCom
    if (!banner) return
    banner.visible = isFull
    if (!isFull) return
    this.uiCom?.addChild(banner)
    banner.setPosition(this.humanGroup.x, this.humanGroup.y + BANNER_OFFSET_Y)
    banner.getTransition('t0').play()
  }

  // --- the start of loading

  protected override battleArrived(battleData: BattleData): void {
    // Only the first battle data of a showing counts. If the pictures are all there, loading
    // starts at once; otherwise the last picture or the timer starts it, whichever comes first.
    if (this.startBattleData) return
    this.startBattleData = battleData
    if (this.loadCount === ALL_PICTURES) this.startOnce()
    else this.pictureTimer = timers.once(() => this.startOnce(), PICTURE_WAIT_MS)
  }

  /**
   * Pictures may be complete before the battle data arrives; then startOnce does nothing and
   * battleArrived finds the full count.
   */
  private onRoleImgLoadCom(): void {
    this.loadCount++
    if (this.loadCount === ALL_PICTURES) this.startOnce()
  }

  /**
   * Both the last picture and the timer can end up here, so a load that has started isn't started
   * again.
   */
  private startOnce(): void {
    if (this.startBattleData && !this.load?.hasStarted) this.startLoadRes(this.startBattleData)
  }

  // --- tips

  protected override chooseTips(): Tips {
    const room = MVCMgr.roomProxy
    // Falls through on 0 as well as on undefined: first the side found by seatUsers, then that of
    // the player's room record, then the room's own.
    const camp = this.ownCamp || room.myRoomMemberVo?.camp || room.camp || 0
    const ghost = this.ghostRoleVo
    const table = MatchLoadTipsConfig.inst
    const ofType = (type: TipType): Tips => ({
      rows: table.getTipsDescList(type),
      fallback:
        type === TipType.ABOUT_GHOST && ghost
          ? `matchLoadTips.csv没有配置审判者:${ghost.userName}`
          : `当前的阵营的是campType：${camp}type=${type}（备注：type=3是）`,
    })
    if (camp === RoleType.GHOST) {
      selectPage(this.uiCom, 'c1', 1)
      return ofType(TipType.GHOST)
    }
    // For an unknown side the tips are the general ones about the ghost.
    if (camp !== RoleType.HUMAN) return ofType(TipType.ABOUT_GHOST)
    // Humans get tips for their own side until loading starts, and then tips about the role of the
    // ghost they face. If the table has none for that role, they go back to those for humans.
    if (!this.load?.hasStarted) return ofType(TipType.HUMAN)
    if (!ghost) return ofType(TipType.ABOUT_GHOST)
    const rows = table.getTipsByRoleID(TipType.ABOUT_GHOST, ghost.roleID)
    return rows.length > 0 ? { rows, fallback: '' } : ofType(TipType.HUMAN)
  }
}

/** Whether the five humans are real players from the same room. */
function isFullTeam(humans: readonly LoadUser[]): boolean {
  const people = humans.filter(({ userID }) => !isAI(userID))
  // Humans whose rooms are 7, 7, 7, 7 and 9 give a count of 4, which is no full team of five. A
  // missing room id never counts. With no real players the callback doesn't run, so people[0]
  // isn't read from an empty list.
  return people.filter(({ roomID }) => roomID && roomID === people[0].roomID).length >= RoomProxy.humanCount
}
