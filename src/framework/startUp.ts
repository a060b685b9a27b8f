import { guard } from '#platform/engine/current'

type StartUpPhase =
  /** Before there is a screen: converts what an older version has stored. */
  | 'prepare'
  /** Layers, models and the start-up's queue exist. */
  | 'started'

const steps: Record<StartUpPhase, (() => void)[]> = { prepare: [], started: [] }

/** Registers a step of the start-up. Services call this when their files load. */
export function atStartUp(phase: StartUpPhase, step: () => void): void {
  steps[phase].push(step)
}

export function runStartUpSteps(phase: StartUpPhase): void {
  for (const step of steps[phase]) guard(step)
}
