/** Records of single features, by names under which all floors can use them. */
import type { AudienceLine } from '#battle/hud/talk/chat/BattleChatRecordItem'
import type { Announcement } from '#models/ActivityProxy'
import type { RoomClientData } from '#models/vo/rooms'
import type { PreviewConfig } from '#modules/Customize/preview/previewArgs'
import type { RankEntry } from '#session/handlers/RankHandler'
import type { Bonus } from '#session/rules/RewardUtil'

export type AnnouncementInfo = Announcement
export type AudienceChatInfo = AudienceLine
export type BonusInfo = Bonus
export type CustomizePreviewLayerArgs = PreviewConfig
export type RankInfo = RankEntry
export type RoomCMiscInfo = RoomClientData
