/** The spray paints of the battle's chat. A row's `resId` is a meaning of `ui/kit/icons.ts`. */
import { rowsOf } from '#content/tables/rowsOf'
import { sign } from '#content/ui/kit/signs'

export default Object.fromEntries(rowsOf('sprayPaint').map(({ resId }) => [resId, sign(`${resId}_3`, 96)]))
