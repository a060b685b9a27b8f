import type { WebReply } from '#platform/net/web'
import { web } from '#platform/net/web'

export interface QuestOptions {
  url: string
  method?: string
  /** Objects are sent as JSON. */
  data?: string | Uint8Array | object
  /** ms; 0 or none: no time limit. */
  timeout?: number
}

/** `error` is undefined after a success. `result` is the parsed JSON of the reply, or its text if it isn't JSON. */
// biome-ignore lint/suspicious/noExplicitAny: a reply comes from outside, each caller knows its fields
export type QuestCallback = (error: string | undefined, result?: any) => void

/** Small web requests with callbacks. New code uses `web` of the platform, which this one calls. */
export class http {
  static get(options: string | QuestOptions, callback: QuestCallback): void {
    http.quest({ ...toOptions(options), method: 'get' }, callback)
  }

  static post(options: string | QuestOptions, callback: QuestCallback): void {
    http.quest({ ...toOptions(options), method: 'post' }, callback)
  }

  static quest({ url, method = 'get', data, timeout }: QuestOptions, callback: QuestCallback): void {
    const body = typeof data === 'object' && !(data instanceof Uint8Array) ? JSON.stringify(data) : data
    web.request({ url, method: method.toUpperCase() as 'GET' | 'POST', body, timeout }, (reply) => passOn(reply, callback))
  }
}

function toOptions(options: string | QuestOptions): QuestOptions {
  return typeof options === 'string' ? { url: options } : options
}

function passOn(reply: WebReply, callback: QuestCallback): void {
  if (reply.failure === 'timeout') {
    console.log('连接超时')
    callback('timeout')
  } else if (reply.status >= 200 && reply.status < 400) {
    callback(undefined, parseReply(reply.text))
  } else {
    callback(`status: ${reply.status}`)
  }
}

function parseReply(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}
