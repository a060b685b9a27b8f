/** Runs in Node and in the page. */
export interface Pair {
  name: string
  ours(): void
  theirs(): void
  /** The most that ours may cost, as a share of theirs. */
  goal: number
  /** Called after each run of either side, not timed: removes what was built. */
  afterRun?(): void
  /** Numbers that are read at the end, in place of times. */
  counts?: Count[]
  /** Undoes what clearing the stages doesn't undo. Also called for a pair that wasn't measured. */
  cleanUp?(): void
}

interface Count {
  name: string
  goal: number
  read(): number
}

export interface Result {
  line: string
  isGood: boolean
}

/** Rounds and ms: the script engine compiles what is hot in the background, which takes its time however short the rounds are. */
const WARM_UP = { rounds: 50, ms: 500 }
const ROUNDS = 41

/** Both sides run in turns, so that other work of the machine disturbs them alike. Disturbances only add time, so the lower quartile is used. */
function time(pair: Pair): number[] {
  const times: number[][] = [[], []]
  const playRound = () => {
    for (const [i, run] of [pair.ours, pair.theirs].entries()) {
      const start = performance.now()
      run()
      times[i].push(performance.now() - start)
      pair.afterRun?.()
    }
  }
  const start = performance.now()
  for (let round = 0; round < WARM_UP.rounds || performance.now() - start < WARM_UP.ms; round++) playRound()
  times[0].length = times[1].length = 0
  for (let round = 0; round < ROUNDS; round++) playRound()
  return times.map((list) => list.sort((a, b) => a - b)[ROUNDS >> 2])
}

export function measure(pair: Pair): Result[] {
  const [ours, theirs] = time(pair)
  const ratio = ours / theirs
  const results = [
    { line: `${pair.name}: ${ratio.toFixed(2)} (goal ${pair.goal}; ${ours.toFixed(2)} ms beside ${theirs.toFixed(2)} ms)`, isGood: ratio <= pair.goal },
  ]
  for (const { name, goal, read } of pair.counts ?? []) {
    const value = read()
    results.push({ line: `${name}: ${value} (goal ${goal})`, isGood: value <= goal })
  }
  return results
}
