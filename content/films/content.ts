/** Films that come with the client: the tutorial's story, and one skill. */

import type { ContentKind, Unit } from '#content/build/kinds'
import type { Film } from './film'
import { film } from './film'
import { flash } from './flash'
import { nightWalk } from './nightWalk'
import writer from './webm?raw'

function unit(bundle: string, path: string, drawn: Film): Unit {
  // Players stream a film, so only its address is loaded.
  const make = async () => ({ assets: [{ path, kind: 'buffer' as const, ending: 'webm', bytes: await film(drawn), extra: { stream: true } }] })
  return { name: `films/${bundle}`, bundle, inputs: [writer, drawn.background, drawn.frames.map((draw) => draw())], make }
}

export default {
  units: () => [unit('guide', '1001', nightWalk()), unit('skillVideo', 'flash', flash())],
} satisfies ContentKind
