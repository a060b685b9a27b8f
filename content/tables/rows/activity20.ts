import { sample } from '../sample'

export default sample('activity20', [
  { id: 1, desc: '强化一次装备', condition: { type: 'EVENT_FEED_EQUIP', num: 1 }, bonus: { money: 500 } },
  { id: 2, desc: '强化五次装备', condition: { type: 'EVENT_FEED_EQUIP', num: 5 }, bonus: { smoney: 50 } },
])
