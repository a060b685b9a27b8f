import { DateUtil } from '#common/DateUtil'
import { UIDefine } from '#common/define/UIDefine'
import { StringUtil } from '#common/StringUtil'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { OwnedWindow } from '#framework/module/OwnedWindow'
import { tagged } from '#platform/ui/text/Tagged'

const TICK_MS = 1000

/** Counts down to the end of a ban from matching. */
export class CreditTipsWin extends OwnedWindow {
  /** Event that is sent when the player wants to see his score. */
  static readonly OPEN_CREDIT = 'open_credit_event'

  constructor() {
    super(UIDefine.Credit, 'CreditTipsWin')
    this.createContent(null, false)
  }

  setData(endTime: number): void {
    this.unScheduleAll()
    this.schedule(() => this.tick(endTime), TICK_MS)
    // A moment later, because a module can't close while it is opening.
    if (this.showTimeLeft(endTime) === 0) this.scheduleOnce(() => this.tick(endTime))
  }

  private tick(endTime: number): void {
    if (this.showTimeLeft(endTime) === 0) ModuleMgr.closeModule(UIDefine.Credit)
  }

  /** Returns the seconds that are left. */
  private showTimeLeft(endTime: number): number {
    const left = Math.max(0, Math.ceil(DateUtil.secondsLeft(endTime)))
    this.getComponent('txtBackTime').text = tagged`将于${StringUtil.toUbbHEX(DateUtil.formatTime(left, 3, true), '#EAB055', 39)}后才可参赛`
    return left
  }

  @Click('btnCredit')
  onCredit(): void {
    this.unScheduleAll()
    this.emit(CreditTipsWin.OPEN_CREDIT)
  }

  @Click('btnIKnow')
  onIKnow(): void {
    this.unScheduleAll()
    ModuleMgr.closeModule(UIDefine.Credit)
  }
}
