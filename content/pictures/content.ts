/** Pictures that tables name: each file is the bundle of its name, its default export the pictures by path. `pageOf` keeps those apart that are shown apart. */
import { encodeImage, encodePainting } from '#content/build/image'
import type { ContentKind, Made, NewAsset } from '#content/build/kinds'
import { layOut } from '#content/build/pack'
import { rasterise } from '#content/build/raster'
import type { Picture } from '#content/ui/kit/Book'

interface PictureFile {
  default: Record<string, Picture>
  /** Pictures with different answers share no page. */
  pageOf?(path: string): string
}

const files = import.meta.glob<PictureFile>(['./*.ts', '!./content.ts', '!./*.test.ts'], { eager: true })
/** Pixels for each unit, unless the first picture of a group names another density. It also tells whether all of them are painted. */
const DENSITY = 2

/** Path and drawing, in groups that get pages of their own. */
type Groups = [path: string, picture: Picture][][]

async function make(groups: Groups): Promise<Made> {
  const made: Made = { assets: [] }
  let pageCount = 0
  for (const group of groups) {
    const [[, { density = DENSITY, painted }]] = group
    // A drawing with several names is stored once.
    const drawings = [...new Set(group.map(([, { svg }]) => svg))]
    const { positions, pages } = layOut(await Promise.all(drawings.map((svg) => rasterise(svg, density))))
    const first = pageCount
    pageCount += pages.length
    const images = pages.map(async (page, i): Promise<NewAsset> => {
      return {
        path: `page${first + i}`,
        kind: 'image',
        bytes: await (painted ? encodePainting(page, density) : encodeImage(page)),
        extra: { size: [page.width, page.height], scale: density },
      }
    })
    const frames = group.map(([path, { svg, w, h }]): NewAsset => {
      const { page, x, y } = positions[drawings.indexOf(svg)]
      return { path, kind: 'frame', extra: { page: `page${first + page}`, rect: [x / density, y / density, w, h] } }
    })
    made.assets.push(...(await Promise.all(images)), ...frames)
  }
  return made
}

function groupsOf({ default: pictures, pageOf = () => '' }: PictureFile): Groups {
  const groups = new Map<string, Groups[number]>()
  for (const [path, picture] of Object.entries(pictures)) groups.set(pageOf(path), [...(groups.get(pageOf(path)) ?? []), [path, picture]])
  return [...groups.values()]
}

export default {
  units: () =>
    Object.entries(files).map(([file, pictures]) => {
      const bundle = file.slice(2, -3)
      const groups = groupsOf(pictures)
      return { name: `pictures/${bundle}`, bundle, inputs: groups, make: () => make(groups) }
    }),
} satisfies ContentKind
