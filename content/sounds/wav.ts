import type { Sound } from './synth'
import { RATE } from './synth'

/** Samples in which a sound fades out or a steady one is led over, so that nothing clicks. */
const SEAM = 200

/** 16 bit, one channel. */
export function wav({ seconds, at, isSteady }: Sound): Uint8Array {
  const count = Math.round(seconds * RATE)
  const file = Buffer.alloc(44 + count * 2)
  file.write('RIFF', 0, 'latin1')
  file.writeUInt32LE(36 + count * 2, 4)
  file.write('WAVEfmt ', 8, 'latin1')
  for (const [value, place, size] of [
    [16, 16, 4],
    [1, 20, 2],
    [1, 22, 2],
    [RATE, 24, 4],
    [RATE * 2, 28, 4],
    [2, 32, 2],
    [16, 34, 2],
  ])
    file.writeUIntLE(value, place, size)
  file.write('data', 36, 'latin1')
  file.writeUInt32LE(count * 2, 40)
  for (let i = 0; i < count; i++) {
    const value = isSteady ? joined(i) : at(i / RATE) * Math.min(1, (count - i) / SEAM)
    file.writeInt16LE(Math.round(Math.max(-1, Math.min(1, value)) * 32000), 44 + i * 2)
  }
  return file

  function joined(i: number): number {
    const share = Math.min(1, i / SEAM)
    return share * at(i / RATE) + (1 - share) * at(i / RATE + seconds)
  }
}
