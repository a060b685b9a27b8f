/*
 * Draws a share from 0 to 1 as the filled part of a ring image and turns a light to the end of
 * that part. Both `value` and `showFill` go through the `value` setter, which redraws only on a
 * change. The direction affects nothing but the light's turn and isn't applied until the next
 * change, so it has to be set before the value that it is meant for.
 */
import { bindToBattleChild, bindToBattleUi } from '#battle/context/battleUi'
import { BattlePlugPkgName } from '#common/define/Enums'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiImage } from '#platform/ui/FuiImage'
import type { FuiObject } from '#platform/ui/FuiObject'

const FILL_STEPS = 100_000

/** A ring that fills, with a light at the head of the fill. */
export class BattleCircleBarUI extends FuiComponent {
  lightImg: FuiObject | null = null
  private img!: FuiImage
  /**
   * NaN equals nothing, not even itself, so the first assignment in `onConstruct` gets past the
   * equality check and draws the empty ring.
   */
  private fill = Number.NaN
  private direction = -1

  override onConstruct(): void {
    super.onConstruct()
    this.img = this.getChild('img')
    this.lightImg = this.findChild('light')
    this.value = 0
  }

  /** 0 to 1. */
  get value(): number {
    return this.fill
  }

  set value(value: number) {
    // Rounded down to steps of 1/100,000, so that tinier changes cause no redraw: 0.250004 becomes
    // 0.25.
    const fill = Math.floor(value * FILL_STEPS) / FILL_STEPS
    if (fill === this.fill) return
    this.fill = this.img.fillAmount = fill
    if (!this.lightImg) return
    this.lightImg.visible = fill > 0
    // A fill of 0.25 turns the light by 90 degrees for direction 1 and by -90 for direction -1.
    this.lightImg.rotation = fill * this.direction * 360
  }

  /** 1: clockwise; -1: anticlockwise. */
  setDirection(direction: number): void {
    this.direction = direction
  }

  /** Hidden while it is empty. */
  showFill(share: number): void {
    this.visible = share > 0
    this.value = share > 0 ? Math.min(share, 1) : 0
  }
}

/** For rings that fill clockwise. Those of skills fill the other way. */
export function clockwiseRing(host: FuiComponent, name: string): BattleCircleBarUI {
  const ring = host.getChild<BattleCircleBarUI>(name)
  ring.setDirection(1)
  return ring
}

bindToBattleChild(BattleCircleBarUI, 'HumanControlUI', 'circleBar', 'greenMc')
bindToBattleChild(BattleCircleBarUI, 'GhostControlUI', 'circleBar', 'attackComp/bar', 'blueBar', 'greenBar')
bindToBattleChild(BattleCircleBarUI, 'searchBarUI', 'yellowComp', 'pipeComp')
bindToBattleUi(BattleCircleBarUI, BattlePlugPkgName.HuntingUI, 'HuntingBlueBar', 'HuntingRedBar')
