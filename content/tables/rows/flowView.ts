/*
 * Says where a moving decoration is shown in each mode and for each camp. Both animated rows share
 * the same places, and the ids are those of the `Flow` rows in `frame`.
 */
import type { FlowViewInMode } from '#common/define/Enums'
import { RoleType } from '#common/define/Enums'
import { sample } from '../sample'

type Place = { x: number; y: number; s: number }
/**
 * Both camps get the same object, so a place must be replaced and not changed in itself.
 */
const both = (place: Place) => ({ [RoleType.HUMAN]: place, [RoleType.GHOST]: place })
/** The middle of a card. */
const MIDDLE = both({ x: 94, y: 212, s: 1 })
// In rooms places count from the figure's feet.
const ON_SEAT = { x: 10, y: -102, s: 1 }
const OF_TWO = { x: 0, y: -150, s: 1 }
const ALONE = { x: 0, y: -190, s: 1.3 }

/**
 * The type asks for an entry for each mode, so a new mode doesn't compile until it has its places.
 * Only `match5v1` treats the camps differently.
 */
const places: Record<FlowViewInMode, Record<number, Place>> = {
  decorate: MIDDLE,
  matchLoad: MIDDLE,
  settlement: MIDDLE,
  match5v1: { [RoleType.HUMAN]: ON_SEAT, [RoleType.GHOST]: ALONE },
  customRoom: both(ON_SEAT),
  battleground: both(OF_TWO),
  huntingRoom: both(OF_TWO),
  battlegroundSingle: both(ALONE),
}

export default sample(
  'flowView',
  [
    // Nothing moves.
    { id: 500 },
    { id: 501, path: 'flow/fireflies', ...places },
    { id: 8002, path: 'flow/seasons', ...places },
  ],
  { frame: (row) => [row.id] },
)
