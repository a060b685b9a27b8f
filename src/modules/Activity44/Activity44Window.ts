import { Click } from '#framework/module/bindings'
import { CELLS, Ring } from '#modules/Activity44/Ring'
import { isAccepted } from '#net/reply'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { Bonus } from '#session/rules/RewardUtil'
import { RewardUtil } from '#session/rules/RewardUtil'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'
import { RewardRow } from '#widgets/features/RewardRow'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

enum DrawType {
  ONCE = 1,
  FIVE_TIMES,
}

interface DrawArgs {
  /** Seconds between two requests for the pool. */
  autoRefresh: number
  /** By cell. The one without a bonus wins a part of the pool. */
  draw?: { bonus?: Bonus }[]
}

/** A lucky draw on a ring of prizes. The server draws; the light only shows it. */
export class Activity44Window extends ActivityPage<object, DrawArgs> {
  private poolLab!: FuiObject
  private cells: FuiComponent[] = []
  private readonly ring = new Ring()

  protected override initView(): void {
    super.initView()
    this.cells = Array.from({ length: CELLS }, (_, i) => this.getComponent(`n${i}`))
    for (const [i, cell] of this.cells.entries()) {
      // Other packages have drawn the prizes.
      const prize = cell.findChild<FuiList>('lstPrize')
      if (prize) new RewardRow(prize).show(RewardUtil.analysisBonus(this.args.draw?.[i]?.bonus) ?? [])
    }
    this.schedule(() => this.loadPool(), this.args.autoRefresh * 1000)
  }

  override onStartUp(): void {
    this.ring.skip()
    super.onStartUp()
    this.loadPool()
  }

  protected refresh(): void {
    for (let i = 0; i < CELLS; i++) selectPage(this.cells[i], 'c1', i === this.ring.litCell)
    selectPageIfThere(this.contentPane, 'running', this.ring.isRunning)
  }

  override onFrame(dt: number): void {
    super.onFrame(dt)
    if (!this.ring.isRunning) return
    this.ring.step(dt)
    this.refresh()
  }

  private async loadPool(): Promise<void> {
    const { data } = await this.request<{ num: number }>('getSmoneyPoolValue', { drawType: DrawType.FIVE_TIMES })
    if (data && !this.isDisposed) this.poolLab.text = data.num
  }

  /** A tap during a draw does nothing: the second of two quick taps would pay for another one. */
  private onDraw(drawType: DrawType): void {
    if (!this.isUnderWay('draw')) this.playInPopupQueue(() => this.guarded('draw', () => this.draw(drawType)))
  }

  private async draw(drawType: DrawType): Promise<void> {
    const reply = await this.request<number[]>('luckDraw', { drawType })
    if (!isAccepted(reply) || this.isDisposed) return
    this.loadPool()
    await this.ring.run(reply.data ?? [])
  }

  @Click('btnRun')
  onRun(): void {
    this.onDraw(DrawType.ONCE)
  }

  @Click('btnRun5')
  onRun5(): void {
    this.onDraw(DrawType.FIVE_TIMES)
  }

  @Click('btnPass')
  onPass(): void {
    this.ring.skip()
    this.refresh()
  }
}
