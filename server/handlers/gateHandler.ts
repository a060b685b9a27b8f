import { forGuests, refuse } from '#server/answers'
import { isGuestAccount } from '#server/callers'

const MAX_UID_LENGTH = 128
/** For clients that aren't browsers. */
const NOBODY = { account: 'guest', secret: undefined }

export const gate = forGuests({
  entry(peer, { uid, name }, { entrance }) {
    if (entrance.state === 'stopped') return { code: 3, stopNotice: entrance.stopNotice }
    const { account, secret } = peer.caller.guest ?? NOBODY
    const named = String(uid || account).slice(0, MAX_UID_LENGTH)
    // Everybody knows the account of a browser's guest, but only his browser has its secret.
    if (named !== account && isGuestAccount(named)) return refuse('这是另一个浏览器的账号')
    entrance.enter(peer, { uid: named, name: String(name ?? ''), secret: named === account ? secret : undefined })
    return { code: 0, oauthStr: '', norMalNotice: entrance.notice, isBusy: entrance.state === 'full', stopNotice: '' }
  },

  loginConnector: (peer, _request, { entrance }) => entrance.admit(peer),
})
