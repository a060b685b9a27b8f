/** Checks whether the player can follow an invitation, a team call or a shared card. A check returns the reason for a refusal, or nothing. */
import type { enterTeamRoomType } from '#common/define/Enums'
import { GameModeID } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { askSure } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import { REFUSED } from '#net/reply'
import type { FuiObject } from '#platform/ui/FuiObject'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { CreateRoomRule } from '#session/rules/CreateRoomRule'
import { ModeConfig } from '#tables/readers/ModeConfig'
import { MODE_NAMES } from '#widgets/features/social/invitationTexts'

export interface JoinRequest {
  roomID?: number
  mode?: number
  camp?: number
}

type Check = (request: JoinRequest) => string | false | undefined

const { customRoom, hunting, battleground, match5v1, free } = GameModeID

const modeRow = ({ mode = 0 }: JoinRequest) => ModeConfig.inst.getTypeData(mode, false)
const ownGames = () => GlobalValue.userInfo.getModeData(free)

function hasPlayedEnough(games: () => number): Check {
  return () => games() < GlobalDefine.newPlayerMatchCnt && `完成${GlobalDefine.newPlayerMatchCnt + 1}局比赛后,才能组队参与`
}

/** A check that the request's mode is open; without `modes` it applies to all modes. */
function isModeOpen(verb: string, modes?: readonly number[]): Check {
  return (request) => {
    const row = modeRow(request)
    return !!row && (!modes || modes.includes(row.id)) && !row.checkModeIsOpenByDan() && `未开启${row.name}模式，无法${verb}`
  }
}

const hasCustomGames: Check = (request) =>
  request.mode === customRoom && ownGames().humanNomalCnt < (modeRow(request)?.humanNomalCnt ?? 0) && '未完成3局五行者比赛，无法接受邀请'

/** Chat and invitations also open over a battle's results, from which a room's screen couldn't lead back. */
const isOutOfBattle: Check = () => ModuleMgr.moduleIsOpen(UIDefine.BattleModule) && '请先离开本场比赛'

const CHECKS = {
  invitation: [
    hasPlayedEnough(() => Math.max(ownGames().humanNomalCnt, ownGames().ghostNomalCnt)),
    isModeOpen('接受邀请', [customRoom, hunting, battleground, match5v1]),
    hasCustomGames,
  ],
  listedCall: [hasPlayedEnough(() => ownGames().humanNomalCnt), isModeOpen('进入', [customRoom, hunting, battleground])],
  chatCall: [(call) => MVCMgr.chatingProxy.checkCanConvene(call).errMsg, isModeOpen('加入')],
  // It can lead to any screen, and many offer a match.
  sharedCard: [],
} satisfies Record<string, Check[]>

/** If not, the player is told why. */
export function passesJoinChecks(way: keyof typeof CHECKS, request: JoinRequest): boolean {
  const reason = [isOutOfBattle, ...CHECKS[way]].map((check) => check(request)).find(Boolean)
  if (reason) Toasts.show(reason)
  return !reason
}

/** For every way into another room: who sits with others is asked before he leaves them. Never answers if a battle begins meanwhile. */
export async function agreesToLeave(roomID?: number): Promise<boolean> {
  const room = MVCMgr.roomProxy
  if (!room.hasCompany || room.roomId === roomID) return true
  const name = CreateRoomRule.inst.getModeName(room.battleType, room.mode, room.camp)
  return new Promise((answer) => {
    askSure(
      `你当前已在${name}房间\n是否离开并前往？`,
      () => answer(true),
      () => answer(false),
    )
  })
}

/** `control` takes no touches until the answer has come. Returns the result of `enterTeamRoom`; without a role for the room nothing is asked. */
export async function joinRoom(
  { roomID = 0, mode, camp }: JoinRequest,
  inviter: string | undefined,
  type: enterTeamRoomType,
  control: FuiObject,
): Promise<number> {
  if (camp && !(mode && MODE_NAMES[mode]) && !CreateRoomRule.inst.checkCanPlay(camp)) return REFUSED
  if (!(await agreesToLeave(roomID))) return REFUSED
  control.touchable = false
  const result = await MatchHandler.instance.enterTeamRoom(roomID, { mode, camp, inviter, type })
  if (!control.isDisposed) control.touchable = true
  return result
}
