/*
 * Shows one equipment card in two ways, depending on `chatOpen`. Without it the card is the
 * player's own and can be sent, which goes through `offerEquipment` to the world chat. With it the
 * card comes from the chat, and unless the player sent it himself, its sender appears with a
 * follow button. `onStartUp` stores the card first, since the follow state, the follow request and
 * the sending read it later.
 */
import { ShareType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { isMe } from '#common/users'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { ItemInfo, ItemRecord } from '#models/vo/ItemInfo'
import type { RoleInfo } from '#models/vo/RoleInfo'
import { isAccepted } from '#net/reply'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FriendHandler } from '#session/handlers/FriendHandler'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { itemInfoOf } from '#widgets/features/items/cells'
import type { EquipCard } from '#widgets/features/items/EquipCard'
import { EquipSlot } from '#widgets/features/items/EquipSlot'
import { SlotBoard } from '#widgets/features/items/SlotBoard'
import { showRoleName } from '#widgets/features/items/showRoleName'
import { offerToWorldChat } from '#widgets/features/profile/offerCard'
import { AT_ORIGIN, RoleFigure } from '#widgets/features/roles/RoleFigure'
import { WithFrames } from '#widgets/features/social/WithFrames'
import { selectPage } from '#widgets/selectPage'

/** The records of a card come from another player's client, so their table rows are looked up again. */
function itemOf(record: ItemRecord | undefined): ItemInfo | undefined {
  // An id that the item table does not know gives undefined, so the slot is shown without a piece.
  // For a known id only `rid` and `misc` are taken from the record.
  const row = record && ItemConfig.inst.getTypeData(record.id)
  return row ? Object.assign(itemInfoOf(row, 1), { rid: record.rid, misc: record.misc }) : undefined
}

const NAME_SCALE = 1.3

/** A role with its equipment: the player's own, to be sent to the world channel, or one that somebody has sent. */
export class EquipShareWindow extends WithFrames(MyModuleWindow) {
  /** It may lie above a room, which needs no lobby. */
  protected override opensLobby = false

  private slotPanel!: SlotBoard
  private txtDegree!: FuiObject
  private nameBox!: FuiComponent
  private dbBox!: FuiComponent
  private headCom!: FuiComponent
  private headPos!: FuiComponent

  private figure: RoleFigure | undefined = undefined
  declare private card: EquipCard

  protected override initComponents(): void {
    this.registerComponent('SlotPanel', SlotBoard)
    this.registerComponent('EquipSlot', EquipSlot)
  }

  override onStartUp({ msgWorldItem: card, chatOpen }: { msgWorldItem: EquipCard; chatOpen?: boolean }): void {
    // A role that is missing from the table closes the module before anything is drawn, as the
    // slots, the name and the default skin depend on its row.
    const row = RoleConfig.inst.getTypeData(card.roleID)
    if (!row) {
      ModuleMgr.closeModule(UIDefine.EquipTips)
      return
    }
    this.card = card
    selectPage(this, 'ownC', !chatOpen)
    selectPage(this, 'roleTypeC', row.type)
    this.txtDegree.text = card.equipsValue ?? 0
    showRoleName(this.nameBox, row)
    // The pivot is the middle of the top edge, so the enlarged name grows downwards and evenly to
    // both sides.
    this.nameBox.setPivot(0.5, 0)
    this.nameBox.setScale(NAME_SCALE, NAME_SCALE)
    // Made once and reused if the window is started again.
    this.figure ??= new RoleFigure(this.dbBox, AT_ORIGIN)
    // A skin without a table row is replaced by the default skin of the role.
    this.figure.show(RoleSkinConfig.inst.getTypeData(card.skinID) ? card.skinID : row.defaultSkin)
    // The two lists are read at the same position. A slot needs an entry in `equipList` as well as
    // a record: with [7, 0, 9] the middle slot is empty whatever its record says.
    this.slotPanel.showSlots(row.type, card.roleLevel, (pos) => (card.equipList?.[pos] ? itemOf(card.equipInfoList?.[pos]) : undefined))
    this.headCom.visible = !!chatOpen && !isMe(card.userID)
    if (this.headCom.visible) this.showSender(card)
  }

  private showSender(card: EquipCard): void {
    this.showHead(this.headPos, card)
    this.headCom.getChild('txtName').text = card.userName ?? ''
    this.showFollow()
  }

  private showFollow(): void {
    selectPage(this.headCom, 'followC', MVCMgr.friendProxy.isInFollow(this.card.userID ?? ''))
  }

  /**
   * Holds the method unbound, so it has to be called on the window for `this` to be right.
   */
  $FRIEND_FOLLOW_ADD = this.showFollow
  /** After a reconnect: the answer to a tap on the button may have been lost. */
  $FRIEND_FOLLOW_UPDATE = this.showFollow

  @Click('btnFollow')
  onFollow(): void {
    const { userID = '' } = this.card
    void this.guarded(`follow ${userID}`, () => isAccepted(FriendHandler.instance.addFollow(userID)))
  }

  @Click('btnSend')
  onSend(): void {
    // The skin and the equipment value are read from the player's current role data, while the
    // level and the pieces come from the card. Without data for the role nothing is sent.
    const role = MVCMgr.roleProxy.getRoleInfo(this.card.roleID)
    if (role) offerEquipment(this.card, role)
  }

  @Click('btnCloseShare')
  onCloseButton(): void {
    this.closeWindow()
  }

  override dispose(): void {
    // There is no figure if the window was closed because of an unknown role.
    this.figure?.free()
    super.dispose()
  }
}

function offerEquipment({ roleID, roleLevel, equipList, equipInfoList }: EquipCard, { useSkinID: skinID, equipsValue, typeData }: RoleInfo): void {
  // The default skin goes by the name of the role, any other by the name in its own row.
  const name = skinID === typeData.defaultSkin ? typeData.name : RoleSkinConfig.inst.getTypeData(skinID)?.name
  offerToWorldChat({
    cardName: '装备名片',
    inputText: `[装备：${name}]`,
    card: { shareType: ShareType.EQUIP, roleID, roleLevel, equipList, equipInfoList, skinID, equipsValue },
    modulesToClose: [UIDefine.EquipTips, UIDefine.RoleEquip],
    chatParams: {},
  })
}
