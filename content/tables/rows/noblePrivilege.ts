import { sample } from '../sample'

const NAME_COLOR = 5
/** A value for each of the ten VIP levels. */
const byLevel = (value: (level: number) => number) => Array.from({ length: 10 }, (_, i) => value(i + 1))

export default sample(
  'noblePrivilege',
  [
    { id: 4, openLevel: 1, data: byLevel((level) => 5 * level) },
    { id: NAME_COLOR, openLevel: 3, data: byLevel((level) => (level < 3 ? 601 : level < 7 ? 602 : 603)) },
    { id: 8, openLevel: 4, data: byLevel(() => 1) },
    { id: 10, openLevel: 2, data: byLevel((level) => level) },
  ],
  { frame: (row) => (row.id === NAME_COLOR ? row.data : []) },
)
