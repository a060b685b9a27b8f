/*
 * Sets the switches for customizing, the shop and the treasure to 1.
 */
import { sample } from '../sample'

export default sample('functionSwitch', [
  { id: 'WispwoldCustomize', value: 1 },
  { id: 'WispwoldShopRMB', value: 1 },
  { id: 'WispwoldTreasure', value: 1 },
])
