import { MoneyName } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { askSure } from '#framework/ui/alerts'
import { openingCosts } from '#models/openingCosts'
import { BoxState } from '#models/UserProxy'
import type { BoxInfo } from '#models/vo/userRecords'
import { canAfford, isStillPaying, offerMore } from '#models/wallet'
import type { ShownBox } from '#modules/Box/boxRules'
import { boxAt, stateOf } from '#modules/Box/boxRules'
import { BOOK_CHANCE_TEXT, SingleBoxWindow, Status } from '#modules/Box/SingleBoxWindow'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { BoxTypeData } from '#tables/readers/BoxConfig'
import { waitText } from '#tables/readers/BoxConfig'
import { Advertisement, ShareADConfig } from '#tables/readers/ShareADConfig'
import { FingerTip } from '#widgets/marks/FingerTip'
import { selectPage } from '#widgets/selectPage'

/** The second one is for a box that is being unlocked. */
const TOO_DEAR = ['#FF0000', '#FF9F9F']

/** A box, and the ways to open it. */
export class BoxWindow extends SingleBoxWindow {
  private comContent2!: FuiComponent
  private labGold!: FuiObject
  private labCard!: FuiObject
  private btnClose!: FuiObject
  private btnOpen!: FuiComponent
  private finger: FingerTip | undefined = undefined
  /** An advertisement was watched, and the box hasn't got its shorter time yet. */
  private awaitsTime = false

  protected get pages(): FuiComponent {
    return this.comContent2
  }

  override onStartUp(box: ShownBox): void {
    this.awaitsTime = false
    super.onStartUp(box)
    // Beginners can't close the window of a box that is ready, and a finger points at the button that opens it.
    const isGuided = stateOf(box) === BoxState.READY && GlobalValue.userInfo.isNewPlayer()
    this.btnClose.touchable = !isGuided
    if (isGuided) this.finger ??= FingerTip.on(this.btnOpen)
    if (this.finger) this.finger.visible = isGuided
  }

  protected describe({ moneyNumRange, boxType, subType, cd }: BoxTypeData): void {
    this.labGold.text = moneyNumRange.join('~')
    this.labCard.text = BOOK_CHANCE_TEXT
    this.btnUnlock.title = waitText(cd)
    selectPage(this.pages, 'id', String(boxType))
    selectPage(this.pages, 'subType', subType)
    selectPage(this.pages, 'ad', !ShareADConfig.inst.isLeftToday(Advertisement.SpeedUpBox))
  }

  protected showPrice(box: BoxInfo): void {
    const { owned, needed, price } = openingCosts(box)
    const isTooDear = owned > 0 ? owned < needed : !canAfford('smoney', price)
    selectPage(this.btnBuyUnlock, 'type', owned > 0)
    this.btnBuyUnlock.title = String(owned > 0 ? needed : price)
    this.btnBuyUnlock.titleColor = isTooDear ? TOO_DEAR[Number(this.status === Status.UNLOCKING)] : '#FFFFFF'
  }

  protected async watchAd(): Promise<void> {
    this.awaitsTime = false
    const isSameOpening = this.rememberOpening()
    const before = boxAt(this.pos)?.cd
    if (!(await this.request((handler) => handler.watchSpeed(this.pos))) || !isSameOpening()) return
    // The new time may come before or after the answer.
    if (boxAt(this.pos)?.cd === before) this.awaitsTime = true
    else this.openIfReady()
  }

  override $USER_DATA_boxList(): void {
    super.$USER_DATA_boxList()
    if (this.awaitsTime) this.openIfReady()
  }

  private openIfReady(): void {
    this.awaitsTime = false
    if (boxAt(this.pos)?.cd === 0) this.open()
  }

  protected buy(box: BoxInfo): void {
    if (isStillPaying()) return
    const { owned, price } = openingCosts(box)
    const currency = MoneyName.smoney
    if (!canAfford('smoney', price)) {
      offerMore('smoney')?.setContentText(`${owned > 0 ? '秒开券和' : ''}${currency}不足，无法打开\n是否立即前往购买${currency}？`)
    } else if (owned > 0 && price > 0) askSure(`秒开券不足\n是否补充消费${price}${currency}立即开启宝箱？`, () => this.pay())
    else this.pay()
  }
}
