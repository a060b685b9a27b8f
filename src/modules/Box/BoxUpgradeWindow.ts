import { MoneyName } from '#common/define/Enums'
import type { BoxInfo } from '#models/vo/userRecords'
import { payOrOfferMore } from '#models/wallet'
import type { ShownBox } from '#modules/Box/boxRules'
import { Ad, hasAdsLeft } from '#modules/Box/boxRules'
import { BOOK_CHANCE_TEXT, SingleBoxWindow } from '#modules/Box/SingleBoxWindow'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { BoxTypeData } from '#tables/readers/BoxConfig'
import { BoxConfig } from '#tables/readers/BoxConfig'
import { writePrice } from '#widgets/money/writePrice'
import { selectPage } from '#widgets/selectPage'

/** A box of the lowest level beside what an advertisement would make of it. */
export class BoxUpgradeWindow extends SingleBoxWindow {
  private comContent!: FuiComponent

  protected get pages(): FuiComponent {
    return this.comContent
  }

  protected describe(row: BoxTypeData): void {
    for (const [age, level] of [
      ['Old', row],
      ['New', BoxConfig.inst.getTypeData(row.id + 1)],
    ] as const) {
      this.pages.getChild(`labGold${age}`).text = `${MoneyName.money} ${level?.moneyNumRange.join('~') ?? ''}`
      this.pages.getChild(`labCard${age}`).text = BOOK_CHANCE_TEXT
    }
    this.btnUnlock.title = `${Math.ceil(row.cd / 60)}分钟`
    selectPage(this.pages, 'ad', !hasAdsLeft(Ad.UPGRADE))
  }

  protected showPrice(box: BoxInfo): void {
    writePrice(this.btnBuyUnlock, 'smoney', BoxConfig.getUnlockSmoney(box))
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
