/*
 * Keeps the list of battles on a page and connects it with the server, the replays and a pointing
 * finger. initData draws the rows it has and sends a request; the answer comes in later through
 * updateRecord, which filters and sorts the records before the rows are drawn again. Rows call
 * back into the page to load a replay or to be redrawn. The finger doesn't move with the list by
 * itself, so it is placed anew after a redraw, a scroll or a new videoID.
 */
import { COMBATLOG_LABEL_TYPE } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { fingerSpot } from '#framework/module/fingerSpot'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { PersonalSetParams } from '#modules/PersonalSet/params'
import type { CombatRecord } from '#modules/PersonalSet/records/combatRecords'
import { listedRecords } from '#modules/PersonalSet/records/combatRecords'
import type { PersonalRecordItemCom } from '#modules/PersonalSet/records/PersonalRecordItemCom'
import { startReplay } from '#modules/PersonalSet/records/replay'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { FingerTip } from '#widgets/marks/FingerTip'
import { selectPage } from '#widgets/selectPage'

/** The battles of the entertainment modes. */
export class PersonalRecordCom2 extends MyFuiComponent {
  readonly label: COMBATLOG_LABEL_TYPE = COMBATLOG_LABEL_TYPE.cyuLe
  _recordList!: FuiList
  private records: CombatRecord[] = []
  /** The battle that the finger points at. */
  private videoID: PersonalSetParams['videoID'] = undefined
  private finger?: FingerTip = undefined

  override onConstruct(): void {
    super.onConstruct()
    this._recordList.setVirtual()
    this._recordList.itemRenderer = (index, row) => (row as PersonalRecordItemCom).initData(this, this.records[index], index)
    this._recordList.on(FuiEvents.SCROLL, () => this.placeFinger())
  }

  /** Only the answer tells whether there are none. */
  initData(): void {
    this.refreshRows()
    selectPage(this, 'state', 1)
    this.updateMsgRecord()
  }

  /** Only sends the request. The window passes the notification with the answer on. */
  updateMsgRecord(): void {
    PlayerHandler.instance.getUserCombatLog(GlobalValue.userInfo.userID, this.label)
  }

  updateRecord(records: readonly CombatRecord[] = this.records): void {
    this.records = listedRecords(records)
    selectPage(this, 'state', this.records.length > 0)
    this.refreshRows()
  }

  /** For the rows, because only one replay can be loaded at a time. true: the download has begun. */
  async loadReplay(record: CombatRecord): Promise<boolean> {
    // startReplay gives up if the page has left the stage when the address arrives. A missing
    // result counts as false.
    return !!(await this.guarded('replay', () => startReplay(record, () => this.onStage)))
  }

  showHand(videoID: PersonalSetParams['videoID']): void {
    this.videoID = videoID
    this.placeFinger()
  }

  /**
   * A row also calls this after hasExpired has moved the limit, so that outdated buttons
   * disappear.
   */
  refreshRows(): void {
    this._recordList.numItems = this.records.length
    this.placeFinger()
  }

  private placeFinger(): void {
    // Compared as strings, because an ID may be a number or a string: 17 matches '17'.
    const index = this.videoID ? this.records.findIndex(({ videoID }) => String(videoID) === String(this.videoID)) : -1
    const button = index < 0 ? undefined : (this._recordList.itemAt(index) as PersonalRecordItemCom | null)?.btnReplay
    // Hidden first, because the return below would otherwise leave it at its old place.
    if (this.finger) this.finger.visible = false
    if (!button?.visible) return
    const { x, y } = fingerSpot(button, this)
    this.finger ??= FingerTip.create(this)
    this.finger.setPosition(x, y)
    // With the list at y 100 and a height of 400, the finger shows strictly between 100 and 500.
    this.finger.visible = y > this._recordList.y && y < this._recordList.y + this._recordList.height
  }
}
