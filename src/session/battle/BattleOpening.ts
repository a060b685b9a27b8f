import { above } from '#common/above'
import { CallBackVo } from '#common/CallBackVo'
import { BundleDefine } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { withBundle } from '#framework/load/bundles'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { moduleHooks } from '#framework/module/moduleHooks'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { assets } from '#platform/engine/assets/assets'
import { BufferAsset } from '#platform/engine/assets/BufferAsset'
import type { Bundle } from '#platform/engine/assets/Bundle'
import { isGone } from '#platform/engine/assets/Gone'
import { TiledMapAsset } from '#platform/engine/assets/TiledMapAsset'
import type { BattleData, BattleKind } from '#session/battle/battleRecords'
import type { ServerLogicMediator } from '#session/ServerLogicMediator'
import { MapConfig } from '#tables/readers/MapConfig'

type Battle = BattleKind & Pick<BattleData, 'mapId'>

interface Listener {
  /** How much of the battle's files is loaded, in whole percent. After 100 the battle's module opens. */
  loaded(percent: number): void
  /** Asks the player whether to try again. Without it he is asked as for a match, which he may also leave. */
  failed?(retry: () => void): MyAlertWindow
}

/** The folder of the battle's window. */
const UI_FOLDER = 'fui'

/** Loads the files without which a battle can't be shown: those of its window, and its map, which may lack pictures. */
function loadNeeded({ mapId = 0 }: Battle, done: (error: Error | null) => void): void {
  const dir = MapConfig.inst.getTypeData(mapId, false)?.dir
  const load = (ui: Bundle, maps: Bundle) => {
    const map = dir ? [...maps.list(dir, BufferAsset), ...maps.list(dir, TiledMapAsset)] : []
    assets.loadMany([...ui.list(UI_FOLDER), ...map], null, done)
  }
  withBundle(UIDefine.BattleModule, (ui) => withBundle(BundleDefine.MAP, (maps) => load(ui, maps), done), done)
}

/** Loads a battle's files and then opens its module, for whatever shows the progress: a loading screen, the plain bar or a tutorial. */
export class BattleOpening {
  private stage: 'waiting' | 'files' | 'module' | 'over' = 'waiting'
  private battle: Battle | undefined
  private hasNeeded = false
  private percent = 0
  private question: MyAlertWindow | undefined
  private readonly onPreload = new CallBackVo((percent: number) => this.filesLoaded(percent))

  constructor(private readonly listener: Listener) {}

  /** false while the match is still being made. */
  get hasBattle(): boolean {
    return this.battle !== undefined
  }

  /**
   * Only the first call counts: a reconnect while loading brings the battle once more. After `stop` none does: a lesson's record may come late, when a match
   * has taken the lesson's place.
   */
  start(battle: Battle): void {
    if (this.battle || this.stage === 'over') return
    this.battle = battle
    this.load()
  }

  /** Stops whatever is under way, because it would open a battle that no longer exists. One that is open already closes by itself when it ends. */
  stop(): void {
    const { stage } = this
    this.stage = 'over'
    this.question?.hideNow()
    if (stage === 'files') above.BattlePreloadMgr?.getInstance().stopload(this.onPreload)
    else if (stage === 'module' && ModuleMgr.moduleWillOpen(UIDefine.BattleModule)) ModuleMgr.closeModule(UIDefine.BattleModule)
  }

  private load(): void {
    this.stage = 'files'
    this.hasNeeded = false
    this.percent = 0
    above.BattlePreloadMgr?.getInstance().load(this.battle!, this.onPreload, () => this.fail())
    // The preloading passes over what is missing. But without these files there is no battle, and the player should know before all others have come.
    loadNeeded(this.battle!, (error) => {
      if (this.stage !== 'files') return
      this.hasNeeded = !error
      if (isGone(error)) moduleHooks.offerRestart()
      if (error) this.fail()
      else if (this.percent >= 100) this.filesLoaded(this.percent)
    })
  }

  private filesLoaded(percent: number): void {
    this.percent = percent
    if (this.stage !== 'files' || (percent >= 100 && !this.hasNeeded)) return
    if (percent >= 100) this.stage = 'module'
    this.listener.loaded(percent)
    // The listener may have stopped this opening.
    if (this.stage !== 'module') return
    ModuleMgr.afterOpening(UIDefine.BattleModule, (isOpen) => isOpen || this.fail())
    ModuleMgr.openModule(UIDefine.BattleModule, false, this.battle)
  }

  private fail(): void {
    if (this.stage === 'over') return
    this.stage = 'waiting'
    above.BattlePreloadMgr?.getInstance().stopload(this.onPreload)
    const retry = () => {
      if (this.stage === 'waiting') this.load()
    }
    // By its name, because importing the session would be a circle.
    const session = MVCMgr.facade.retrieveMediator<ServerLogicMediator>('GameLoginMediator')
    this.question = this.listener.failed?.(retry) ?? session?.battle.loadingFailed(this.battle!, retry)
  }
}
