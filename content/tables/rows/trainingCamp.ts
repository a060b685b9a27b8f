import { sample } from '../sample'

export default sample(
  'trainingCamp',
  [
    { id: 'itemSpeedUpValue', v_number: 2 },
    { id: 'vipSpeedUpValue', v_number: 1.5 },
    { id: 'refreshScript', v_list: ['seconds', 'seconds/360'] },
    { id: 'openStar', v_number: 4 },
  ],
  { star_2: (row) => [row.id === 'openStar' ? row.v_number : 0] },
)
