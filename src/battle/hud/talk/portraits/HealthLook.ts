/*
 * Turns a hero's health into pages, a bar and flashes on his portrait. It is called again and
 * again with current values and keeps only the last health itself; the former state is read back
 * from the controller. Comparing old with new decides whether an animation starts, so the old
 * values must be read before they are overwritten. A hero who is out goes through showOut instead
 * and gets no flashes.
 */
import type { AttributeComp } from '#battle/comps/AttributeComp'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import type { FuiTransition } from '#platform/ui/FuiTransition'

/** Pages of a human portrait's "state". */
export enum HumanState {
  Full,
  Hurt,
  Downed,
  Eliminated,
  TurnedGhost,
}

/** Pages of "hpNum" and "ctrlStyleColor" count the falls; the last one is for a player who is out. */
const NO_FALLS_LEFT = CombatDefine.MAX_RESUE_COUNT + 1
/**
 * A downed hero gets this colour however often he has been rescued.
 */
const DOWNED_COLOR = 2
/** Percent. */
const DOWNED_BAR = 30

/** A human portrait's state, its bar, its falls, and the flashes of a hit and of healing. */
export class HealthLook {
  private readonly state: FuiController
  private readonly falls: FuiController
  private readonly color: FuiController
  private readonly healing: FuiController
  private readonly bar: FuiProgressBar
  private readonly faces: readonly FuiObject[]
  /** From 0, so that a portrait flashes as healed when it first shows a standing hero. */
  private lastHp = 0

  constructor(private readonly portrait: FuiComponent) {
    this.state = portrait.getController('state')
    this.falls = portrait.getController('hpNum')
    this.color = portrait.getController('ctrlStyleColor')
    this.healing = portrait.getController('addHpEffect')
    this.bar = portrait.getChild('hpProgress')
    this.faces = [portrait.getChild('__icon'), portrait.getChild('__iconFx')]
  }

  showOut(state: HumanState): void {
    this.state.selectedIndex = state
    this.falls.selectedIndex = this.color.selectedIndex = NO_FALLS_LEFT
    this.bar.visible = false
    // One who has turned ghost keeps his face; only the eliminated lose it.
    this.showFace(state !== HumanState.Eliminated)
  }

  showLife({ hp, maxHp, beRescueCount }: AttributeComp): void {
    // Must be read before the controller is set below, or no change could be noticed.
    const before = this.state.selectedIndex
    const state = stateOf(hp, maxHp)
    const isDown = state === HumanState.Downed
    this.state.selectedIndex = state
    // The present fall counts before it has been rescued: after one rescue a standing hero is on
    // page 1, and when he goes down again on page 2, as far as the cap allows.
    this.falls.selectedIndex = Math.min(NO_FALLS_LEFT, beRescueCount + (isDown ? 1 : 0))
    this.color.selectedIndex = Math.min(NO_FALLS_LEFT, isDown ? DOWNED_COLOR : beRescueCount)
    this.bar.visible = state !== HumanState.Full
    // Plays once on entering a worse state: from full to hurt, or from anything else to downed.
    // Getting up from downed to hurt is no worsening.
    const isWorse = isDown ? before !== state : state === HumanState.Hurt && before === HumanState.Full
    if (isWorse) this.portrait.getTransition('t2').play()
    // 60 of 150 gives 40. A downed hero would give 0, so he gets a fixed length instead.
    this.bar.value = isDown ? DOWNED_BAR : (hp / maxHp) * 100
    this.showFace(true)
    if (hp < this.lastHp) this.flashHit()
    else if (hp > this.lastHp) this.flashHealing()
    this.lastHp = hp
  }

  reset(): void {
    this.hitFlash?.stop()
    this.healing.selectedIndex = 0
  }

  private showFace(isShown: boolean): void {
    for (const part of this.faces) part.visible = isShown
  }

  private get hitFlash(): FuiTransition | null {
    return this.portrait.getChild<FuiComponent>('hurtAnim').getTransitionAt(0)
  }

  private flashHit(): void {
    // A hit also ends a healing flash that is still showing.
    this.hitFlash?.play()
    this.healing.selectedIndex = 0
  }

  private flashHealing(): void {
    // Healing that comes in many small steps plays as one flash and doesn't start again with each
    // step.
    if (this.healing.selectedIndex === 1) return
    this.healing.selectedIndex = 1
    const flash = this.portrait.getChild<FuiLoader>('addHpEffect').component
    flash?.getTransition('t0').play(() => {
      // Back on page 0, the next healing can flash again.
      this.healing.selectedIndex = 0
    })
  }
}

function stateOf(hp: number, maxHp: number): HumanState {
  // Health above the maximum counts as full too. Zero or less is only downed here, because death
  // is sorted out before showLife is called.
  if (hp >= maxHp) return HumanState.Full
  return hp > 0 ? HumanState.Hurt : HumanState.Downed
}
