/** Replaces a phone's SDK when a developer runs its channel in a browser. */
import { Config } from '#common/Config'
import { serverAddress } from '#common/hosts'
import { settings } from '#common/settings'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { showAlert } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import { http } from '#net/HttpModule'
import { timers, wallNow } from '#platform/engine/time'
import { md5 } from '#platform/util/md5'
import { CONNECTING_FLAG } from '#session/login/loginRecords'

const PAYMENT_TIME_MS = 100

export function simulateLogin(succeed: () => void): void {
  FullViewLoading.closeLoading(CONNECTING_FLAG)
  showAlert('正在登录\n这是平台登录窗口', succeed)
}

export function simulatePayment(paid: () => void): void {
  timers.once(paid, PAYMENT_TIME_MS)
}

/** Reports a payment to the test servers, as the channel's own servers would. Without a key, as in builds for players, nothing is sent. */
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
  const host = address || serverAddress('http', Config.serverHost, Config.serverPort)
  http.get(`${host}/s1/paySucceed?${query}`, (_error, reply) => {
    if (reply) Toasts.show(JSON.stringify(reply))
  })
}
