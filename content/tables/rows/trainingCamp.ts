/*
 * Holds the training camp's settings by name, with the opening star shared through `UNLOCK.gym`.
 */
import { sample } from '../sample'
import { UNLOCK } from './mode'

export default sample('trainingCamp', [
  { id: 'itemSpeedUpValue', v_number: 2 },
  { id: 'vipSpeedUpValue', v_number: 1.5 },
  { id: 'refreshScript', v_list: ['seconds', 'seconds/360'] },
  { id: 'openStar', v_number: UNLOCK.gym },
])
