import { CustomizeType } from '#common/define/Enums'
import { endOf, LONG_AGO, written } from '../calendar'
import { earned } from '../customizations'
import { sample } from '../sample'

const always = { startTime: written.slashed(LONG_AGO), endTime: written.slashed(endOf()) }
const { id, name } = earned('moveFx')

export default sample('treasure', [
  { id: 1, index: 1, name, weight: 1, ...always, bigRes: 'LotusSteps', bonus: { customizeList: [{ id, type: CustomizeType.moveFx }] } },
  { id: 2, index: 2, name: '铜钱', weight: 99, ...always, bonus: { money: 200 } },
])
