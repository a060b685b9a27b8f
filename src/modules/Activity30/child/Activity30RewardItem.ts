/*
 * Shows the reward of one level and lets the player claim it by touch. setData has to come first,
 * because it stores the row that updateState reads. updateState then works out the state from the
 * player's level and the bits of claimed levels, and a touch claims only while that state is
 * claimable.
 */
import { CharBitOperation } from '#common/CharBitOperation'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { RewardUtil } from '#session/rules/RewardUtil'
import type { Activity30TypeData } from '#tables/readers/activity30Config'
import { flash, hideUntilPlayed } from '#widgets/effects'
import { pointAt } from '#widgets/features/activity/pageContract'
import type { ClaimState } from '#widgets/features/ClaimButton'
import { claimPages, claimState } from '#widgets/features/ClaimButton'
import { showReward } from '#widgets/features/items/cells'
import { selectPage } from '#widgets/selectPage'

/** The reward of one level. */
export class Activity30RewardItem extends MyFuiComponent {
  private box!: FuiComponent
  private txtLv!: FuiObject
  private comUnlock!: FuiComponent
  private row!: Activity30TypeData
  /**
   * The state drawn last. updateState compares the new one with it, and the touch listener reads
   * it.
   */
  private state: ClaimState = 'unreached'

  setData(row: Activity30TypeData, claim: () => void): void {
    this.row = row
    this.name = `level${row.level}`
    // Only the first reward of the bonus is shown. If there is none, the cell still gets its level
    // text.
    const [reward] = RewardUtil.analysisBonus(row.bonus as object)
    if (reward) {
      const cell = showReward(this, 'box', reward)
      cell.isShowExp = false
      cell.setForever(reward.foreverLight)
    }
    this.txtLv.text = `${row.level}j`
    hideUntilPlayed(this.comUnlock)
    // A touch that began elsewhere can end here, too.
    let isPressed = false
    this.on(FuiEvents.TOUCH_BEGIN, () => {
      isPressed = true
    })
    this.on(FuiEvents.TOUCH_CANCEL, () => {
      isPressed = false
    })
    // The state is read at the moment of release, so the listeners needn't change when the state
    // does.
    this.on(FuiEvents.TOUCH_END, () => {
      if (isPressed && this.state === 'claimable') claim()
      isPressed = false
    })
  }

  /** `animate`: it flashes if it has just become claimable. */
  updateState(level: number, rbit: string | undefined, animate: boolean): void {
    const isReached = level >= this.row.level
    // Bits count from 0 and levels from 1: the cell of level 3 reads bit 2. For a player on level
    // 4 it is claimed if that bit is set and claimable if not. Below its own level the bit is
    // ignored.
    const state = claimState(isReached && !!new CharBitOperation(rbit).GetBit(this.row.level - 1), isReached)
    // Has to run before the new state is stored; otherwise the two would always be equal and the
    // cell would never flash.
    if (animate && state === 'claimable' && state !== this.state) flash(this.comUnlock)
    this.state = state
    selectPage(this, 'state', claimPages[state])
    pointAt(this.box, state === 'claimable')
  }
}
