/*
 * Shows totals per gift in one virtual list and, in the other, the single records of the selected
 * gift. Opening the page, the server's answer and later notices all rebuild the totals through
 * `show`, which ends in `select`; that sets the records and both row counts. `update` also clears
 * the general red dot once no gift is new. A click changes the selection only on the tab of
 * received gifts.
 */
import { LogId } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { ReceivedGift } from '#models/vo/gifts'
import type { GiftTotal, PersonalGiftItemCom } from '#modules/PersonalSet/gifts/PersonalGiftItemCom'
import { GiftTab } from '#modules/PersonalSet/gifts/PersonalGiftItemCom'
import type { PersonalReceiveItemCom } from '#modules/PersonalSet/gifts/PersonalReceiveItemCom'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { GiftHandler } from '#session/handlers/GiftHandler'
import { GiftConfig } from '#tables/readers/GiftConfig'
import { selectPage } from '#widgets/selectPage'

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
    // Selection and news are read when a row is drawn, so a change to them shows only after the
    // list has been drawn again.
    this.giftList.itemRenderer = (index, cell) => {
      const total = this.totals[index]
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
    this.show(tab === GiftTab.Received)
    GiftHandler.instance.getAllReceiveList(() => {
      // The answer may come after the page was closed, when its lists must no longer be touched.
      if (this.isDisposed) return
      this.update(tab === GiftTab.Received)
      CMD.instance.operlog(tab === GiftTab.Received ? LogId.Log_2425 : LogId.Log_2427)
    })
  }

  updateUserInfo(): void {
    this.update(true)
  }

  private update(selectsGift: boolean): void {
    this.show(selectsGift)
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
    // Selects the same gift again just to redraw the rows with the present `news`.
    this.select(this.selectedID)
  }

  /** `selectsGift`: the one that was selected before, or else the first. */
  private show(selectsGift: boolean): void {
    const { userInfo } = GlobalValue
    const isReceived = this.tab === GiftTab.Received
    const [log, value] = isReceived ? [userInfo.receiveGiftLog, 'charm' as const] : [userInfo.sendGiftLog, 'heroism' as const]
    // Ids that the gift table doesn't know give an empty array and so drop out.
    const totals = Object.entries(log?.totalData ?? {}).flatMap(([id, num]) => {
      const gift = GiftConfig.inst.getDataByGiftId(id)
      return gift ? { gift, num, worth: gift[value] } : []
    })
    // Sorts by the value of one gift, without its number: one gift worth 50 stands before ten
    // worth 10. The sort works in place, so `totals[0]` below is the most valuable gift.
    this.totals = totals.sort((a, b) => b.worth - a.worth)
    // No copy is made here, so the `delete` in `onGiftClick` works on the object that `userProxy`
    // handed out.
    this.news = isReceived ? MVCMgr.userProxy.receiveRedDotObj : {}
    this.com.getChild('charmTxt').text = userInfo[value]
    selectPage(this.com, 'state', totals.length > 0)
    this.select(selectsGift ? (this.selectedID ?? totals[0]?.gift.giftID) : undefined)
  }

  private select(giftID: number | undefined): void {
    this.selectedID = giftID
    this.records = giftID ? MVCMgr.giftProxy.getReceiveListByGiftID(giftID) : []
    // Assigned even if the count is the same, because the highlight and the dots are drawn by the
    // renderer.
    this.giftList.numItems = this.totals.length
    this.receiveList.numItems = this.records.length
  }

  private onGiftClick({ giftData }: PersonalGiftItemCom): void {
    const { giftID } = giftData.gift
    if (this.tab !== GiftTab.Received) return
    // Tested before the `delete`, which removes the very mark that decides whether the server is
    // told.
    if (this.news[giftID]) GiftHandler.instance.clearReceiveNew(giftID)
    delete this.news[giftID]
    this.select(giftID)
  }
}
