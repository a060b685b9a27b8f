/*
 * Lists the player's bag items and sends the touched one to the server as an offering to the
 * altar. showBagItem reads the items once and gives each cell its item with a callback. A touch
 * runs that callback, which ends in the list's own offer method. The flag there is shared by all
 * cells, so one pending request blocks touches on the others too.
 */
import { BATTLE_UI, bindToBattleChild, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { Id } from '#battle/define/snapshot'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import type { BagItemInfo } from '#battle/model/BagItemInfo'
import { UIDefine } from '#common/define/UIDefine'
import { ItemInfo } from '#models/vo/ItemInfo'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { ItemBox } from '#widgets/cells/ItemBox'

/** The items that the player could offer. */
export class UiSacrificeEvent extends FuiComponent {
  private isOffering = false

  showBagItem(altar: CoreEntity): void {
    // Without a viewed entity or its role info the list is simply empty.
    const items = CombatApi.battleProxy.getRoleInfo(CombatApi.viewEntity?.ownerBattleUserId)?.getAllItemByType(CombatDefine.BAG_TYPE_ITEM) ?? []
    const list = this.getChild<FuiList>('itemList')
    list.itemRenderer = (index, cell: SacrificeItem) => cell.setData(items[index], () => this.offer(altar, items[index].uid))
    list.numItems = items.length
  }

  /** A second touch before the result has come isn't another offering. */
  private offer(altar: CoreEntity, itemUid: Id): void {
    if (this.isOffering) return
    this.isOffering = true
    // The flag is cleared only in this callback, so until it runs no other item can be offered.
    CombatApi.link.elements.pray(altar, itemUid, () => {
      this.isOffering = false
    })
  }
}

/** An item of the list. A touch offers it to the altar. */
class SacrificeItem extends FuiComponent {
  private box!: ItemBox
  private offer: (() => void) | null = null

  override onConstruct(): void {
    super.onConstruct()
    this.box = this.getChild<FuiComponent>('imgContainer').addChild(FuiPackage.create(UIDefine.commui, 'ItemBox', ItemBox) as ItemBox)
    this.box.setScale(0.5, 0.5)
    this.box.touchable = false
    // Registered once per cell. It looks up the offer at touch time, so a cell that is given
    // another item offers the newer one, and a cell without data does nothing.
    this.node.on('touch-start', () => this.offer?.())
  }

  setData({ typeData, useCnt }: BagItemInfo, offer: () => void): void {
    this.offer = offer
    // The item's frame shows how many uses are left, in place of its quality.
    const itemTypeData = typeData && Object.create(typeData, { quality: { value: useCnt } })
    // itemTypeData inherits from the item's table row and overrides only quality, so the row
    // itself stays unchanged. With useCnt 2 the box reads quality 2, and everything else comes
    // from the row.
    this.box.initView(Object.assign(new ItemInfo(), { id: typeData?.id, amount: 1, itemTypeData }))
    this.box.setShowTypeCom(false)
    this.box.setShowTips(false)
  }
}

bindToBattleUi(UiSacrificeEvent, BATTLE_UI, 'UiSacrificeEvent')
bindToBattleChild(SacrificeItem, 'UiSacrificeEvent', 'itemList')
