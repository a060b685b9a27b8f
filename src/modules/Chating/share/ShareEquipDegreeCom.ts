/*
 * Shows a player's shared equipment: role name, degree and skin portrait. `initData` keeps the
 * whole message because `open` later hands it to the tips window as the item to show.
 */
import { EquipTipsScreen } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { ChatMessage } from '#models/vo/chat'
import { showSkinPortrait } from '#modules/Chating/rows/skinPortrait'
import { ShareCard } from '#modules/Chating/share/ShareCard'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { RoleConfig } from '#tables/readers/RoleConfig'
import type { EquipCard } from '#widgets/features/items/EquipCard'
import { selectPageIfThere } from '#widgets/selectPage'

export class ShareEquipDegreeCom extends ShareCard {
  /**
   * Makes the tap handler of the base class skip the join checks, as the tips appear above the
   * chat.
   */
  protected override readonly staysInChat = true
  private box!: FuiComponent
  private txtName!: FuiTextField
  private txtDegree!: FuiTextField

  declare private message: ChatMessage

  initData(message: ChatMessage): void {
    const role = RoleConfig.inst.getTypeData(message.roleID ?? 0, false)
    this.message = message
    // An unknown role hides the card, but the lines below still run, so each of them has to cope
    // with a null role.
    this.visible = !!role
    this.txtName.text = role?.name
    this.txtDegree.text = Number(message.equipsValue ?? 0)
    selectPageIfThere(this, 'roleTypeC', role?.type ?? 0)
    showSkinPortrait(this.box, message.skinID, role)
  }

  protected override open(): void {
    // The cast changes nothing at run time: the tips window receives the chat message itself, not
    // a copy.
    ModuleMgr.openModule(UIDefine.EquipTips, false, { type: EquipTipsScreen.SHARE, chatOpen: true, msgWorldItem: this.message as EquipCard })
  }
}
