/*
 * Lists rooms to join and keeps the list fresh. loadRooms runs on start, by a timer if the
 * activity sets one, on the button and after a failed join; it stores the sorted rooms and calls
 * refresh, which redraws the virtual list from them. A click on a row first makes sure the player
 * agrees to leave, then joins. preRefresh spaces out the requests made by timer and button.
 */
import { enterTeamRoomType, GameModeID, RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import { isAI } from '#models/isAI'
import type { OpenRoom } from '#modules/Activity36/child/Activity36RoomItem'
import { Activity36RoomItem } from '#modules/Activity36/child/Activity36RoomItem'
import { isAccepted } from '#net/reply'
import { now } from '#platform/engine/time'
import type { FuiList } from '#platform/ui/FuiList'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'
import { agreesToLeave } from '#widgets/features/social/joinChecks'
import { selectPageIfThere } from '#widgets/selectPage'

/** Pause between two requests for the list. */
const REFRESH_PAUSE_MS = 1000

/**
 * Counts the users who aren't bots. Of two rooms with 4 users, the one with 1 real player comes
 * before the one with 3.
 */
const realNum = ({ users }: OpenRoom) => users.filter(({ userID }) => !isAI(userID)).length
/** Fuller rooms first, and of equal ones those with more bots to replace. */
const onSort = (a: OpenRoom, b: OpenRoom) => b.users.length - a.users.length || realNum(a) - realNum(b)

/** A list of rooms that still have free seats. */
export class Activity36Window extends ActivityPage<object, { autoRefresh?: number }> {
  private lstRoom!: FuiList
  private roomList: OpenRoom[] = []
  /**
   * Lets the very first check pass, whatever the clock says.
   */
  private preRefresh = Number.NEGATIVE_INFINITY

  protected override initComponents(): void {
    this.registerComponent('ItemCom', Activity36RoomItem)
  }

  protected override initView(): void {
    super.initView()
    // Reads roomList at the time of drawing, so a new array needs no new renderer, only the
    // numItems set in refresh.
    this.lstRoom.itemRenderer = (index, row) => (row as Activity36RoomItem).setData(this.roomList[index])
    this.lstRoom.setVirtual()
    this.lstRoom.onItemClick(async ({ roomInfo }: Activity36RoomItem) => {
      if (await agreesToLeave(roomInfo.roomID)) void this.guarded('join', () => this.join(roomInfo))
    })
    const { autoRefresh } = this.args
    if (autoRefresh !== undefined)
      this.schedule(() => {
        if (this.canRefresh) this.loadRooms(false)
      }, autoRefresh * 1000)
  }

  override onStartUp(): void {
    super.onStartUp()
    this.loadRooms(false)
  }

  protected refresh(): void {
    this.lstRoom.numItems = this.roomList.length
    selectPageIfThere(this.contentPane, 'empty', this.roomList.length === 0)
  }

  private get canRefresh(): boolean {
    return now() - this.preRefresh >= REFRESH_PAUSE_MS
  }

  private async loadRooms(withToast: boolean): Promise<void> {
    // Set before the request, so the pause runs from its start and failed requests count too.
    this.preRefresh = now()
    const reply = await this.request<{ roomList?: OpenRoom[] }>('getBronzeTeamList')
    if (!isAccepted(reply) || this.isDisposed) return
    // Sorted as a copy, which leaves the reply's own array alone; a reply without a list counts as
    // empty. A refused reply doesn't get here, so the old rooms stay.
    this.roomList = [...(reply.data?.roomList ?? [])].sort(onSort)
    this.refresh()
    if (withToast) Toasts.show(this.roomList.length > 0 ? '成功刷新房间列表' : '当前没有其余活动房间哦')
  }

  /**
   * Picking the room the player is already in goes back there through backRoom instead of
   * entering. When entering another room fails, the list is loaded again at once, even within the
   * pause.
   */
  private async join({ roomID }: OpenRoom): Promise<void> {
    const rooms = MatchHandler.instance
    if (roomID === MVCMgr.roomProxy.roomId)
      rooms.backRoom((code) => {
        if (code === 0) ModuleMgr.closeModule(UIDefine.BackRoom)
      })
    else if (!(await isAccepted(rooms.enterTeamRoom(roomID, { mode: GameModeID.free, camp: RoleType.HUMAN, type: enterTeamRoomType.Normal }))))
      this.loadRooms(true)
  }

  @Click('btnRefresh')
  onRefresh(): void {
    if (this.canRefresh) this.loadRooms(true)
  }

  @Click('btnQuick')
  async onQuick(): Promise<void> {
    if (await agreesToLeave()) this.send('quickJionTeam')
  }
}
