export const UseGiftDefine = {
  /** Sent on the module's own bus, with `{ friendInfo }`, when a row asks for the gift. */
  SEND_GIFT_EVENT: 'SEND_GIFT_EVENT',
} as const
