import { DISPLAY_TYPE, GameModeID, RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { GlobalDefine } from '#framework/GlobalDefine'
import { DanModel } from '#models/DanModel'
import type { ConveneCall } from '#models/vo/chat'
import { CreditConfig } from '#tables/readers/CreditConfig'

const { match5v1, free } = GameModeID

/** The ladder of the grade that a team call asks for, and of the one that its caller attaches. Some calls don't name it. */
export function ladderOfCall({ minStarIDType, mode }: Partial<ConveneCall>): DISPLAY_TYPE {
  if (minStarIDType === DISPLAY_TYPE.dan || minStarIDType === DISPLAY_TYPE.free) return minStarIDType
  return mode === match5v1 ? DISPLAY_TYPE.dan : DISPLAY_TYPE.free
}

/** Why the player may not follow the call; undefined when nothing speaks against it. */
export function reasonNotToJoin(call: Partial<ConveneCall>): string | undefined {
  const { userInfo } = GlobalValue
  const { humanNomalCnt } = userInfo.getModeData(call.mode === match5v1 ? match5v1 : free)

  const leastCredit = CreditConfig.inst.matchLimit
  if (userInfo.creditScore < leastCredit) return `你的信誉分<${leastCredit}分，无法组队`
  if (humanNomalCnt < GlobalDefine.newPlayerMatchCnt) return `完成${GlobalDefine.newPlayerMatchCnt + 1}局比赛后,才能组队参与`

  const ladder = ladderOfCall(call)
  const { humanStar, ghostStar } = userInfo.getModeData(Number(ladder))
  const leastStar = DanModel.inst.getStarConfig(ladder).getTypeData(call.minStarID ?? 1)?.rang[0] ?? 0
  const tooLow = (call.camp === RoleType.HUMAN && humanStar < leastStar) || (call.camp === RoleType.GHOST && ghostStar < leastStar)
  return tooLow ? `${ladder === DISPLAY_TYPE.dan ? '段位赛段位' : '自由赛等级'}不符合要求，无法加入` : undefined
}
