/** Plucked strings, wood and wind, worked out sample by sample. */
export const RATE = 22050

export interface Sound {
  seconds: number
  /** -1 to 1 at a time in seconds. */
  at(t: number): number
  /** A steady sound that goes round: its end is led over into its beginning. */
  isSteady?: true
}

/** The five notes of the old scale, from d upwards; 5 is an octave above 0. */
export function note(step: number): number {
  const semitones = [0, 2, 4, 7, 9]
  const octave = Math.floor(step / 5)
  return 293.66 * 2 ** (octave + semitones[step - octave * 5] / 12)
}

/** A string that was plucked at time 0: bright at first, then round. */
export function pluck(t: number, pitch: number, length = 0.6): number {
  if (t < 0) return 0
  const phase = 2 * Math.PI * pitch * t
  const tone = Math.sin(phase) + 0.5 * Math.sin(2 * phase) * Math.exp(-t * 9) + 0.25 * Math.sin(3 * phase) * Math.exp(-t * 16)
  return tone * Math.exp((-t * 5) / length) * Math.min(1, t * 400) * 0.55
}

/** Wood on wood. */
export function knock(t: number, pitch = 900): number {
  return t < 0 ? 0 : Math.sin(2 * Math.PI * pitch * t * (1 - t * 2)) * Math.exp(-t * 70)
}

/** The same noise in every build. */
export function noise(t: number): number {
  const x = Math.sin(Math.floor(t * RATE) * 12.9898) * 43758.5453
  return 2 * (x - Math.floor(x)) - 1
}

/** Plucks one after another. */
export function melody(t: number, steps: readonly (number | null)[], beat: number, length = 0.8): number {
  let sum = 0
  // Only what sounds at that time: after four lengths nothing is left of a pluck.
  for (let i = Math.max(0, Math.ceil((t - 4 * length) / beat)); i < steps.length && i * beat <= t; i++) {
    const step = steps[i]
    if (step !== null) sum += pluck(t - i * beat, note(step), length)
  }
  return sum
}

/** A syllable without a word that began at time 0 and glides from one pitch to another. */
export function hum(t: number, length: number, from: number, to: number): number {
  if (t < 0 || t > length) return 0
  const phase = 2 * Math.PI * (from * t + ((to - from) * t * t) / (2 * length)) + 0.6 * Math.sin(2 * Math.PI * 6 * t)
  return 0.25 * Math.sin((Math.PI * t) / length) * (Math.sin(phase) + 0.45 * Math.sin(2 * phase) + 0.2 * Math.sin(3 * phase))
}

/** Rises and sinks once in that time: 0 to 1 to 0. */
export function arch(t: number, length: number): number {
  return t < 0 || t > length ? 0 : Math.sin((Math.PI * t) / length) ** 2
}

/** Noise without its hiss; the higher `dull`, the lower it sounds. */
export function rumble(t: number, dull: number): number {
  const step = (t * RATE) / dull
  const [from, to] = [Math.floor(step), Math.floor(step) + 1].map((n) => noise((n + 0.5) / RATE))
  return from + (to - from) * (step % 1)
}

/** Metal that was struck at time 0: its overtones are out of tune. */
export function bell(t: number, pitch: number, length: number): number {
  if (t < 0) return 0
  const ringing = [1, 2.76, 5.4].reduce(
    (sum, overtone, i) => sum + Math.sin(2 * Math.PI * pitch * overtone * t) * Math.exp((-t * (5 + 4 * i)) / length) * 0.5 ** i,
    0,
  )
  return 0.5 * ringing * Math.min(1, t * 600)
}

/** A left and a right foot, each `beat` long. The scrape of the soles is what one hears through wind and music. */
export function steps(t: number, beat: number, pitch: number): number {
  const since = t % beat
  return 0.25 * knock(since, t < beat ? pitch : 0.9 * pitch) + 0.2 * rumble(t, 3) * Math.exp(-since * 60)
}

/** A heart that beats twice. A phone can't play anything so low, so there is a knock above it. */
export function heartbeat(t: number, pause: number): number {
  const beat = (since: number) => 0.7 * knock(since / 3, 180) + 0.35 * knock(since / 2, 640)
  return beat(t) + 0.7 * beat(t - pause)
}
