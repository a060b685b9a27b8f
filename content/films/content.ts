/** One film stands in for all: the tutorial's story, and the skill videos that come with the client. */

import type { ContentKind, Unit } from '#content/build/kinds'
import { SKILL_FILM } from '#content/tables/rows/skill'
import { film, filmFrames } from './nightWalk'
import writer from './webm?raw'

function unit(bundle: string, path: string, inputs: unknown): Unit {
  // Players stream a film, so only its address is loaded.
  const make = async () => ({ assets: [{ path, kind: 'buffer' as const, ending: 'webm', bytes: await film(), extra: { stream: true } }] })
  return { name: `films/${bundle}`, bundle, inputs, make }
}

export default {
  units() {
    const inputs = [writer, filmFrames()]
    return [unit('guide', '1001', inputs), unit('skillVideo', SKILL_FILM, inputs)]
  },
} satisfies ContentKind
