import { DateUtil } from '#common/DateUtil'
import type { NobleInfo } from '#models/vo/NobleInfo'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'

/** A member with a seat in a room: a player, a spectator or a commentator. Computer players have "AI" in their `userID`. */
export class RoomMemberVo {
  userID!: string
  uid!: string
  userName!: string
  /** See `USER_SEX`. */
  sex!: number
  avatar!: string
  province: string | undefined
  city: string | undefined
  noble: NobleInfo | undefined
  useTitle: { id: number; lv: number } | undefined
  headFrameID = 1
  backgroundFrameID = 0
  emakiFrameID = 0
  /** See `DISPLAY_TYPE`. */
  displayType = 0
  /** By display type. */
  modeData: Record<number, { humanStar?: number; ghostStar?: number } | undefined> | undefined
  humanStar = 0
  ghostStar = 0
  star: number | undefined
  aiLevel = 0

  // --- the seat
  /** The player's own team room. */
  roomID: number | undefined
  teamID = 0
  camp: number | undefined
  pos!: number
  /** See `RoomState`. */
  status!: number
  gameStatus = 1
  /** See `RoomPauseStatus`. */
  pauseStatus = 0
  /** See `ONLINE_STATUS`. */
  lineStatus: number | undefined
  /** Only for spectators. */
  mapID: number | undefined
  audienceRoleTypeUi: number | undefined
  videoID: number | undefined
  battleStartTime: number | undefined

  // --- what is taken into the battle
  roleID = 0
  skinID = 0
  skin: number | undefined
  /** The role's record, as the server has it. */
  roleInfo: { level?: number; equipsValue?: number; useSkinID?: number } | undefined
  /** An update without items leaves none. */
  itemList: { rid: string; id?: number }[] | undefined = []
  /** End of seeing the exits that teammates have found, s. */
  muYanTime = 0

  // --- voice
  agoraToken: string | undefined
  microphoneStatus: number | undefined
  loudspeakerStatus: number | undefined
  shieldList: string[] | undefined

  get itemRidList(): string[] {
    return this.itemList?.map((item) => item.rid) ?? []
  }

  get typeData(): RoleTypeData | null {
    return RoleConfig.getInstance().getTypeData(this.roleID)
  }

  get muYanDay(): number {
    return DateUtil.daysLeft(this.muYanTime)
  }
}
