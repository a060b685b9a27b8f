/** Prizes of the treasure draw and its exchange: small for the lists, and goods also at large. */
import { rowsOf } from '#content/tables/rowsOf'
import type { Picture } from '#content/ui/kit/Book'
import { sign } from '#content/ui/kit/signs'

const LARGE = 'large_'
/** Busts and books are drawn larger than other signs of the same size. */
const sizeOf = (name: string, busts: number, others: number) => (/^(skin|book)/.test(name) ? busts : others)

const all: Record<string, Picture> = {}
for (const { frameIcon, bigRes } of [...rowsOf('treasure'), ...rowsOf('treasureExchange')]) {
  if (frameIcon) all[frameIcon] = sign(frameIcon, sizeOf(frameIcon, 58, 72))
  if (bigRes.startsWith(LARGE)) all[bigRes] = sign(bigRes.slice(LARGE.length), sizeOf(bigRes.slice(LARGE.length), 120, 180))
}

export default all
