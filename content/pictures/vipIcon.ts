/** VIP levels: the badge that frames carry at half size, and with "_c" a small one for lines of text. */
import type { Picture } from '#content/ui/kit/Book'
import { drawIcon } from '#content/ui/kit/iconArt'
import { lettering } from '#content/ui/kit/lettering'
import { sheet } from '#content/ui/kit/signs'
import { box } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'

function badge(level: number): string {
  const plate = level >= 7 ? theme.seal.join(' > ') : `${theme.night[4]} > ${theme.night[2]}`
  return (
    box(8, 20, 96, 48, 24, plate, { line: `${theme.brass[0]} > ${theme.brass[2]}`, width: 4 }) +
    drawIcon('vip', 18, 27, 32, `${theme.lamp[0]} > ${theme.lamp[2]}`) +
    lettering(String(level), level < 10 ? 38 : 32, 73, level < 10 ? 58 : 56, theme.lamp[0])
  )
}

const all: Record<string, Picture> = {}
for (let level = 1; level <= 10; level++) {
  all[level] = sheet(112, 88, badge(level))
  all[`${level}_b`] = all[level]
  all[`${level}_c`] = sheet(56, 44, `<g transform="scale(0.5)">${badge(level)}</g>`)
}

export default all
