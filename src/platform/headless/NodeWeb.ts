import { during } from '#platform/headless/activity'
import { fetchReply } from '#platform/net/fetchWeb'
import type { WebPort, WebReply, WebRequest } from '#platform/ports'

export class NodeWeb implements WebPort {
  request(options: WebRequest, done: (reply: WebReply) => void): { abort(): void } {
    const control = new AbortController()
    during(options.url, fetchReply(options, control.signal)).then(done)
    return control
  }
}
