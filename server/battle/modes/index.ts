import { TypeDefine } from '#common/define/TypeDefine'
import type { Match } from '#server/battle/Match'
import { Battleground } from '#server/battle/modes/Battleground'
import { Hunting } from '#server/battle/modes/Hunting'
import type { Mode } from '#server/battle/modes/Mode'
import { Novice } from '#server/battle/modes/Novice'
import { Standard } from '#server/battle/modes/Standard'
import { Trial } from '#server/battle/modes/Trial'

/** By battle type. */
const modes: Record<number, (new (match: Match) => Mode) | undefined> = {
  [TypeDefine.BATTLE_TYPE_NORMAL]: Standard,
  [TypeDefine.BATTLE_TYPE_TRY_TO_PLAY]: Standard,
  [TypeDefine.BATTLE_TYPE_ATGUIDE]: Trial,
  [TypeDefine.BATTLE_TYPE_NOVICEHUMAN]: Novice,
  [TypeDefine.BATTLE_TYPE_NOVICEGHOST]: Novice,
  [TypeDefine.BATTLE_TYPE_BATTLE_GROUND]: Battleground,
  [TypeDefine.BATTLE_TYPE_BATTLE_HUNTING]: Hunting,
}

export function isPlayable(battleType: number): boolean {
  return Object.hasOwn(modes, battleType)
}

export function modeOf(match: Match): Mode {
  const Kind = modes[match.plan.battleType]
  if (!Kind) throw new Error(`The server plays no battles of type ${match.plan.battleType}.`)
  return new Kind(match)
}
