import { sample } from '../sample'

/** For the two computer players in a newcomer's room. */
const lines: [speaker: number, words: string][] = [
  [1, '来了个新朋友，欢迎欢迎！'],
  [2, '进去先找钥匙箱，再拿钥匙去开同色的玄关。'],
  [1, '听见心跳声就快跑，审判者在附近。'],
  [2, '倒下了别慌，我们会来扶你。'],
  [1, '都点上灯，出发吧。'],
]

export default sample(
  'aiBarrage',
  lines.map(([avatarPos, content], i) => ({ id: i + 1, avatarPos, content, gapRange: [2, 5] })),
)
