import { readFileSync } from 'node:fs'
import type { TestSpecification } from 'vitest/node'
import { BaseSequencer } from 'vitest/node'
import { loadsClientAnew } from './builtClient.ts'

/** Files that load the client anew for each case don't run from the built client, so they would start last, and the cores would wait for them. */
export class LongestFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    const rank = ({ moduleId, project }: TestSpecification) => {
      const { groupOrder } = project.config.sequence
      return 2 * groupOrder + Number(!loadsClientAnew(readFileSync(moduleId, 'utf8')))
    }
    const ranks = new Map(files.map((file) => [file, rank(file)]))
    return (await super.sort(files)).sort((a, b) => ranks.get(a)! - ranks.get(b)!)
  }
}
