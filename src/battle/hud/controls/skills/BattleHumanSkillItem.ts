import type { AttributeComp } from '#battle/comps/AttributeComp'
import type { BattleSkillInfo } from '#battle/comps/BattleSkillInfo'
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { BaseCastOutData } from '#battle/define/BaseCastOutData'
import { clockwiseRing } from '#battle/hud/controls/bars/BattleCircleBarUI'
import { IconBox } from '#battle/hud/controls/pieces/IconBox'
import { BattleBaseSkillItem, SkillLook } from '#battle/hud/controls/skills/BattleBaseSkillItem'
import { BundleDefine } from '#common/define/Enums'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import { selectPage } from '#widgets/selectPage'

/** `requireScript` of a skill that only the downed can use. */
const USABLE_WHILE_DOWNED = 2001

/** The human's one skill, with its uses left and the item that it may stand for. */
export class BattleHumanSkillItem extends BattleBaseSkillItem {
  private itemBox: { icon: IconBox; shown: FuiController } | undefined

  override onConstruct(): void {
    super.onConstruct()
    this.look = this.getController('c1')
    this.stageRing = clockwiseRing(this, 'greenMc')
  }

  setItemIconBox(box: FuiComponent, shown: FuiController): void {
    this.itemBox = { icon: new IconBox(box, 0.75), shown }
  }

  override setVisible(visible: boolean): void {
    super.setVisible(visible)
    if (this.itemBox && !visible) this.itemBox.shown.selectedIndex = 0
  }

  protected override updateFirstStage(skill: BattleSkillInfo, attributes: AttributeComp): void {
    if (skill.skillTypeData.requireScript !== USABLE_WHILE_DOWNED || attributes.hp <= 0) {
      super.updateFirstStage(skill, attributes)
      return
    }
    this.picture.show(BundleDefine.SKILL, skill.skillTypeData.icon)
    this.stageRing.showFill(0)
    this.cdTxt.field.visible = false
    this.look.selectedIndex = SkillLook.unavailable
  }

  protected updateExtras({ remainTimes }: BattleSkillInfo): void {
    selectPage(this, 'num', remainTimes > 0)
    if (remainTimes > 0) this.useCntTxt.show(remainTimes)
    if (remainTimes === 0) this.look.selectedIndex = SkillLook.unavailable
    // A skill that cools down looks ready, because a press shows the reason. Only a used-up one stays dark.
    else if (remainTimes > 0 && this.cdTxt.field.visible) this.look.selectedIndex = SkillLook.ready
    if (!this.itemBox) return
    const item = this.m_pBaseCastSrpit?.getOutData(BaseCastOutData.itemIcon)
    this.itemBox.shown.selectedIndex = !!item
    if (item) this.itemBox.icon.show(item.bundle, item.url)
  }
}

bindToBattleUi(BattleHumanSkillItem, BATTLE_UI, 'BattleHumanSkillItem')
