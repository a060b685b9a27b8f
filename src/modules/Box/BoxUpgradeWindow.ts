import { MoneyName } from '#common/define/Enums'
import type { BoxInfo } from '#models/vo/userRecords'
import { payOrOfferMore } from '#models/wallet'
import type { ShownBox } from '#modules/Box/boxRules'
import { BOOK_CHANCE_TEXT, SingleBoxWindow } from '#modules/Box/SingleBoxWindow'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { BoxTypeData } from '#tables/readers/BoxConfig'
import { BoxConfig } from '#tables/readers/BoxConfig'
import { Advertisement, ShareADConfig } from '#tables/readers/ShareADConfig'
import { selectPage } from '#widgets/selectPage'

function moneyIn(row: BoxTypeData | null): string {
  return `${MoneyName.money} ${row?.moneyNumRange.join('~') ?? ''}`
}

/** A box of the lowest level beside what an advertisement would make of it. */
export class BoxUpgradeWindow extends SingleBoxWindow {
  private comContent!: FuiComponent
  private labGoldOld!: FuiObject
  private labGoldNew!: FuiObject
  private labCardOld!: FuiObject
  private labCardNew!: FuiObject

  protected get pages(): FuiComponent {
    return this.comContent
  }

  protected describe(row: BoxTypeData): void {
    this.labGoldOld.text = moneyIn(row)
    this.labGoldNew.text = moneyIn(BoxConfig.inst.getTypeData(row.id + 1))
    this.labCardOld.text = this.labCardNew.text = BOOK_CHANCE_TEXT
    this.btnUnlock.title = `${Math.ceil(row.cd / 60)}分钟`
    selectPage(this.pages, 'ad', !ShareADConfig.inst.isLeftToday(Advertisement.UpgradeBox))
  }

  protected showPrice(box: BoxInfo): void {
    this.btnBuyUnlock.title = String(BoxConfig.getUnlockSmoney(box))
  }

  override onStartUp(box: ShownBox): void {
    super.onStartUp(box)
    this.store = undefined
  }

  protected watchAd(): void {
    this.request((handler) => handler.watchUpOpen(this.pos))
  }

  protected buy(box: BoxInfo): void {
    payOrOfferMore('smoney', BoxConfig.getUnlockSmoney(box), () => this.pay())
  }
}
