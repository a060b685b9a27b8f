import { CustomizeType } from '#common/define/Enums'
import { earned } from '../customizations'
import { sample } from '../sample'

const always = { startTime: '2024/1/1 00:00:00', endTime: '2099/1/1 00:00:00' }
const { id, name } = earned('moveFx')

export default sample('treasure', [
  { id: 1, index: 1, name, weight: 1, ...always, bigRes: 'LotusSteps', bonus: { customizeList: [{ id, type: CustomizeType.moveFx }] } },
  { id: 2, index: 2, name: '铜钱', weight: 99, ...always, bonus: { money: 200 } },
])
