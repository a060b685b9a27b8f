import { elements } from '../battle/fiveElements'
import { sample } from '../sample'

/** Per cent: of the time that a rescue takes, and of the speed at the coffer of one's own colour. */
export default sample(
  'fiveElem',
  elements.map(({ id, feeds, restrains }) => ({ id, rescuePercent: { [feeds]: -30, [restrains]: 30 }, openSafeBoxSpeedPercent: { [id]: 30 } })),
)
