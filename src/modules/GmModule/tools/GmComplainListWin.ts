import { Click } from '#framework/module/bindings'
import { Toasts } from '#framework/ui/Toasts'
import type { UIInputText } from '#framework/ui/UIInputText'
import { GmWindow } from '#modules/GmModule/GmWindow'
import { hasText, openManagedCard } from '#modules/GmModule/tools/measures'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { GMHandler } from '#session/handlers/GMHandler'

interface Report {
  rid?: number
  time?: string
  /** Who has sent the report, and about whom. */
  userID?: string
  beUserID?: string
  memo?: { ids?: number[] }
  /** 1: dealt with. */
  state?: number
  handleResult?: string
}

const REASON_IDS = [1, 2, 3, 4, 5, 6, 7, 8, 9]

/** The column before the last holds the button. */
function cellsOf({ time, userID, beUserID, memo, state, handleResult }: Report, number: number): (string | number | undefined)[] {
  const ticks = REASON_IDS.map((id) => (memo?.ids?.includes(id) ? '1' : ''))
  return [number, time, userID, beUserID, ...ticks, state === 1 ? '已处理' : '未处理', handleResult, undefined, '观战']
}

export class GmComplainListWin extends GmWindow {
  private findLabel!: UIInputText
  private complainList!: FuiList

  @Click('btnFind')
  onFind(): void {
    if (!hasText(this.findLabel)) return
    GMHandler.instance.cleanSelectTipOff(this.findLabel.text, ({ code, data }) => {
      if (code) Toasts.show('请输入有效的玩家userID')
      else if (!this.isDisposed) this.setData(data ?? [])
    })
  }

  private setData(reports: readonly Report[]): void {
    this.complainList.removeChildren(0, -1, true)
    for (const [i, report] of reports.entries()) {
      const row = this.complainList.addChild(this.createObject<FuiComponent>('ComplainRowItem')!)
      for (const [column, text] of cellsOf(report, i + 1).entries()) {
        const cell = row.findChild(`cell${column + 1}`)
        if (cell) cell.text = String(text ?? '')
      }
      const { beUserID, rid } = report
      if (beUserID && rid) row.findChild('btnDeal')?.onClick(() => openManagedCard(beUserID, rid))
    }
  }
}
