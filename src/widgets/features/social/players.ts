/** How the social screens show another player. */

import type { GradeType } from '#common/define/Enums'
import { DISPLAY_TYPE, RoleType, USER_SEX } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { isMe } from '#common/users'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { StartRecord } from '#framework/module/startRecords'
import { Toasts } from '#framework/ui/Toasts'
import type { NobleInfo } from '#models/vo/NobleInfo'
import type { Reply } from '#net/reply'
import { isAccepted } from '#net/reply'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FriendHandler } from '#session/handlers/FriendHandler'
import type { BaseStarTypeData } from '#tables/BaseStarConfig'
import type { ModeTypeData } from '#tables/readers/ModeConfig'
import { CommHelper } from '#widgets/ranks/CommHelper'
import { GradeStar } from '#widgets/ranks/GradeStar'
import { selectPage } from '#widgets/selectPage'

export interface AvatarLook {
  headFrameID?: number
  avatar?: string
  noble?: NobleInfo
}

type Games = Partial<Record<'humanStar' | 'ghostStar' | 'humanWinCnt' | 'humanGameCnt', number>>

/** A player with grades, which he shows on one of the two ladders. */
export interface Graded extends Games {
  displayType?: DISPLAY_TYPE
  modeData?: Record<number, Games | undefined>
}

/** For refusals of which the request handler gives only the code. */
export const NOT_DONE = '操作没有成功，请稍后再试'

export function showSex(component: FuiComponent, sex: number | undefined, controller = 'sex'): void {
  selectPage(component, controller, sex === USER_SEX.MAN || sex === USER_SEX.WOMAN ? sex : USER_SEX.NONE)
}

/** What the player has reached on the ladder that he shows. A record without `modeData` has the numbers of that ladder alone. */
export function shownGrades(player: Graded): Required<Games> & { displayType: DISPLAY_TYPE } {
  const displayType = player.displayType === DISPLAY_TYPE.free ? DISPLAY_TYPE.free : DISPLAY_TYPE.dan
  const { humanStar = 0, ghostStar = 0, humanWinCnt = 0, humanGameCnt = 0 } = (player.modeData ? player.modeData[displayType] : player) ?? {}
  return { displayType, humanStar: Math.max(0, humanStar), ghostStar: Math.max(0, ghostStar), humanWinCnt, humanGameCnt }
}

/** Shows a grade's badge in its own size. `place`: a holder, or the badge itself. Returns the grade's row. */
export function showGrade(place: FuiComponent, side: GradeType, stars = 0, displayType = DISPLAY_TYPE.dan): BaseStarTypeData | null {
  const badge = place instanceof GradeStar ? place : (place.children.find((child) => child instanceof GradeStar) ?? CommHelper.setGradeStar(place))
  badge.setData(side, stars, displayType)
  return badge.starTypeData
}

export function hasOpenedMode({ modeData }: Graded, { openCondition }: ModeTypeData): boolean {
  const { conditionMode, limitStar = Infinity, limitHumanStar = Infinity, limitGhostStar = Infinity } = openCondition ?? {}
  // The server checks again, so a player whose grades are unknown here passes.
  if (!conditionMode || !modeData) return true
  const { humanStar = 0, ghostStar = 0 } = modeData[conditionMode] ?? {}
  return Math.max(humanStar, ghostStar) >= limitStar || humanStar >= limitHumanStar || ghostStar >= limitGhostStar
}

/** Opens another player's card. Does nothing for the player himself. */
export function openCard(record: StartRecord<'PersonalInfo'>, showLoading = false): void {
  if (!isMe(record.userID)) ModuleMgr.openModule(UIDefine.PersonalInfo, showLoading, record)
}

/** Invites the player into the room in which this one is. */
export function inviteToMyRoom(userID: string): Promise<Reply> {
  const { camp, roomId, clientData, mode } = MVCMgr.roomProxy
  return FriendHandler.instance.invite(userID, camp === RoleType.GHOST ? camp : RoleType.HUMAN, roomId, clientData?.activityID, mode)
}

/** false after a refusal, whose reason was shown. */
export async function followPlayer(userID: string): Promise<boolean> {
  const isFollowed = await isAccepted(FriendHandler.instance.addFollow(userID))
  if (isFollowed) Toasts.show('成功关注对方')
  return isFollowed
}
