import { ChatingType } from '#common/define/Enums'

interface Channel {
  tab: string
  list: string
  /** The item of the list's rows. */
  row: string
  /** Field of the chat model that counts the lines which have come while another channel was shown. Private lines are counted by conversation. */
  count?: 'worldNewCount' | 'giftNewCount' | 'roomNewCount' | 'winNewCount' | 'littleCircleBtnRedCount'
  /** The model's list, for channels that have only one. */
  entries?: 'worldDataList' | 'giftDataList' | 'roomDataList' | 'friendWinningList'
}

export const CHANNELS: Readonly<Record<ChatingType, Channel>> = {
  [ChatingType.WorldChannel]: { tab: 'tabWorldBtn', list: 'msgListWorld', row: 'WorldItemCom', count: 'worldNewCount', entries: 'worldDataList' },
  [ChatingType.PrivateChannel]: { tab: 'tabPrivateBtn', list: 'msgListPrivate', row: 'ChatMsgItemCom' },
  [ChatingType.GiftChannel]: { tab: 'tabGiftBtn', list: 'msgListGift', row: 'GiftItemCom', count: 'giftNewCount', entries: 'giftDataList' },
  [ChatingType.RoomChannel]: { tab: 'tabRoomBtn', list: 'msgListRoom', row: 'WorldItemCom', count: 'roomNewCount', entries: 'roomDataList' },
  [ChatingType.WinChannel]: { tab: 'tabWinBtn', list: 'msgListWin', row: 'WinItemCom', count: 'winNewCount', entries: 'friendWinningList' },
  [ChatingType.LittleCircle]: { tab: 'tabCircleBtn', list: 'msgListCircle', row: 'CircleItemCom', count: 'littleCircleBtnRedCount' },
}

export const ALL_CHANNELS: readonly ChatingType[] = Object.keys(CHANNELS).map(Number)
