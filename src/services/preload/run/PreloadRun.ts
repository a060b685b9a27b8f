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

/** The most that a kind of work counts until it reports its end. */
const NEARLY = 0.99
/** ms that other players' customizations may hold the battle up. */
const VARIANT_LIMIT = 10_000
const WARM_UP = { ms: 200, atOnce: 12 }

/** The loading for one battle: folders are listed, then everything is loaded, then other players' variants for as long as there is time. */
export class PreloadRun {
  readonly lists = new PreloadLists()
  isRunning = true
  private readonly plan: PreloadPlan
  private readonly fractions: Fractions = { customize: 0, bundle: 0, resource: 0, music: 0 }
  /** The loader takes from it; emptied, it ends after the batch that is under way. */
  private waiting: AssetItem[] = []
  /** What was still waiting when the run was stopped. */
  private givenUp: AssetItem[] = []
  private variantTimer: TimerId = 0
  private playingClips = 0

  constructor(
    battleData: BattleSnapshot,
    private readonly onProgress: (fractions: Fractions) => void,
  ) {
    this.plan = new PreloadPlan(battleData, this.lists)
  }

  start(): void {
    // A row that cannot be read costs its assets, which are then loaded when they are shown; it must not cost the battle.
    guard(this.plan.build, this.plan)
    this.waiting = [...this.lists.resources]
    fetchAll(this.lists)
    LoadMgr.getInstance().getDirAssetsList(this.lists.dirs, this.progressOf('bundle'), (listed) => {
      if (!this.isRunning) return
      this.fractions.bundle = 1
      this.waiting.push(...listed)
      this.loadResources()
    })
  }

  /** Nothing is reported or begun any more. */
  stop(): void {
    this.isRunning = false
    timers.clear(this.variantTimer)
    this.lists.variants.length = 0
    this.givenUp.push(...this.waiting.splice(0))
  }

  /** Bundles of the listed folders, and of assets that a stopped run has not loaded. */
  bundlesInUse(): string[] {
    return LoadMgr.getInstance().getAllBundles([...this.givenUp, ...this.lists.dirs])
  }

  private loadResources(): void {
    const done = () => {
      if (!this.isRunning) return
      if (app.isNative && this.lists.warmUps.length > 0) this.warmUp(this.lists.warmUps.length)
      else this.fractions.music = 1
      this.plan.addPackages()
      this.report('resource', 1)
      this.loadVariants()
    }
    LoadMgr.getInstance().loadList(this.waiting, this.progressOf('resource'), done, true)
  }

  private loadVariants(): void {
    const { variants } = this.lists
    this.variantTimer = timers.once(() => variants.splice(0), VARIANT_LIMIT)
    LoadMgr.getInstance().loadList(variants, this.progressOf('customize'), () => {
      timers.clear(this.variantTimer)
      this.report('customize', 1)
    })
  }

  /** Phones decode a sound when it is first played, which must not be in the middle of a chase. One in each turn. */
  private warmUp(total: number): void {
    if (!this.isRunning) return
    const { warmUps } = this.lists
    const hasRoom = this.playingClips < WARM_UP.atOnce
    if (hasRoom) this.playSilently(warmUps.pop() as string)
    this.report('music', 1 - warmUps.length / total)
    if (warmUps.length > 0) timers.once(() => this.warmUp(total), hasRoom ? 0 : WARM_UP.ms)
  }

  private playSilently(path: string): void {
    LoadMgr.getInstance().loadRes(BundleDefine.MUSIC_URL, path, AudioClip, (clip) => {
      if (!this.isRunning) return
      this.playingClips++
      const id = audio.play(clip, false, 0)
      timers.once(() => {
        audio.stop(id)
        this.playingClips--
      }, WARM_UP.ms)
    })
  }

  private progressOf(kind: keyof Fractions): (done: number, total: number) => void {
    return (done, total) => this.report(kind, Math.min(NEARLY, done / total))
  }

  private report(kind: keyof Fractions, fraction: number): void {
    if (!this.isRunning) return
    this.fractions[kind] = fraction
    guard(this.onProgress, null, this.fractions)
  }
}
