/*
 * Shows an event's dates and lets the player open a room for either camp while the event and its
 * daily hours allow it. The record holds two bit sums, from which refresh works out the state of
 * each camp's box; a click on a box only sends a request and changes nothing on the page itself.
 * Both entries go through checkOpen, while the timer merely disables them once the event has
 * expired. Outside the daily hours they therefore stay clickable and answer with the hours.
 */
import { DateUtil } from '#common/DateUtil'
import type { GameModeID } from '#common/define/Enums'
import { CreateRoomSourceType, RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { ServerTime } from '#common/ServerTime'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import type { FuiObject } from '#platform/ui/FuiObject'
import { CreateRoomRule } from '#session/rules/CreateRoomRule'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'
import { pointAt } from '#widgets/features/activity/pageContract'

/** Each is a sum of role types: the camps whose box is earned, and those whose box is opened. */
interface Boxes {
  flag: number
  reward: number
}

interface EventArgs {
  campBonus: Record<number, { money: number }>
  mode: GameModeID
  /** Times of each day, such as ["12:00", "14:00"]. At the end time it is closed. */
  openTime: [start: string, end: string][]
}

function minuteOfDay(clock: string): number {
  // "12:30" gives 12 * 60 + 30 = 750. The text needs both parts: without a colon the result is
  // NaN, and no minute would compare as open.
  const [hours, minutes] = clock.split(':').map(Number)
  return hours * 60 + minutes
}

/** Rooms on a new map during its daily hours, and a box for each camp that has played there. */
export class Activity10Window extends ActivityPage<Boxes, EventArgs> {
  private labMS!: FuiObject
  private labDS!: FuiObject
  private labME!: FuiObject
  private labDE!: FuiObject
  private labGold!: FuiObject
  private btnEnterMan!: FuiObject
  private btnEnterGhost!: FuiObject
  private btnBoxMan!: FuiObject
  private btnBoxGhost!: FuiObject

  protected override initView(): void {
    super.initView()
    // The configured end isn't part of the event for the reader, so the last day shown is the day
    // before it. Date counts months from 0, hence the + 1 below.
    const [first, last] = [new Date(this.typeData.startTimeMs), DateUtil.dayBefore(new Date(this.typeData.endTimeMs))]
    this.labMS.text = first.getMonth() + 1
    this.labDS.text = first.getDate()
    this.labME.text = last.getMonth() + 1
    this.labDE.text = last.getDate()
    this.labGold.text = this.args.campBonus[RoleType.HUMAN].money
    // Checked again each second, so that the entries are disabled if the event expires while the
    // page is open.
    this.schedule(this.enableEntries, 1000, this)
  }

  override onStartUp(): void {
    super.onStartUp()
    ActivityMgr.setCustomData(this.activityId, this.record)
    MVCMgr.inputCacheProxy.newMapDot = 1
    MVCMgr.facade.sendNotification(MainNotes.ACTIVITY_TAB_CLICK, { activityId: this.activityId })
  }

  protected refresh(): void {
    const { flag = 0, reward = 0 } = this.record
    this.enableEntries()
    for (const [box, camp] of [
      [this.btnBoxMan, RoleType.HUMAN],
      [this.btnBoxGhost, RoleType.GHOST],
    ] as const) {
      // The camps act as bits. With the values 1 and 2, a flag of 3 and a reward of 1 show both
      // boxes, but only the second can still be clicked and is pointed at.
      box.visible = !!(flag & camp)
      box.enabled = !(reward & camp)
      pointAt(box, box.visible && box.enabled)
    }
  }

  private enableEntries(): void {
    this.btnEnterMan.enabled = this.btnEnterGhost.enabled = !this.typeData.isExpired
  }

  @Click('btnEnterMan')
  onEnterHumans(): void {
    if (this.checkOpen()) this.openRoom(RoleType.HUMAN)
  }

  @Click('btnEnterGhost')
  onEnterGhost(): void {
    // The opening hours are checked first, so checkCanPlay isn't asked while the event is closed.
    if (this.checkOpen() && CreateRoomRule.inst.checkCanPlay(RoleType.GHOST)) this.openRoom(RoleType.GHOST)
  }

  @Click('btnBoxMan')
  onHumansBox(): void {
    this.send('getReward', { camp: RoleType.HUMAN })
  }

  @Click('btnBoxGhost')
  onGhostBox(): void {
    this.send('getReward', { camp: RoleType.GHOST })
  }

  @Click('btnSuggest')
  onSuggest(): void {
    ModuleMgr.openModule(UIDefine.Feedback, false)
  }

  /** If it isn't open, the player is told why. */
  private checkOpen(): boolean {
    // Expiry comes first and ends the check, so an expired event doesn't also bring up the toast
    // with the hours.
    return !this.showIfExpired() && this.checkOpenTime()
  }

  /** Whether it is open by the servers' clock. If not, the player is told its hours. */
  private checkOpenTime(): boolean {
    const { openTime } = this.args
    const now = ServerTime.instance.getServerDate()
    const minute = now.getHours() * 60 + now.getMinutes()
    // The start belongs to the window and the end doesn't: "12:00" to "14:00" covers the minutes
    // 720 to 839. The start has to be the earlier of the two within one day, or no minute matches.
    const isOpen = openTime.some(([start, end]) => minuteOfDay(start) <= minute && minute < minuteOfDay(end))
    // The toast names at most the first two windows, although all of them count for the check
    // above.
    const hours = openTime.slice(0, 2).map((window) => window.join('～'))
    if (!isOpen) Toasts.show(`活动时间为${hours.join('和')}`)
    return isOpen
  }

  private openRoom(camp: RoleType): void {
    const wish = { createRoomSourceID: CreateRoomSourceType.XinDiTuTanXian, clientData: { activityID: this.activityId } }
    CreateRoomRule.inst.openRoomWin(camp, this.args.mode, -1, -1, wish)
  }
}
