import { sample } from '../sample'

/** Rewards for passing all graded trials, all trials of the humans, and all trials of the ghost. */
export default sample('ATPassBonus', [
  { id: 1, bonus: { money: 2000, smoney: 50, itemList: [{ id: 22, amount: 2 }], roleList: [{ id: 108, forever: 1 }] } },
  { id: 2, bonus: { titleList: [{ id: 1, forever: 1 }] } },
  { id: 3, bonus: { titleList: [{ id: 2, forever: 1 }] } },
])
