/*
 * Sells two packs and places their panels over the height of the background. The values in the
 * arguments are matched by index with a text and an animated component, so the package needs a
 * txtProp and a comProp for each of them. The layout is scheduled at start-up and again after each
 * change of size. A purchase goes through a question, with log entries of their own for the offer,
 * the yes and the no.
 */
import { LogId, LogType, MoneyName } from '#common/define/Enums'
import { askSure } from '#framework/ui/alerts'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { tagged } from '#platform/ui/text/Tagged'
import type { PackId } from '#widgets/features/activity/families/TwoPacksPage'
import { TwoPacksPage } from '#widgets/features/activity/families/TwoPacksPage'
import type { Pack } from '#widgets/features/activity/packs'
import { contentsOf } from '#widgets/features/activity/packs'

const PACKS = {
  1: { nameInLog: '五行者进阶礼包', question: '购买五行变强礼包吗？' },
  2: { nameInLog: '审判者进阶礼包', question: '购买审判变强礼包吗？' },
}

/** A pack for each camp, with the values that it raises. */
export class Activity22Window extends TwoPacksPage<{ addValue: number[] }> {
  private part1!: FuiObject
  private part2!: FuiObject
  private bgCom!: FuiObject

  protected override initView(): void {
    super.initView()
    this.on(FuiEvents.SIZE_CHANGED, this.adjustSoon, this)
    for (const [i, value] of this.args.addValue.entries()) this.getChildRecursive(`txtProp${i}`).text = `+${value}`
  }

  override onStartUp(): void {
    CMD.instance.operlog(LogId.Log_3719)
    super.onStartUp()
    this.adjustSoon()
    for (const i of this.args.addValue.keys()) {
      const rise = this.getChildRecursive<FuiComponent>(`comProp${i}`).getTransition('t0')
      // Speeds from 0.8 to just under 1.2 let the animations drift apart instead of moving in
      // step.
      rise.timeScale = 0.8 + 0.4 * Math.random()
      rise.play()
    }
  }

  /** When all parts have their new sizes. */
  private adjustSoon(): void {
    this.scheduleOnce(this.adjustScreen, 0, this)
  }

  /** Spreads the two panels over the height of the background. */
  private adjustScreen(): void {
    const { part1, part2, bgCom } = this
    const free = Math.floor(bgCom.height - part1.height - part2.height)
    // The gap is about 80% of a third of the free height. With a background of 1000 and panels of
    // 300 each, 400 is free and the gap is 133 - 26 = 107; the panels then start at 146 and 553,
    // which leaves 147 below.
    const gap = Math.floor(free / 3) - Math.floor((free / 3) * 0.2)
    part1.y = Math.floor((free - gap) / 2)
    part2.y = part1.y + gap + part1.height
  }

  protected offer(id: PackId, pack: Pack): void {
    const { nameInLog, question } = PACKS[id]
    CMD.instance.operlog(LogId.Log_3720, LogType.OutBattle, [nameInLog])
    const price = tagged`[size=25][color=#E2F4FF]确定花费${pack.costValue}${MoneyName.emoney}${question}[/color][/size]`
    const sure = () => {
      CMD.instance.operlog(LogId.Log_3721)
      this.buy(id)
    }
    askSure(tagged`${price}\n[size=21][color=#90ACBD]${contentsOf(pack)}[/color][/size]`, sure, () => CMD.instance.operlog(LogId.Log_3722))
  }
}
