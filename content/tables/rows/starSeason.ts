import { sample } from '../sample'

export default sample('starSeason', [{ id: 1, startTime: '2024~1~1~0~0~0', endTime: '2099~12~31~23~59~59' }])
