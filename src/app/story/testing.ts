import { it } from 'vitest'

type Step = () => Promise<void>

/** Returns an `it` for test cases that continue each other. If a case is run alone, the earlier ones are run first, as part of it. */
export function storyOf(): (name: string, step: Step, timeout?: number) => void {
  const steps: Step[] = []
  let finished = 0
  return (name, step, timeout) => {
    const index = steps.push(step) - 1
    const run: Step = async () => {
      while (finished < index) await steps[finished++]()
      finished = index + 1
      await step()
    }
    it(name, run, timeout)
  }
}
