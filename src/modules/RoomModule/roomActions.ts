import { AlertBtnType, CHANGE_ROLE_ENTRY_TYPE, ItemSubType, LogId, ModuleRuleName, RoleType, shopItem } from '#common/define/Enums'
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { isSameUser } from '#common/users'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { askSure } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import { RoomDefine } from '#modules/RoomModule/RoomDefine'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { ShopConfig } from '#tables/readers/ShopConfig'
import { openGiftBag } from '#widgets/features/items/giftBags'

const CARRIED = {
  human: { type: ItemSubType.DaoJu, word: '道具', goods: shopItem.daoItemId },
  ghost: { type: ItemSubType.GuiJu, word: '诡具', goods: shopItem.guiItemId },
}
/** The rules that open by themselves wait this long, so that the seats are seen first. */
export const RULES_DELAY_MS = 200

export function ownsRoom(userID = GlobalValue.userInfo.userID): boolean {
  return isSameUser(userID, MVCMgr.roomProxy.ownerID)
}

export function campOf(member: RoomMemberVo): RoleType {
  return member.typeData?.type === RoleType.HUMAN ? RoleType.HUMAN : RoleType.GHOST
}

export function openChangeRole(member: RoomMemberVo, camp: RoleType): void {
  ModuleMgr.openModule(UIDefine.ChangeRole, true, { camp, oldId: member.roleID, oldSkinId: member.skinID, entryType: CHANGE_ROLE_ENTRY_TYPE.ROOM })
}

export function callTeam(): void {
  RoomDefine.bus.dispatchEvent(RoomDefine.CUSTOM_EVENT_CONVENE)
}

// --- what is carried into the battle

function carriedBy(camp: RoleType) {
  return camp === RoleType.HUMAN ? CARRIED.human : CARRIED.ghost
}

export function hasItemsToCarry(camp: RoleType): boolean {
  return MVCMgr.itemProxy.getItemDatasBySubType([carriedBy(camp).type]).length > 0
}

/** A player without such an item is offered a bag that contains some. */
export function chooseItem(camp: RoleType): void {
  const { type, word, goods } = carriedBy(camp)
  if (hasItemsToCarry(camp)) {
    CMD.instance.operlog(LogId.Log_2207)
    ModuleMgr.openModule(UIDefine.ItemSelect, false, { type })
    return
  }
  const buy = () => {
    const row = ShopConfig.inst.getTypeData(goods)
    if (row) openGiftBag(row)
    else Toasts.show(`商店未配置角色${word}礼包`)
  }
  askSure(`背包里没有当前角色可携带的${word}哦\n是否前往购买？`, buy).setBtnText(AlertBtnType.SURE, '前往购买')
}

// --- rules

export function openRules(moduleName: ModuleRuleName): void {
  ModuleMgr.openModule(UIDefine.GameRuleModule, false, { moduleName })
}

/** Shown once for each account, which `flag` remembers. */
export function introduceRules(moduleName: ModuleRuleName, flag: number): void {
  if (GlobalDefine.getFrontFlag(flag)) return
  PlayerHandler.instance.setFrontIndex(flag, 1)
  openRules(moduleName)
}

export function introduceBattleground(): void {
  introduceRules(ModuleRuleName.battleground, FrontIndexDefine.battlegroundRule)
}

/** The two buttons that every panel of the battleground has. */
export function bindBattlegroundHelp(panel: FuiComponent): void {
  panel.getChild('ruleBtn').onClick(() => openRules(ModuleRuleName.battleground))
  panel.getChild('btnBgStory').onClick(() => ModuleMgr.openModule(UIDefine.ModeBgStory, false))
}
