/** Events of the panels to their window, on the module's bus. */
export const RoleEquipEvent = {
  /** A role list has finished moving. */
  ON_ROLE_LIST_ANIM_END: 'on_role_list_anim_end',
  /** Body: the role. */
  ON_SELECT_ROLE_CHANGED: 'on_select_role_changed',
  /** Body: the slot. */
  ON_SELECT_SLOT_CHANGED: 'on_select_slot_changed',
  OPEN_EQUIP_BAG: 'open_equip_bag',
  /** No slot is chosen any more. Body: the slot that the player has tapped again, if he did. */
  CLOSE_EQUIP_BAG: 'close_equip_bag',
  CLICK_CLOSE_EQUIP_BAG: 'click_close_equip_bag',
  /** Body: the item. */
  ON_SELECT_EQUIP: 'on_select_equip',
  /** The buttons of the chosen slot should be hidden. */
  ON_CLOSE_EQUIP: 'on_close_equip',
} as const
