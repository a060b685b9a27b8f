import { guard, ports } from '#platform/engine/current'
import { life } from '#platform/engine/life'
import { timers } from '#platform/engine/time'
import type { WebReply, WebRequest } from '#platform/ports'

export type { WebReply, WebRequest } from '#platform/ports'

const NOTHING = new Uint8Array()
const running = new Set<{ abort(): void }>()

export function failedReply(failure: 'network' | 'timeout'): WebReply {
  return { status: 0, ok: false, text: '', bytes: NOTHING, failure }
}

/** Web requests without own headers. A failure gives a reply with `ok` false. */
export const web = {
  /** `done` is called once, in a later task, and not after `abort`. */
  request(options: WebRequest, done: (reply: WebReply) => void): { abort(): void } {
    let over = false
    const finish = (reply: WebReply | null) => {
      if (over) return
      over = true
      timers.clear(limit)
      running.delete(handle)
      if (reply) guard(done, null, reply)
    }
    const call = ports().web.request(options, finish)
    const handle = {
      abort() {
        finish(null)
        call.abort()
      },
    }
    const limit = options.timeout
      ? timers.once(() => {
          finish(failedReply('timeout'))
          call.abort()
        }, options.timeout)
      : 0
    running.add(handle)
    return handle
  },

  /** Never rejects. `timeout`: in ms; without it the request waits as long as the device does. */
  get(url: string, timeout?: number): Promise<WebReply> {
    return new Promise((resolve) => {
      web.request({ url, timeout }, resolve)
    })
  },

  async getText(url: string, timeout?: number): Promise<string> {
    const reply = await web.get(url, timeout)
    if (reply.ok || (reply.failure === '' && reply.status === 0)) return reply.text
    throw new Error(`${url}: ${reply.failure || `status ${reply.status}`}`)
  },

  /** Ignores the answer. */
  post(url: string, body: string): void {
    web.request({ url, method: 'POST', body }, () => {})
  },
}

life.on('stop', () => {
  for (const request of [...running]) request.abort()
})
