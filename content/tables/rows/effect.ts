import type { TableRow } from '#tables/tableColumns'
import { rowsOfKits } from '../battle/kits'
import { withScriptLinks } from '../battle/scriptLinks'
import { customizeEffects } from '../customizePreviews'
import { inGym } from '../gymCommentary'
import { sample } from '../sample'

const rows: readonly Partial<TableRow<'effect'>>[] = [...inGym('effect', rowsOfKits('effect')), ...customizeEffects]

/** Most effects are over sooner than their sound, which is then heard to its end. Loops stop with their effect in any case. */
const heardOut = rows.map((row) => (row.startSound ? { ...row, misc: { ...row.misc, destorySound: 0 } } : row))

export default sample(
  'effect',
  heardOut,
  withScriptLinks({
    role: (row) => [row.effectOwner?.roleId],
    item: (row) => [row.effectOwner?.itemId],
    effect: (row) => [row.synId, row.nextId],
    music: (row) => [row.startSound, row.endSound],
    particleEffect: (row) => [row.particleID],
    pointLight: (row) => [row.pointLightId],
    smallMapTag: (row) => [row.smallMapTagId],
  }),
)
