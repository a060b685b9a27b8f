import { forGuests } from '#server/answers'

export const clientHostPing = forGuests({
  /** The client leaves the closing to us. */
  getPing(peer, { isClose }) {
    if (isClose) peer.close()
  },
})
