/** Replaces a phone's SDK when a developer runs its channel in a browser. */
import { CallBackVo } from '#common/CallBackVo'
import { AlertBtnType } from '#common/define/Enums'
import { settings } from '#common/settings'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { http } from '#net/HttpModule'
import { timers, wallNow } from '#platform/engine/time'
import { md5 } from '#platform/util/md5'

const PAYMENT_TIME_MS = 100

export function simulateLogin(succeed: () => void): void {
  FullViewLoading.closeLoading('connect_server')
  GameTextTipsMgr.getInstance().createAlert('正在登录\n这是平台登录窗口', AlertBtnType.SURE, new CallBackVo(succeed))
}

export function simulatePayment(paid: () => void): void {
  timers.once(paid, PAYMENT_TIME_MS)
}

/** Reports a payment to the test servers, as the channel's own servers would. Builds for players have no key, so nothing is sent. */
export function sendPayTestNotice(uid: string, amount: string, mark: string): void {
  const { address, key } = settings.payTest
  if (!key) return
  const order = {
    order_id: String(wallNow()),
    game_id: '1',
    server_id: '1',
    qlpid: '0',
    qlpidraw: '0',
    uid,
    pay_way: '1',
    amount,
    callback_info: mark,
    order_status: 'S',
    failed_desc: '',
  }
  const { qlpidraw: _unsigned, ...signed } = order
  const query = new URLSearchParams({ ...order, sign: md5(Object.values(signed).join('') + key) })
  http.get(`${address}/s1/paySucceed?${query}`, (_error, reply) => {
    if (reply) GameTextTipsMgr.getInstance().createBlack(JSON.stringify(reply))
  })
}
