import type { Pair, Result } from '../measure'
import { measure } from '../measure'
import { Stages } from './Stages'

type MakePair = (stages: Stages) => Pair

const files = import.meta.glob<{ default: MakePair[] }>(['./*.ts', '!./index.ts', '!./Stages.ts'], { eager: true })

/** Each pair has the two stages for itself. */
async function measureAll(wanted: string): Promise<Result[]> {
  const stages = await Stages.open()
  const results: Result[] = []
  for (const make of Object.values(files).flatMap((file) => file.default)) {
    const pair = make(stages)
    // Materials and pictures that a pair asks for arrive in a later turn.
    await new Promise((resolve) => setTimeout(resolve, 20))
    if (pair.name.includes(wanted)) results.push(...measure(pair))
    pair.cleanUp?.()
    stages.clear()
  }
  return results
}

Object.assign(window, { measureAll })
