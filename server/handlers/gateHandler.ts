import { forGuests } from '#server/answers'

const MAX_UID_LENGTH = 128
const MAX_NAME_LENGTH = 16

export const gate = forGuests({
  entry(peer, { uid, name }, { entrance }) {
    if (entrance.state === 'stopped') return { code: 3, stopNotice: entrance.stopNotice }
    entrance.enter(peer, { uid: String(uid || peer.guest).slice(0, MAX_UID_LENGTH), name: [...String(name ?? '')].slice(0, MAX_NAME_LENGTH).join('') })
    return { code: 0, oauthStr: '', norMalNotice: entrance.notice, isBusy: entrance.state === 'full', stopNotice: '' }
  },

  loginConnector: (peer, _request, { entrance }) => entrance.admit(peer),
})
