/** How the customization screen shows each entry, and the effects that only it needs. */
import { SoundEnum } from '#common/define/SoundEnum'
import type { FxColour } from '#content/skeletons/fx'
import { drawn, fx } from '#content/skeletons/fx'
import { rowsOfKits } from './battle/kits'

const FIRST_ID = 7301
/**
 * The spread below copies this row; its own id gives way to 7250, and the fields from fx come
 * last, so they win.
 */
const STICKER = rowsOfKits('effect').find(({ id }) => id === 7050)

export const customizeEffects: { id: number }[] = [{ ...STICKER, id: 7250, ...fx('pop', 'lamp', 40, 'firework') }]

/**
 * Adds a row and returns its id as the list that a preview expects. The id comes from the length
 * of the array, which already holds one row: the first call gives 7302, the next 7303. Ids
 * therefore follow the order in which this module is evaluated, and an entry put in the middle
 * shifts those after it.
 */
function effect(look: object): number[] {
  const id = FIRST_ID + customizeEffects.length
  customizeEffects.push({ id, ...look })
  return [id]
}

/**
 * Each call adds a row of its own, even for a colour used before.
 */
const halo = (colour: FxColour) => ({ type: 'fx', ids: effect(fx('halo', colour, 70)) })
const standing = { type: 'role', id: 1, anim: 'idle' }

/** The previews use each entry's own variant of the footprints. */
const walking = { ...standing, anim: 'walk' }
/**
 * Built once and shared by three entries of moveFx, so they all refer to the one effect 7302.
 */
const leavingPrints = { back: { type: 'customFx', ids: effect(drawn('footprint', 'newAnimation', 1)), duration: [1200] }, main: walking }
/** Under the figure, where its shadow is. */
const drifting = { shadow: { type: 'customFx', id: 1, ids: effect(drawn('drift', 'newAnimation')) }, main: walking }

const usingItem = (colour: FxColour, sign = 'crane') => ({
  back: halo(colour),
  main: standing,
  front: { type: 'fx', ids: effect(fx('mark', colour, 64, sign)) },
})

const atGate = (colour: FxColour, sign: string) => ({
  back: halo(colour),
  main: standing,
  front: { type: 'fx', ids: effect(fx('mark', colour, 56, sign)), endIds: effect(fx('burst', colour, 70)), duration: [1800, 700] },
})

/** The figure disappears and something happens in its place, or the other way round. */
function flashing(colour: FxColour, shape: 'burst' | 'puff', sound: SoundEnum, isArriving: boolean) {
  const wait = (time: number) => ({ type: 'wait', time })
  // The id differs from that of the figure, so removing 1 leaves the flash alone. The misc stands
  // after the spread and replaces any that fx returns.
  const flash = { type: 'fx', id: 2, ids: effect({ ...fx(shape, colour, 110), misc: { customizeStartSoundId: sound } }) }
  const gone = { type: 'remove', id: 1 }
  // Both orders wait 3300 in all: 2800 + 500 with the figure there first, or 2000 + 1300 with it
  // gone for the second part.
  const data = isArriving ? [flash, standing, wait(2800), gone, wait(500)] : [standing, wait(2000), gone, flash, wait(1300)]
  return { back: halo(colour), main: { type: 'seq', loop: 1, data } }
}

const reviving = (colour: FxColour) => flashing(colour, 'burst', SoundEnum.Exp_Up, true)
const falling = (colour: FxColour) => flashing(colour, 'puff', SoundEnum.Score_Seal, false)

export const previews = {
  moveFx: { plain: leavingPrints, plainOfGhosts: drifting, earned: leavingPrints, given: leavingPrints },
  itemFx: { plain: usingItem('ghost'), earned: usingItem('metal'), given: usingItem('wood'), incense: usingItem('lamp', 'incense') },
  hallwayFx: { plain: atGate('lamp', 'gate'), earned: atGate('fire', 'firework'), given: atGate('ghost', 'portal') },
  reviveFx: { plain: reviving('lamp'), earned: reviving('fire'), given: reviving('wood') },
  knockoutFx: { plain: falling('lamp'), earned: falling('earth'), given: falling('water') },
}
