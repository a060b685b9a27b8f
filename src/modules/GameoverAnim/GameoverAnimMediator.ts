import { BattleTitleId } from '#common/define/Enums'
import type { IBattleSettlement, SettlementParams } from '#common/define/settlement'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import type { GameoverAnimParams } from '#modules/GameoverAnim/GameoverAnimWindow'
import { GameoverAnimWindow } from '#modules/GameoverAnim/GameoverAnimWindow'
import { firstWithTitle, holdsTitle, isBattleground, MVP_TITLES, viewedEntry, viewedTeam } from '#widgets/features/results/record'

/** In a battleground the best of the viewed team, and the viewed player while it has no rank. */
function chooseMvp(record: IBattleSettlement): Pick<GameoverAnimParams, 'mvpData' | 'teamRank'> {
  if (!isBattleground(record)) return { mvpData: firstWithTitle(record, ...MVP_TITLES), teamRank: 0 }
  const { members, rank } = viewedTeam(record)
  const best = rank > 0 ? members.find((user) => holdsTitle(user, BattleTitleId.BATTLE_GROUND_HUMAN_MVP)) : undefined
  return { mvpData: best ?? viewedEntry(record), teamRank: rank }
}

export class GameoverAnimMediator extends MyModuleMediator<SettlementParams> {
  override startModule(params: SettlementParams, isPreload = false): void {
    super.startModule(params, isPreload)
    const start: GameoverAnimParams = { ...params, ...chooseMvp(params.data) }
    const layout = start.mvpData ? 'GameoverWithMvp' : 'Gameover'
    this.openModuleWindow(GameoverAnimWindow, layout, { ready: () => this.dispatchModuleOpenComplete(), startArgs: [start] })
  }
}
