import { gathered } from '../battle/kits'
import { withScriptLinks } from '../battle/scriptLinks'
import { customizeEffects } from '../customizePreviews'
import { inGym } from '../gymCommentary'
import { sample } from '../sample'

export default sample(
  'effect',
  [...inGym('effect', gathered('effect')), ...customizeEffects],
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
