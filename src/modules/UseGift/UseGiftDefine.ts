export const UseGiftDefine = {
  /** On the module's own bus, with `{ friendInfo }`: a row asks for the gift. */
  SEND_GIFT_EVENT: 'SEND_GIFT_EVENT',
} as const
