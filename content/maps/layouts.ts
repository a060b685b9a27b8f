import { ContentError } from '#content/ui/kit/ContentError'
import type { Layout } from './layout'
import { PLACES } from './layout'
import { ghostLesson, humanLesson, town } from './town'

/** By the path that the client loads: a map's `dir` and `tmxName`. Layouts of one folder share their pictures, and the distance grid of its "map". */
export const layouts: Record<string, Layout> = {
  'town/map': town,
  'town/guide': humanLesson,
  'town/guidemapGhost': ghostLesson,
}

for (const [path, { groups }] of Object.entries(layouts)) {
  const stray = groups.born.find(({ name }) => !PLACES.some((place) => place === name))
  if (stray) throw new ContentError(`content/maps/: "${path}" has a place for "${stray.name}"; there are only ${PLACES.join(', ')}`)
}

/** Of a row of the table "map". */
export function layoutOf({ dir, misc }: { dir?: string; misc?: { tmxName?: string } }): Layout {
  const path = `${dir}/${misc?.tmxName || 'map'}`
  const layout = layouts[path]
  if (!layout) throw new ContentError(`content/maps/layouts.ts: there is no "${path}", which the table "map" names`)
  return layout
}
