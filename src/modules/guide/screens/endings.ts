/** The screens whose button leads out of a lesson. */

import { LogId, RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import type { ScreenParam } from '#modules/guide/screens/GuideBaseComp'
import { GuideBaseComp } from '#modules/guide/screens/GuideBaseComp'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTransition } from '#platform/ui/FuiTransition'
import { flashIfHidden } from '#widgets/effects'

/**
 * Counted from the construction of the screen by GuideGhost2EndComp, so its hand appears after 3
 * seconds whatever the sound is doing.
 */
const HAND_DELAY_MS = 3000

/** Its hand appears when the first sound is over. */
export class GuideHumanEndComp extends GuideBaseComp {
  override onConstruct(): void {
    super.onConstruct()
    this.coverScreen()
    const ui = this.getChild<FuiComponent>('ui')
    const wave = ui.getChild<FuiComponent>('waveMc')
    // Taps beside the button are for "img".
    ui.opaque = false
    // Both start hidden. The wave comes with a tap on "img", the hand from setData or, in
    // GuideGhostEndComp, at once.
    wave.visible = this.getChild('handUI').visible = false
    this.onTouch(this.getChild('img'), 'touch-end', () => flashIfHidden(wave))
    // The arrow looks press() up at the tap, so a subclass changes what the button does without
    // adding a second listener.
    this.onTouch(ui.getChild('btn'), 'touch-end', () => this.press())
  }

  override setData({ soundList = [] }: ScreenParam): void {
    // Only index 0 reveals the hand. A missing or empty list plays nothing, and here the hand then
    // stays hidden.
    for (const [i, sound] of soundList.entries())
      this.playSound(sound, () => {
        // The callback can come after press() has disposed the screen, so its children are left
        // alone then.
        if (i === 0 && !this.isDisposed) this.showHand(this.getChild('handUI'))
      })
  }

  protected press(): void {
    CMD.instance.operlog(LogId.Log_2300)
    this.exitBattle(RoleType.HUMAN)
    this.dispose()
  }
}

/** Stays until there is an answer about the room. */
export class GuideGhostEndComp extends GuideHumanEndComp {
  /**
   * Nothing sets it back, so one press counts for the life of the screen.
   */
  private isPressed = false

  override onConstruct(): void {
    super.onConstruct()
    this.exitTransition.autoPlay = false
    this.showHand(this.getChild('handUI'))
    this.setPosition(0, 0)
  }

  protected override get exitTransition(): FuiTransition {
    return this.getTransition('hide')
  }

  protected override press(): void {
    // Each press would ask for another room.
    if (this.isPressed || this.exitTransition.playing) return
    this.isPressed = true
    // Unlike the inherited press(), this one doesn't dispose the screen or write a log entry, so
    // the sounds have to be stopped here.
    this.exitBattle(RoleType.GHOST)
    this.stopSounds()
  }
}

export class GuideGhost2EndComp extends GuideBaseComp {
  override onConstruct(): void {
    super.onConstruct()
    this.coverScreen()
    const hand = this.getChild<FuiComponent>('handMc')
    hand.visible = false
    this.later(() => this.showHand(hand), HAND_DELAY_MS)
    this.onTouch(this.getChild('img'), 'touch-start')
    // Disposal sits here and not in press(), so Guide2EndComp can replace press() and is still
    // closed afterwards.
    this.onTouch(this.getChildByPath('mc/btn'), 'touch-start', () => {
      this.press()
      this.dispose()
    })
  }

  protected press(): void {
    this.exitBattle(RoleType.GHOST)
  }
}

export class Guide2EndComp extends GuideGhost2EndComp {
  override setData({ soundId }: ScreenParam): void {
    this.playSound(soundId)
  }

  protected override press(): void {
    // Set before the notification and the exit, so that whatever they trigger already finds the
    // flag.
    GlobalValue.reconnectExitBattle = true
    MVCMgr.facade.sendNotification(MainNotes.GUIDE_UI_MC_PLAY_COMPLETE)
    this.exitBattle(RoleType.HUMAN)
  }
}
