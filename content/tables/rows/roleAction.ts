/*
 * Turns two maps from id to animation name into rows. The map a name stands in decides its
 * `loopTimes`: 0 in `endless`, 1 in `once`. An id must not be in both, or two rows would share it.
 */
import { sample } from '../sample'

/** Animations of `skeletons/figures.ts` by id. Humans have 1 to 19, ghosts 21 to 39; both use "struggle". */
const endless = { 1: 'idle', 2: 'walk', 3: 'run', 4: 'lie', 5: 'crawl', 8: 'work', 21: 'idle', 22: 'walk', 23: 'glide', 10501: 'aim' }
const once = {
  6: 'out',
  7: 'hit',
  9: 'kneel',
  10: 'rise',
  11: 'relit',
  12: 'cast',
  13: 'gather',
  14: 'struggle',
  24: 'attack',
  25: 'recoil',
  26: 'kill',
  27: 'cast',
  28: 'gather',
  29: 'appear',
}

const rows = (names: Record<number, string>, loopTimes: number) => Object.entries(names).map(([id, name]) => ({ id: Number(id), name, loopTimes, break: 1 }))

export default sample('roleAction', [...rows(endless, 0), ...rows(once, 1)])
