import { tourOf } from '#app/tour/tourOf'
import { GameModeID } from '#common/define/Enums'
import { modeRecord } from '#server/guestKinds'

// Screens that ask whether the player has enough. He can pay a reduced price but not the full one, has one of each item, and is better as a human.
tourOf('seasoned', ['SelectMode', 'RoleBook', 'ItemUpdate', 'Customize', 'UiPassCheck', 'StoreBinfenPanel', 'StoreGoodsPanel'], (userInfo) => {
  Object.assign(userInfo, { money: 900, smoney: 50, emoney: 40, modeData: { [GameModeID.free]: modeRecord(15, 2) } })
  for (const item of userInfo.packData) item.amount = 1
  userInfo.passCheck.exp = 990
})
