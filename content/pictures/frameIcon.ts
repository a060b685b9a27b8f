/** Decorations that are no package: colours as a blot of ink, flows as a sign, and painted scrolls. */
import { FrameType } from '#common/define/Enums'
import { rowsOf } from '#content/tables/rowsOf'
import { SEAT } from '#content/ui/BattleLoadModule/seats'
import type { Picture } from '#content/ui/kit/Book'
import { drawIcon } from '#content/ui/kit/iconArt'
import { lettering } from '#content/ui/kit/lettering'
import { scroll } from '#content/ui/kit/scrolls'
import { sheet, sign } from '#content/ui/kit/signs'
import { box } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'

const { night } = theme
/** Sizes of a scroll for a human, the preview, the ghost's seat and portrait, and somebody who is out. The seats show it in its own size. */
const SCROLL_USES = { _0: SEAT.h, _1: 320, _2: SEAT.h, _3: 176, _4: 176 }

const all: Record<string, Picture> = {}
for (const { type, icon, color } of rowsOf('frame').filter((row) => row.icon)) {
  const ink = color && `rgb(${color.join(',')})`
  if (type === FrameType.Barrage) all[icon] = sheet(96, 72, box(0, 10, 96, 52, 26, night[0], { line: ink, width: 2 }) + lettering('弹幕', 26, 48, 46, ink))
  if (type === FrameType.ChatColor) all[icon] = sheet(72, 72, drawIcon('chat', 0, 0, 72, ink))
  if (type === FrameType.Flow) all[icon] = sign(icon, 72)
  if (type === FrameType.paint) for (const [use, size] of Object.entries(SCROLL_USES)) all[icon + use] = scroll(icon, size)
}

/** Scrolls are large, and few are worn. */
export const pageOf = (path: string) => /^\w+Scroll/.exec(path)?.[0] ?? ''

export default all
