/*
 * Guides an eliminated player through his entrance, the count of teammates left and the way out.
 * The panel is built hidden; setData opens it with the kind of entry, which decides whether the
 * entrance plays and whether a timer announces its end to the HUD bus. Both exits share one
 * question window, and its answer leaves either the try-out battle or the team room. The timer and
 * the window can outlast a touch or a tick, so both are kept in fields and ended on disposal.
 */
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { hudBus, logAction } from '#battle/context/player'
import { BattleEvent } from '#battle/define/BattleEvent'
import { AudienceEntry } from '#battle/hud/watch/AudienceEntry'
import { AudiencePanelBase } from '#battle/hud/watch/AudiencePanelBase'
import type { BattleAudienceBagUI } from '#battle/hud/watch/BattleAudienceBagUI'
import { LogId } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { TypeDefine } from '#common/define/TypeDefine'
import { askSure } from '#framework/ui/alerts'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import type { TimerId } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { ServerLogicMediator } from '#session/ServerLogicMediator'
import { selectPage } from '#widgets/selectPage'

/** The task list makes room for the line about the remaining teammates for this long. */
const REMAIN_LINE_TIME_MS = 3000
/**
 * Asks whether to leave, and tells the player that he shares the win if the teammates he watches
 * succeed.
 */
const LEAVE_QUESTION = '你确定要离开游戏吗？\n(旁观队友获胜，你将一同获胜)'

/** Pages of "c1". */
enum Page {
  /**
   * The values are used as page indexes, so their order must match the controller's pages.
   */
  AfterDebug,
  Eliminated,
  Debug,
}

/** What an eliminated human sees while he watches his teammates: how many are left, and the way out. */
export class BattleAudienceUI extends AudiencePanelBase<{ enter: AudienceEntry }> {
  private m_pMCComp!: FuiComponent
  private m_pRemainComp!: FuiComponent
  /** Shown to game managers. */
  private bag: BattleAudienceBagUI | null = null
  private m_pCookie: TimerId = 0
  private m_pAlertWindow: MyAlertWindow | null = null

  override onConstruct(): void {
    super.onConstruct()
    this.m_pMCComp = this.getChild('mc')
    this.m_pRemainComp = this.getChild('remainComp')
    this.bag = this.findChild('bag')
    // An answer would also leave the team's room, and skip the results.
    CombatApi.scope.listen(CombatApi.facade, MainNotes.GAME_SETTLEMENT, () => this.m_pAlertWindow?.dispose())
    // Both exits ask the same question; showRemainNum hides the second one when nobody is left.
    for (const exit of ['btnExit1', 'btnExit2']) this.getChild(exit).node.on('touch-start', this.OnExitBtnClick, this)
    this.fitScreen()
    this.visible = false
    selectPage(this, 'c1', Page.Eliminated)
  }

  override setData(entry: { enter: AudienceEntry } | null): void {
    super.setData(entry)
    this.visible = entry !== null
    if (!entry) return
    this.clearBar()
    // A reconnected player gets the end state at once. For the other entries the end of the
    // transition hides the component.
    if (entry.enter === AudienceEntry.Reconnected) this.endEntrance()
    else this.m_pMCComp.getTransition('t0').play(() => this.endEntrance())
    if (entry.enter !== AudienceEntry.Eliminated) return
    this.clearCookie()
    // The bus is fetched now, not when the timer fires, so the event goes to the bus on which this
    // entry began.
    const battleBus = hudBus()
    this.m_pCookie = CombatApi.scope.once(() => battleBus.dispatchEvent(BattleEvent.AUDIENCE_REMAIN_UI_COMPLETE), REMAIN_LINE_TIME_MS)
  }

  override OnEcsUpdate(): void {
    if (this.bag?.node.activeInHierarchy) this.bag.OnEcsUpdate()
  }

  /**
   * Counts the camp of the viewed entity and changes nothing without one. With 4 left, the line
   * and the second exit show; with 0, both are hidden.
   */
  showRemainNum(): void {
    if (!CombatApi.viewEntity) return
    const left = CombatApi.battleProxy.getAliveRolesByCamp(CombatApi.viewEntity.camp).length
    this.m_pRemainComp.visible = this.getChild('btnExit2').visible = left > 0
    this.m_pRemainComp.getChild('txt').text = `还有${left}名队友在竞赛,还有机会`
  }

  setRemainCompPos(y: number): void {
    this.m_pRemainComp.y = y
  }

  /** A game manager's view of another human: only that player's bag shows. */
  setDebug(isOn: boolean): void {
    this.visible = isOn
    selectPage(this, 'c1', isOn ? Page.Debug : Page.AfterDebug)
  }

  override dispose(): void {
    // The timer belongs to CombatApi.scope, not to the panel, so without this it could still fire
    // after the panel is gone.
    this.clearCookie()
    this.m_pAlertWindow?.dispose()
    super.dispose()
  }

  private endEntrance(): void {
    this.m_pMCComp.visible = false
  }

  private clearCookie(): void {
    CombatApi.scope.cancel(this.m_pCookie)
  }

  private OnExitBtnClick(): void {
    // A window that still has a parent is on display, so further touches don't stack a second one.
    if (this.m_pAlertWindow?.parent) return
    this.m_pAlertWindow = askSure(LEAVE_QUESTION, () => {
      logAction(LogId.Log_1108, '被淘汰')
      const { battleType } = CombatApi.battleProxy
      if (battleType === TypeDefine.BATTLE_TYPE_TRY_TO_PLAY) ServerLogicMediator.instance.battle.leaveTryOut({ battleType })
      else MatchHandler.instance.exitTeamRoom()
    })
  }
}

bindToBattleUi(BattleAudienceUI, BATTLE_UI, 'audienceUI')
