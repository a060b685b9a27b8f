import { guard } from '#platform/engine/current'

type Moment =
  /** Before there is a screen: converts what an older version has stored. */
  | 'prepare'
  /** Layers, models and the start-up's queue exist. */
  | 'started'

const steps: Record<Moment, (() => void)[]> = { prepare: [], started: [] }

/** Services that start with the client call this when their files load. */
export function atStartUp(moment: Moment, step: () => void): void {
  steps[moment].push(step)
}

export function runStartUpSteps(moment: Moment): void {
  for (const step of steps[moment]) guard(step)
}
