/** Entries of the customization screen. A row's `resId` is a meaning of `ui/kit/icons.ts`, but for honour tips, whose packages it numbers. */
import { rowsOf } from '#content/tables/rowsOf'
import { sign } from '#content/ui/kit/signs'

const SIZE = 96
const HONOUR_SIGNS: Record<string, string> = { 1: 'human', 2: 'ghost', 3: 'gong', 4: 'bell' }

export default Object.fromEntries(
  (['moveFx', 'itemFx', 'hallwayFx', 'honorTip', 'reviveFx', 'knockoutFx'] as const).flatMap((kind) =>
    rowsOf(kind).map(({ resId, itemId }) => [`${kind}/${resId}`, sign(`${HONOUR_SIGNS[resId] ?? resId}_${itemId ? 4 : 0}`, SIZE)]),
  ),
)
