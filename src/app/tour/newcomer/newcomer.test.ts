import { tourOf } from '#app/tour/tourOf'

// Screens that depend on what an account owns and has done.
tourOf('plain', [
  ...['SelectMode', 'AdvancedTest', 'RoleBook', 'RoleEquip', 'Bag', 'Box', 'Customize', 'TitleSetting'],
  ...['UiPassCheck', 'VIP', 'ActivityCenter', 'MonthCard', 'Store', 'StoreBinfenPanel', 'StoreGoodsPanel', 'StoreRolePanel', 'StoreTreasurePanel'],
])
