/*
 * Shows the player's credit score, a page for its range, and the changes behind it. The
 * constructor only creates the content; the owner calls setCreditData to fill it from the user's
 * data. The list is virtual, so rows are filled by the renderer as they come into view.
 */
import { DateUtil } from '#common/DateUtil'
import { CreditScoreReason } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { OwnedWindow } from '#framework/module/OwnedWindow'
import type { CreditChange } from '#models/vo/userRecords'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** By page of "typeC". */
const MIN_SCORES = [100, 90, 80, Number.NEGATIVE_INFINITY]
/**
 * A type that is missing here appears as its bare number.
 */
const REASONS: Record<number, string | undefined> = {
  [CreditScoreReason.GM]: 'GM操作',
  [CreditScoreReason.finishGame]: '完整参赛',
  [CreditScoreReason.good]: '每日首赛',
  [CreditScoreReason.escape]: '逃跑',
  [CreditScoreReason.isOnHook]: '消极比赛',
}

class CreditItem extends FuiComponent {
  setData(index: number, { time, change, value, type }: CreditChange): void {
    // In the device's time zone.
    this.getChild('txtTime').text = DateUtil.millisecondsToDate(time * 1000, 'yyyy/MM/dd hh:mm')
    // Losses bring their own minus sign; only gains need a plus.
    this.getChild('txtAddScore').text = change > 0 ? `+${change}` : change
    this.getChild('txtTotalScore').text = value
    this.getChild('txtReason').text = REASONS[type] ?? `type:${type}`
    // Alternates between pages 0 and 1 from row to row.
    selectPage(this, 'gapC', index % 2)
  }
}

/** The credit score, and the list of its changes. */
export class CreditMainWin extends OwnedWindow {
  protected override frameOptions = { showClose: true }
  private txtScore!: FuiObject
  private scoreList!: FuiList

  constructor() {
    super(UIDefine.Credit, 'CreditMainWin')
    this.createContent(null, false)
  }

  protected override initComponents(): void {
    this.registerComponent('CreditItem', CreditItem)
  }

  protected override initView(): void {
    super.initView()
    // Virtual lists draw through itemRenderer, which must be set before numItems.
    this.scoreList.setVirtual()
    if (this.windowFrame) this.windowFrame.onCloseClick = () => ModuleMgr.closeModule(UIDefine.Credit)
  }

  setCreditData(): void {
    const { creditScore, creditRecord } = GlobalValue.userInfo
    // A copy, because the renderer reads it again on scrolling and its length must keep matching
    // numItems.
    const records = [...(creditRecord ?? [])]
    this.txtScore.text = creditScore
    // The first threshold that is reached gives the page: 85 misses 100 and 90 but reaches 80, so
    // page 2. Negative infinity catches every lower score.
    selectPage(
      this,
      'typeC',
      MIN_SCORES.findIndex((minScore) => creditScore >= minScore),
    )
    selectPage(this, 'btnC', 0)
    selectPageIfThere(this, 'empty', records.length === 0)
    this.scoreList.itemRenderer = (i, row: CreditItem) => row.setData(i, records[i])
    this.scoreList.numItems = records.length
  }
}
