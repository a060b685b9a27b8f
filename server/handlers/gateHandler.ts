import { forGuests } from '#server/answers'

/** Browsers without a test account all play as this one. */
const NOBODY = 'guest'

export const gate = forGuests({
  entry(peer, { uid, name }, { entrance }) {
    if (entrance.state === 'stopped') return { code: 3, stopNotice: entrance.stopNotice }
    entrance.enter(peer, { uid: String(uid || NOBODY), name: String(name ?? '') })
    return { code: 0, oauthStr: '', norMalNotice: entrance.notice, isBusy: entrance.state === 'full', stopNotice: '' }
  },

  loginConnector: (peer, _request, { entrance }) => entrance.ask(peer),
})
