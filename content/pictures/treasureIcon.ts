/** Prizes of the treasure draw and its exchange: small for the lists, and goods also at large. */
import { rowsOf } from '#content/tables/rowsOf'
import type { Picture } from '#content/ui/kit/Book'
import { sign } from '#content/ui/kit/signs'

const LARGE = 'large_'

const all: Record<string, Picture> = {}
for (const { frameIcon, bigRes } of [...rowsOf('treasure'), ...rowsOf('treasureExchange')]) {
  if (frameIcon) all[frameIcon] = sign(frameIcon, frameIcon.startsWith('skin') ? 58 : 72)
  if (bigRes.startsWith(LARGE)) all[bigRes] = sign(bigRes.slice(LARGE.length), 180)
}

export default all
