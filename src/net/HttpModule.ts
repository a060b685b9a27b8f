import type { WebReply } from '#platform/net/web'
import { web } from '#platform/net/web'

export interface QuestOptions {
  url: string
  method?: string
  /** A record travels as JSON. */
  data?: string | Uint8Array | object
  /** ms; 0 or none: as long as it takes. */
  timeout?: number
}

/** Without an error `result` is the reply: parsed when it is JSON, else its text. */
// biome-ignore lint/suspicious/noExplicitAny: a reply comes from outside, each caller knows its fields
export type QuestCallback = (error: string | undefined, result?: any) => void

/** Small web requests. */
export class http {
  static get(options: string | QuestOptions, callback: QuestCallback): void {
    http.quest({ ...record(options), method: 'get' }, callback)
  }

  static post(options: string | QuestOptions, callback: QuestCallback): void {
    http.quest({ ...record(options), method: 'post' }, callback)
  }

  static quest({ url, method = 'get', data, timeout }: QuestOptions, callback: QuestCallback): void {
    const body = typeof data === 'object' && !(data instanceof Uint8Array) ? JSON.stringify(data) : data
    web.request({ url, method: method.toUpperCase() as 'GET' | 'POST', body, timeout }, (reply) => answer(reply, callback))
  }
}

function record(options: string | QuestOptions): QuestOptions {
  return typeof options === 'string' ? { url: options } : options
}

function answer(reply: WebReply, callback: QuestCallback): void {
  if (reply.failure === 'timeout') {
    console.log('连接超时')
    callback('timeout')
  } else if (reply.status >= 200 && reply.status < 400) {
    callback(undefined, parsed(reply.text))
  } else {
    callback(`status: ${reply.status}`)
  }
}

function parsed(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}
