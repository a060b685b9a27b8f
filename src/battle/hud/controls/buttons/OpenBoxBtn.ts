import { bindToBattleChild, createBattleUi } from '#battle/context/battleUi'
import { EntityType } from '#battle/define/EntityType'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { hideButton, showTutorialHand } from '#battle/hud/controls/pieces/touchControls'
import { onTouches } from '#battle/hud/pieces/touches'
import { FuiButton } from '#platform/ui/FuiButton'
import { selectPage } from '#widgets/selectPage'

const PAGES: Partial<Record<number, number>> = {
  [EntityType.ItemBox]: 0,
  [EntityType.KeyBox]: 1,
  [EntityType.SuperKeyBox]: 1,
  [EntityType.CofferBox]: 2,
  [EntityType.Role]: 3,
}
/** The hand that the button shows for boxes with `guideHand`. The other one, "HandWaveCom", is put up by steps of tutorials and trials. */
const GUIDE_HAND = 'guideHandComEx'

/** Shows the box or the downed teammate that the panel has chosen. */
export class OpenBoxBtn extends FuiButton {
  private m_pEntity: CoreEntity | null = null

  override onConstruct(): void {
    super.onConstruct()
    onTouches(this, this, () => {
      showTutorialHand(this, false)
      showTutorialHand(this, false, GUIDE_HAND)
    })
  }

  get entity(): CoreEntity | null {
    return this.m_pEntity
  }

  set entity(entity: CoreEntity | null) {
    if (entity === this.m_pEntity) return
    this.m_pEntity = entity
    if (!entity) {
      hideButton(this)
      return
    }
    selectPage(this, 'c1', PAGES[entity.type] ?? 0)
    this.showGuideHand(entity.type === EntityType.ItemBox && entity.boxComp?.guideHand === 1)
    if (this.visible) return
    // `data` is the step's record, which may say for which kind of thing the hand is.
    const wantedType: number | undefined = this.findChild('HandWaveCom')?.data?.entityType
    showTutorialHand(this, (wantedType ?? entity.type) === entity.type)
    this.visible = true
    this.getTransition('t0').play()
  }

  private showGuideHand(isShown: boolean): void {
    const hand = isShown && !this.findChild(GUIDE_HAND) && createBattleUi('HandComEx')
    if (hand) {
      hand.name = GUIDE_HAND
      this.addChild(hand).setPosition(48, 48)
    }
    showTutorialHand(this, isShown, GUIDE_HAND)
  }
}

bindToBattleChild(OpenBoxBtn, 'HumanControlUI', 'openBoxBtn')
