import type { AttributeComp } from '#battle/comps/AttributeComp'
import { CombatApi } from '#battle/context/CombatApi'
import { VoiceState } from '#battle/define/BattleEnums'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import type { BattleRoleInfo } from '#battle/model/BattleRoleInfo'
import { LastingScript } from '#battle/scripts/LastingScript'
import type { Step, Steps } from '#battle/scripts/voices/Steps'
import { anyOf } from '#common/ArrayUtil'
import { CallBackVo } from '#common/CallBackVo'
import { BattleBarrageType, BattleChatChannel, ELEMENTS, MicroStatus, RoleType, Sound } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { AudioItem } from '#services/sound/AudioItem'
import { AgoraReMgr } from '#services/voice/AgoraReMgr'
import { listOf } from '#tables/listOf'
import type { MusicTypeData } from '#tables/readers/MusicConfig'
import { MusicConfig } from '#tables/readers/MusicConfig'

/** A step in a script's table cell. Each script reads some of the fields. */
export interface VoiceStep {
  /** The shortest and the longest delay, in whole seconds. */
  time?: [number, number]
  soundList?: number[]
  soundId?: number
  descList?: string[]
  descStr?: string
  itemList?: number[]
  /** Squared. */
  distance?: number
}

interface Line {
  item: AudioItem
  speakers: RoleEntity[]
  callback?: () => void
}

const VOLUME = 0.3
/** This seat speaks if the line is for the seat of the viewed role. */
const SPARE_SEAT = 5

/** One of a step's lines; a step may have none. */
export function randomListValue<T>(list: readonly T[] | undefined): T | undefined {
  return anyOf(listOf(list))
}

/** A whole number, both ends included. */
export function randomTime(range: readonly number[] | undefined): number {
  return range ? range[0] + Math.floor(Math.random() * (range[1] - range[0] + 1)) : 0
}

/** Lets the player's computer teammates talk: with recorded lines, chat messages, and signals on the minimap. */
export abstract class Voice_base<Param> extends LastingScript<Param> {
  /** The other humans, in the order of their colours. */
  protected m_pIndexList: BattleRoleInfo[] = []
  /** The lines that are playing. */
  private m_pSoundList: Line[] = []
  /** Lists of steps that run at the same time. */
  private tracks: readonly Steps[] = []

  protected override start(): boolean {
    const me = String(GlobalValue.userInfo.userID)
    this.m_pIndexList = ELEMENTS.flatMap((element) => CombatApi.battleProxy.getRollInfoByColor(element) ?? []).filter(({ userID }) => userID !== me)
    this.tracks = this.plan()
    return this.tracks.length === 0
  }

  /** Returns the script's steps. Without any, it ends at once. */
  protected abstract plan(): Steps[]

  protected isFinished(tracks: readonly Steps[]): boolean {
    return tracks.every(isDone)
  }

  protected override step(sliceMs: number): boolean {
    if (this.m_pSoundList.length > 0 && isSilenced()) {
      for (const line of this.m_pSoundList) this.endLine(line, !GlobalValue.isInSettlement)
    }
    for (let i = 0; i < this.tracks.length; i++) this.tracks[i].update(sliceMs)
    return this.isFinished(this.tracks)
  }

  // --- steps

  protected after(step: VoiceStep | undefined, act: Step['act']): Step {
    return { delayMs: () => 1000 * randomTime(step?.time), act }
  }

  /** Plays one of the step's lines. */
  protected line(step: VoiceStep | undefined): Step {
    return this.after(step, () => this.playSound(randomListValue(step?.soundList)))
  }

  /** Like `line`, but the next step waits for the line's end. */
  protected wholeLine(step: VoiceStep | undefined): Step {
    return { ...this.after(step, (next) => this.playSound(randomListValue(step?.soundList), next)), waits: true }
  }

  /** Shows one of the step's texts, if `speaker` returns somebody. */
  protected barrage(step: VoiceStep | undefined, speaker: () => string | undefined): Step {
    return this.after(step, () => this.say(randomListValue(step?.descList), speaker()))
  }

  // --- teammates

  protected teammate(index: number): RoleEntity | undefined {
    return this.m_pCreator.getHeroEntityByUserId(this.m_pIndexList[index]?.userID)
  }

  /** The player's teammates who have a hero whose state passes the test. */
  protected teammates(counts: (state: AttributeComp) => boolean): RoleEntity[] {
    return this.m_pIndexList.flatMap((_, index) => this.teammate(index) ?? []).filter((hero) => counts(hero.attributeComp))
  }

  /** The user id of a teammate, or of the first one if there are fewer. */
  protected userAt(index: number): string | undefined {
    return (this.m_pIndexList[index] ?? this.m_pIndexList[0])?.userID
  }

  // --- talking

  /** Without `userID`, the teammate at `index` speaks, or the first one if there are fewer. */
  showBarrage(desc: string | undefined, index: number, userID?: string): void {
    const speaker = userID || this.userAt(index)
    if (GlobalValue.isInSettlement || !desc || !speaker) return
    CombatApi.link.talk.showLine({ userID: speaker, channel: BattleChatChannel.Entire, barrageType: BattleBarrageType.BARRAGE, desc })
  }

  /** Without a user, nobody speaks. */
  protected say(desc: string | undefined, userID: string | undefined): void {
    if (userID) this.showBarrage(desc, 0, userID)
  }

  /** Shows a signal on the minimap, with the number of a seat. */
  helpSingle(index: number, type: number, camp: number, x: number, y: number): void {
    CombatApi.minimap?.helpSingle({ index, type, camp, x, y })
  }

  protected signal(sender: RoleEntity | undefined, type: number, about: CoreEntity | undefined): void {
    const at = about?.positionComp
    if (sender && at) this.helpSingle(sender.attributeComp.index, type, sender.camp, at.sceneX, at.sceneY)
  }

  /** `callback` is called when the line has ended, or at once if voices are muted. The line is still played to its end after the end of the script. */
  protected playSound(musicId: number | undefined, callback?: () => void): void {
    if (isSilenced()) {
      callback?.()
      return
    }
    const row = MusicConfig.inst.getTypeData(musicId ?? 0, false)
    if (!row?.url) {
      Log.e(row ? `在music.csv中id=${musicId}的url未配置` : `在music.csv找不到id=${musicId}`)
      return
    }
    const line: Line = { item: CombatApi.scope.own(new AudioItem()), speakers: speakersOf(row), callback }
    this.m_pSoundList = [...this.m_pSoundList, line]
    playAIVoice(line.speakers, VoiceState.Speaking)
    line.item.loadSounds(row, VOLUME, Sound.AUDIO, { completion: new CallBackVo(() => this.endLine(line, true)) })
  }

  private endLine(line: Line, goesOn: boolean): void {
    this.m_pSoundList = this.m_pSoundList.filter((other) => other !== line)
    line.item.dispose()
    playAIVoice(line.speakers, VoiceState.Silent)
    if (goesOn) line.callback?.()
  }
}

function isDone(steps: Steps): boolean {
  return steps.isDone
}

function isSilenced(): boolean {
  return GlobalValue.isInSettlement || AgoraReMgr.instance.getMyVoiceData()?.radioStatus === MicroStatus.Mute
}

/** The heroes whose portraits show that they speak the line. */
function speakersOf({ misc }: MusicTypeData): RoleEntity[] {
  const { battleProxy, creator, viewEntity } = CombatApi
  const roles = battleProxy.getRolesByType(Number(misc?.roleType) > 0 ? Number(misc?.roleType) : RoleType.HUMAN)
  return roles
    .filter(({ index }) => index === Number(misc?.roleIndex))
    .map((role) => (role.heroUid === viewEntity?.key ? roles.find(({ index }) => index === SPARE_SEAT) : role))
    .flatMap((role) => creator.getHeroEntityByUserId(role?.userID) ?? [])
}

function playAIVoice(speakers: readonly CoreEntity[], state: VoiceState): void {
  for (const { attributeComp } of speakers) if (attributeComp) attributeComp.voiceState = state
}
