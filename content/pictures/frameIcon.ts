/** Decorations that are no package: colours as a blot of ink, flows as a sign, and painted scrolls. */
import { FrameType } from '#common/define/Enums'
import { rowsOf } from '#content/tables/rowsOf'
import type { Picture } from '#content/ui/kit/Book'
import { drawIcon } from '#content/ui/kit/iconArt'
import { cloud, roofPath } from '#content/ui/kit/scenery'
import { lettering, rounded, sheet, sign } from '#content/ui/kit/signs'
import { box, disc, path, softDisc } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'

const { night, lamp } = theme
/** Sky and light of each scroll, by its `icon`. */
const SCROLLS: Record<string, [sky: string, light: string]> = {
  plainScroll: [`${night[3]} > ${night[1]}`, night[5]],
  duskScroll: ['#3B2450 > #B9583A', lamp[1]],
  frostScroll: ['#12305A > #3F7FA0', '#DCE6FF'],
}
/** For a human, the preview, the ghost's seat and portrait, and somebody who is out. */
const SCROLL_USES = ['_0', '_1', '_2', '_3', '_4']

function scroll([sky, light]: [string, string], size: number): Picture {
  const roofs = [30, 96, 150].map(
    (x, i) => `<g transform="translate(${x} ${156 - 8 * (i % 2)})">${path(roofPath(96, 22), night[0])}${box(-30, 0, 60, 40, 0, night[0])}</g>`,
  )
  const scene = box(0, 0, 176, 176, 0, sky) + softDisc(120, 54, 70, 70, light, 0.5) + disc(120, 54, 22, light) + cloud(6, 44, 0.42, 0.2, light) + roofs.join('')
  return sheet(size, size, `<g transform="scale(${size / 176})">${rounded(176, 14, scene)}</g>`)
}

const all: Record<string, Picture> = {}
for (const { type, icon, color } of rowsOf('frame').filter((row) => row.icon)) {
  const ink = color && `rgb(${color.join(',')})`
  if (type === FrameType.Barrage) all[icon] = sheet(96, 72, box(0, 10, 96, 52, 26, night[0], { line: ink, width: 2 }) + lettering('弹幕', 26, 48, 46, ink))
  if (type === FrameType.ChatColor) all[icon] = sheet(72, 72, drawIcon('chat', 0, 0, 72, ink))
  if (type === FrameType.Flow) all[icon] = sign(icon, 72)
  if (type === FrameType.paint) for (const use of SCROLL_USES) all[icon + use] = scroll(SCROLLS[icon], use === '_1' ? 320 : 176)
}

export default all
