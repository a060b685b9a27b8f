import { CallBackVo } from '#common/CallBackVo'
import type { BuyId } from '#common/ChannelFun'
import { AlertBtnType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { parseJson } from '#common/parseJson'
import { StringUtil } from '#common/StringUtil'
import { settings } from '#common/settings'
import { ios } from '#framework/host/calls'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { CMD } from '#net/CMD'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'

interface Purchase {
  transaction_id: string
  buyID: number
  retry: number
}

enum Answer {
  Delivered,
  Refused,
  TryLater,
}

const KEY = 'iosSendGoods'
const MOST_RETRIES = 5
/** ms */
const NEXT_PAUSE = 1000
const RETRY_PAUSE = 5000

/** What was paid in the iOS store and hasn't been delivered yet. It is stored, so that no restart loses it. */
export class Deliveries {
  private sendTimer: TimerId = 0
  /** The first purchase has been sent to the server; sent again, it would be refused. */
  private sending = false
  /** Not yet in the queue, which each player has for himself. */
  private readonly reported: Purchase[] = []

  /** The store reports what hasn't been delivered again when the app starts: before the login, and perhaps while it still stands in the queue. */
  add(transactionId: string, buyID: BuyId): void {
    this.reported.push({ transaction_id: transactionId, buyID: Number(buyID), retry: 0 })
    if (GlobalValue.userInfo.uid) this.send()
  }

  remove(buyID: BuyId | undefined): void {
    const queue = read()
    const done = queue.find((one) => one.buyID === Number(buyID))
    if (done) write(queue.filter((one) => one !== done))
  }

  /** After each login; an answer to the old connection won't come any more. */
  resume(): void {
    this.sending = false
    this.send()
  }

  private send(): void {
    this.takeUpReported()
    const [first] = read()
    if (!first || this.sendTimer || this.sending) return
    const { transaction_id, buyID } = first
    this.sending = true
    CMD.instance.sendClientRequest(`${CMD.instance.area}shopHandler.iosSendGoods`, { transaction_id, buyID }, ({ code = Answer.Delivered }) => {
      this.sending = false
      this.answered(buyID, code)
    })
  }

  /** After any other code the queue rests until it is started again. */
  private answered(buyID: number, code: number): void {
    if (code !== Answer.Refused) ios('ZKIOSPlugin', 'paySucc', 'void')
    if (!(code in Answer)) return
    if (code === Answer.TryLater && countRetry(buyID) <= MOST_RETRIES) {
      this.sendIn(RETRY_PAUSE)
      return
    }
    this.remove(buyID)
    if (code !== Answer.Delivered) showFailure()
    if (read().length > 0) this.sendIn(NEXT_PAUSE)
  }

  private takeUpReported(): void {
    if (this.reported.length === 0) return
    const queue = read()
    const isKnown = (purchase: Purchase) => queue.some((one) => one.transaction_id === purchase.transaction_id && one.buyID === purchase.buyID)
    for (const purchase of this.reported.splice(0)) if (!isKnown(purchase)) queue.push(purchase)
    write(queue)
  }

  private sendIn(ms: number): void {
    timers.clear(this.sendTimer)
    this.sendTimer = timers.once(() => {
      this.sendTimer = 0
      this.send()
    }, ms)
  }
}

function read(): Purchase[] {
  return parseJson<Purchase[]>(LocalStorageMgr.instance.getLocalStorage(KEY)) ?? []
}

function write(queue: Purchase[]): void {
  LocalStorageMgr.instance.setLocalStorage(KEY, JSON.stringify(queue))
}

/** How often it has been tried now; 0 when the server's push has taken it off the queue meanwhile. */
function countRetry(buyID: number): number {
  const queue = read()
  const purchase = queue.find((one) => one.buyID === buyID)
  if (!purchase) return 0
  purchase.retry++
  write(queue)
  return purchase.retry
}

function showFailure(): void {
  const tips = GameTextTipsMgr.getInstance()
  const copy = new CallBackVo(() => {
    StringUtil.copyToClipboard(settings.customerService)
    tips.createBlack('QQ号已复制，赶快联系官方客服吧！')
  })
  const alert = tips.createAlert(`充值失败\n请联系官方客服QQ:${settings.customerService}`, AlertBtnType.SURE, copy)
  alert.setBtnText(AlertBtnType.SURE, '一键复制').showCloseBtn(true)
}
