/** Pictures that tables name: each file is the bundle of its name, its default export the pictures by path. */
import { encodeImage, encodePainting } from '#content/build/image'
import type { ContentKind, Made, NewAsset } from '#content/build/kinds'
import { layOut } from '#content/build/pack'
import { rasterise } from '#content/build/raster'
import type { Picture } from '#content/ui/kit/Book'

const files = import.meta.glob<{ default: Record<string, Picture> }>(['./*.ts', '!./content.ts', '!./*.test.ts'], { eager: true })
/** Pixels for each unit, unless the first picture of the bundle names another density. It also tells whether all of them are painted. */
const DENSITY = 2

async function make(pictures: Record<string, Picture>): Promise<Made> {
  // A drawing with several names is stored once.
  const drawings = [...new Set(Object.values(pictures).map(({ svg }) => svg))]
  const [{ density = DENSITY, painted }] = Object.values(pictures)
  const { spots, pages } = layOut(await Promise.all(drawings.map((svg) => rasterise(svg, density))))
  const images = pages.map(async (page, i): Promise<NewAsset> => {
    return {
      path: `page${i}`,
      kind: 'image',
      bytes: await (painted ? encodePainting(page, density) : encodeImage(page)),
      extra: { size: [page.width, page.height], scale: density },
    }
  })
  const frames = Object.entries(pictures).map(([path, { svg, w, h }]): NewAsset => {
    const { page, x, y } = spots[drawings.indexOf(svg)]
    return { path, kind: 'frame', extra: { page: `page${page}`, rect: [x / density, y / density, w, h] } }
  })
  return { assets: [...(await Promise.all(images)), ...frames] }
}

export default {
  units: () =>
    Object.entries(files).map(([file, { default: pictures }]) => {
      const bundle = file.slice(2, -3)
      return { name: `pictures/${bundle}`, bundle, inputs: pictures, make: () => make(pictures) }
    }),
} satisfies ContentKind
