/** The small packages that only some battles load. Each is the file of its name in the folder, which exports its `items`. */
import type { Items } from './kit/gather'
import { uiPackage } from './kit/index'

const files = import.meta.glob<{ items: Items }>(['./battlePlug/*.ts', '!./battlePlug/*.test.ts'], { eager: true })

for (const [file, { items }] of Object.entries(files)) {
  const name = file.slice('./battlePlug/'.length, -'.ts'.length)
  uiPackage(name, items, { bundle: 'battlePlug', folder: name })
}
