/** Films that come with the client: the tutorial's story, and one skill. */

import type { ContentKind, Unit } from '#content/build/kinds'
import { film } from './film'
import { flashFrames } from './flash'
import { nightWalkFrames } from './nightWalk'
import writer from './webm?raw'

function unit(bundle: string, path: string, frames: string[]): Unit {
  // Players stream a film, so only its address is loaded.
  const make = async () => ({ assets: [{ path, kind: 'buffer' as const, ending: 'webm', bytes: await film(frames), extra: { stream: true } }] })
  return { name: `films/${bundle}`, bundle, inputs: [writer, frames], make }
}

export default {
  units: () => [unit('guide', '1001', nightWalkFrames()), unit('skillVideo', 'flash', flashFrames())],
} satisfies ContentKind
