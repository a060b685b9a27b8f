import { DanUpdateType, GameModeID } from '#common/define/Enums'
import type { IBattleSettlement } from '#common/define/settlement'
import { Log } from '#common/Log'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import type { WindowClass } from '#framework/module/WindowOpening'
import type { IMsgResetDan } from '#modules/DanUpdate/DanSeasonResetWindow'
import { DanSeasonResetWindow } from '#modules/DanUpdate/DanSeasonResetWindow'
import { DanSettlementWindow } from '#modules/DanUpdate/DanSettlementWindow'
import { LevelSettlementWindow } from '#modules/DanUpdate/LevelSettlementWindow'

export type DanUpdateParams =
  { type: DanUpdateType.SETTLEMENT | DanUpdateType.LEVEL_SETTLEMENT; data: IBattleSettlement } | { type: DanUpdateType.SEASON_RESET; data: IMsgResetDan }

function windowOf({ type, data }: DanUpdateParams): [WindowClass, string] | undefined {
  if (type === DanUpdateType.SEASON_RESET) return [DanSeasonResetWindow, 'DanSeasonResetWindow']
  if (type === DanUpdateType.SETTLEMENT && data.battleMode === GameModeID.match5v1) return [DanSettlementWindow, 'DanSettlementWindow']
  if (type === DanUpdateType.SETTLEMENT || type === DanUpdateType.LEVEL_SETTLEMENT) return [LevelSettlementWindow, 'LevelSettlementWindow']
  return undefined
}

export class DanUpdateMediator extends MyModuleMediator<DanUpdateParams> {
  override startModule(params: DanUpdateParams, isPreload = false): void {
    super.startModule(params, isPreload)
    const window = windowOf(params)
    if (window) {
      this.openModuleWindow(...window, { showLoading: true, ready: () => this.dispatchModuleOpenComplete(), startArgs: [params] })
      return
    }
    Log.w('DanUpdate', '启动类型不支持', params.type)
    // Reports at once that the module is open, because its popup queue would wait for ever.
    this.dispatchModuleOpenComplete()
    this.closeModule()
  }
}
