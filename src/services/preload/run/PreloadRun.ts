import { BundleDefine } from '#common/define/Enums'
import type { AssetItem } from '#framework/load/LoadMgr'
import { LoadMgr } from '#framework/load/LoadMgr'
import { app } from '#platform/engine/App'
import { AudioClip } from '#platform/engine/assets/AudioClip'
import { audio } from '#platform/engine/audio'
import { guard } from '#platform/engine/current'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import { PreloadLists } from '#services/preload/run/PreloadLists'
import { PreloadPlan } from '#services/preload/run/PreloadPlan'
import type { BattleSnapshot } from '#services/preload/run/snapshot'

/** How far each kind of work is, 0 to 1. */
export type Fractions = Record<'customize' | 'bundle' | 'resource' | 'music', number>

/** The most that a kind of work counts until it reports its end. */
const NEARLY = 0.99
/** ms that other players' customizations may hold the battle up. */
const VARIANT_LIMIT = 10_000
const WARM_UP = { ms: 200, atOnce: 12 }

/** The loading for one battle: folders are listed, then everything is loaded, then other players' variants for as long as there is time. */
export class PreloadRun {
  readonly lists = new PreloadLists()
  isRunning = true
  private readonly _plan: PreloadPlan
  private readonly _fractions: Fractions = { customize: 0, bundle: 0, resource: 0, music: 0 }
  /** The loader takes from it; emptied, it ends after the batch that is under way. */
  private _waiting: AssetItem[] = []
  /** What was still waiting when the run was stopped. */
  private _givenUp: AssetItem[] = []
  private _variantTimer: TimerId = 0
  private _playingClips = 0

  constructor(
    battleData: BattleSnapshot,
    private readonly _onProgress: (fractions: Fractions) => void,
  ) {
    this._plan = new PreloadPlan(battleData, this.lists)
  }

  start(): void {
    // A row that cannot be read costs its assets, which are then loaded when they are shown; it must not cost the battle.
    guard(this._plan.build, this._plan)
    this._waiting = [...this.lists.resources]
    LoadMgr.getInstance().getDirAssetsList(this.lists.dirs, this._progressOf('bundle'), (listed) => {
      if (!this.isRunning) return
      this._fractions.bundle = 1
      this._waiting.push(...listed)
      this._loadResources()
    })
  }

  /** Nothing is reported or begun any more. */
  stop(): void {
    this.isRunning = false
    timers.clear(this._variantTimer)
    this.lists.variants.length = 0
    this._givenUp.push(...this._waiting.splice(0))
  }

  /** Bundles of the listed folders, and of assets that a stopped run has not loaded. */
  bundlesInUse(): string[] {
    return LoadMgr.getInstance().getAllBundles([...this._givenUp, ...this.lists.dirs])
  }

  private _loadResources(): void {
    const done = () => {
      if (!this.isRunning) return
      if (app.isNative && this.lists.warmUps.length > 0) this._warmUp(this.lists.warmUps.length)
      else this._fractions.music = 1
      this._plan.addPackages()
      this._report('resource', 1)
      this._loadVariants()
    }
    LoadMgr.getInstance().loadList(this._waiting, this._progressOf('resource'), done, true)
  }

  private _loadVariants(): void {
    const { variants } = this.lists
    this._variantTimer = timers.once(() => variants.splice(0), VARIANT_LIMIT)
    LoadMgr.getInstance().loadList(variants, this._progressOf('customize'), () => {
      timers.clear(this._variantTimer)
      this._report('customize', 1)
    })
  }

  /** Phones decode a sound when it is first played, which must not be in the middle of a chase. One in each turn. */
  private _warmUp(total: number): void {
    if (!this.isRunning) return
    const { warmUps } = this.lists
    const hasRoom = this._playingClips < WARM_UP.atOnce
    if (hasRoom) this._playSilently(warmUps.pop() as string)
    this._report('music', 1 - warmUps.length / total)
    if (warmUps.length > 0) timers.once(() => this._warmUp(total), hasRoom ? 0 : WARM_UP.ms)
  }

  private _playSilently(path: string): void {
    LoadMgr.getInstance().loadRes(BundleDefine.MUSIC_URL, path, AudioClip, (clip) => {
      if (!this.isRunning) return
      this._playingClips++
      const id = audio.play(clip, false, 0)
      timers.once(() => {
        audio.stop(id)
        this._playingClips--
      }, WARM_UP.ms)
    })
  }

  private _progressOf(kind: keyof Fractions): (done: number, total: number) => void {
    return (done, total) => this._report(kind, Math.min(NEARLY, done / total))
  }

  private _report(kind: keyof Fractions, fraction: number): void {
    if (!this.isRunning) return
    this._fractions[kind] = fraction
    guard(this._onProgress, null, this._fractions)
  }
}
