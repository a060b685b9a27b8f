import { tourOf } from '#app/tour/tourOf'

// Screens that depend on what an account owns and has done.
tourOf('plain', [
  'HudMain',
  'SelectMode',
  'AdvancedTest',
  'RoleBook',
  'RoleEquip',
  'Bag',
  'Box',
  'Customize',
  'TitleSetting',
  'UiPassCheck',
  'VIP',
  'ActivityCenter',
  'MonthCard',
  'Store',
  'StoreBinfenPanel',
  'StoreGoodsPanel',
  'StoreRolePanel',
  'StoreTreasurePanel',
])
