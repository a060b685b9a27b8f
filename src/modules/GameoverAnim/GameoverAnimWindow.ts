import { EvaluateId, GameModeID, RoleType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import type { SettlementParams, SettlementUser } from '#common/define/settlement'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Click } from '#framework/module/bindings'
import { now } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import { SkinSoundMgr } from '#services/sound/SkinSoundMgr'
import { SoundMgr } from '#services/sound/SoundMgr'
import { ModeConfig } from '#tables/readers/ModeConfig'
import { MvpCard } from '#widgets/features/results/MvpCard'
import { ResultWindow } from '#widgets/features/results/ResultWindow'
import { countOf, hasSideWon, isBattleground, isHunting } from '#widgets/features/results/record'
import { exitBattle } from '#widgets/features/results/resultActions'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

export interface GameoverAnimParams extends SettlementParams {
  mvpData?: SettlementUser
  /** Rank of the viewed team in a battleground; 0: none. */
  teamRank: number
}

enum ResultPage {
  Humans,
  Ghost,
  Over,
}

const SOUNDS = [SoundEnum.Game_Over_Human, SoundEnum.Game_Over_Ghost, SoundEnum.Game_Over]
const COUNTERS: Partial<Record<RoleType, EvaluateId[]>> = {
  [RoleType.HUMAN]: [EvaluateId.HUMAN_OPEN_HALLWAY, EvaluateId.HUMAN_SAVE_TEAMMATE],
  [RoleType.GHOST]: [EvaluateId.GHOST_KILL_ENEMY, EvaluateId.GHOST_KO_ENEMY],
}
/** Page of the card's "roleType". */
const BATTLEGROUND_CARD = 3
/** After this time the animation can be skipped with a tap. */
const MIN_SHOW_MS = 3000

/** The result of a battle, and its best player if it has one. */
export class GameoverAnimWindow extends ResultWindow {
  private gameoverCom!: FuiLoader
  private mvpCom?: MvpCard
  private battleGroundComp?: FuiComponent

  private params: GameoverAnimParams | undefined = undefined
  private shownAt = 0
  private panelShift = 0

  protected override initComponents(): void {
    if (this.contentResName === 'GameoverWithMvp') this.registerChild('mvpCom', MvpCard)
  }

  override onStartUp(params: GameoverAnimParams): void {
    this.params = params
    const { data, mvpData } = params
    const page = resultPageOf(params)
    selectPage(this, 'c1', page)
    // In modes with teams neither side has won, so the page without sides is shown.
    selectPageIfThere(this, 'teams', isBattleground(data) || isHunting(data))
    SoundMgr.instance.playEffect(SOUNDS[page])
    this.shownAt = now()
    this.gameoverCom.component?.getTransition('t0').play()
    const show = this.getTransition('t0')
    if (!mvpData || !this.mvpCom) {
      show.play(() => this.finish())
      return
    }
    this.showMvp(this.mvpCom, mvpData, params)
    show.clearHooks()
    show.hook('voice', () => SkinSoundMgr.inst.playSound(mvpData.skinId))
    show.play()
  }

  private showMvp(card: MvpCard, mvp: SettlementUser, { data, teamRank }: GameoverAnimParams): void {
    const inBattleground = isBattleground(data)
    card.setData(mvp, data, UIDefine.Settlement)
    selectPage(card, 'roleType', inBattleground ? BATTLEGROUND_CARD : mvp.roleType)
    const counters = inBattleground ? [EvaluateId.BATTLE_GROUND_KO_ENEMY] : (COUNTERS[mvp.roleType] ?? [])
    for (const [i, id] of counters.entries()) card.getChild(`txtData${i + 1}`).text = countOf(mvp, id)
    card.getChild<FuiComponent>('killCom').getChild('numTxt').text = countOf(mvp, EvaluateId.BATTLE_GROUND_KO_ENEMY)
    const panel = this.battleGroundComp
    if (!panel) return
    panel.visible = inBattleground
    if (!inBattleground) return
    selectPage(panel, 'c1', 1)
    panel.getChild('rankNumTxt').text = mvp.rankID || '-'
    const outType = teamRank === 1 ? 0 : (mvp.outType ?? 0)
    selectPage(panel, 'outType', panel.getController('outType').hasPage(outType) ? outType : 0)
    this.placePanel()
  }

  /** The panel keeps its distance to the right edge, and goes back by half of what a screen is wider than the design. */
  private placePanel(): void {
    const { battleGroundComp: panel } = this
    if (!panel) return
    const shift = Math.max(0, this.width - GlobalValue.designScreeWidth) / 2
    panel.x += this.panelShift - shift
    this.panelShift = shift
  }

  override onResize(): void {
    super.onResize()
    this.placePanel()
  }

  $USER_DATA_UPDATE({ data }: { data?: { followNum?: number } } = {}): void {
    if (data?.followNum !== undefined) this.mvpCom?.updateFollow()
  }

  /** After a reconnect: the answer to a tap on the button may have been lost. */
  $FRIEND_FOLLOW_UPDATE(): void {
    this.mvpCom?.updateFollow()
  }

  /** Taps anywhere but on the card's content. */
  @Click()
  onTap({ initiator }: FuiEvent): void {
    const isTooEarly = this.isPlaying('t0') && now() - this.shownAt < MIN_SHOW_MS
    const card = this.mvpCom
    if (!card || (initiator !== card && initiator.isWithin(card)) || isTooEarly || this.isLeaving) return
    this.isLeaving = true
    this.getTransition('t0').stop()
    this.getTransition('t1').play(() => this.finish())
  }

  private finish(): void {
    if (!this.params) return
    const { data, exitBattle: isLastScreen, mvpData } = this.params
    // Where everybody plays alone, players are led out by their evaluation, which spectators never see.
    const watchedSinglePlayer =
      mvpData && GlobalValue.isAudience && isBattleground(data) && ModeConfig.inst.getTypeData(GameModeID.battleground)?.humanNum === 1
    if (isLastScreen) exitBattle({ battleMode: data.battleMode })
    else if (watchedSinglePlayer) exitBattle({ battleMode: GameModeID.battleground })
    this.closeOwnModule()
  }

  protected override clear(): void {
    this.params = undefined
    this.getTransition('t0').stop()
    this.mvpCom?.clear()
  }
}

function resultPageOf({ data, mvpData, teamRank }: GameoverAnimParams): ResultPage {
  if (mvpData && isHunting(data)) return ResultPage.Ghost
  if (mvpData && isBattleground(data)) return teamRank > 0 ? ResultPage.Humans : ResultPage.Over
  return hasSideWon(data, RoleType.GHOST) ? ResultPage.Ghost : ResultPage.Humans
}
