import { LogId } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { ReceivedGift } from '#models/vo/gifts'
import { cellsToFill, fillCell } from '#modules/PersonalSet/cellsToFill'
import type { GiftTotal, PersonalGiftItemCom } from '#modules/PersonalSet/gifts/PersonalGiftItemCom'
import { GiftTab } from '#modules/PersonalSet/gifts/PersonalGiftItemCom'
import type { PersonalReceiveItemCom } from '#modules/PersonalSet/gifts/PersonalReceiveItemCom'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { GiftHandler } from '#session/handlers/GiftHandler'
import { GiftConfig } from '#tables/readers/GiftConfig'
import { selectPage } from '#widgets/selectPage'

const GIFT_CELL = { w: 164, h: 212, gap: 2 }

/** Lists the gifts that the player has received, with their senders, or those that he has sent. */
export class PersonalGiftCom extends MyFuiComponent {
  private com!: FuiComponent
  private giftList!: FuiList
  private receiveList!: FuiList

  private tab = GiftTab.Received
  private totals: GiftTotal[] = []
  private selectedID: number | undefined = undefined
  private records: ReceivedGift[] = []
  /** By gift id: how many are new. */
  private news: Record<number, number> = {}

  override onConstruct(): void {
    super.onConstruct()
    this.giftList.setVirtual()
    this.giftList.itemRenderer = (index, cell) => {
      const total = this.totals[index]
      if (!fillCell(cell as FuiComponent, !!total)) return
      const { giftID } = total.gift
      ;(cell as PersonalGiftItemCom).initData(total, this.tab, giftID === this.selectedID, !!this.news[giftID])
    }
    this.giftList.onItemClick(this.onGiftClick, this)
    this.receiveList.setVirtual()
    this.receiveList.itemRenderer = (index, cell) => (cell as PersonalReceiveItemCom).initData(this.records[index])
  }

  /** Shows the known gifts at once, and updates them when the server has answered. */
  initData(tab: GiftTab): void {
    this.tab = tab
    this.selectedID = undefined
    selectPage(this.com, 'tab', tab)
    this.show()
    GiftHandler.instance.getAllReceiveList(() => {
      if (this.isDisposed) return
      this.updateUserInfo()
      CMD.instance.operlog(tab === GiftTab.Received ? LogId.Log_2425 : LogId.Log_2427)
    })
  }

  updateUserInfo(): void {
    this.show()
    const hasNoNews = this.tab === GiftTab.Received && Object.keys(this.news).length === 0
    if (hasNoNews && MVCMgr.userProxy.giftRedDot) GiftHandler.instance.clearReceiveByte()
  }

  onNewGiftReceive(): void {
    this.updateUserInfo()
  }

  onUpdateGiftReceive(): void {
    this.updateUserInfo()
  }

  updateRedDotStatus(): void {
    this.select(this.selectedID)
  }

  private show(): void {
    const { userInfo } = GlobalValue
    const isReceived = this.tab === GiftTab.Received
    const [log, value] = isReceived ? [userInfo.receiveGiftLog, 'charm' as const] : [userInfo.sendGiftLog, 'heroism' as const]
    const totals = Object.entries(log?.totalData ?? {}).flatMap(([id, num]) => {
      const gift = GiftConfig.inst.getDataByGiftId(id)
      return gift ? { gift, num, worth: gift[value] } : []
    })
    this.totals = totals.sort((a, b) => b.worth - a.worth)
    this.news = isReceived ? MVCMgr.userProxy.receiveRedDotObj : {}
    this.com.getChild('charmTxt').text = userInfo[value]
    selectPage(this.com, 'state', totals.length > 0)
    this.select(isReceived ? (this.selectedID ?? totals[0]?.gift.giftID) : undefined)
  }

  private select(giftID: number | undefined): void {
    this.selectedID = giftID
    this.records = giftID ? MVCMgr.giftProxy.getReceiveListByGiftID(giftID) : []
    this.giftList.numItems = cellsToFill(this.giftList, this.totals.length, GIFT_CELL)
    this.receiveList.numItems = this.records.length
  }

  private onGiftClick({ giftData }: PersonalGiftItemCom): void {
    const { giftID } = giftData.gift
    if (this.tab !== GiftTab.Received) return
    if (this.news[giftID]) GiftHandler.instance.clearReceiveNew(giftID)
    delete this.news[giftID]
    this.select(giftID)
  }
}
