/** Moving figures: each file with a default export gives some. */
import { BundleDefine } from '#common/define/Enums'
import { fileName } from '#content/build/hash'
import { IMAGE_ENDING } from '#content/build/image'
import type { ContentKind, Made } from '#content/build/kinds'
import { drawPages } from '#content/build/raster'
import { rowsOf } from '#content/tables/rowsOf'
import { svg } from '#content/ui/kit/svg'
import type { AtlasFile } from '#platform/skeleton/AtlasAsset'
import type { ArmatureFile } from '#platform/skeleton/data'
import type { Rig } from './rig'

const files = import.meta.glob<{ default?: Rig[] }>(['./*.ts', '!./content.ts', '!./*.test.ts'], { eager: true })

/** Gives each picture its middle as its place, because the runtime places displays by their middle. */
function placed(armature: ArmatureFile, pictures: Rig['pictures']): ArmatureFile {
  const slots = armature.slots.map((slot) => ({
    ...slot,
    displays: slot.displays.map((display) => {
      const [x, y, w, h] = pictures[display.image].box
      return { x: x + w / 2, y: y + h / 2, ...display }
    }),
  }))
  return { ...armature, slots }
}

async function make({ bundle, path, file, pictures, painted, soft }: Rig): Promise<Made> {
  const density = soft ? 1 : 2
  const entries = Object.entries(pictures)
  const drawings = entries.map(([, { box, inside }]) => svg(box[2], box[3], inside, box[0], box[1]))
  const encoding = bundle === BundleDefine.EFFECT ? 'effect' : painted ? 'painting' : 'image'
  // Battles show figures and things at less than half their size.
  const { images, places } = await drawPages(drawings, density, encoding, bundle === BundleDefine.DB_ASSETS)
  const [image] = images
  const frames = Object.fromEntries(entries.map(([name, { box }], i) => [name, [places[i].x, places[i].y, box[2], box[3]]]))
  const atlas = { page: fileName(image.bytes, IMAGE_ENDING), frames } as AtlasFile
  const armatures = Object.fromEntries(Object.entries(file.armatures).map(([name, armature]) => [name, placed(armature, pictures)]))
  return {
    assets: [
      { path: `${path}_ske`, kind: 'skeleton', bytes: JSON.stringify({ ...file, armatures }) },
      { path: `${path}_tex`, kind: 'atlas', bytes: JSON.stringify(atlas) },
      { path: `${path}_page`, kind: 'image', ...image },
    ],
  }
}

/** Small files that follow one another are stored together. What every battle needs comes first, then the effects in the order of their table. */
function rankOfEffects(): Map<string, number> {
  const ranks = new Map<string, number>()
  for (const { id, url, preloadMapList } of rowsOf('effect')) {
    const rank = preloadMapList?.length ? 0 : id
    if (url) ranks.set(url, Math.min(rank, ranks.get(url) ?? rank))
  }
  return ranks
}

export default {
  units: () => {
    const ranks = rankOfEffects()
    const rankOf = ({ path }: Rig) => ranks.get(path) ?? Number.MAX_SAFE_INTEGER
    return Object.values(files)
      .flatMap((module) => module.default ?? [])
      .sort((a, b) => rankOf(a) - rankOf(b))
      .map((rig) => ({ name: `skeletons/${rig.bundle}/${rig.path}`, bundle: rig.bundle, inputs: rig, make: () => make(rig) }))
  },
} satisfies ContentKind
