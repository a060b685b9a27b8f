import { now } from '#platform/engine/time'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { onTapInBattle, playIn, playOut, QueueTurns } from '#widgets/hints/hintParts'

/** Taps are ignored at first, because they were probably meant for the screen before. */
const IGNORE_TAPS_MS = 1500

/** Shows something new that the player owns, on the whole screen, until he taps. */
export class CardHintCom extends FuiComponent {
  protected skinCom!: FuiComponent
  private readonly turns = new QueueTurns()
  /** The time from which a tap closes the card; infinite while it is closing. */
  private closesFrom = Number.POSITIVE_INFINITY

  override onConstruct(): void {
    super.onConstruct()
    this.skinCom = this.getChild('skinCom')
    this.onClick(this.onTap, this)
    onTapInBattle(this, () => this.onTap())
  }

  protected open(cookie: number | undefined): void {
    this.turns.hold(cookie)
    this.closesFrom = now() + IGNORE_TAPS_MS
    this.coverScreen()
    playIn(this.skinCom)
  }

  protected close(): void {
    this.removeFromParent()
    this.turns.end()
  }

  private onTap(): void {
    if (now() < this.closesFrom) return
    this.closesFrom = Number.POSITIVE_INFINITY
    playOut(this.skinCom, () => this.close())
  }
}
