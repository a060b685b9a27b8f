/*
 * Lists the reports against one player as a table, one row for each report and one cell for each
 * column. A search sends the typed userID to the server, and the answer replaces all rows. The
 * button in a row opens the reported player's card together with the report's id, so that a
 * measure taken there can be tied to the report.
 */
import { StringUtil } from '#common/StringUtil'
import { Click } from '#framework/module/bindings'
import { Toasts } from '#framework/ui/Toasts'
import type { UIInputText } from '#framework/ui/UIInputText'
import type { GmParams } from '#modules/GmModule/GmWindow'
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

/**
 * Each id has a column of its own, in this order. An id outside the list is not shown, and a
 * longer list would move the columns behind it, including the one with the button.
 */
const REASON_IDS = [1, 2, 3, 4, 5, 6, 7, 8, 9]

const TEXT_SIZE = 22
/** The second column holds the time. */
const TIME_SIZE = 16
/** The column with the button, from 0. */
const DEAL = 15

/**
 * Builds the texts by column from 0: number, time and the two userIDs in 0 to 3, the nine ticks in
 * 4 to 12, state and result in 13 and 14, and the two button columns in 15 and 16.
 */
function cellsOf({ time, userID, beUserID, memo, state, handleResult }: Report, number: number): (string | number | undefined)[] {
  const ticks = REASON_IDS.map((id) => (memo?.ids?.includes(id) ? '1' : ''))
  return [number, time, userID, beUserID, ...ticks, state === 1 ? '已处理' : '未处理', handleResult, '处理', '观战']
}

function showCell(cell: FuiComponent, column: number, text: string | number, { beUserID, rid }: Report): void {
  const deal = cell.getChild('btnDeal')
  cell.text = StringUtil.toUbbHEX(text, null, column === 1 ? TIME_SIZE : TEXT_SIZE)
  deal.visible = column === DEAL
  // Without a reported player or a report id the button is still visible in its column but gets no
  // handler.
  if (deal.visible && beUserID && rid) deal.onClick(() => openManagedCard(beUserID, rid))
}

export class GmComplainListWin extends GmWindow {
  private findLabel!: FuiComponent
  private complainList!: FuiList

  private get field(): UIInputText {
    return this.findLabel.getChild('title')
  }

  override onStartUp(params: GmParams): void {
    super.onStartUp(params)
    // Clears the rows, so the table is empty until the first search.
    this.setData([])
    this.field.promptTextBak = '点击输入被举报者userID'
  }

  @Click('btnFind')
  onFind(): void {
    if (!hasText(this.field)) return
    // An error is shown even if the window has been closed meanwhile, as the toast doesn't need
    // it. The rows do, so they are filled only while it still exists.
    GMHandler.instance.cleanSelectTipOff(this.field.text, ({ code, data }) => {
      if (code) Toasts.show('请输入有效的玩家userID')
      else if (!this.isDisposed) this.setData(data ?? [])
    })
  }

  private setData(reports: readonly Report[]): void {
    this.complainList.removeChildren(0, -1, true)
    for (const [i, report] of reports.entries()) {
      const list = this.complainList.addChild(this.createObject<FuiComponent>('ComplainRowItem')!).getChild<FuiList>('itemList')
      const texts = cellsOf(report, i + 1)
      // The renderer must be in place before the number of items is set, since that is what fills
      // the cells.
      list.itemRenderer = (column, cell) => showCell(cell as FuiComponent, column, texts[column] ?? '', report)
      list.numItems = texts.length
    }
  }
}
