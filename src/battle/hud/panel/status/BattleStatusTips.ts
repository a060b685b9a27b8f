/*
 * Fills in name and description once per status through `setData`, after which `update` keeps the
 * countdown current and hides the tips if there is no status or no table row for it.
 */
import type { StatusInfo } from '#battle/comps/StatusInfo'
import { bindToBattleChild } from '#battle/context/battleUi'
import { describeStatus } from '#battle/hud/panel/status/describeStatus'
import { secondsUntil } from '#battle/hud/pieces/time'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { Tagged } from '#platform/ui/text/Tagged'
import { selectPage } from '#widgets/selectPage'

/** What a status does and how long it still lasts, while a finger is on its icon. */
export class BattleStatusTips extends FuiComponent {
  private m_pInfo: StatusInfo | null = null
  /**
   * The seconds now in the label; NaN equals nothing, so the first value is written. It stays
   * valid across a change of status, since only `update` writes the label.
   */
  private shownSeconds = Number.NaN

  setData(info: StatusInfo | null): void {
    this.m_pInfo = info
    const row = info?.statusTypeData
    this.getChild('nameTxt').text = row?.name ?? ''
    this.getChild('descTxt').text = info && row ? Tagged.of(describeStatus(row.desc ?? '', info)) : ''
    selectPage(this, 'c1', !!info && !info.isforever)
    this.update()
  }

  update(): void {
    const info = this.m_pInfo
    if (!info?.statusTypeData) {
      // Nothing in this class shows the tips again; the bar does so before it calls `setData`.
      this.visible = false
      return
    }
    const seconds = secondsUntil(info.endTime) || 0
    if (info.isforever || seconds === this.shownSeconds) return
    this.shownSeconds = seconds
    this.getChild('cdTxt').text = `CD:${seconds}s`
  }
}

bindToBattleChild(BattleStatusTips, 'UISkin', 'statusUI/tips')
