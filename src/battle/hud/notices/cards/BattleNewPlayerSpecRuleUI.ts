/*
 * Shows the page of one rule until its time from CommConfig has run out or the card is touched.
 * setData starts the time anew, OnEcsUpdate adds up the elapsed time, and both ways out meet in
 * hide, which removes the card after its transition.
 */
import { bindToBattleUi } from '#battle/context/battleUi'
import { BattlePlugPkgName, RoleType } from '#common/define/Enums'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { SoundMgr } from '#services/sound/SoundMgr'
import { CommConfig } from '#tables/readers/CommConfig'
import { NewPlayerSpecRuleConfig } from '#tables/readers/NewPlayerSpecRuleConfig'
import { selectPage } from '#widgets/selectPage'

const SHOW_SOUND = 1134

/** One rule of the battle, for a player with few games. */
export class BattleNewPlayerSpecRuleUI extends FuiComponent {
  private shownTime = 0

  override onConstruct(): void {
    super.onConstruct()
    this.node.on('touch-start', this.hide, this)
  }

  /** A rule that the table or the card doesn't know is skipped. */
  setData(ruleId: number): void {
    const rule = NewPlayerSpecRuleConfig.inst.getTypeData(ruleId, false)
    const pages = this.getChild<FuiComponent>('typeCom').getController('c1')
    // The pages of the card are named after the rule ids, so a new rule needs a table row and a
    // page.
    if (!rule || !pages.hasPage(String(ruleId))) {
      this.removeFromParent()
      return
    }
    pages.selectedPage = String(ruleId)
    selectPage(this, 'c1', rule.roleType !== RoleType.HUMAN)
    this.shownTime = 0
    // The card may be on its way out when a new rule comes.
    this.getTransition('hide').stop()
    this.getTransition('show').play()
    SoundMgr.instance.playEffect(SHOW_SOUND)
  }

  OnEcsUpdate(elapsed: number): void {
    this.shownTime += elapsed
    if (this.shownTime >= CommConfig.inst.battleNewPlayerSpecRuleTime) this.hide()
  }

  private hide(): void {
    const hide = this.getTransition('hide')
    // OnEcsUpdate calls this on each update once the time is up; without the check the transition
    // would keep restarting and never finish.
    if (!hide.playing) hide.play(() => this.removeFromParent())
  }
}

bindToBattleUi(BattleNewPlayerSpecRuleUI, BattlePlugPkgName.NewPlayerSpecRuleUI, 'NewPlayerSpecRuleUI')
