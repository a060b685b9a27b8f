import type { Reply } from '#net/reply'
import { refuse } from '#server/answers'

/** Why an operation is refused, as a text or a whole reply; nothing when it is carried out. */
// biome-ignore lint/suspicious/noConfusingVoidType: an operation may simply end
export type Refusal = string | Reply | void

export function replyTo(refusal: Refusal): Reply {
  return typeof refusal === 'string' ? refuse(refusal) : (refusal ?? { code: 0 })
}

export const NOT_NOW = '现在无法这样做'
export const TOO_FAR = '距离太远'
export const NO_SUCH = '目标不存在'
export const IN_USE = '正在被使用中'
export const GARBLED = '参数错误'
