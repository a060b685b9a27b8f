import type { Contact } from '#battle/comps/Contacts'
import { isHumanFirstGame, isHumanGuide } from '#battle/context/battleKind'
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { pickItem } from '#battle/context/pickUp'
import { hasRule } from '#battle/context/player'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import { PickItemList } from '#battle/hud/controls/pickUp/PickItemList'
import { Candidates, ContactWatch, isOwnRole } from '#battle/hud/controls/pieces/Reach'
import { showTutorialHand } from '#battle/hud/controls/pieces/touchControls'
import { RoleType } from '#common/define/Enums'
import { StatusDefine } from '#common/define/StatusDefine'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'

/** In a first game the hand points at the list until this many items have been picked up. */
const TAUGHT_PICKS = 3

/** Lists the items on the ground within the human's reach. A tap on a row, or on the item itself, picks it up. */
export class PickItemUI extends BaseBattleUI {
  private m_pEntity: RoleEntity | null = null
  private m_pList!: PickItemList
  private firstHandMc!: FuiObject
  private readonly items = new Candidates({ event: CombatDefine.ITEM_ON_CLICK, handler: pickItem })
  private readonly contacts = new ContactWatch(this)
  private hasChanged = false

  override onConstruct(): void {
    super.onConstruct()
    this.m_pList = new PickItemList(this.replacePlaceholder())
    this.firstHandMc = this.getChild('firstHandMc')
    this.firstHandMc.visible = this.firstHandMc.touchable = false
  }

  /** The design only marks where the rows lie in the stack. They have the whole panel. */
  private replacePlaceholder(): FuiComponent {
    const placeholder = this.getChild('list')
    const box = this.addChildAt(new FuiComponent(), this.getChildIndex(placeholder))
    box.setSize(this.width, this.height)
    placeholder.dispose()
    return box
  }

  setEntity(entity: CoreEntity | null): void {
    this.contacts.clear()
    this.clear()
    this.m_pEntity = entity?.isRole() && entity.roleType === RoleType.HUMAN && isOwnRole(entity) ? entity : null
    if (this.m_pEntity) this.contacts.add(this.m_pEntity, CombatDefine.EVENT_USER_ITEM_POINT, this.onRemain, this.onLeave)
  }

  override OnEcsUpdate(elapsed: number): void {
    if (!this.visible) return
    if (!this.mayPick) this.clear()
    if (this.hasChanged) this.m_pList.setData(this.items.list)
    this.hasChanged = false
    this.m_pList.onEcsUpdate(elapsed)
    const hasItems = this.items.list.length > 0
    showTutorialHand(this, hasItems, 'HandCom')
    this.firstHandMc.visible = hasItems && !isHumanGuide() && isHumanFirstGame() && CombatApi.battleProxy.pickItemNum < TAUGHT_PICKS
  }

  override dispose(): void {
    this.items.clear()
    super.dispose()
  }

  private get mayPick(): boolean {
    const attributes = this.m_pEntity?.attributeComp
    return !!attributes && !attributes.isDie && (!attributes.hurtInfloor || hasRule(this.m_pEntity, StatusDefine.STATUS_TYPE_INFLOOR_PICK))
  }

  private clear(): void {
    this.hasChanged ||= this.items.list.length > 0
    this.items.clear()
  }

  private onRemain(contacts: Contact[]): void {
    if (!this.mayPick) return
    for (let i = 0; i < contacts.length; i++) {
      const { entity } = contacts[i]
      const isSeen = entity.viewVisibleComp?.isInView !== false
      if (isSeen) this.items.listenForTaps(entity)
      if (isSeen ? this.items.add(entity) : this.items.remove(entity)) this.hasChanged = true
    }
  }

  private onLeave(contacts: Contact[]): void {
    const model = CombatApi.battleProxy
    if (contacts.some(({ entity }) => entity === model.pickClickEntity)) model.pickClickEntity = null
    this.items.removeAll(contacts)
    this.hasChanged = true
  }
}

bindToBattleUi(PickItemUI, BATTLE_UI, 'PickItemUI')
