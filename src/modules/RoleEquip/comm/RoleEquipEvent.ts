/** Events that the panels send to their window. */
export const RoleEquipEvent = {
  /** Body: the role. */
  ON_SELECT_ROLE_CHANGED: 'on_select_role_changed',
  /** Body: the slot. */
  ON_SELECT_SLOT_CHANGED: 'on_select_slot_changed',
  /** No slot is chosen any more. */
  CLOSE_EQUIP_BAG: 'close_equip_bag',
  CLICK_CLOSE_EQUIP_BAG: 'click_close_equip_bag',
  /** Body: the item. */
  ON_SELECT_EQUIP: 'on_select_equip',
  /** The buttons of the chosen slot should be hidden. */
  ON_CLOSE_EQUIP: 'on_close_equip',
} as const
