/** Pictures that tables name: each file is the bundle of its name, its default export the pictures by path. `pageOf` keeps those apart that are shown apart. */
import type { ContentKind, Made, NewAsset } from '#content/build/kinds'
import { drawPages } from '#content/build/raster'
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
  const assets: NewAsset[] = []
  let pageCount = 0
  const drawn = groups.map(async (group) => {
    const [[, { density = DENSITY, painted }]] = group
    const drawings = group.map(([, { svg }]) => svg)
    return { group, ...(await drawPages(drawings, density, painted ? 'painting' : 'image')) }
  })
  for (const { group, images, places } of await Promise.all(drawn)) {
    const frames = group.map(([path, { w, h }], i): NewAsset => {
      const { page, x, y } = places[i]
      return { path, kind: 'frame', extra: { page: `page${pageCount + page}`, rect: [x, y, w, h] } }
    })
    assets.push(...images.map((image, i): NewAsset => ({ path: `page${pageCount + i}`, kind: 'image', ...image })), ...frames)
    pageCount += images.length
  }
  return { assets }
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
