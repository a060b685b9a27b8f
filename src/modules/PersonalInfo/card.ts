/** The parameters of a player's card, and functions that read his data. */
import type { RoleType } from '#common/define/Enums'
import { DISPLAY_TYPE, GameModeID, GradeSubType, SEND_GIFT_TYPE, USER_STATUS } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { GlobalDefine } from '#framework/GlobalDefine'
import type { GiftChatEntry } from '#models/vo/chat'
import type { ModeDataInfo } from '#models/vo/ModeDataInfo'
import type { AchievementInfo } from '#models/vo/userRecords'
import type { UserDetailsReply } from '#session/handlers/playerReplies'
import { AchievementIDConfig } from '#tables/readers/AchievementIDConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { Star1Config } from '#tables/readers/Star1Config'
import { Star2Config } from '#tables/readers/Star2Config'
import { freeLevelName } from '#widgets/features/profile/grades'

export interface PersonalInfoParams {
  userID: string | number
  userName?: string
  /** The module that opens the card. */
  from?: string
  /** The chat line from which the card was opened, and its time. Both are sent with a report. */
  content?: string
  contentTime?: number
  /** A red packet that can be claimed on the card. */
  gift?: RedPacket
  sendGiftType?: SEND_GIFT_TYPE
  disableInvite?: boolean
  /** 1 shows the game managers' tools. */
  privilege?: number
  /** The complaint that a game manager is checking. */
  tipOffRid?: string | number
  /** Called each time the card is hidden. */
  closeCb?: () => void
}

export type RedPacket = Pick<GiftChatEntry, 'paperID' | 'canGrap'>

export type CardUser = NonNullable<UserDetailsReply['userInfo']> & {
  province?: string
  country?: string
  displayType?: DISPLAY_TYPE
  modeData?: Record<number, Partial<ModeDataInfo>>
  roleData?: Record<number, { equipsValue?: number }>
  useRole?: Record<number, { roleID: number } | undefined>
  useTitle?: { id: number; lv: number }
}

export interface Card extends PersonalInfoParams {
  user: CardUser
  /** false: the player hides his profile. */
  open: boolean
}

const GIFT_TYPES: Record<string, SEND_GIFT_TYPE | undefined> = {
  [UIDefine.Settlement]: SEND_GIFT_TYPE.Settlement,
  [UIDefine.HuttingSettlement]: SEND_GIFT_TYPE.Settlement,
  [UIDefine.Chating]: SEND_GIFT_TYPE.Chat,
  [UIDefine.Rank]: SEND_GIFT_TYPE.Ranking,
  [UIDefine.Friend]: SEND_GIFT_TYPE.Friend,
}

export function giftTypeOf({ sendGiftType, from = '' }: Card): SEND_GIFT_TYPE | undefined {
  return sendGiftType ?? GIFT_TYPES[from]
}

export function gradeLabel(stars: number, displayType: DISPLAY_TYPE): string {
  const isFree = displayType === DISPLAY_TYPE.free
  const info = (isFree ? Star2Config.inst : Star1Config.inst).getInfoByStar(stars)
  if (!info) return ''
  const { typeData: band, curDanStar } = info
  if (isFree) return freeLevelName(band)
  return band.bigID === GradeSubType.WangZhe ? `${band.bigName}${curDanStar}心` : band.bigName
}

/** The best equipped role of a camp; among equals the one in use, else the lowest id. */
export function bestRole({ roleData, useRole }: Pick<CardUser, 'roleData' | 'useRole'>, camp: RoleType): { id: number; value: number } | undefined {
  const isUsed = (id: number) => Number(id === Number(useRole?.[camp]?.roleID))
  return Object.entries(roleData ?? {})
    .map(([id, role]) => ({ id: Number(id), value: role.equipsValue ?? 0 }))
    .filter(({ id }) => RoleConfig.inst.getTypeData(id, false)?.type === camp)
    .sort((a, b) => b.value - a.value || isUsed(b.id) - isUsed(a.id) || a.id - b.id)[0]
}

export function canInvite({ disableInvite, user: { status } }: Card): boolean {
  const isFree = status === USER_STATUS.OnlineFree || status === USER_STATUS.OnlineRoom
  const isBeginner = GlobalValue.userInfo.getModeData(GameModeID.free).humanNomalCnt < GlobalDefine.newPlayerMatchCnt
  return isFree && !disableInvite && !GlobalValue.isInBattle && !isBeginner
}

export function shownAchievements(record: AchievementInfo | undefined): number[] {
  const shown = (record?.show ?? []).map(Number)
  return Object.keys(record?.ach ?? {})
    .map(Number)
    .filter((id) => shown.includes(id) && AchievementIDConfig.inst.getTypeData(id))
    .sort((a, b) => a - b)
}
