/*
 * Shows the description and the possible items from CommConfig, which are the same for each coffin
 * and so are set once on construction. setData just remembers which coffin is meant. The open
 * button looks that coffin up again, checks its state and sends the request through the scene
 * link.
 */
import { bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { refuse } from '#battle/context/player'
import { SCENEELEMENT_SWITCH_STATUS } from '#battle/define/BattleEnums'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { listItems } from '#battle/hud/notices/coffin/BattleOpenGuanCaiItem'
import { setTexts } from '#battle/hud/notices/pieces/views'
import { BattlePlugPkgName } from '#common/define/Enums'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { Tagged } from '#platform/ui/text/Tagged'
import { CommConfig } from '#tables/readers/CommConfig'

/** Asks whether to open a coffin, and shows what it may hold. */
export class BattleOpenGuanCaiUI extends FuiComponent {
  /**
   * A key and not the entity, since the coffin may change or disappear while the dialog is open.
   */
  private coffinKey = ''

  override onConstruct(): void {
    super.onConstruct()
    const { desc, itemList } = CommConfig.inst.battleOpenGuanCaiUI
    setTexts(this, { 'skin/descTxt': Tagged.of(desc) })
    listItems(this.getChildByPath<FuiList>('skin/list'), itemList)
    this.getChildByPath('skin/openBtn').node.on('touch-end', this.open, this)
    this.getChildByPath('skin/closeBtn').node.on('touch-end', () => this.removeFromParent())
    // With a listener, the touch doesn't reach the battle behind the dialog.
    this.getChild('bg').node.on('touch-start', () => {})
  }

  setData(coffin: CoreEntity): void {
    this.coffinKey = coffin.key
  }

  private open(): void {
    const coffin = CombatApi.creator.getEntity(this.coffinKey)
    // A coffin that is gone or no longer closed ends the attempt without a message, and the dialog
    // stays.
    if (coffin?.sceneElementComp?.status !== SCENEELEMENT_SWITCH_STATUS.CLOSE) return
    // A user id here means that somebody is already opening it; the player is told, and can try
    // again from the same dialog.
    if (coffin.sceneElementComp.handleUserID) {
      refuse('目标正被开启中')
      return
    }
    CombatApi.link.elements.sceneHandle(coffin)
    this.removeFromParent()
  }
}

bindToBattleUi(BattleOpenGuanCaiUI, BattlePlugPkgName.guanCaiUI, 'skin')
