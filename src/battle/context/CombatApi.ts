import { BattleScope } from '#battle/context/BattleScope'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { HudWidgets } from '#battle/define/HudWidgets'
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
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { MyBoolean } from '#common/MyBoolean'
import type { TimerId } from '#platform/engine/time'
import { Facade } from '#platform/notify/Facade'

/** The value of these fields between battles. They are typed as if they always existed, because they do while battle code runs. */
const NO_BATTLE = null as never

/** The running battle: how its parts reach each other, and the values that they share. */
export class CombatApi {
  static readonly facade = Facade.of('standard')
  /** Between battles, the closed scope of the last one. */
  static scope = new BattleScope()

  // --- from the opening of the main window to its disposal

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
  /** User id of the owner of `viewEntity`. With it, the viewed hero is recognised when it is created again. */
  static viewOwnerUserId = ''

  // --- switches

  /** Whether the battle has been restarted. */
  static isRestBattle = false
  static hideEscapeDoor = false
  static hideDieKnowColor = false
  /** Whether a camera may glide to its next target. Ours always jumps. */
  static isMapMoveLerp = true
  /** Set by testers in the console, to see the colours of all coffers on the minimap. */
  static cofferShowInMapDebug = false

  // --- taps and music

  /** The last ground item that was tapped, and when. Entities are pooled; the hash code tells whether this one is still the same item. */
  static pickItemDic: { entity?: CoreEntity; hashCode?: string; time: number } = { time: 0 }
  /** The music's volume, to be restored when a player who has joined late sees his HUD; 0: the music hasn't been silenced. */
  static inLoaderUISoundVolume = 0

  // --- network and timing, in ms

  /** The ping that was shown last. The next battle begins with it. */
  static pingValue = 10
  static pingValueList: number[] = []
  /** The pings that decide whether the player is asked to use mobile data. `time` is wall time. */
  static openWanPingList: { time: number; ping: number }[] = []
  /** Id of the latest requested move. It isn't reset between battles. */
  static moveDataID = 0
  /** The timers that report a slow network if a move isn't echoed in time, by move id. */
  static readonly moveInstructionsTimeStamp = new Map<number, TimerId>()
  /** While this is true, no frame is played and progress bars stand still. */
  static readonly frameJam = new MyBoolean(false)
  /** Time spent inside the current logic frame. */
  static logicFramePassTime = 0
  /** Time carried to the next tick while frames are predicted. Our clock never needs it. It isn't reset between battles. */
  static forceRemainClientFrameTime = 0

  private static _meshMap: MeshMap | undefined

  /** There is one mesh map for all battles. It is emptied between them. */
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

  // --- ends

  /** To be called when a battle is restarted. */
  static reset(): void {
    GlobalValue.isInSettlement = false
    GlobalValue.gameStart = false
    CombatApi.battleProxy?.restData()
    CombatApi.pingValueList = []
    CombatApi.openWanPingList = []
    CombatApi.hideDieKnowColor = false
    CombatApi.hideEscapeDoor = false
  }

  /** To be called at the end of a battle. */
  static clear(): void {
    CombatApi.battleProxy = CombatApi.sceneProxy = CombatApi.creator = CombatApi.link = CombatApi.sync = NO_BATTLE
    CombatApi.sceneMain = CombatApi.minimap = CombatApi.airLayer = CombatApi.controlEntity = CombatApi.viewEntity = null
    CombatApi.debugMeshMap = null
    CombatApi.viewOwnerUserId = ''
    CombatApi.inLoaderUISoundVolume = 0
    CombatApi.reset()
    CombatApi.isRestBattle = false
    CombatApi.isMapMoveLerp = true
    CombatApi.logicFramePassTime = 0
    CombatApi.moveInstructionsTimeStamp.clear()
    CombatApi.frameJam.reset()
    CombatDefine.myResBool.reset()
    CombatDefine.roleResBool.reset()
    GlobalValue.guideCreator = undefined
  }
}
