import { sample } from '../sample'

const PER_YUAN = 10

export default sample(
  'shopRMB',
  [6, 30, 68, 128].map((price, i) => ({
    id: i + 1,
    name: `${price * PER_YUAN}朱玉`,
    price,
    emoney: price * PER_YUAN,
    extra_emoney: i && price,
    iosProductId: `emoney${price * PER_YUAN}`,
  })),
)
