import type { StatusComp } from '#battle/comps/StatusComp'
import { isHumanFirstGame } from '#battle/context/battleKind'
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { EntitySubType } from '#battle/define/EntityType'
import { raisesNoWarning, squaredDistanceToGhost } from '#battle/hud/notices/pieces/ghosts'
import { BattleBaseWarnUI } from '#battle/hud/notices/warnings/BattleBaseWarnUI'
import { StatusDefine } from '#common/define/StatusDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { MusicConfig } from '#tables/readers/MusicConfig'

const HEARTBEATS = [
  { upTo: 250, soundId: 1161 },
  { upTo: 400, soundId: 1162 },
  { upTo: 600, soundId: 1163 },
  { upTo: 80_000, soundId: 1164 },
]
/** Below this distance the blink doesn't change any more. */
const CONSTANT_BLINK_DISTANCE = 50
const SPEED_STEP = 0.05
const MIN_ALPHA = 0.2
/** The warning is explained this many times in a player's first game. */
const MAX_EXPLANATIONS = 3

const isUndetected = (statuses: StatusComp) => statuses.hasClientRuleType(StatusDefine.STATUS_TYPE_VISIBLE_CAMP) || raisesNoWarning(statuses)

/** Warns a human of a ghost. The nearer the ghost, the faster and redder the blink. */
export class BattleDangerWarnUI extends BattleBaseWarnUI {
  private speed = 0
  private soundId = 0
  private readonly heard = new Set<number>()
  private appearances = 0

  override OnEcsUpdate(): void {
    const viewer = CombatApi.viewEntity
    const range = viewer?.attributeComp?.dangerWarning ?? 0
    const distance = viewer?.subType === EntitySubType.Hum ? Math.sqrt(squaredDistanceToGhost(viewer, isUndetected)) : Number.POSITIVE_INFINITY
    if (distance > range) {
      this.stopTransition()
      return
    }
    this.startTransition()
    this.playHeartbeat(GlobalValue.isInSettlement ? 0 : heartbeatAt(distance))
    if (distance > CONSTANT_BLINK_DISTANCE) this.setSpeed(1 - distance / range)
    else this.speed = 1
  }

  override startTransition(): void {
    if (!this.parent) {
      const isExplained = isHumanFirstGame() && CombatApi.battleProxy.instanceTypeData?.showGhostNear !== false
      this.getChild('nearCom').visible = isExplained && ++this.appearances <= MAX_EXPLANATIONS
    }
    super.startTransition()
  }

  /** The distance decides which sound is played, so nothing is played at the start. */
  override playAudio(): void {}

  protected override stopAudio(): void {
    if (this.sound.isPlaying) logSound('停止音效：', this.soundId)
    super.stopAudio()
  }

  /** 0: silence. */
  private playHeartbeat(soundId: number): void {
    if (soundId !== this.soundId) this.stopAudio()
    this.soundId = soundId
    if (this.sound.isPlaying) return
    this.sound.play(soundId)
    if (!this.sound.isPlaying) return
    logSound(this.heard.has(soundId) ? '播放音效：' : '创建音效：', soundId)
    this.heard.add(soundId)
  }

  private setSpeed(speed: number): void {
    // The first speed is always applied, however small it is, because the warning must not start at full strength.
    if (this.speed > 0 && Math.abs(speed - this.speed) < SPEED_STEP) return
    this.speed = speed
    this.blink.timeScale = speed
    this.alpha = Math.max(MIN_ALPHA, speed)
  }
}

function logSound(event: string, soundId: number): void {
  Log.e('BattleDangerWarnUI', event + MusicConfig.inst.getTypeData(soundId, false)?.url)
}

function heartbeatAt(distance: number): number {
  for (const { upTo, soundId } of HEARTBEATS) if (distance <= upTo) return soundId
  return 0
}

bindToBattleUi(BattleDangerWarnUI, BATTLE_UI, 'DangerousCom')
