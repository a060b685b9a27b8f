import type { IBattleSettlement } from '#common/define/settlement'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { recordTabOf } from '#session/battle/leaveBattle'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { exitBattle } from '#widgets/features/results/resultActions'

type Replay = Pick<IBattleSettlement, 'videoID' | 'battleMode'>

/** Asks whether to leave the room for the replay, because replays are watched from the profile. */
export class SettlementWatchRecordGuideWindow extends MyModuleWindow {
  override _autoSize = false
  override touchModalToClose = true

  private replay: Replay = {}

  override onStartUp(replay: Replay): void {
    this.replay = replay
  }

  @Click('btnCancel')
  onCancel(): void {
    this.hide()
  }

  @Click('btnWatch')
  onWatch(): void {
    const { videoID, battleMode } = this.replay
    const isSameOpening = this.rememberOpening()
    void this.guarded('exitTeamRoom', async () => {
      await new Promise((done) => MatchHandler.instance.exitTeamRoom(done))
      // The player may have cancelled meanwhile.
      if (!isSameOpening()) return
      ModuleMgr.syncOpenModule(UIDefine.PersonalSet, true, { type: recordTabOf(battleMode), videoID }).syncCloseModule(UIDefine.Settlement)
      exitBattle()
    })
  }
}
