import type { MoneyType } from '#common/define/Enums'
import { MoneyTypeSort, SEND_GIFT_TYPE } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { Click } from '#framework/module/bindings'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import type { Money } from '#models/wallet'
import { canAfford } from '#models/wallet'
import { GiftListItem } from '#modules/Gift/GiftListItem'
import { isAccepted } from '#net/reply'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { AudienceTvHandler } from '#session/handlers/AudienceTvHandler'
import { GiftHandler } from '#session/handlers/GiftHandler'
import type { GiftTypeData } from '#tables/readers/GiftConfig'
import { GiftConfig } from '#tables/readers/GiftConfig'
import { shortNameOf } from '#widgets/features/profile/playerName'
import { GiftCountBox } from '#widgets/features/social/GiftCountBox'
import { confirmGift, missingOf } from '#widgets/features/social/giftPurchase'
import type { AvatarLook } from '#widgets/features/social/players'
import { SocialDialog } from '#widgets/features/social/SocialDialog'
import { WithFrames } from '#widgets/features/social/WithFrames'
import { CurrencyIcon } from '#widgets/money/CurrencyIcon'
import { MoneyCom } from '#widgets/money/MoneyCom'
import { selectPage } from '#widgets/selectPage'

/** The receiver, and where the gift is sent from. */
export interface GiftParams extends AvatarLook {
  userID: string
  userName?: string
  /** The gift that is selected when the window opens. */
  giftID?: number
  type?: SEND_GIFT_TYPE
  /** The received gift that this one answers. */
  rid?: string
  returnGiftID?: number
  closeCb?: () => void
  /** Called after each gift that the server has accepted. */
  sendCb?: (giftID: number) => void
}

export class GiftListWindow extends WithFrames(SocialDialog) {
  override showModal = false

  private uiCom!: FuiComponent
  private avatarBox!: FuiComponent
  private txtReceiver?: FuiTextField
  private moneyBox!: FuiComponent
  private lstGift!: FuiList
  private cbbSendNum!: GiftCountBox
  private btnSend!: FuiButton
  private txtCostMoney!: FuiTextField

  declare private params: GiftParams
  declare private money: MoneyCom
  declare private currency: CurrencyIcon
  private gifts: GiftTypeData[] = []
  private chosen: GiftTypeData | undefined = undefined
  private question: MyAlertWindow | undefined = undefined

  protected override initComponents(): void {
    this.registerComponent('GiftListItem', GiftListItem)
    this.registerChild('cbbSendNum', GiftCountBox)
  }

  protected override initEvent(): void {
    this.money = MoneyCom.create(this.moneyBox)
    this.currency = CurrencyIcon.create(this.btnSend.getChild('currencyIconBox'))
    this.lstGift.itemRenderer = (index, cell: GiftListItem) => cell.setData(this.gifts[index])
    this.lstGift.onItemClick((cell) => {
      const gift = this.gifts[this.lstGift.getChildIndex(cell)]
      if (gift !== this.chosen) this.choose(gift)
    })
    this.cbbSendNum.on(FuiEvents.STATUS_CHANGED, this.updateCost, this)
  }

  override onStartUp(params: GiftParams): void {
    // It was asked for another receiver.
    this.question?.dispose()
    this.params = params
    this.gifts = [...GiftConfig.inst.dicList].sort((a, b) => MoneyTypeSort[a.costType] - MoneyTypeSort[b.costType] || a.costValue - b.costValue)
    const index = params.giftID ? this.gifts.findIndex(({ giftID }) => giftID === Number(params.giftID)) : 0
    this.lstGift.numItems = this.gifts.length
    this.lstGift.selectedIndex = index
    this.lstGift.scrollToView(index)
    this.choose(this.gifts[index])
    this.showHead(this.avatarBox, params)
    if (this.txtReceiver) this.txtReceiver.text = shortNameOf(params)
    this.money.updateMoney()
    this.money.setChargeBtnVisible(null, !GlobalValue.isInBattle)
  }

  private choose(gift: GiftTypeData | undefined): void {
    this.chosen = gift
    this.cbbSendNum.reset()
    this.updateCost()
  }

  private updateCost(): void {
    const gift = this.chosen
    const missing = gift ? missingOf(gift, this.cbbSendNum.count) : 0
    const cost = missing * (gift?.costValue ?? 0)
    if (gift) this.currency.moneyType = gift.costType as MoneyType
    this.txtCostMoney.text = cost
    selectPage(this.btnSend, 'type', !(cost > 0))
    selectPage(this.uiCom, 'showCost', missing > 0)
    selectPage(this.uiCom, 'hasEnoughMoney', !gift || canAfford(gift.costType as Money, cost))
  }

  $USER_DATA_UPDATE(): void {
    this.money.updateMoney()
    this.updateCost()
  }

  $ITEM_DATA_UPDATE(): void {
    this.lstGift.refresh()
    this.updateCost()
  }

  @Click('btnClose')
  onCloseButton(): void {
    this.close()
  }

  @Click('btnSend')
  sendGift(): void {
    const gift = this.chosen
    const { count } = this.cbbSendNum
    if (gift && !this.isUnderWay(requestName(this.params, gift.giftID))) this.question = confirmGift(gift, count, () => this.reqSendGift(gift, count))
  }

  override onHide(): void {
    super.onHide()
    this.question?.dispose()
  }

  private reqSendGift({ giftID, fxRes }: GiftTypeData, num: number): void {
    const params = this.params
    void this.guarded(requestName(params, giftID), async () => {
      if (await sendRequest(params, giftID, num)) params.sendCb?.(giftID)
    })
    // Closed in a battle, because the window would cover the gift's effect.
    if (GlobalValue.isInBattle && fxRes) this.close()
  }
}

const requestName = ({ userID, rid = '' }: GiftParams, giftID: number) => `gift ${userID} ${rid} ${giftID}`

/** Gifts of a battle go to the server of its spectators, whose refusals aren't shown over the battle. false: refused. */
function sendRequest({ userID, type, rid, returnGiftID }: GiftParams, giftID: number, num: number): Promise<boolean> {
  if (type === SEND_GIFT_TYPE.Game || type === SEND_GIFT_TYPE.Audience)
    return new Promise((done) => AudienceTvHandler.instance.sendGift(giftID, userID, num, type, ({ code }) => done(!code)))
  return isAccepted((answered) => GiftHandler.instance.sendGift(giftID, userID, num, type, rid, returnGiftID, answered))
}
