import { forGuests } from '#server/answers'

export const gate = forGuests({
  entry(peer, { uid, name }, { entrance }) {
    if (entrance.state === 'stopped') return { code: 3, stopNotice: entrance.stopNotice }
    entrance.enter(peer, { uid: String(uid || peer.guest), name: String(name ?? '') })
    return { code: 0, oauthStr: '', norMalNotice: entrance.notice, isBusy: entrance.state === 'full', stopNotice: '' }
  },

  loginConnector: (peer, _request, { entrance }) => entrance.ask(peer),
})
