import { sample } from '../sample'

const TOP = 12

export default sample(
  'titleLevel',
  Array.from({ length: TOP }, (_, i) => ({ lv: i + 1, nextExp: i + 1 < TOP ? i + 1 : 0 })),
)
