import type { StatusComp } from '#battle/comps/StatusComp'
import { BattleScope } from '#battle/context/BattleScope'
import type { ScenePlace } from '#battle/context/CombatMath'
import type { SoundOptions, SoundPlace } from '#battle/context/hearing'
import { hears, wouldHear } from '#battle/context/hearing'
import { pickUp } from '#battle/context/pickUp'
import { hallwaySoundOf, itemArrowOf, skillArrowOf, skinSoundOf } from '#battle/context/variants'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { HudWidgets } from '#battle/define/HudWidgets'
import type { Id } from '#battle/define/snapshot'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import type { DebugMeshMap } from '#battle/extras/debug/DebugMeshMap'
import { MeshMap } from '#battle/geometry/MeshMap'
import type { BattleMapMgr } from '#battle/hud/minimap/BattleMapMgr'
import type { AirLayer } from '#battle/hud/panel/AirLayer'
import type { BattleServerMgr } from '#battle/link/BattleServerMgr'
import type { SyncMoveMgr } from '#battle/link/SyncMoveMgr'
import type { BattleProxy } from '#battle/model/BattleProxy'
import type { SceneProxy } from '#battle/model/SceneProxy'
import type { SceneMain } from '#battle/scene/SceneMain'
import type { Creator } from '#battle/world/Creator'
import { Config } from '#common/Config'
import { GameModeID } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { StatusDefine } from '#common/define/StatusDefine'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MyBoolean } from '#common/MyBoolean'
import { isMe } from '#common/users'
import type { TimerId } from '#platform/engine/time'
import { now } from '#platform/engine/time'
import { Facade } from '#platform/notify/Facade'
import { RecordPlayer } from '#services/replay/RecordPlayer'
import type { AudioItem } from '#services/sound/AudioItem'
import type { SoundId } from '#services/sound/BaseSoundMgr'
import { SoundMgr } from '#services/sound/SoundMgr'
import { CommConfig } from '#tables/readers/CommConfig'
import { MusicConfig } from '#tables/readers/MusicConfig'

/** Between battles. Such fields are typed as present, because battle code only runs while they are. */
const NO_BATTLE = null as never

/** ms in which a second tap on the same ground item is ignored. */
const DOUBLE_TAP = 300

const GHOST_HIDING_RULES = [StatusDefine.STATUS_TYPE_SKILL_YIRONG, StatusDefine.STATUS_TYPE_VISIBLE, StatusDefine.STATUS_TYPE_VISIBLE_CAMP]

/** The running battle: how its parts reach each other, and the few values and rules that they share. */
export class CombatApi {
  static readonly facade = Facade.of('standard')
  /** Between battles this is the closed scope of the last one. */
  static scope = new BattleScope()

  // --- there from the opening of the main window to its disposal

  static battleProxy: BattleProxy = NO_BATTLE
  static sceneProxy: SceneProxy = NO_BATTLE
  static creator: Creator = NO_BATTLE
  static link: BattleServerMgr = NO_BATTLE
  static sync: SyncMoveMgr = NO_BATTLE

  // --- may be missing in a battle too

  static sceneMain: SceneMain | null = null
  static minimap: BattleMapMgr | null = null
  /** Only for testers. */
  static debugMeshMap: DebugMeshMap | null = null
  static airLayer: AirLayer | null = null
  /** The hero whose inputs this client sends; for a spectator, the watched one. */
  static controlEntity: CoreEntity | null = null
  /** The role whose sight, hearing and light the screen shows. */
  static viewEntity: CoreEntity | null = null
  /** Owner of `viewEntity`: recognises the viewed hero when it is created again. */
  static viewOwnerUserId = ''

  // --- switches

  /** The battle has been restarted in place. */
  static isRestBattle = false
  static hideEscapeDoor = false
  static hideDieKnowColor = false
  /** For the console: the minimap shows the colours of all coffers. */
  static cofferShowInMapDebug = false
  /** The volume that the HUD gives back to the music after a late join. */
  static inLoaderUISoundVolume = 0

  // --- network and timing, in ms

  /** The ping last shown; the next battle starts from it. */
  static pingValue = 10
  static pingValueList: number[] = []
  /** Samples for the decision to switch to mobile data; `time` is wall time. */
  static openWanPingList: { time: number; ping: number }[] = []
  /** Id of the latest move instruction; it goes on counting through all battles. */
  static moveDataID = 0
  /** By move id: the timer that reports a slow network unless the server echoes the move first. */
  static readonly moveInstructionsTimeStamp = new Map<number, TimerId>()
  /** While this is true, no frame is played and progress bars stand still. */
  static readonly frameJam = new MyBoolean(false)
  /** Time spent inside the current logic frame. */
  static logicFramePassTime = 0

  /** The last ground item tapped. Entities are pooled, so it is remembered by its hash code. */
  private static readonly pickItemDic = { hashCode: '', time: 0 }
  private static _meshMap: MeshMap | undefined

  /** One mesh map for the whole run, which is emptied between battles. */
  static get meshMap(): MeshMap {
    if (!CombatApi._meshMap) {
      CombatApi._meshMap = new MeshMap()
      CombatApi._meshMap.onAddHinder = CombatApi.onHinderUpdate
      CombatApi._meshMap.onDelHinder = CombatApi.onHinderUpdate
    }
    return CombatApi._meshMap
  }

  static onHinderUpdate(): void {
    CombatApi.facade.sendNotification(MainNotes.MAP_HINDER_CHANGE)
  }

  /** A HUD widget, if this battle has it. */
  static hud<Key extends keyof HudWidgets>(key: Key): HudWidgets[Key] | undefined {
    return (CombatApi.creator?.getUIEntitySkin(key) ?? undefined) as HudWidgets[Key] | undefined
  }

  // --- frames

  static get frameTimeScale(): number {
    return Math.max(CombatApi.sync?.frameTimeScale ?? 1, Config.RECORD_PLAY_SPEED) * Config.RECORD_PLAY_PAUSE
  }

  /** Frames predicted since the last one of the server. */
  static get forecastCnt(): number {
    return CombatApi.sync?.forecastCnt ?? 0
  }

  static getFrameBufferLen(): number {
    return CombatApi.sync?.frameBuffer.length ?? 0
  }

  static checkSyncAllComplete(): void {
    CombatApi.sync?.checkSyncAllComplete()
  }

  // --- what kind of battle, and whose

  /** The client plays the server's part. */
  static guideClientBattle(): boolean {
    return CombatApi.battleProxy?.instanceTypeData?.guideClientBattle ?? false
  }

  static needGuideSystem(): boolean {
    return CombatApi.battleProxy?.instanceTypeData?.needGuideSys ?? false
  }

  static isHumanGuide(): boolean {
    return CombatApi.battleProxy?.battleType === TypeDefine.BATTLE_TYPE_GUIDEHUMAN && !RecordPlayer.inst.isWatchRecord
  }

  static isHumanFirstGame(): boolean {
    const user = GlobalValue.userInfo
    return !CombatApi.guideClientBattle() && isMe(CombatApi.viewEntity?.ownerBattleUserId) && !user.getModeData(GameModeID.free).humanGameCnt
  }

  /** false: the element of a downed human is first explained, not shown at once. */
  static get InViewKnowColor(): boolean {
    if (CombatApi.hideDieKnowColor || GlobalValue.isAudience || CombatApi.battleProxy?.mode !== GameModeID.free) return true
    return GlobalValue.userInfo.getModeData(GameModeID.free).ghostStar > CommConfig.inst.showKnowColorGhostStar
  }

  /** Whether the player steers the hero of that key; a summoned role doesn't count. */
  static checkIsMyControlHero(key: Id | null | undefined): boolean {
    const hero = CombatApi.controlEntity
    return !GlobalValue.isAudience && hero?.key === String(key) && isMe(hero.ownerBattleUserId) && !hero.attributeComp?.onwerHeroUid
  }

  /** Disguised or invisible. */
  static checkGhostHide(statuses: StatusComp | null | undefined): boolean {
    if (!statuses) return false
    for (const rule of GHOST_HIDING_RULES) if (statuses.hasClientRuleType(rule)) return true
    return false
  }

  /** Squared; the largest number when a position is missing. */
  static getDistance(a: ScenePlace | null | undefined, b: ScenePlace | null | undefined): number {
    return a && b ? (a.sceneX - b.sceneX) ** 2 + (a.sceneY - b.sceneY) ** 2 : Number.MAX_VALUE
  }

  /** A tap on a ground item, in the scene or in the pick-up list. */
  static pickItem({ entity }: { entity?: CoreEntity | null }): void {
    const last = CombatApi.pickItemDic
    if (!entity || (entity.hashCode === last.hashCode && now() - last.time < DOUBLE_TAP)) return
    last.hashCode = entity.hashCode
    last.time = now()
    pickUp(CombatApi, entity)
  }

  // --- variants of skins and customizations

  static readonly getSkillArrowBySkin = skillArrowOf
  static readonly getSoundIdBySkin = skinSoundOf

  static getItemArrowByCustomize(userId: Id, itemId: number, name: string): string {
    return itemArrowOf(CombatApi.battleProxy?.getRoleInfo(userId)?.useCustomize, itemId, name)
  }

  static getXuanGuanCustomizeSoundId(userId: Id, soundId: SoundId): SoundId {
    return hallwaySoundOf(CombatApi.battleProxy?.getRoleInfo(userId)?.useCustomize, soundId)
  }

  // --- sounds

  /** null: the viewer doesn't hear it. A dynamic loop is handed to its host, which plays it softer with distance. */
  static playSound(id: SoundId, options: SoundOptions = {}): AudioItem | null {
    const { reuse = true, onLoaded, onComplete } = options
    const host = options.host ?? options.source
    const row = MusicConfig.inst.getTypeData(id, false)
    if (host && row?.isDynamic && row.loopNum <= 0 && row.soundRange > 0) {
      // Each host has an item of its own, with the volume of its distance.
      const item = SoundMgr.instance.playEffect(id, onComplete, false, false, onLoaded, true)
      if (item) CombatApi.creator.addDynamicSound(host, row.soundRange, item)
      return item ?? null
    }
    const viewer = CombatApi.viewEntity
    if (viewer && !options.ignoreDistance && !hears(viewer, options)) return null
    return SoundMgr.instance.playEffect(id, onComplete, false, reuse, onLoaded) ?? null
  }

  static canPlayMusic(place: SoundPlace): boolean {
    return !CombatApi.viewEntity || wouldHear(CombatApi.viewEntity, place)
  }

  // --- ends

  /** For a battle that restarts in place. */
  static reset(): void {
    GlobalValue.isInSettlement = false
    GlobalValue.gameStart = false
    CombatApi.battleProxy?.restData()
    CombatApi.pingValueList = []
    CombatApi.openWanPingList = []
    CombatApi.hideDieKnowColor = false
    CombatApi.hideEscapeDoor = false
  }

  /** After a battle: nothing here keeps an entity, a timer or a reason for the next one. */
  static clear(): void {
    CombatApi.battleProxy = CombatApi.sceneProxy = CombatApi.creator = CombatApi.link = CombatApi.sync = NO_BATTLE
    CombatApi.sceneMain = CombatApi.minimap = CombatApi.airLayer = CombatApi.controlEntity = CombatApi.viewEntity = null
    CombatApi.debugMeshMap = null
    CombatApi.viewOwnerUserId = ''
    CombatApi.reset()
    CombatApi.isRestBattle = false
    CombatApi.inLoaderUISoundVolume = 0
    CombatApi.logicFramePassTime = 0
    CombatApi.moveInstructionsTimeStamp.clear()
    CombatApi.frameJam.reset()
    CombatApi.pickItemDic.hashCode = ''
    CombatDefine.myResBool.reset()
    CombatDefine.roleResBool.reset()
    GlobalValue.guideCreator = undefined
  }
}
