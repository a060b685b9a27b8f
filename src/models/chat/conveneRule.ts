import { DISPLAY_TYPE, GameModeID, RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { GlobalDefine } from '#framework/GlobalDefine'
import { DanModel } from '#models/DanModel'
import type { ConveneCall } from '#models/vo/chat'
import { CreditConfig } from '#tables/readers/CreditConfig'

const ranked = { mode: GameModeID.match5v1, ladder: DISPLAY_TYPE.dan, grade: '段位赛段位' }
const free = { mode: GameModeID.free, ladder: DISPLAY_TYPE.free, grade: '自由赛等级' }

/** Why the player may not follow the call; undefined when nothing speaks against it. */
export function reasonNotToJoin(call: Partial<ConveneCall>): string | undefined {
  const { userInfo } = GlobalValue
  const { mode, ladder, grade } = call.mode === GameModeID.match5v1 ? ranked : free
  const { humanNomalCnt, humanStar, ghostStar } = userInfo.getModeData(mode)

  const leastCredit = CreditConfig.inst.matchLimit
  if (userInfo.creditScore < leastCredit) return `你的信誉分<${leastCredit}分，无法组队`
  if (humanNomalCnt < GlobalDefine.newPlayerMatchCnt) return `完成${GlobalDefine.newPlayerMatchCnt + 1}局比赛后,才能组队参与`

  const leastStar = DanModel.inst.getStarConfig(ladder).getTypeData(call.minStarID ?? 1)?.rang[0] ?? 0
  const tooLow = (call.camp === RoleType.HUMAN && humanStar < leastStar) || (call.camp === RoleType.GHOST && ghostStar < leastStar)
  return tooLow ? `${grade}不符合要求，无法加入` : undefined
}
