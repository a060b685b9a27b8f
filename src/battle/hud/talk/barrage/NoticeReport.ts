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
import { CommConfig } from '#tables/readers/CommConfig'
import { CommStrConfig } from '#tables/readers/CommStrConfig'

/** Lines that the log keeps in addition to those that a complaint quotes. */
const LOG_RESERVE = 32

/** The button under a pressed notice, and the complaint that it opens with the lines around that notice. */
export class NoticeReport {
  private readonly chatLog: BattleBarrageInfo[] = []
  private readonly btnReport: UIButton
  private reportingItem: NoticeItemBase | null = null
  private reportTimeoutId: TimerId = 0
  private stopListening: StopListening | null = null

  constructor(private readonly layer: FuiComponent) {
    this.btnReport = layer.getChild('btnReport')
    this.btnReport.visible = false
    this.btnReport.onClick(this.onReportClick, this)
  }

  log(info: BattleBarrageInfo): void {
    const { complainPrev, complainAfter } = CommConfig.inst
    if (this.chatLog.push(info) > LOG_RESERVE + complainPrev + complainAfter) this.chatLog.shift()
  }

  /** Holds the notice for a while. */
  showReport(notice: NoticeItemBase): void {
    const { scope } = CombatApi
    this.clearReportTimeout()
    this.reportTimeoutId = scope.once(() => this.clearReportStatus(), 1000 * CommConfig.inst.barrageReportPauseTime)
    this.stopListening = scope.onTouchBeside([notice.node, this.btnReport.node], 'begin', () => this.onTouchBeside())
    this.layer.addChild(this.btnReport)
    if (notice === this.reportingItem) return
    if (this.reportingItem) this.reportingItem.isReporting = false
    this.reportingItem = notice
    notice.isReporting = true
    this.placeUnder(notice)
    this.layer.getTransition('hideReport').stop()
    this.layer.getTransition('showReport').play()
  }

  clearReportStatus(): void {
    this.clearReportTimeout()
    if (!this.reportingItem) return
    this.reportingItem.isReporting = false
    this.reportingItem = null
    this.layer.getTransition('showReport').stop()
    this.layer.getTransition('hideReport').play()
  }

  /** Other fingers go on playing while one holds the notice or the button. */
  private onTouchBeside(): void {
    if (!this.reportingItem?.isTouchDown && !this.btnReport.isTouchDown) this.clearReportStatus()
  }

  /** Called when the notice returns to its pool. It may be used for another player's text, so the report is cancelled. */
  release(notice: NoticeItemBase): void {
    if (notice === this.reportingItem) this.clearReportStatus()
  }

  private clearReportTimeout(): void {
    CombatApi.scope.cancel(this.reportTimeoutId)
    this.stopListening?.()
  }

  private placeUnder(notice: NoticeItemBase): void {
    const button = this.btnReport
    const edge = GlobalValue.screenPaddingWidth
    const x = notice.x + Math.floor(notice.myWidth / 2) - Math.floor(button.width / 2)
    button.setPosition(Math.max(edge, Math.min(x, GlobalValue.getScreenSize().width - edge - button.width)), notice.y + notice.height)
  }

  /** The notice stays where it is until the complaint is closed. */
  private onReportClick(): void {
    const info = this.reportingItem?.barrageInfo
    if (!info) return
    this.clearReportTimeout()
    // If the complaint can't be opened, nothing would report its closing.
    ModuleMgr.afterOpening(UIDefine.Complain, (isOpen) => {
      if (!isOpen && !this.layer.isDisposed) this.clearReportStatus()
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
    const at = this.chatLog.indexOf(info)
    return (at < 0 ? [info] : this.chatLog.slice(Math.max(0, at - complainPrev), at + complainAfter + 1)).map(quote)
  }
}

/** Typed tags are escaped. Lines are separated by tags, so a player could else forge the line of another. */
function quote({ barrageType, userName, desc, desc4report }: BattleBarrageInfo): string {
  const writer = barrageType === BattleBarrageType.AUDIENCE_TV_RECOMMEND ? '系统' : userName
  return `${writer}${CommStrConfig.inst.colon}${desc4report ?? desc}`.replaceAll('<', '&lt;')
}
