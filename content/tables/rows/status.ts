/*
 * Takes the `status` rows of the battle kits, passes them through `inGym`, and declares the
 * effects, skins and prompts that they name.
 */
import { rowsOfKits } from '../battle/kits'
import { withScriptLinks } from '../battle/scriptLinks'
import { inGym } from '../gymCommentary'
import { sample } from '../sample'

export default sample(
  'status',
  inGym('status', rowsOfKits('status')),
  withScriptLinks({
    effect: (row) => [row.startEffect, row.endEffect, row.breakEffect],
    // Without a transfiguration the row names no skins, so the list is empty.
    skin: (row) => row.applyArg?.effectStatusList.TRANSFIGURATION?.skinIds ?? [],
    battlePrompt: (row) => row.misc?.promptList?.map(({ id }: { id: number }) => id) ?? [],
  }),
)
