/** Moving figures: each file with a default export gives some. */
import { fileName } from '#content/build/hash'
import { encodeImage, encodePainting, IMAGE_ENDING } from '#content/build/image'
import type { ContentKind, Made } from '#content/build/kinds'
import { layOut } from '#content/build/pack'
import { rasterise } from '#content/build/raster'
import { svg } from '#content/ui/kit/svg'
import type { AtlasFile } from '#platform/skeleton/AtlasAsset'
import type { ArmatureFile } from '#platform/skeleton/data'
import type { Rig } from './rig'

const files = import.meta.glob<{ default?: Rig[] }>(['./*.ts', '!./content.ts', '!./*.test.ts'], { eager: true })
const DENSITY = 2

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

async function make({ path, file, pictures, painted }: Rig): Promise<Made> {
  const entries = Object.entries(pictures)
  const bitmaps = await Promise.all(entries.map(([, { box, inside }]) => rasterise(svg(box[2], box[3], inside, box[0], box[1]), DENSITY)))
  const { spots, pages } = layOut(bitmaps)
  const [page] = pages
  const bytes = await (painted ? encodePainting(page, DENSITY) : encodeImage(page))
  const frames = Object.fromEntries(entries.map(([name, { box }], i) => [name, [spots[i].x / DENSITY, spots[i].y / DENSITY, box[2], box[3]]]))
  const atlas = { page: fileName(bytes, IMAGE_ENDING), frames } as AtlasFile
  const armatures = Object.fromEntries(Object.entries(file.armatures).map(([name, armature]) => [name, placed(armature, pictures)]))
  return {
    assets: [
      { path: `${path}_ske`, kind: 'skeleton', bytes: JSON.stringify({ ...file, armatures }) },
      { path: `${path}_tex`, kind: 'atlas', bytes: JSON.stringify(atlas) },
      { path: `${path}_page`, kind: 'image', bytes, extra: { size: [page.width, page.height], scale: DENSITY } },
    ],
  }
}

export default {
  units: () =>
    Object.values(files)
      .flatMap((module) => module.default ?? [])
      .map((rig) => ({ name: `skeletons/${rig.bundle}/${rig.path}`, bundle: rig.bundle, inputs: rig, make: () => make(rig) })),
} satisfies ContentKind
