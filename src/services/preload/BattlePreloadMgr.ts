import { above } from '#common/above'
import type { CallBackVo } from '#common/CallBackVo'
import { BundleDefine } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { LoadMgr } from '#framework/load/LoadMgr'
import { loadScript } from '#framework/load/loadScript'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { app } from '#platform/engine/App'
import { assets } from '#platform/engine/assets/assets'
import type { PreAnalysisEntry } from '#services/preload/run/PreloadLists'
import type { Fractions, PreloadRun } from '#services/preload/run/PreloadRun'
import type { BattleSnapshot } from '#services/preload/run/snapshot'
import { ShaderMgr } from '#services/scene/ShaderMgr'
import { SoundMgr } from '#services/sound/SoundMgr'
import type { BattleKind } from '#session/battle/battleRecords'
import { EffectConfig } from '#tables/readers/EffectConfig'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { DBParser } from '#widgets/skins/DBParser'

/** Bundles that nearly every battle needs something of. */
const COMMON_BUNDLES = [
  UIDefine.BattleModule,
  BundleDefine.MAP,
  BundleDefine.BATTLE,
  BundleDefine.BATTLE_PLUG,
  BundleDefine.BATTLE_ITEM_USE,
  BundleDefine.BATTLE_SKILL_HINT,
  BundleDefine.ARROW_FUI,
  BundleDefine.STATUS_ICON,
  BundleDefine.EVALUATE,
  BundleDefine.HONOR_TIP_UI,
  BundleDefine.LIGHT_IMG,
  BundleDefine.SMALL_MAP_POINT,
]
const ALWAYS_RELEASED = [BundleDefine.MAP, 'roof']
const NEVER_RELEASED: readonly string[] = [BundleDefine.SHADER, BundleDefine.DB_ASSETS, BundleDefine.MUSIC_URL, UIDefine.BattleModule]

/** Loads what a battle needs before its module opens, and releases it afterwards. The code of `PreloadRun` is loaded with the first battle. */
export class BattlePreloadMgr {
  // Shares of the progress; together 100.
  static readonly customizeResProgress = 30
  static readonly bundleProgress = 10
  static readonly otherProgress = 55
  static readonly musicProgress = 5

  private static instance: BattlePreloadMgr | undefined

  /** The last run, also when it has ended: its lists are still needed. */
  private run: PreloadRun | undefined
  /** Whom the load that is under way reports to. */
  private listener: CallBackVo | undefined

  static getInstance(): BattlePreloadMgr {
    BattlePreloadMgr.instance ??= new BattlePreloadMgr()
    return BattlePreloadMgr.instance
  }

  /** Whether a run is under way. */
  get loaded(): boolean {
    return this.run?.isRunning ?? false
  }

  /** Whether somebody has asked for a battle's resources and doesn't have them yet. */
  get isLoading(): boolean {
    return this.listener !== undefined
  }

  /**
   * Before a battle is known: loads the code of battles and the lists of their files, so that a run begins with the files themselves. With `kind`,
   * for a match that is being made, also fetches what such a battle needs whoever plays.
   */
  prepare(kind?: BattleKind): void {
    const lists = new Promise<void>((done) => LoadMgr.getInstance().loadBundleList([...EffectConfig.inst.getBundleList(), ...COMMON_BUNDLES], done))
    Promise.all([import('#services/preload/run/PreloadRun'), lists])
      .then(([{ fetchForBattle }]) => kind && !this.loaded && fetchForBattle(kind))
      // What fails here fails again, and is reported, when the battle needs it.
      .catch(() => {})
  }

  /**
   * The callback gets the progress in whole percent, rising, and 100 once, even if something could not be loaded. `failed` is called if the code for
   * it is missing. While another load is under way the call does nothing.
   */
  load(battleData: BattleSnapshot, callback: CallBackVo, failed?: () => void): void {
    if (this.listener) return
    this.listener = callback
    // Whether an effect has a customized variant is looked up in the index of its bundle.
    const effectBundles = new Promise<void>((done) => LoadMgr.getInstance().loadBundleList(EffectConfig.inst.getBundleList(), done))
    Promise.all([loadScript(() => import('#services/preload/run/PreloadRun')), effectBundles])
      .then(([{ PreloadRun }]) => {
        if (this.listener !== callback) return
        prepareForBattle(battleData)
        this.run = new PreloadRun(battleData, (fractions) => this.report(fractions, callback))
        this.run.start()
      })
      .catch((error) => {
        app.reportError(error)
        if (this.listener !== callback) return
        this.listener = undefined
        failed?.()
      })
  }

  /** With `callback`: only if the load reports to it, because several screens may have asked for the same battle. */
  stopload(callback?: CallBackVo): void {
    if (callback && callback !== this.listener) return
    this.listener = undefined
    if (this.run) this.destory()
  }

  /**
   * Bundles of which a finished run loaded only single assets (icons, effects) are kept for the next battle. So are those of pictures that the lobby shows.
   */
  destory(): void {
    LoadMgr.asyncLoadMode = true
    if (this.loaded) this.listener = undefined
    this.run?.stop()
    const used = this.run?.bundlesInUse().filter((name) => !NEVER_RELEASED.includes(name) && !ImageLoaderCom.isUsing(name)) ?? []
    for (const name of [...ALWAYS_RELEASED, ...used]) release(name)
  }

  /** The list itself: the battle takes from it the skins that it builds before its first frame. */
  getPreAnalysisDataList(): PreAnalysisEntry[] {
    return this.run?.lists.preAnalysis ?? []
  }

  private report({ customize, bundle, resource, music }: Fractions, callback: CallBackVo): void {
    const { customizeResProgress, bundleProgress, otherProgress, musicProgress } = BattlePreloadMgr
    const progress = Math.floor(customize * customizeResProgress + bundle * bundleProgress + resource * otherProgress + music * musicProgress)
    if (progress >= 100) {
      this.run?.stop()
      this.listener = undefined
    }
    callback.apply(progress)
    if (progress >= 100) SoundMgr.instance.stopAll()
  }
}

/** Releases what only the lobby needs, and makes loading as fast as possible. */
function prepareForBattle({ battleType }: BattleSnapshot): void {
  ShaderMgr.inst.initDefine(battleType)
  ModuleMgr.disposeModule(UIDefine.Customize)
  DBParser.instance.destoryAllNoUseFatory()
  LoadMgr.asyncLoadMode = false
}

function release(name: string): void {
  const bundle = assets.getBundle(name)
  if (!bundle) return
  FuiUtil.removePkgsOfBundle(name)
  bundle.releaseAll()
  assets.removeBundle(bundle)
}

declare module '#common/above' {
  interface Above {
    BattlePreloadMgr: typeof BattlePreloadMgr
  }
}
above.BattlePreloadMgr = BattlePreloadMgr
