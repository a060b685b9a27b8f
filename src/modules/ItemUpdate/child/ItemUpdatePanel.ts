/*
 * Draws the piece in three separate ways: `showItem` its present state, `showPreview` what the
 * chosen materials would make of it, and `playSegments` the way from the old state to the new one.
 * `curExpBar` holds the present experience. The preview goes to `nextExpBar` as long as the level
 * stays the same, and to `nextExpBar2` as soon as a level is gained. When an animation is to
 * follow, `showItem` has to leave the bar alone, since `playSegments` moves it from the old
 * values.
 */
import { ItemQuality } from '#common/define/Enums'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { canAfford } from '#models/wallet'
import { FULL, setBar, setExpBar } from '#modules/ItemUpdate/expBar'
import type { Preview, Segment } from '#modules/ItemUpdate/levels'
import { nextLevelOf } from '#modules/ItemUpdate/levels'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import { Tagged } from '#platform/ui/text/Tagged'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { cellWithoutTips } from '#widgets/features/items/cells'
import { isSkillEquip, listEntries } from '#widgets/features/items/equipment'
import { PricePage } from '#widgets/features/items/PricePage'
import { showPortrait } from '#widgets/features/roles/roleLooks'
import { selectPage } from '#widgets/selectPage'

const BAR_AFTER_MS = 600
const BETWEEN_LEVELS_MS = 500

/** The effect of the next breakthrough, as a page of "tipsC". */
function tipsPageOf({ quality, subType }: ItemTypeData): number {
  // Below Orange, pieces without a skill get page 1, or 2 from Purple on; skill pieces get 3 or 4.
  if (quality >= ItemQuality.Orange) return 0
  return (isSkillEquip(subType) ? 3 : 1) + Number(quality >= ItemQuality.Purple)
}

/** The piece that is upgraded: its level, its entries, and a preview with the chosen materials. */
export class ItemUpdatePanel extends MyFuiComponent {
  private circleCom!: FuiComponent
  private itemContainer!: FuiComponent
  private barLight!: FuiComponent
  private curExpBar!: FuiProgressBar
  private nextExpBar!: FuiProgressBar
  private nextExpBar2!: FuiProgressBar
  private roleList!: FuiList
  private entryList!: FuiList
  /**
   * Optional: `showItem` leaves out the name where there is no such field.
   */
  private nameTxt?: FuiObject
  private lvTxt!: FuiObject
  private descTxt!: FuiObject
  private nextDescTxt!: FuiObject
  private costTxt!: FuiObject
  /**
   * `declare` emits no field, so nothing can overwrite what `onConstruct` assigns.
   */
  declare private cell: ItemBaseBox

  override onConstruct(): void {
    super.onConstruct()
    this.cell = cellWithoutTips(this.itemContainer)
    this.cell.isShowExp = false
  }

  /** `keepsBar`: doesn't change the bar, because an animation follows when the server has answered. */
  showItem(item: ItemInfo, keepsBar: boolean): void {
    const row = item.itemTypeData
    this.cell.initView(item)
    this.cell.showBg(false)
    if (this.nameTxt) this.nameTxt.text = row.name
    this.lvTxt.text = `Lv.${row.level}`
    // The words alone, because the fields have their own colours.
    this.descTxt.text = String(Tagged.of(item.desc))
    if (!keepsBar) setExpBar(this.curExpBar, item)
    selectPage(this, 'tipsC', tipsPageOf(row))
    // Blue and anything below it share page 0; the clamp prevents a negative page.
    selectPage(this, 'entryC', Math.max(0, row.quality - ItemQuality.Blue))
    listEntries(this.entryList, item)
    const { entryRoles, closeList } = item
    // Has to be set before `numItems`, which makes the list draw its cells with it.
    this.roleList.itemRenderer = (index, role: FuiComponent) => {
      selectPage(role, 'showC', closeList.includes(entryRoles[index]))
      // A line follows each role but the last: with three roles, indexes 0 and 1 have one.
      selectPage(role, 'lineC', index < entryRoles.length - 1)
      showPortrait(role.getChild<FuiComponent>('box').getChild('box'), entryRoles[index])
    }
    this.roleList.numItems = entryRoles.length
  }

  showPreview({ row, levelsGained, exp, max }: Preview, cost: number): void {
    // With a level gained this is the level reached, otherwise the one after the present. It is
    // null on the last level, which leaves the text empty.
    const coming = levelsGained > 0 ? row : nextLevelOf(row)
    this.nextDescTxt.text = coming ? `Lv.${coming.level} ${Tagged.of(coming.desc)}` : ''
    this.nextExpBar2.visible = levelsGained > 0
    // Alternates with each level gained: 1 gives page 1, 2 gives page 0, 3 gives page 1 again.
    selectPage(this.nextExpBar2, 'c1', levelsGained % 2)
    if (levelsGained > 0) {
      // Empty on the last level, unlike the other bars.
      this.nextExpBar2.max = max || FULL
      this.nextExpBar2.value = exp
    } else setBar(this.nextExpBar, exp, max)
    this.costTxt.text = cost
    selectPage(this, 'money', cost <= 0 ? PricePage.NONE : canAfford('money', cost) ? PricePage.ENOUGH : PricePage.SHORT)
  }

  /** The promise never ends when `unScheduleAll` stops the animation. */
  async playSegments(segments: readonly Segment[]): Promise<void> {
    this.circleCom.getTransition('t0').play()
    // Two segments, 300 to 400 of 400 and 0 to 200 of 800, move for 125 ms each. With the pauses
    // that makes 600 + 125 + 500 + 125 = 1350 ms.
    for (const [i, { from, to, max, ms }] of segments.entries()) {
      if (i > 0) this.barLight.getTransition('t0').play()
      await this.sleep(i > 0 ? BETWEEN_LEVELS_MS : BAR_AFTER_MS)
      // Set only after the pause, so the full bar of the previous level stays visible until then.
      setBar(this.curExpBar, from, max)
      this.curExpBar.tweenValue(to, ms / 1000)
      await this.sleep(ms)
      // Fixes the exact end value, whatever the tween has reached after the sleep.
      this.curExpBar.value = to
    }
    // The preview bar takes over the final state, so both bars agree when the promise resolves.
    this.nextExpBar.max = this.curExpBar.max
    this.nextExpBar.value = this.curExpBar.value
  }
}
