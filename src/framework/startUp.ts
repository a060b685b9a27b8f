import { guard } from '#platform/engine/current'

type Moment =
  /** Before there is a screen: what was stored by an older version is put in order. */
  | 'prepare'
  /** Layers, models and the start-up's queue stand. */
  | 'started'

const steps: Record<Moment, (() => void)[]> = { prepare: [], started: [] }

/** Services that come into being with the client join in here when their files load. */
export function atStartUp(moment: Moment, step: () => void): void {
  steps[moment].push(step)
}

export function runStartUpSteps(moment: Moment): void {
  for (const step of steps[moment]) guard(step)
}
