/** Notifications that the steps of a trial wait for. */
export const ATGuideDefine = {
  /** Body: the request that the server accepted. */
  AT_GUIDE_USE_ITEM_SUCCESS: 'AT_GUIDE_USE_ITEM_SUCCESS',
  /** Body: the push. */
  AT_GUIDE_SKILL_HIT: 'AT_GUIDE_SKILL_HIT',
  /** Body: the push. */
  AT_GUIDE_STATUS_CLEAR: 'AT_GUIDE_STATUS_CLEAR',
} as const
