import { forGuests } from '#server/answers'

export const clientHostPing = forGuests({
  /** The client expects the server to close the connection. */
  getPing(peer, { isClose }) {
    if (isClose) peer.close()
  },
})
