/** What invitations and team calls say of the game and the team. Each screen has words of its own, because they have more or less room. */
import { GameModeID, RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { ladderOfCall } from '#models/chat/conveneRule'
import { DanModel } from '#models/DanModel'
import type { ConveneCall } from '#models/vo/chat'
import { ActivityConfig } from '#tables/readers/ActivityConfig'

interface Game {
  mode?: number
  activityID?: number | null
  camp?: number
}

const { customRoom, hunting, battleground, match5v1, free } = GameModeID

/** Names of the modes in which the camp isn't chosen beforehand. */
export const MODE_NAMES: Readonly<Record<number, string | undefined>> = { [customRoom]: '自定义比赛', [hunting]: '幽分狩猎', [battleground]: '菁英选拔' }

const activityName = (activityID?: number | null) => (activityID ? ActivityConfig.inst.getTypeData(activityID, false)?.activityName : undefined)
const campName = (camp?: number) => GlobalValue.campName[camp === RoleType.HUMAN ? RoleType.HUMAN : RoleType.GHOST]
const teamName = (camp?: number) => `${campName(camp)}队伍`
const freeOrRanked = (mode?: number) => (mode === free ? '自由赛' : '段位赛')

/** The toast of an invitation. */
export function invitationText({ mode = 0, activityID, camp }: Game): string {
  return `邀请你加入${MODE_NAMES[mode] ?? `${activityName(activityID) ?? freeOrRanked(mode)}·${campName(camp)}`}`
}

/** An invitation among the received ones. */
export function invitationRowText({ mode = 0, activityID, camp }: Game): string {
  const team = camp === RoleType.HUMAN ? '五行队伍' : '审判队伍'
  return `邀请你加入${MODE_NAMES[mode] ?? `${activityName(activityID) ?? freeOrRanked(mode)}·${team}`}`
}

/** A team call among the received invitations. */
export function callRowText(call: Partial<ConveneCall>): string {
  const { mode = 0, camp, minStarID = 1 } = call
  const grade = DanModel.inst.getStarConfig(ladderOfCall(call)).getTypeData(minStarID, false)?.name ?? ''
  return `召集${grade}以上${campName(camp)}加入${MODE_NAMES[mode] ?? freeOrRanked(mode)}`
}

/** The team of a call in the world channel. */
export function calledTeam({ mode = 0, activityID, camp }: Game): string {
  if (mode === hunting || mode === battleground) return `${MODE_NAMES[mode]}·${teamName(mode === hunting ? RoleType.GHOST : RoleType.HUMAN)}`
  if (activityID) return `${activityName(activityID) ?? ''}·${teamName(camp)}`
  return (mode === match5v1 || mode === free ? `${freeOrRanked(mode)}5v1·` : '') + teamName(camp)
}

/** Shorter, for the lobby's chat strip. */
export function calledTeamInStrip({ mode = 0, camp }: Game): string {
  return mode === hunting || mode === battleground ? `${MODE_NAMES[mode]}` : teamName(camp)
}

/** The player's own team, in the window in which he calls others. Here every mode but the ranked one counts as free. */
export function ownTeam({ mode, activityID, camp }: Game): string {
  return `${activityName(activityID) ?? (mode === match5v1 ? '段位赛' : '自由赛')}·${teamName(camp)}`
}
