/*
 * Shows one ghost skill on top of the shared skill item: cool-down ring, soul count, uses and the
 * soul animation. updateExtras compares the soul count with the one from its previous call, so the
 * animation marks a gain. The look controller feeds back into input, because a touch that ends on
 * an unavailable skill never reaches the cast script.
 */
import type { AttributeComp } from '#battle/comps/AttributeComp'
import type { BattleSkillInfo } from '#battle/comps/BattleSkillInfo'
import { bindToBattleChild } from '#battle/context/battleUi'
import type { BattleCircleBarUI } from '#battle/hud/controls/bars/BattleCircleBarUI'
import { showTutorialHand } from '#battle/hud/controls/pieces/touchControls'
import { BattleBaseSkillItem, SkillLook } from '#battle/hud/controls/skills/BattleBaseSkillItem'
import type { BaseCast } from '#battle/scripts/cast/BaseCast'
import { passedTime } from '#common/BattleTime'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiMovieClip } from '#platform/ui/FuiMovieClip'
import { selectPage } from '#widgets/selectPage'

/** A skill of the ghost, with a ring for the cool-down, and the souls or uses that it has saved up. */
export class BattleGhostSkillItem extends BattleBaseSkillItem {
  protected readonly stickPlace = { x: 57, y: 58 }
  private souls!: FuiController
  private blueBar!: BattleCircleBarUI
  private getSoulMc!: FuiMovieClip
  /**
   * Infinity keeps the first update from counting as a gain: 3 > Infinity is false, so souls that
   * are already there play no animation.
   */
  private m_pOldSoulNum = Number.POSITIVE_INFINITY

  override onConstruct(): void {
    super.onConstruct()
    this.look = this.getController('gay')
    this.souls = this.getController('ghostNum')
    this.stageRing = this.getChild('greenBar')
    this.blueBar = this.getChild('blueBar')
    this.getSoulMc = this.getChild('getSoulMc')
    this.getSoulMc.visible = false
  }

  /** Takes away what the player aims with. */
  clearData(): void {
    // The script is only taken off the display and stays assigned to this item.
    this.m_pBaseCastSrpit?.removeFromParent()
  }

  protected updateExtras(skill: BattleSkillInfo, { soulNum }: AttributeComp): void {
    const { useSoul, limitNum, CD } = skill.skillTypeData
    this.blueBar.showFill((skill.endTime - passedTime()) / (CD || 1))
    if (useSoul && soulNum > this.m_pOldSoulNum) this.playSoul()
    // Stored after the comparison above, and also for skills that use no souls, so the next call
    // compares with the latest count.
    this.m_pOldSoulNum = soulNum
    // Page 0 stands for no souls, for a skill that doesn't use them and for a forbidden one.
    this.showSouls(useSoul && !this.isForbidden ? soulNum : 0)
    selectPage(this, 'num', limitNum > 1)
    this.useCntTxt.show(skill.curNum)
    showTutorialHand(this, !skill.isCd && !skill.isInPreAction)
  }

  protected override playCooledDown(skill: BattleSkillInfo): void {
    if (skill.skillTypeData.useSoul) this.playSoul()
    else super.playCooledDown(skill)
  }

  protected override OnUserTouchEnd(script: BaseCast): boolean {
    // The look is tested first, so the script isn't called at all for an unavailable skill. The
    // effect plays only if the script reports a use.
    const isUsed = this.look.selectedIndex !== SkillLook.unavailable && script.OnUserTouchEnd()
    if (isUsed) this.playEffect('effect')
    return isUsed
  }

  protected override createBubble(): FuiComponent {
    // The first slot has its own bubble position and pointer page; the other slots share one.
    const isFirst = this.name === 'skillItem0'
    const bubble = isFirst ? this.createPromptUI(76, 1) : this.createPromptUI(35, 41)
    selectPage(bubble, 'mousePos', isFirst ? 2 : 1)
    return bubble
  }

  /** With more souls than pages, the last page is shown. */
  private showSouls(count: number): void {
    // Steps down until a page exists: if the last page were 3, a count of 5 would try 5 and 4 and
    // settle on 3. The loop ends at 0 in any case.
    let page = count
    while (page > 0 && !this.souls.hasPage(page)) page--
    this.souls.selectedIndex = page
  }

  private playSoul(): void {
    this.getSoulMc.visible = true
    // The callback hides the clip again, back to the state that onConstruct gave it.
    this.getSoulMc.playFrames(0, -1, 1, () => {
      this.getSoulMc.visible = false
    })
  }
}

bindToBattleChild(BattleGhostSkillItem, 'GhostControlUI', 'skillItem0', 'skillItem1', 'skillItem2', 'skillItem3', 'skillItem4', 'skillItemEx0')
