/** The volume of a sound for each ear, as a factor of its own volume. The sound is `dx` to the right of the listener and `dy` ahead. */
import { Config } from '#common/Config'

type Ears = [left: number, right: number]

export function earVolumes(dx: number, dy: number, volume: number, playsAt: number): Ears {
  const distance = Math.hypot(dx, dy)
  if (Config.isIOS) return panned(distance === 0 ? 0 : dx / distance)
  const turn = Math.atan2(dx, dy) / Math.PI
  if (Config.isAndroid) return panned(stereoPosition(0.5 + turn, 0.5 - turn / 2))
  const near = distance === 0 ? volume : Math.min((10 * volume) / Math.sqrt(distance), 1)
  // `near` includes the volume, so it is divided out.
  const factor = playsAt > 0 ? near / playsAt : 0
  return [Math.max(0, factor * (0.5 - turn)), Math.max(0, factor * (0.5 + turn))]
}

/** Above 0: to the right. Only the ratio of the weights counts, so distance plays no part here. */
function stereoPosition(right: number, left: number): number {
  const ratio = Math.max(0, Math.min(left, right)) / Math.max(left, right)
  const lean = 1 / ratio ** ((1 / ratio) ** 0.345) - 1
  return right > left ? lean : -lean
}

/** −1 and less: the left ear alone; 1 and more: the right one. */
function panned(position: number): Ears {
  const weight = (value: number) => Math.min(1, Math.max(0, value))
  return [weight(1 - position), weight(1 + position)]
}
