/** Skins as pictures: "_b" the whole figure, "_s" its portrait, "_tip_s" and "_tip_b" small ones for item tips. */
import { clutter } from '#content/skeletons/clutter'
import { lampDrawing } from '#content/skeletons/elements'
import { drawPortrait, skinLooks } from '#content/skinLooks'
import type { Picture } from '#content/ui/kit/Book'
import { drawFigure } from '#content/ui/kit/figures'
import { painting, rounded } from '#content/ui/kit/signs'
import { box } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'

const portrait = (id: number, size: number): Picture => painting(size, size, rounded(size, size * 0.18, drawPortrait(id, size)))

const all: Record<string, Picture> = {}
for (const [key, look] of Object.entries(skinLooks)) {
  const id = Number(key)
  // The feet stand in the middle, 16 above the lower edge.
  all[`${id}_b`] = painting(320, 268, `<g transform="translate(160 252) scale(0.78)">${drawFigure(look)}</g>`)
  all[`${id}_s`] = portrait(id, 84)
  all[`${id}_tip_s`] = portrait(id, 40)
  all[`${id}_tip_b`] = portrait(id, 48)
}

/** Disguises have only a portrait. */
function thing(drawing: string, scale: number, footX = 42): Picture {
  const floor = box(0, 0, 84, 84, 15, `${theme.night[4]} > ${theme.night[2]}`)
  return painting(84, 84, `${floor}<g transform="translate(${footX} 73) scale(${scale})">${drawing}</g>`)
}
all['11911_s'] = thing(clutter.crate, 1.2)
all['11912_s'] = thing(clutter.jar, 1.2)
all['11913_s'] = thing(clutter.bush, 1.2)
all['11914_s'] = thing(lampDrawing, 0.68, 33)

/** A battle shows only portraits, some lists only the pictures for tips. Whole figures are large and shown a few at a time, so each has its own. */
export function pageOf(path: string): string {
  if (path.includes('_tip_')) return 'tips'
  return path.endsWith('_b') ? path : '_s'
}

export default all
