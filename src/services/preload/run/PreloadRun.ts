import { BundleDefine } from '#common/define/Enums'
import type { AssetItem } from '#framework/load/LoadMgr'
import { LoadMgr } from '#framework/load/LoadMgr'
import { app } from '#platform/engine/App'
import { AudioClip } from '#platform/engine/assets/AudioClip'
import { assets } from '#platform/engine/assets/assets'
import { audio } from '#platform/engine/audio'
import { guard } from '#platform/engine/current'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import { PreloadLists } from '#services/preload/run/PreloadLists'
import { PreloadPlan } from '#services/preload/run/PreloadPlan'
import type { BattleSnapshot } from '#services/preload/run/snapshot'

/** The files that every battle of this kind needs, before it is known who plays. */
export function fetchForBattle(kind: BattleSnapshot): void {
  const lists = new PreloadLists()
  new PreloadPlan(kind, lists).build()
  fetchAll(lists)
}

function fetchAll({ dirs, resources }: PreloadLists): void {
  assets.fetch([...dirs.map(({ bundle, path }) => ({ bundle, dir: path })), ...resources])
}

/** How far each kind of work is, 0 to 1. */
export type Fractions = Record<'customize' | 'bundle' | 'resource' | 'music', number>

/** The most that a kind of work counts before it has ended. */
const MAX_UNFINISHED = 0.99
/** How long the battle waits for other players' customizations. */
const VARIANT_TIMEOUT_MS = 10_000
const WARM_UP_MS = 200
const MAX_WARM_UPS_AT_ONCE = 12

/** Loads everything for one battle: lists the folders, loads the assets, and then other players' variants until the timeout. */
export class PreloadRun {
  readonly lists = new PreloadLists()
  isRunning = true
  private readonly plan: PreloadPlan
  private readonly fractions: Fractions = { customize: 0, bundle: 0, resource: 0, music: 0 }
  /** The loader takes its assets from this list. Emptying it makes the loader end after the present batch. */
  private pending: AssetItem[] = []
  /** Assets that had not been loaded when the run was stopped. */
  private notLoaded: AssetItem[] = []
  private variantTimer: TimerId = 0
  private playingClips = 0

  constructor(
    battleData: BattleSnapshot,
    private readonly onProgress: (fractions: Fractions) => void,
  ) {
    this.plan = new PreloadPlan(battleData, this.lists)
  }

  start(): void {
    // A table row that cannot be read must not prevent the battle. Its assets are then loaded when they are shown.
    guard(this.plan.build, this.plan)
    this.pending = [...this.lists.resources]
    fetchAll(this.lists)
    LoadMgr.getInstance().getDirAssetsList(this.lists.dirs, this.progressOf('bundle'), (listed) => {
      if (!this.isRunning) return
      this.fractions.bundle = 1
      this.pending.push(...listed)
      this.loadResources()
    })
  }

  /** After this call nothing more is loaded or reported. */
  stop(): void {
    this.isRunning = false
    timers.clear(this.variantTimer)
    this.lists.variants.length = 0
    this.notLoaded.push(...this.pending.splice(0))
  }

  /** Bundles of the listed folders, and of assets that a stopped run has not loaded. */
  bundlesInUse(): string[] {
    return LoadMgr.getInstance().getAllBundles([...this.notLoaded, ...this.lists.dirs])
  }

  private loadResources(): void {
    const done = () => {
      if (!this.isRunning) return
      if (app.isNative && this.lists.warmUps.length > 0) this.warmUp(this.lists.warmUps.length)
      else this.fractions.music = 1
      this.plan.addPackages()
      this.setProgress('resource', 1)
      this.loadVariants()
    }
    LoadMgr.getInstance().loadList(this.pending, this.progressOf('resource'), done, true)
  }

  private loadVariants(): void {
    const { variants } = this.lists
    this.variantTimer = timers.once(() => variants.splice(0), VARIANT_TIMEOUT_MS)
    LoadMgr.getInstance().loadList(variants, this.progressOf('customize'), () => {
      timers.clear(this.variantTimer)
      this.setProgress('customize', 1)
    })
  }

  /** Phones decode a sound when it is first played, which takes too long during a battle. So each is played silently here, one per call. */
  private warmUp(total: number): void {
    if (!this.isRunning) return
    const { warmUps } = this.lists
    const hasRoom = this.playingClips < MAX_WARM_UPS_AT_ONCE
    if (hasRoom) this.playSilently(warmUps.pop() as string)
    this.setProgress('music', 1 - warmUps.length / total)
    if (warmUps.length > 0) timers.once(() => this.warmUp(total), hasRoom ? 0 : WARM_UP_MS)
  }

  private playSilently(path: string): void {
    LoadMgr.getInstance().loadRes(BundleDefine.MUSIC_URL, path, AudioClip, (clip) => {
      if (!this.isRunning) return
      this.playingClips++
      const id = audio.play(clip, false, 0)
      timers.once(() => {
        audio.stop(id)
        this.playingClips--
      }, WARM_UP_MS)
    })
  }

  private progressOf(kind: keyof Fractions): (done: number, total: number) => void {
    return (done, total) => this.setProgress(kind, Math.min(MAX_UNFINISHED, done / total))
  }

  private setProgress(kind: keyof Fractions, fraction: number): void {
    if (!this.isRunning) return
    this.fractions[kind] = fraction
    guard(this.onProgress, null, this.fractions)
  }
}
