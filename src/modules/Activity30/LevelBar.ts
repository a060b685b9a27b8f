import { SoundEnum } from '#common/define/SoundEnum'
import type { BaseWindow } from '#framework/module/BaseWindow'
import { Tween } from '#framework/module/Tween'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import { SoundMgr } from '#services/sound/SoundMgr'
import { activity30Config } from '#tables/readers/activity30Config'
import { flash } from '#widgets/features/activity/flash'
import { selectPage } from '#widgets/selectPage'

/** ms for each percent of the bar. */
const PACE = 7.5

/** The place of a number of points: `into` its level, which is `span` long. The last level has no span. */
export function standing(points: number): { level: number; into: number; span?: number } {
  const level = activity30Config.inst.getLevel(points)
  const floor = floorOf(level) ?? 0
  const next = floorOf(level + 1)
  return { level, into: points - floor, span: next && next - floor }
}

const floorOf = (level: number) => activity30Config.inst.getTypeData(level, false)?.levelUpValue

/** The movements of the bar from one number of points to another: each fills its level up to so many percent. */
export function levelSteps(from: number, to: number): { level: number; percent: number; ms: number }[] {
  const [start, end] = [standing(from), standing(to)]
  const percentOf = ({ into, span }: typeof start) => (span ? (100 * into) / span : 100)
  const steps = []
  for (let level = start.level; level < end.level; level++) steps.push({ level, percent: 100, ms: PACE * (100 - (steps.length > 0 ? 0 : percentOf(start))) })
  return end.span ? [...steps, { level: end.level, percent: percentOf(end), ms: PACE * percentOf(end) }] : steps
}

/** The page's level with its bar. The page takes no touches while that fills. */
export class LevelBar {
  private points = 0
  private isFilling = false

  constructor(private readonly page: BaseWindow) {}

  /** Points that come while it fills show when that is over. */
  show(points: number, animate: boolean): void {
    const before = this.points
    this.points = points
    if (this.isFilling) return
    if (animate && points !== before) this.fill(before)
    else this.draw(standing(points))
  }

  private draw({ level, into, span }: ReturnType<typeof standing>): void {
    const page = this.page
    if (page.isDisposed) return
    // The font draws the letter as the word for a level.
    page.getChildRecursive('txtLevel').text = `${level}j`
    page.getChildRecursive('txtExp1').text = Math.floor(into)
    page.getChildRecursive('txtExp2').text = span ?? ''
    page.getChildRecursive<FuiProgressBar>('progExp').value = span ? (100 * into) / span : 100
    selectPage(page.contentPane, 'full', !span)
  }

  private fill(from: number): void {
    const start = standing(from)
    const bar = { percent: start.span ? (100 * start.into) / start.span : 100 }
    const tween = Tween.get(bar)
    this.setFilling(true)
    this.celebrate(SoundEnum.ACTIVITY_POINTS, 'progEffectCom')
    for (const { level, percent, ms } of levelSteps(from, this.points)) {
      const { span = 0 } = standing(floorOf(level) ?? 0)
      tween.to({ percent }, ms, () => this.draw({ level, into: (bar.percent * span) / 100, span }))
      if (percent < 100) continue
      tween.call(() => {
        bar.percent = 0
        this.celebrate(SoundEnum.ACTIVITY_LEVEL_UP, 'LvEffectCom')
      })
    }
    tween.call(() => {
      this.setFilling(false)
      this.draw(standing(this.points))
    })
  }

  private celebrate(sound: SoundEnum, effect: string): void {
    if (!this.page.onStage) return
    SoundMgr.instance.playEffect(sound)
    flash(this.page.getChildRecursive(effect))
  }

  private setFilling(isFilling: boolean): void {
    this.isFilling = isFilling
    if (!this.page.isDisposed) this.page.touchable = !isFilling
  }
}
