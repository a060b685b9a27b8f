/** Everything that battles need to know of the ground. Its pictures are in content/ui/map.ts. */

import { BundleDefine } from '#common/define/Enums'
import type { ContentKind, NewAsset, Unit } from '#content/build/kinds'
import { layouts, town } from './town'
import { distanceGrid, tiledFile } from './writeMap'

function townUnit(): Unit {
  const assets: NewAsset[] = [
    ...Object.entries(layouts).map(([name, layout]): NewAsset => ({ path: `${town.dir}/${name}`, kind: 'tiled', bytes: JSON.stringify(tiledFile(layout)) })),
    { path: `${town.dir}/mapSDF`, kind: 'json', bytes: JSON.stringify(distanceGrid(town)) },
  ]
  return { name: `maps/${town.dir}`, bundle: BundleDefine.MAP, inputs: assets, make: () => ({ assets }) }
}

export default { units: () => [townUnit()] } satisfies ContentKind
