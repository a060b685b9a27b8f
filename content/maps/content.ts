/** Everything that battles need to know of the ground. Its pictures are in content/ui/map.ts. */

import { BundleDefine } from '#common/define/Enums'
import type { ContentKind, NewAsset, Unit } from '#content/build/kinds'
import { layouts } from './layouts'
import { distanceGrid, tiledFile } from './writeMap'

/**
 * The folder needs a layout named "map", since the distance grid is made from that one alone. The
 * bytes are built before `make` runs, because they are the unit's inputs too: "town" yields three
 * tiled files and one grid.
 */
function unitOf(dir: string): Unit {
  const own = Object.entries(layouts).filter(([, layout]) => layout.dir === dir)
  const assets: NewAsset[] = [
    ...own.map(([path, layout]): NewAsset => ({ path, kind: 'tiled', bytes: JSON.stringify(tiledFile(layout)) })),
    { path: `${dir}/mapSDF`, kind: 'json', bytes: JSON.stringify(distanceGrid(layouts[`${dir}/map`])) },
  ]
  return { name: `maps/${dir}`, bundle: BundleDefine.MAP, inputs: assets, make: () => ({ assets }) }
}

export default { units: () => [...new Set(Object.values(layouts).map(({ dir }) => dir))].map(unitOf) } satisfies ContentKind
