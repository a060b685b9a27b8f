/*
 * Publishes the effects that the battle kits define, after `inGym` has handled them, and declares
 * which fields refer to other rows.
 */
import { rowsOfKits } from '../battle/kits'
import { withScriptLinks } from '../battle/scriptLinks'
import { inGym } from '../gymCommentary'
import { sample } from '../sample'

export default sample(
  'skill_item_effect',
  inGym('skill_item_effect', rowsOfKits('skill_item_effect')),
  withScriptLinks({
    effect: (row) => [row.clientEffectId, row.removeEffectId, row.misc?.dismantleEffectId],
    // A status may be given singly or as a list; both forms are collected.
    status: (row) => [row.applyArg?.statusId, ...(row.applyArg?.statuses ?? [])],
    skill_item_effect: (row) => row.applyEffects ?? [],
  }),
)
