import { sample } from '../sample'

const atTop = (id: number, priority: number, duration = 2000) => ({ id, pos: 0, humanPriority: priority, ghostPriority: priority, duration })
const inMiddle = (id: number, duration: number) => ({ ...atTop(id, 1, duration), pos: 1 })

export default sample('battleTipAnim', [
  atTop(1, 5), // the ghost used an item
  atTop(2, 1, 2500), // somebody is out
  atTop(3, 1), // somebody is down; as urgent, because his fall comes first
  atTop(4, 3), // a rescue
  inMiddle(5, 2500), // a coffer is full
  atTop(6, 4), // a stage of a coffer
  atTop(7, 6), // humans open faster
  { ...atTop(8, 7), ghostPriority: undefined }, // a like
  inMiddle(21, 2500), // the third coffer
  atTop(22, 4), // minutes left
  inMiddle(23, 2500), // the ghost's downs
])
