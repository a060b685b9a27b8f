import { isHumanGuide } from '#battle/context/battleKind'
import { CombatApi } from '#battle/context/CombatApi'
import { playSound } from '#battle/context/sounds'
import { PickItemType } from '#battle/define/BattleEnums'
import type { BagItemInfo } from '#battle/model/BagItemInfo'
import { BattleBagItemOperationMode } from '#common/define/Enums'
import { now } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { selectPage } from '#widgets/selectPage'

/** A tap this soon after an offer has ended was still meant for it. */
const LATE_TAP_MS = 400

/** The button with which a slot offers to drop, exchange or transform what it holds. */
export class OperationOffer {
  mode = BattleBagItemOperationMode.USE
  readonly button: FuiObject
  private isShown = false
  private endTime = Number.NEGATIVE_INFINITY

  constructor(private readonly slot: FuiComponent) {
    this.button = slot.getChild('btnOperation')
    this.button.visible = false
    // It may put away more than the button.
    const going = slot.getTransition('hideOperationBtn')
    going.play()
    going.stop()
  }

  /** An exchange ends by itself once the item on the ground is out of reach or gone. */
  get isStale(): boolean {
    return this.mode === BattleBagItemOperationMode.EXCHANGE && !CombatApi.battleProxy.pickClickEntity
  }

  get hasJustEnded(): boolean {
    return this.mode === BattleBagItemOperationMode.USE && now() - this.endTime < LATE_TAP_MS
  }

  forgetEnd(): void {
    this.endTime = Number.NEGATIVE_INFINITY
  }

  /** `applies`: true if the slot holds something that the mode is for. */
  set(mode: BattleBagItemOperationMode, applies: boolean): void {
    const isShown = applies && mode > BattleBagItemOperationMode.USE
    const [coming, going] = ['showOperationBtn', 'hideOperationBtn'].map((name) => this.slot.getTransition(name))
    if (this.mode > BattleBagItemOperationMode.USE && mode === BattleBagItemOperationMode.USE) this.endTime = now()
    this.mode = mode
    if (isShown) selectPage(this.slot, 'ctrlOperationMode', mode)
    if (isShown === this.isShown) return
    this.isShown = isShown
    if (isShown) {
      going.stop(false)
      this.button.visible = true
      coming.play()
    } else {
      coming.stop(false)
      // The button keeps its words while it fades.
      going.play(() => {
        this.button.visible = false
        selectPage(this.slot, 'ctrlOperationMode', BattleBagItemOperationMode.USE)
      })
    }
  }
}

export function mayDrop(): boolean {
  return !isHumanGuide() && CombatApi.battleProxy.instanceTypeData?.showDropBtn !== false
}

/** Drops `held` and picks up the item that the player tapped when his bag was full. Returns whether there is such an item. */
export function exchangeForGroundItem(held: BagItemInfo, sound: number): boolean {
  const { battleProxy: model, link } = CombatApi
  const wanted = model.pickClickEntity
  if (!wanted) return false
  // Cleared at once, not at the reply, because a second tap would drop another item for nothing.
  model.pickClickEntity = null
  link.requests.dropItem(held.uid)
  playSound(sound, { ignoreDistance: true })
  link.requests.pickItem(wanted.key, wanted.itemComp?.typeData.id ?? 0, PickItemType.exchange)
  return true
}
