import type { BattleBarrageInfo } from '#battle/comps/BattleBarrageInfo'
import type { StopListening } from '#battle/context/BattleScope'
import { CombatApi } from '#battle/context/CombatApi'
import type { NoticeItemBase } from '#battle/hud/talk/barrage/NoticeItemBase'
import { BattleBarrageType, ComplainBeType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { UIButton } from '#framework/ui/UIButton'
import type { TimerId } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { CommConfig } from '#tables/readers/CommConfig'
import { CommStrConfig } from '#tables/readers/CommStrConfig'

/** Lines that the log keeps in addition to those that a complaint quotes. */
const LOG_RESERVE = 32

/** The button under a pressed notice, and the complaint that it opens with the lines around that notice. */
export class NoticeReport {
  private readonly _chatLog: BattleBarrageInfo[] = []
  private readonly _btnReport: UIButton
  private _reportingItem: NoticeItemBase | null = null
  private _reportTimeoutId: TimerId = 0
  private _stopListening: StopListening | null = null

  constructor(private readonly _layer: FuiComponent) {
    this._btnReport = _layer.getChild('btnReport')
    this._btnReport.visible = false
    this._btnReport.onClick(this.onReportClick, this)
  }

  log(info: BattleBarrageInfo): void {
    const { complainPrev, complainAfter } = CommConfig.inst
    if (this._chatLog.push(info) > LOG_RESERVE + complainPrev + complainAfter) this._chatLog.shift()
  }

  /** Holds the notice for a while. */
  showReport(notice: NoticeItemBase): void {
    const { scope } = CombatApi
    this.clearReportTimeout()
    this._reportTimeoutId = scope.once(() => this.clearReportStatus(), 1000 * CommConfig.inst.barrageReportPauseTime)
    this._stopListening = scope.listen(FuiRoot.inst.node, 'touch-start', this.onTouchAnywhere, this)
    this._layer.addChild(this._btnReport)
    if (notice === this._reportingItem) return
    if (this._reportingItem) this._reportingItem.isReporting = false
    this._reportingItem = notice
    notice.isReporting = true
    this.placeUnder(notice)
    this._layer.getTransition('hideReport').stop()
    this._layer.getTransition('showReport').play()
  }

  clearReportStatus(): void {
    this.clearReportTimeout()
    if (!this._reportingItem) return
    this._reportingItem.isReporting = false
    this._reportingItem = null
    this._layer.getTransition('showReport').stop()
    this._layer.getTransition('hideReport').play()
  }

  /** The notice returns to its pool and may be used for another player's words, so the button lets go of it. */
  release(notice: NoticeItemBase): void {
    if (notice === this._reportingItem) this.clearReportStatus()
  }

  private clearReportTimeout(): void {
    CombatApi.scope.cancel(this._reportTimeoutId)
    this._stopListening?.()
  }

  private placeUnder(notice: NoticeItemBase): void {
    const button = this._btnReport
    const edge = GlobalValue.screenPaddingWidth
    const x = notice.x + Math.floor(notice.width / 2) - Math.floor(button.width / 2)
    button.setPosition(Math.max(edge, Math.min(x, GlobalValue.getScreenSize().width - edge - button.width)), notice.y + notice.height)
  }

  private onTouchAnywhere(): void {
    if (!this._reportingItem?.isTouchDown && !this._btnReport.isTouchDown) this.clearReportStatus()
  }

  /** The notice stays where it is until the complaint is closed. */
  private onReportClick(): void {
    const info = this._reportingItem?.barrageInfo
    if (!info) return
    this.clearReportTimeout()
    // If the complaint can't be opened, nothing would report its closing.
    ModuleMgr.afterOpening(UIDefine.Complain, (isOpen) => {
      if (!isOpen && !this._layer.isDisposed) this.clearReportStatus()
    })
    ModuleMgr.openModule(UIDefine.Complain, true, {
      userID: info.userID,
      userName: info.userName,
      content: info.desc4report ?? info.desc,
      beType: info.barrageType === BattleBarrageType.BARRAGE ? ComplainBeType.PLAYER : ComplainBeType.SYSTEM,
      context: this.getReportContext(info).join('</br>'),
      contentTime: info.createTime,
    })
  }

  private getReportContext(info: BattleBarrageInfo): string[] {
    const { complainPrev, complainAfter } = CommConfig.inst
    const at = this._chatLog.indexOf(info)
    return (at < 0 ? [info] : this._chatLog.slice(Math.max(0, at - complainPrev), at + complainAfter + 1)).map(quote)
  }
}

/** Lines are separated by tags, so typed tags are removed: nobody can forge another player's line. */
function quote({ barrageType, userName, desc, desc4report }: BattleBarrageInfo): string {
  const writer = barrageType === BattleBarrageType.AUDIENCE_TV_RECOMMEND ? '系统' : userName
  return `${writer}${CommStrConfig.inst.colon}${desc4report ?? desc}`.replaceAll('<', '&lt;')
}
