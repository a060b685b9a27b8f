import type { BuyId } from '#common/ChannelFun'
import { AlertBtnType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { parseJson } from '#common/parseJson'
import { settings } from '#common/settings'
import { ios } from '#framework/host/calls'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { showAlert } from '#framework/ui/alerts'
import { copyAndTell } from '#framework/ui/copyAndTell'
import { CMD } from '#net/CMD'
import { LOST } from '#net/reply'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'

interface Purchase {
  transaction_id: string
  buyID: number
  retry: number
}

enum DeliveryCode {
  Delivered,
  Refused,
  TryLater,
}

const KEY = 'iosSendGoods'
const MAX_RETRIES = 5
const NEXT_DELAY_MS = 1000
const RETRY_DELAY_MS = 5000

/** Purchases that were paid in the iOS store but not delivered yet. They are stored on the device, so that no restart loses them. */
export class Deliveries {
  private sendTimer: TimerId = 0
  /** A purchase was sent to the server and has no reply yet. The server would refuse it if it were sent again. */
  private sending = false
  /** Purchases that the store has reported, but that aren't in the player's queue yet. */
  private readonly reported: Purchase[] = []

  /** When the app starts, the store reports undelivered purchases again. This happens before the login, and they may be in the queue already. */
  add(transactionId: string, buyID: BuyId): void {
    this.reported.push({ transaction_id: transactionId, buyID: Number(buyID), retry: 0 })
    if (GlobalValue.userInfo?.uid) this.send()
  }

  remove(buyID: BuyId | undefined): void {
    const queue = readQueue()
    const done = queue.find((one) => one.buyID === Number(buyID))
    if (done) saveQueue(queue.filter((one) => one !== done))
  }

  /** Called after each login, because replies to the old connection are lost. */
  resume(): void {
    this.sending = false
    this.send()
  }

  private send(): void {
    this.queueReported()
    const [first] = readQueue()
    if (!first || this.sendTimer || this.sending) return
    const { transaction_id, buyID } = first
    this.sending = true
    CMD.instance.sendClientRequest(`${CMD.instance.area}shopHandler.iosSendGoods`, { transaction_id, buyID }, ({ code = DeliveryCode.Delivered }) => {
      this.sending = false
      this.handleReply(buyID, code)
    })
  }

  /** After an unknown code, nothing is sent until the next login or purchase. */
  private handleReply(buyID: number, code: number): void {
    if (code === LOST) {
      // Whether the server knows of the purchase is open, so the store has to keep it.
      this.sendIn(RETRY_DELAY_MS)
      return
    }
    if (code !== DeliveryCode.Refused) ios('ZKIOSPlugin', 'paySucc', 'void')
    if (!(code in DeliveryCode)) return
    if (code === DeliveryCode.TryLater && countRetry(buyID) <= MAX_RETRIES) {
      this.sendIn(RETRY_DELAY_MS)
      return
    }
    this.remove(buyID)
    if (code !== DeliveryCode.Delivered) showFailure()
    if (readQueue().length > 0) this.sendIn(NEXT_DELAY_MS)
  }

  private queueReported(): void {
    if (this.reported.length === 0) return
    const queue = readQueue()
    const isKnown = (purchase: Purchase) => queue.some((one) => one.transaction_id === purchase.transaction_id && one.buyID === purchase.buyID)
    for (const purchase of this.reported.splice(0)) if (!isKnown(purchase)) queue.push(purchase)
    saveQueue(queue)
  }

  private sendIn(ms: number): void {
    timers.clear(this.sendTimer)
    this.sendTimer = timers.once(() => {
      this.sendTimer = 0
      this.send()
    }, ms)
  }
}

function readQueue(): Purchase[] {
  return parseJson<Purchase[]>(LocalStorageMgr.instance.getLocalStorage(KEY)) ?? []
}

function saveQueue(queue: Purchase[]): void {
  LocalStorageMgr.instance.setLocalStorage(KEY, JSON.stringify(queue))
}

/** Counts another retry and returns the number. 0: the purchase isn't in the queue any more, because the server has confirmed it meanwhile. */
function countRetry(buyID: number): number {
  const queue = readQueue()
  const purchase = queue.find((one) => one.buyID === buyID)
  if (!purchase) return 0
  purchase.retry++
  saveQueue(queue)
  return purchase.retry
}

function showFailure(): void {
  const alert = showAlert(`充值失败\n请联系官方客服QQ:${settings.customerService}`, () => {
    copyAndTell(settings.customerService, 'QQ号已复制，赶快联系官方客服吧！')
  })
  alert.setBtnText(AlertBtnType.SURE, '一键复制').showCloseBtn(true)
}
