/** Hot paths beside a general-purpose way to do the same job: each file of this folder gives a list of pairs. */
import { performance } from 'node:perf_hooks'

export interface Pair {
  name: string
  ours(): void
  theirs(): void
  /** What ours may cost at most, as a part of theirs. */
  goal: number
}

const files = import.meta.glob<{ default: Pair[] }>(['./*.ts', '!./index.ts'], { eager: true })

const WARM_UP = 10
const ROUNDS = 31

/** Both in turns, so that whatever else the machine does hits them alike. */
function compare({ ours, theirs }: Pair): [ours: number, theirs: number] {
  const times: [number[], number[]] = [[], []]
  for (let round = -WARM_UP; round < ROUNDS; round++) {
    for (const [i, run] of [ours, theirs].entries()) {
      const start = performance.now()
      run()
      if (round >= 0) times[i].push(performance.now() - start)
    }
  }
  const [a, b] = times.map((list) => list.sort((x, y) => x - y)[ROUNDS >> 1])
  return [a, b]
}

export async function runBenches(): Promise<void> {
  for (const pair of Object.values(files).flatMap((file) => file.default)) {
    const [ours, theirs] = compare(pair)
    const verdict = ours / theirs <= pair.goal ? 'good' : 'TOO SLOW'
    console.log(`${pair.name}: ${(ours / theirs).toFixed(2)} (goal ${pair.goal}, ${verdict}; ${ours.toFixed(2)} ms beside ${theirs.toFixed(2)} ms)`)
  }
}
