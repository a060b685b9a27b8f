/** The looks of what stands on maps: doors, boxes, coffers, and the scene element N as the effect 400 + N. */
import { RoleType } from '#common/define/Enums'
import { drawn, fx } from '#content/skeletons/fx'
import { elements } from './fiveElements'
import type { Effect, Kit } from './kit'
import * as k from './kit'
import { script } from './kit'
import { Sound } from './sounds'

/** For things that are lit like the ground around them. */
const inLight = { shaderName: '2dShadow' }
/** For things that stay visible in the dark once they were seen, but darkened. */
const veiled = (viewRadius: number) => ({ shaderName: '2dShadowDark', viewRadius })
const ON_THE_GROUND = 6

/** A door fills a gap of three tiles. Sight ends at its surface, so the box by which it is seen is thicker than the door. */
function door(id: number, url: string, width: number, height: number, angle: number): Effect {
  const seenAs = { leftPos: [-width / 2, -height / 2], viewWidth: width, viewHeight: height }
  return { id, ...drawn(url, 'open', 0), ...inLight, ...seenAs, className: 'DoorAniSkin', misc: { close_ani: 'close', angle } }
}

const [FIRST_SIGHT, KEY_FITS] = [10, 11]

function box(id: number, kind: string, icon: string): Effect[] {
  const hint = id + 3
  const scripts = [script('effect_2005', { distance: k.squared(320), effect_id: FIRST_SIGHT }), script('effect_2007', { effect_id: hint })]
  return [
    { id, ...drawn(`box_${kind}`, 'idle'), ...veiled(34), className: 'BoxAniSkin', scripts },
    { id: hint, ...fx('mark', 'lamp', 22, icon), ...k.following(62), topside: 2 },
  ]
}

const COFFERS = [20, 21, 22, 19, 18]

const coffers = elements.map(({ id, colour }) => ({
  id: COFFERS[id - 1],
  ...drawn(`coffer_${colour}`, 'idle'),
  ...veiled(48),
  className: 'CofferBoxAniSkin',
  // Coffers don't depend on a ghost's sight, because he guards them and knows all of them from the start.
  misc: { viewDisableRoleType: RoleType.GHOST },
  scripts: [script('effect_2006', { dist: k.squared(400), effect_id: KEY_FITS })],
}))

const everywhere: Effect[] = [
  door(1, 'door_across', 120, 36, 0),
  door(3, 'door_lengthwise', 36, 120, 90),
  ...box(4, 'item', 'help'),
  ...box(5, 'key', 'key'),
  ...box(6, 'superKey', 'keyAll'),
  { id: FIRST_SIGHT, ...fx('ring', 'lamp', 70), ...k.atFeet },
  // At the coffer's lower corner, because above it are the faces of those who stand behind it.
  { id: KEY_FITS, ...fx('mark', 'lamp', 26, 'key'), ...k.following(), param: { offsetX: 46, offsetY: 12 } },
  ...coffers,
]

const critter = (id: number, url: string, animation = 'idle') => ({ id, ...drawn(url, animation), ...inLight, topside: ON_THE_GROUND })

const looks: Effect[] = [
  { id: 2, ...drawn('lamp', 'play'), shaderName: '2dShadowDark', pointLightId: 3, centerScope: 260, smallMapTagId: 3 },
  // The pond is part of the map's picture; this element only marks where it is heard.
  { id: 411, ...drawn('ripples', 'idle'), ...inLight, topside: ON_THE_GROUND },
  critter(413, 'fish'),
  critter(421, 'rat'),
  critter(423, 'frog'),
  { id: 431, ...drawn('plank', 'idle'), ...inLight },
  { id: 432, ...drawn('windChime', 'idle'), ...inLight, scripts: [script('effect_1019', { musicId: Sound.chime })] },
  // It runs when a battle begins, like the lamps.
  { id: 441, ...drawn('generator', 'play'), ...inLight, smallMapTagId: 2 },
  { id: 442, ...drawn('altar', 'red_stand'), ...veiled(56), smallMapTagId: 4 },
  { id: 444, ...drawn('candle', 'idle'), ...inLight },
  { id: 4441, ...drawn('flame_good', 'idle'), ...k.following(46), topside: 2, shaderName: 'noAdd', pointLightId: 4, centerScope: 120 },
  { id: 4442, ...drawn('flame_lamp', 'idle'), ...k.following(46), topside: 2, shaderName: 'noAdd', pointLightId: 4, centerScope: 120 },
  { id: 445, ...drawn('coffin', 'idle'), ...inLight },
  { id: 4451, ...fx('zone', 'good', 80), ...k.atFeet },
  { id: 446, ...drawn('escapeDoor', 'idle'), ...veiled(50), topside: ON_THE_GROUND, smallMapTagId: 1 },
  { id: 4461, ...fx('gather', 'lamp', 70), ...k.atFeet, loop: -1, ...k.onEveryMap },
  { id: 4462, ...fx('zone', 'lamp', 60, 'exit'), ...k.atFeet, ...k.onEveryMap },
  { id: 4463, ...fx('ring', 'lamp', 70), ...k.atFeet, ...k.onEveryMap },
  { id: 4464, ...fx('trail', 'lamp', 40), ...k.atFeet, ...k.onEveryMap },
  { id: 471, ...fx('mark', 'lamp', 40, 'mode') },
]

export const thingKits: Kit[] = [{ effect: [...everywhere.map((row) => ({ ...row, ...k.onEveryMap })), ...looks] }]
