import { SoundEnum } from '#common/define/SoundEnum'
import type { BaseWindow } from '#framework/module/BaseWindow'
import { Tween } from '#framework/module/Tween'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import { SoundMgr } from '#services/sound/SoundMgr'
import { activity30Config } from '#tables/readers/activity30Config'
import { flash } from '#widgets/effects'
import { selectPage } from '#widgets/selectPage'

const MS_PER_PERCENT = 7.5

/** How far a player is in a level. The last level needs no points. */
interface LevelProgress {
  level: number
  gained: number
  needed?: number
}

function progressAt(points: number): LevelProgress {
  const level = activity30Config.inst.getLevel(points)
  const floor = floorOf(level) ?? 0
  const next = floorOf(level + 1)
  return { level, gained: points - floor, needed: next && next - floor }
}

const floorOf = (level: number) => activity30Config.inst.getTypeData(level, false)?.levelUpValue

function percentOf({ gained, needed }: LevelProgress): number {
  return needed ? (100 * gained) / needed : 100
}

/** How the bar moves from one number of points to another: one step for each level, which fills up to `percent`. */
export function levelSteps(from: number, to: number): { level: number; percent: number; ms: number }[] {
  const [start, end] = [progressAt(from), progressAt(to)]
  const steps = []
  for (let level = start.level; level < end.level; level++) {
    const filled = level === start.level ? percentOf(start) : 0
    steps.push({ level, percent: 100, ms: MS_PER_PERCENT * (100 - filled) })
  }
  if (end.needed) steps.push({ level: end.level, percent: percentOf(end), ms: MS_PER_PERCENT * percentOf(end) })
  return steps
}

/** Its effects in the page: for points, and for a new level. */
export const BAR_EFFECTS = ['progEffectCom', 'LvEffectCom'] as const

/** The page's level with its bar. The page takes no touches while the bar moves. */
export class LevelBar {
  private points = 0
  private isFilling = false

  constructor(private readonly page: BaseWindow) {}

  /** Points that are added while the bar moves are shown when it stands still. */
  show(points: number, animate: boolean): void {
    const before = this.points
    this.points = points
    if (this.isFilling) return
    if (animate && points !== before) this.fill(before)
    else this.draw(progressAt(points))
  }

  private draw(progress: LevelProgress): void {
    const { page } = this
    const { level, gained, needed } = progress
    if (page.isDisposed) return
    // The font draws the letter as the word for a level.
    page.getChildRecursive('txtLevel').text = `${level}j`
    page.getChildRecursive('txtExp1').text = Math.floor(gained)
    page.getChildRecursive('txtExp2').text = needed ?? ''
    page.getChildRecursive<FuiProgressBar>('progExp').value = percentOf(progress)
    selectPage(page.contentPane, 'full', !needed)
  }

  private fill(from: number): void {
    const bar = { percent: percentOf(progressAt(from)) }
    const tween = Tween.get(bar)
    this.setFilling(true)
    this.showEffect(SoundEnum.ACTIVITY_POINTS, 'progEffectCom')
    for (const { level, percent, ms } of levelSteps(from, this.points)) {
      const { needed = 0 } = progressAt(floorOf(level) ?? 0)
      tween.to({ percent }, ms, () => this.draw({ level, gained: (bar.percent * needed) / 100, needed }))
      if (percent < 100) continue
      tween.call(() => {
        bar.percent = 0
        this.showEffect(SoundEnum.ACTIVITY_LEVEL_UP, 'LvEffectCom')
      })
    }
    tween.call(() => {
      this.setFilling(false)
      this.draw(progressAt(this.points))
    })
  }

  private showEffect(sound: SoundEnum, effect: (typeof BAR_EFFECTS)[number]): void {
    if (!this.page.onStage) return
    SoundMgr.instance.playEffect(sound)
    flash(this.page.getChildRecursive(effect))
  }

  private setFilling(isFilling: boolean): void {
    this.isFilling = isFilling
    if (!this.page.isDisposed) this.page.touchable = !isFilling
  }
}
