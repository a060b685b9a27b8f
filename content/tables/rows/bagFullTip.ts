/*
 * Holds the one text shown when the bag is full.
 */
import { sample } from '../sample'

export default sample('bagFullTip', [{ id: 1, text: '背包已满，奖励已寄到你的邮箱，请整理背包后领取。' }])
