/*
 * Numbers the chat messages from 1 in the order of the list.
 */
import { sample } from '../sample'

const lines = ['收到你的首胜礼物啦，谢谢！', '礼物很喜欢，有空一起开一局？']

export default sample(
  'leaveMessageChat',
  lines.map((content, i) => ({ id: i + 1, content })),
)
