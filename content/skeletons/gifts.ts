/** A gift that is sent: it springs up in its light, sways, and fades. */
import { BundleDefine } from '#common/define/Enums'
import { rowsOf } from '#content/tables/rowsOf'
import { iconWithShade } from '#content/ui/kit/iconArt'
import { softDisc } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'
import type { ArmatureFile } from '#platform/skeleton/data'
import { keys } from './keys'
import type { Rig } from './rig'
import { FPS } from './rig'

/**
 * At 30 frames a second this is three and a half seconds.
 */
const FRAMES = 105

/**
 * Overshoots to 1.12 at frame 8 and is back at full size by frame 14, when the sway begins. Used
 * for both axes, so the picture keeps its proportions.
 */
const springing = keys({ 0: 0.2, 8: 1.12, 14: 1, [FRAMES]: 1 })
/**
 * Both slots take these keys, so light and gift vanish together during the last ten frames.
 */
const fading = { alpha: keys({ 0: 0, 6: 1, 95: 1, [FRAMES]: 0 }) }

/**
 * All gifts share this one object. The slot names are also the image names, so they must match the
 * keys of `pictures` below.
 */
const armature: ArmatureFile = {
  bones: [['gift', null, 0, 0, 0]],
  slots: ['light', 'gift'].map((name) => ({ name, bone: 'gift', displays: [{ image: name }] })),
  animations: {
    newAnimation: {
      frames: FRAMES,
      times: 1,
      bones: { gift: { sx: springing, sy: springing, rot: keys({ 0: 0, 14: 0, 34: -5, 60: 5, 86: 0, [FRAMES]: 0 }) } },
      slots: { light: fading, gift: fading },
    },
  },
}

export default rowsOf('gift').map(
  ({ fxRes }): Rig => ({
    bundle: BundleDefine.GIFT_FX,
    path: fxRes,
    file: { fps: FPS, armatures: { Armature: armature } },
    pictures: {
      light: { box: [-200, -200, 400, 400], inside: softDisc(0, 0, 200, 200, theme.lamp[2], 0.6) },
      gift: { box: [-110, -110, 220, 224], inside: iconWithShade(fxRes, -110, -110, 220, `#FFFDF4 > ${theme.lamp[1]}`, 4) },
    },
  }),
)
