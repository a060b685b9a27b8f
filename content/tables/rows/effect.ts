import { BundleDefine } from '#common/define/enums/BundleDefine'
import { sample } from '../sample'

const glow = (colour: string) => ({ bundleName: BundleDefine.EFFECT, url: `glow_${colour}`, armature: 'Armature', animation: 'newAnimation' })
const once = { loop: 1 }
const following = { loop: -1, posType: 1 }
const onEveryMap = { loop: -1, preloadMapList: [0] }

/** 1 to 99 stand on maps; those of a skill have its id. */
export default sample(
  'effect',
  [
    { id: 1, ...glow('metal'), ...onEveryMap },
    { id: 2, ...glow('fire'), ...onEveryMap },
    { id: 1011, ...glow('metal'), ...once, effectOwner: { roleId: 101 } },
    { id: 1021, ...glow('wood'), ...once, effectOwner: { roleId: 102 } },
    { id: 1031, ...glow('water'), ...following, effectOwner: { roleId: 103, itemId: 802 } },
    { id: 1041, ...glow('fire'), ...once, effectOwner: { roleId: 104 } },
    { id: 1051, ...glow('earth'), ...following, effectOwner: { roleId: 105 } },
    { id: 2011, ...glow('earth'), ...once, effectOwner: { roleId: 301 } },
  ],
  { role: (row) => [row.effectOwner?.roleId], item: (row) => [row.effectOwner?.itemId] },
)
