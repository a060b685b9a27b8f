/*
 * Draws one role as a card, with name, picture, level and progress to the next level, and replays
 * it when the role gains experience. `create` makes the card transparent and fills it through
 * `draw`, and the two enter animations bring it into view later. `updateRole` compares the new
 * record with the copy in `role`, then draws again, which replaces that copy. So everything that
 * needs the old progress has to run before `draw`.
 */
import type { RoleType } from '#common/define/Enums'
import { BundleDefine } from '#common/define/Enums'
import type { BaseWindow } from '#framework/module/BaseWindow'
import { MyComponent } from '#framework/module/MyComponent'
import type { RoleInfo } from '#models/vo/RoleInfo'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import type { FuiTransition } from '#platform/ui/FuiTransition'
import { playedByCode } from '#widgets/effects'
import { defaultSkinOf, expToNextLevel, isAtWeekLimit } from '#widgets/features/roles/roleFacts'
import { inLevelFont, showDaysLeft } from '#widgets/features/roles/roleLooks'
import { HintMgr } from '#widgets/hints/HintMgr'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

const PICTURE_SCALE = 0.7

type Progress = Pick<RoleInfo, 'id' | 'level' | 'exp'>

export class RoleCard extends MyComponent(FuiButton) {
  /** A copy of the progress that the card shows, because the model has already changed its record when the card is updated. undefined on an empty card. */
  role: Progress | undefined = undefined
  private comName!: FuiComponent
  private roleBox!: FuiComponent
  private labLv!: FuiObject
  private progLv!: FuiProgressBar
  private comFull!: FuiComponent
  private comUpgrade!: FuiComponent
  private remainLabel!: FuiObject

  /** The card can't be seen until `playEnterAni1`, but has its place in the list, which scrolls to the chosen one. */
  static create(role: RoleInfo | undefined, window: BaseWindow, page: RoleType): RoleCard {
    const card = window.createObject<RoleCard>('卡')!
    card.alpha = 0
    selectPage(card, 'roleType', page)
    selectPage(card, 'empty', !role)
    if (role) card.draw(role)
    return card
  }

  /**
   * The level-up overlay stays hidden until `showLevelUp`, and its animation is handed to
   * `playedByCode` because this class starts it itself.
   */
  override onConstruct(): void {
    super.onConstruct()
    this.roleBox.setScale(PICTURE_SCALE, PICTURE_SCALE)
    this.comUpgrade.visible = false
    playedByCode(this.levelUpAnimation)
  }

  get isChosen(): boolean {
    return this.getController('selected').selectedIndex === 1
  }

  /**
   * The progress bar has a "selected" controller of its own, so both are switched together. The
   * getter reads the card's only.
   */
  set isChosen(on: boolean) {
    for (const part of [this, this.progLv]) selectPage(part, 'selected', on)
  }

  playEnterAni1(): void {
    this.alpha = 1
    this.getTransition('t0').play()
  }

  playEnterAni2(): void {
    this.getTransition('t1').play()
  }

  updateRole(role: RoleInfo): void {
    // A card at level 4 that gets a record of level 5 plays the animation; an empty card has
    // nothing to compare with and doesn't. This must come before `draw`, which overwrites
    // `this.role`.
    if (this.role && role.level > this.role.level) this.showLevelUp()
    void HintMgr.instance.showExpDiff(this.role, role)
    this.draw(role)
  }

  private get levelUpAnimation(): FuiTransition | null {
    return this.comUpgrade.getChildAt<FuiComponent>(0)?.getTransition('t0') ?? null
  }

  private showLevelUp(): void {
    const { comUpgrade, levelUpAnimation: animation } = this
    // Stopping comes before the overlay is shown, so that a round still running from an earlier
    // level can't leave its mark on the new one.
    animation?.stop()
    comUpgrade.visible = true
    animation?.play(() => {
      comUpgrade.visible = false
    })
  }

  private draw(role: RoleInfo): void {
    const { id, level, exp, typeData } = role
    const needed = expToNextLevel(level)
    this.role = { id, level, exp }
    showPicture(this.comName, BundleDefine.ROLE_NAME, typeData.nameRes).setPosition(-3, -20)
    showPicture(this.roleBox, BundleDefine.SKIN_LARGE_IMG, defaultSkinOf(typeData).bigIcon)
    showDaysLeft(this.remainLabel, role.day)
    this.labLv.text = inLevelFont(level)
    selectPage(this, 'limit', isAtWeekLimit(role))
    selectPage(this, 'full', needed === 0)
    // A need of 0 means that there is no further level, so the bar is left alone and nothing is
    // divided by zero. Otherwise the bar takes a percentage: 30 of 120 gives 25.
    if (needed === 0) this.comFull.getTransition('t0').play()
    else this.progLv.value = (exp / needed) * 100
  }
}
