import { ContentError } from './ContentError'
import type { Asset } from './pictures'
import type { Box } from './types'

export type Items = Record<string, Box | Asset>

/** The items of a package that is written in many files: each file of its folder exports its own as `items`. */
export function gather(files: Record<string, { items?: Items }>): Items {
  const all: Items = {}
  for (const [file, { items = {} }] of Object.entries(files)) {
    for (const [name, item] of Object.entries(items)) {
      if (name in all) throw new ContentError(`content/ui/${file.slice(2)}: another file has an item "${name}" already`)
      all[name] = item
    }
  }
  return all
}
