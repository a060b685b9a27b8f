/** Screens that hold the game until the player has pressed their button, and a line of text on the battle's HUD. */

import type { ScreenParam } from '#modules/guide/screens/GuideBaseComp'
import { GuideBaseComp } from '#modules/guide/screens/GuideBaseComp'
import { CMD } from '#net/CMD'
import { now } from '#platform/engine/time'
import type { FuiButton } from '#platform/ui/FuiButton'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { Tagged } from '#platform/ui/text/Tagged'
import { flashIfHidden } from '#widgets/effects'

/** Both are measured from the end of the opening animation. */
const READING_MS = 3000
const HAND_DELAY_MS = 8000
const COUNT_INTERVAL_MS = 800

/** The button counts down first, so that the player has time to read. */
export class GuideCommUI extends GuideBaseComp {
  private button!: FuiButton

  override onConstruct(): void {
    super.onConstruct()
    this.button = this.getChildByPath('mc/btn')
    this.getChildByPath('mc/handMc').visible = false
    this.onTouch(this.getChild('img'), 'touch-start')
    this.onTouch(this.button, 'touch-start', () => {
      if (this.button.touchable) this.finish()
    })
  }

  override setData({ soundId }: ScreenParam): void {
    this.button.title = ''
    this.setReady(false)
    this.playSound(soundId)
    this.getChild<FuiComponent>('mc')
      .getTransition('t0')
      .play(() => {
        const startTime = now()
        this.every(() => this.tick(now() - startTime), COUNT_INTERVAL_MS)
      })
  }

  private tick(shownFor: number): void {
    const seconds = Math.ceil((READING_MS - shownFor) / 1000)
    this.button.title = seconds > 0 ? String(seconds) : ''
    this.setReady(seconds <= 0)
    if (shownFor < HAND_DELAY_MS) return
    this.showHand(this.getChildByPath('mc/handMc'))
    this.stopTimers()
  }

  private setReady(isReady: boolean): void {
    this.button.touchable = isReady
    this.button.grayed = !isReady
  }
}

export class GuideCommFullUI extends GuideCommUI {
  override onConstruct(): void {
    super.onConstruct()
    this.coverScreen()
  }
}

/** The button works at once. */
export class GuideCommUIEx extends GuideBaseComp {
  override onConstruct(): void {
    super.onConstruct()
    const wave = this.findChild<FuiComponent>('waveMc')
    const mc = this.findChild<FuiComponent>('mc')
    if (wave) wave.visible = false
    // Taps beside the button are for "img".
    if (mc) mc.opaque = false
    this.onTouch(this.findChild('img'), 'touch-start', () => flashIfHidden(wave))
    this.onTouch(mc?.findChild('btn') ?? this.findChild('btn'), 'touch-start', () => this.finish())
  }

  override setData({ soundId }: ScreenParam): void {
    this.playSound(soundId)
  }
}

export class GuideCommFullUIEx extends GuideCommUIEx {
  override onConstruct(): void {
    super.onConstruct()
    this.setPosition(0, 0)
    this.coverScreen()
  }
}

/** Created and placed by the battle's HUD. */
export class GuideCommTxtComp extends FuiComponent {
  override onConstruct(): void {
    super.onConstruct()
    this.setTxt('')
  }

  setTxt(text: string): void {
    this.getChild<FuiTextField>('txt').text = Tagged.of(text)
  }
}

/** Shows what the player has just found. */
export class GuideGetItemComp extends GuideBaseComp {
  override setData({ misicId }: ScreenParam): void {
    this.playSound(misicId)
  }
}

/** Offers a ghost who takes long to skip the fight. */
export class GhostGuideSkinComp extends GuideBaseComp {
  override onConstruct(): void {
    super.onConstruct()
    this.coverScreen()
    this.onTouch(this.getChild('btn'), 'touch-start', () => CMD.instance.skipToCombatEnd())
  }
}
