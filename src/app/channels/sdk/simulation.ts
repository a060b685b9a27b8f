/** What stands in for a phone's SDK when a developer runs its channel in a browser. */
import { CallBackVo } from '#common/CallBackVo'
import { AlertBtnType } from '#common/define/Enums'
import { settings } from '#common/settings'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { http } from '#net/HttpModule'
import { timers, wallNow } from '#platform/engine/time'
import { md5 } from '#platform/util/md5'

/** ms */
const PAYING_TIME = 100

export function simulateLogin(succeed: () => void): void {
  FullViewLoading.closeLoading('connect_server')
  GameTextTipsMgr.getInstance().createAlert('正在登录\n这是平台登录窗口', AlertBtnType.SURE, new CallBackVo(succeed))
}

export function simulatePayment(paid: () => void): void {
  timers.once(paid, PAYING_TIME)
}

/** Tells the test servers of a payment, as the channel's own would. Builds for players have no key, and send nothing. */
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
