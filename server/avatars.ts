/** The pictures behind the addresses of the table "avatar". */
import type { ServerResponse } from 'node:http'
import { Resvg } from '@resvg/resvg-js'
import { drawBust, skinLooks } from '#content/skinLooks'
import { box, svg } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'

const SIZE = 160
const drawn = new Map<number, Uint8Array>()

function draw(skinId: number): Uint8Array {
  const { camp, look } = skinLooks[skinId]
  const floor = camp === 'ghost' ? '#353E62 > #1A2142' : theme.element[look.element][2]
  const round = `<clipPath id="round"><rect width="${SIZE}" height="${SIZE}" rx="${SIZE * 0.14}"/></clipPath>`
  const picture = svg(SIZE, SIZE, `${round}<g clip-path="url(#round)">${box(0, 0, SIZE, SIZE, 0, floor)}${drawBust(skinId, SIZE)}</g>`)
  return new Resvg(picture, { font: { loadSystemFonts: false } }).render().asPng()
}

/** false: the address is that of no avatar. */
export function answerAvatar({ pathname, searchParams }: URL, response: ServerResponse): boolean {
  const skinId = Number(searchParams.get('skin'))
  if (pathname !== '/avatar' || !skinLooks[skinId]) return false
  if (!drawn.has(skinId)) drawn.set(skinId, draw(skinId))
  response.writeHead(200, { 'Content-Type': 'image/png', 'Cache-Control': 'max-age=86400' }).end(drawn.get(skinId))
  return true
}
