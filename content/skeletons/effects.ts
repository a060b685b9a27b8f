/** The one look of the sample's effects: a glow that swells and fades, in the colour of each element. */
import { BundleDefine } from '#common/define/enums/BundleDefine'
import { softDisc } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'
import type { ArmatureFile } from '#platform/skeleton/data'
import type { Rig } from './rig'

const RADIUS = 80
const FRAMES = 24
const swelling: [number, number][] = [
  [0, 0.4],
  [FRAMES, 1.2],
]

const armature: ArmatureFile = {
  bones: [['glow', null, 0, 0, 0]],
  slots: [{ name: 'glow', bone: 'glow', displays: [{ image: 'glow' }] }],
  animations: {
    newAnimation: {
      frames: FRAMES,
      bones: { glow: { sx: swelling, sy: swelling } },
      slots: {
        glow: {
          alpha: [
            [0, 0],
            [6, 1],
            [FRAMES, 0],
          ],
        },
      },
    },
  },
}

export default Object.entries(theme.element).map(
  ([element, [, colour]]): Rig => ({
    bundle: BundleDefine.EFFECT,
    path: `glow_${element}`,
    file: { fps: 30, armatures: { Armature: armature } },
    pictures: { glow: { box: [-RADIUS, -RADIUS, 2 * RADIUS, 2 * RADIUS], inside: softDisc(0, 0, RADIUS, RADIUS, colour) } },
  }),
)
