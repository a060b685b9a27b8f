/** What battles know of the ground. What they show of it stands in content/ui/map.ts. */

import { BundleDefine } from '#common/define/enums/BundleDefine'
import type { ContentKind, NewAsset, Unit } from '#content/build/kinds'
import type { Layout } from './layout'
import { town } from './town'
import { distanceGrid, tiledFile } from './writeMap'

/** The ghost's tutorial asks for a map of its own; ours is the same. */
const TILED_NAMES = ['map', 'guidemapGhost']

function unitOf(layout: Layout): Unit {
  const tiled = JSON.stringify(tiledFile(layout))
  const assets: NewAsset[] = [
    ...TILED_NAMES.map((name): NewAsset => ({ path: `${layout.dir}/${name}`, kind: 'tiled', bytes: tiled })),
    { path: `${layout.dir}/mapSDF`, kind: 'json', bytes: JSON.stringify(distanceGrid(layout)) },
  ]
  return { name: `maps/${layout.dir}`, bundle: BundleDefine.MAP, inputs: assets, make: () => ({ assets }) }
}

export default { units: () => [town].map(unitOf) } satisfies ContentKind
