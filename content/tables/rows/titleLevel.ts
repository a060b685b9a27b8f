import { sample } from '../sample'

/** Each rising title takes ten of its material to get there, and achievements give that for both. */
export const TOP_TITLE_LEVEL = 5

export default sample(
  'titleLevel',
  Array.from({ length: TOP_TITLE_LEVEL }, (_, i) => ({ lv: i + 1, nextExp: i + 1 < TOP_TITLE_LEVEL ? i + 1 : 0 })),
)
