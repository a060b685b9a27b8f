import { sample } from '../sample'

const light = (id: number, range: number, color: string) => ({ id, range, color, intensity: 1, enable: 1 })

/** A human, the ghost, a street lamp, a candle, a shot. */
export default sample('pointLight', [
  light(1, 230, 'FFD472'),
  light(2, 260, '6B80CC'),
  light(3, 260, 'FFC868'),
  light(4, 120, 'FFB060'),
  light(5, 140, 'FF9A4D'),
])
