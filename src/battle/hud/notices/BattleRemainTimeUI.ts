/*
 * Works out a number of seconds on each ECS update, in one of three ways chosen by battle type,
 * and draws it on a green or a red block. Nothing happens during settlement, before the game
 * starts or while the passed time is 0. The three ways share showTime, which compares its input
 * with look and shownSeconds and redraws on a change. The battle ground branch also reads these
 * two fields to notice that a fog has just begun, so they are state as well as a cache.
 */
import { bindToBattleChild } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { EcsDefine } from '#battle/define/EcsDefine'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import { setTexts } from '#battle/hud/notices/pieces/views'
import { isFogActive } from '#battle/hud/pieces/fog'
import { clockText, roundSecondsLeft, secondsUntil } from '#battle/hud/pieces/time'
import { passedTime } from '#common/BattleTime'
import { SoundEnum } from '#common/define/SoundEnum'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { SoundMgr } from '#services/sound/SoundMgr'
import type { MapTypeData } from '#tables/readers/MapConfig'
import { MapConfig } from '#tables/readers/MapConfig'
import { selectPage } from '#widgets/selectPage'

const PROMPT_MINUTE_ARR = [1, 5, 10]
/** Seconds of play after which the sound of the night is played. */
const NIGHT_SOUND_AT = 900
/** The last seconds of a fog or of a round are counted down one by one. */
const FINAL_COUNT = 10
const FOG_SPREADS_SOUND = 1124

/** `final`: the last digit is animated, and each second has a sound. */
type Look = 'green' | 'red' | 'final'

/** The battle's clock: time played and then time left, the fog's timetable, or the round of a hunt. */
export class BattleRemainTimeUI extends BaseBattleUI<{ mapId: number }> {
  private m_pMapTypeData: MapTypeData | null = null
  private lastRemainSec = 0
  private look: Look = 'green'
  /**
   * NaN equals no number, so the first showTime gets past its comparison; it also marks that
   * nothing has been drawn yet.
   */
  private shownSeconds = Number.NaN
  private green!: FuiComponent
  private red!: FuiComponent

  override onConstruct(): void {
    super.onConstruct()
    this.green = this.getChild('greenCom')
    this.red = this.getChild('redCom')
  }

  override setData(data: { mapId: number } | null): void {
    super.setData(data)
    this.m_pMapTypeData = data && MapConfig.inst.getTypeData(data.mapId)
  }

  override OnEcsUpdate(): void {
    if (GlobalValue.isInSettlement || !GlobalValue.gameStart || passedTime() === 0) return
    const { battleType } = CombatApi.battleProxy
    if (battleType === TypeDefine.BATTLE_TYPE_BATTLE_GROUND) this.updateBattleGround()
    else if (battleType === TypeDefine.BATTLE_TYPE_BATTLE_HUNTING) this.updateHunting()
    else this.updateNormal()
  }

  private updateNormal(): void {
    const { beginTime, endTime } = CombatApi.sceneProxy
    // Times are in milliseconds and round down: with 61,500 passed of a battle of 600,000, played
    // is 61 and left is 538.
    const played = Math.floor(passedTime() / 1000)
    const left = Math.floor((endTime - beginTime - passedTime()) / 1000)
    // Without both times, or once the time is up, the clock keeps its last text.
    if (!beginTime || !endTime || left < 0) return
    if (left !== this.lastRemainSec) this.announce(left)
    const thresholds = this.m_pMapTypeData?.proTimes
    // With proTimes of [10, 60], 9 seconds left is final, 10 to 59 is red, and from 60 up the
    // clock shows time played instead. Without a map row both limits are 0, so it stays green.
    if (left < (thresholds?.[0] ?? 0)) this.showTime('final', left)
    else if (left < (thresholds?.[1] ?? 0)) this.showTime('red', left)
    else this.showTime('green', played)
    // The flag is global, so the sound isn't repeated while it stays set. The comparison is
    // strict: 900 is too early, 901 plays.
    if (GlobalValue.isNightSound || played <= NIGHT_SOUND_AT) return
    GlobalValue.isNightSound = true
    SoundMgr.instance.playEffect(SoundEnum.nightSound)
  }

  private announce(left: number): void {
    // Finds a mark crossed since the last call, not one hit exactly: 301 to 299 still gives 5. The
    // marks ascend, so a jump from 700 to 200 gives 5 and not 10. The first call finds none,
    // because lastRemainSec starts at 0.
    const minutes = PROMPT_MINUTE_ARR.find((mark) => this.lastRemainSec > 60 * mark && left <= 60 * mark)
    this.lastRemainSec = left
    if (minutes) CombatApi.hud(EcsDefine.HUD_MISC_UI)?.remainTimePrompt(minutes)
  }

  private updateBattleGround(): void {
    const { roundNum, duWuStartTime, duWuEndTime } = CombatApi.sceneProxy
    if (!isFogActive()) {
      // This also turns look back to green, which lets the next fog be announced.
      this.showTime('green', secondsUntil(duWuStartTime))
      return
    }
    // In the last round showTime isn't reached during the fog, so look can stay green; without
    // this return the sound and the prompt would repeat on each update.
    if (!this.visible) return
    const isLast = roundNum === this.m_pMapTypeData?.maxRound
    const left = secondsUntil(duWuEndTime)
    // A player who comes during the fog isn't told that it has just spread.
    if (Number.isNaN(this.shownSeconds)) this.look = 'red'
    // Green here means that the countdown to the fog was on the clock until now. In earlier rounds
    // the showTime below makes it red, so this runs once per fog.
    if (this.look === 'green') {
      SoundMgr.instance.playEffect(FOG_SPREADS_SOUND)
      CombatApi.hud(EcsDefine.HUD_MISC_UI)?.duWuPrompt(isLast ? '毒雾已扩散，哪里都不安全' : `毒雾已扩散，持续${left}秒`)
    }
    // The last fog stays to the end.
    if (isLast) this.visible = false
    else this.showTime(left < FINAL_COUNT ? 'final' : 'red', left)
  }

  private updateHunting(): void {
    const left = roundSecondsLeft(this.m_pMapTypeData?.prepareTime ?? 0)
    this.showTime(left < FINAL_COUNT ? 'final' : 'green', left)
  }

  private showTime(look: Look, seconds: number): void {
    if (look === this.look && seconds === this.shownSeconds) return
    const isRed = look !== 'green'
    // True when the colour side changes: green to red or final, or back. Red to final gives false.
    // It has to be worked out before look is overwritten.
    const turns = isRed === (this.look === 'green')
    this.look = look
    this.shownSeconds = seconds
    if (turns) this.getTransition(isRed ? 't0' : 't1').play(() => this.hideGreenWhenRed())
    else this.hideGreenWhenRed()
    if (!isRed) this.green.visible = true
    this.red.visible = this.getChild('redCom4Fx').visible = isRed
    selectPage(this.red, 'c1', look === 'final')
    const text = clockText(seconds)
    if (look === 'final') this.showFinalSeconds(text)
    else if (isRed) setTexts(this, { 'redCom/txtTime': text, 'redCom4Fx/txtTime': text })
    else setTexts(this.green, { txtTime: text })
  }

  /** The green block stays until the red one has come. */
  private hideGreenWhenRed(): void {
    // Looks at the state when it is called, not when the transition started, so a clock that has
    // meanwhile gone back to green keeps its green block.
    if (this.look !== 'green' && !this.getTransition('t0').playing) this.green.visible = false
  }

  private showFinalSeconds(text: string): void {
    // The last character goes to its own animated part: a text of 00:09 is split into 00:0 and 9,
    // while the effect copy gets it whole.
    setTexts(this, { 'redCom/txtTime': text.slice(0, -1), 'redCom/mc': text.slice(-1), 'redCom4Fx/txtTime': text })
    this.red.getChild<FuiComponent>('mc').getTransitionAt(0)?.play()
    SoundMgr.instance.playEffect(SoundEnum.RemainTime)
  }
}

bindToBattleChild(BattleRemainTimeUI, 'UISkin', 'remainTimeUI')
