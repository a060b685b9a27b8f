import type { AttributeComp } from '#battle/comps/AttributeComp'
import type { BattleSkillInfo } from '#battle/comps/BattleSkillInfo'
import { bindToBattleChild } from '#battle/context/battleUi'
import { BaseCastOutData } from '#battle/define/BaseCastOutData'
import { BattleBaseSkillItem, SkillLook } from '#battle/hud/controls/skills/BattleBaseSkillItem'
import { IconBox } from '#battle/hud/pieces/IconBox'
import { BundleDefine, FixType } from '#common/define/Enums'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiObject } from '#platform/ui/FuiObject'
import { selectPage } from '#widgets/selectPage'

/** `requireScript` of a skill that only the downed can use. */
const USABLE_WHILE_DOWNED = 2001
const ITEM_WIDTH = 80

/** The human's one skill, with its uses left and the item that it may stand for. */
export class BattleHumanSkillItem extends BattleBaseSkillItem {
  protected readonly stickPlace = { x: 56, y: 55 }
  private itemBox: { icon: IconBox; shown: FuiController } | undefined
  /** The item's picture and its ground, each with its scale at rest. */
  private itemParts: [FuiObject, number][] = []

  override onConstruct(): void {
    super.onConstruct()
    this.look = this.getController('c1')
    this.stageRing = this.getChild('greenMc')
  }

  setItemIconBox(box: FuiComponent, shown: FuiController, ground: FuiObject): void {
    this.itemBox = { icon: new IconBox(box, FixType.FIX_WIDTH, ITEM_WIDTH), shown }
    this.itemParts = [box, ground].map((part) => [part, part.scaleX])
  }

  override setVisible(visible: boolean): void {
    super.setVisible(visible)
    if (this.itemBox && !visible) this.itemBox.shown.selectedIndex = 0
  }

  protected override setPartsScale(scale: number): void {
    super.setPartsScale(scale)
    for (const [part, atRest] of this.itemParts) part.setScale(scale * atRest, scale * atRest)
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

bindToBattleChild(BattleHumanSkillItem, 'HumanControlUI', 'skillBtn')
