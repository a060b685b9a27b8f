import { forGuests } from '#server/answers'

const LONGEST_UID = 128
const LONGEST_NAME = 16

export const gate = forGuests({
  entry(peer, { uid, name }, { entrance }) {
    if (entrance.state === 'stopped') return { code: 3, stopNotice: entrance.stopNotice }
    entrance.enter(peer, { uid: String(uid || peer.guest).slice(0, LONGEST_UID), name: [...String(name ?? '')].slice(0, LONGEST_NAME).join('') })
    return { code: 0, oauthStr: '', norMalNotice: entrance.notice, isBusy: entrance.state === 'full', stopNotice: '' }
  },

  loginConnector: (peer, _request, { entrance }) => entrance.ask(peer),
})
