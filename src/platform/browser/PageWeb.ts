/*
 * Passes each request to `fetchReply` and returns the abort controller itself, so `abort()`
 * reaches the signal the request holds.
 */
import { fetchReply } from '#platform/net/fetchWeb'
import type { WebPort, WebReply, WebRequest } from '#platform/ports'

export class PageWeb implements WebPort {
  request(options: WebRequest, done: (reply: WebReply) => void): { abort(): void } {
    const control = new AbortController()
    fetchReply(options, control.signal).then(done)
    return control
  }
}
