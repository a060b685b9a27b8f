import { above } from '#common/above'
import { GameModeID, RoleType, ShopOnlyShow } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { askSure, showAlert } from '#framework/ui/alerts'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { Toasts } from '#framework/ui/Toasts'
import { Tagged } from '#platform/ui/text/Tagged'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { CreateRoomRule } from '#session/rules/CreateRoomRule'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { PassCheckSeasonConfig } from '#tables/readers/PassCheckSeasonConfig'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { ShopConfig } from '#tables/readers/ShopConfig'

/** What a "go" button does, as a table's row describes it. There are six kinds, see `jumps`. Of several kinds in a rule the first one counts. */
export interface JumpRule {
  /** Opens the first of these items in the bag; without any, the first goods of `shopList` on `storePage`, or else shows `tips`. */
  useItemList?: number[]
  shopList?: number[]
  storePage?: number
  tips?: string
  /** Opens a module, by its name in `UIDefine`. */
  notifyName?: string
  notifyParam?: object
  activityId?: number | string
  activityParam?: Record<string, unknown>
  /** Opens a free room of that camp, with that role. */
  camp_room?: RoleType
  roleID?: number
  /** Shows a toast. */
  msg?: string
  alertMsg?: string
}

const jumps: Record<string, (rule: JumpRule) => void> = {
  useItemList: openItem,
  notifyName: openModuleByName,
  activityId: ({ activityId, activityParam }) => above.ActivityMgr?.openActivity(Number(activityId), activityParam),
  camp_room: openRoom,
  msg: ({ msg }) => Toasts.show(Tagged.of(msg)),
  alertMsg: ({ alertMsg }) => showAlert(Tagged.of(alertMsg)),
}

export class RecommendRuleParser {
  static parseRule(rule: JumpRule | null | undefined): void {
    if (!rule) {
      console.log('RecommendRuleParser/未配置跳转规则')
      return
    }
    const kind = Object.keys(jumps).find((key) => Object.hasOwn(rule, key))
    if (kind) jumps[kind](rule)
  }

  /** Whether the module may open now; if not, a toast says why. */
  static openModuleCondition(id: string): boolean {
    if (id !== UIDefine.PassCheck || PassCheckSeasonConfig.inst.checkIsOpenSeason(GlobalValue.userInfo.passCheck.vs)) return true
    Toasts.show('通行证暂未开放，敬请期待')
    return false
  }
}

function openItem({ useItemList = [], shopList, storePage, tips }: JumpRule): void {
  const itemID = useItemList.find((id) => MVCMgr.itemProxy.getCanItemTotalAmount(id) > 0)
  if (itemID !== undefined) {
    ModuleMgr.openModule(UIDefine.Bag, false, { itemID })
    return
  }
  const name = ItemConfig.inst.getTypeData(useItemList[0])?.name ?? ''
  const gotoShopId = shopList?.[0]
  if (gotoShopId) askSure(`你当前没有${name}\n是否前往商城购买?`, () => ModuleMgr.openModule(UIDefine.Store, false, { gotoPage: storePage, gotoShopId }))
  else Toasts.show(tips ? Tagged.of(tips) : `你当前未拥有${name}`)
}

function openModuleByName({ notifyName = '', notifyParam }: JumpRule): void {
  const id: unknown = Reflect.get(UIDefine, notifyName)
  if (typeof id !== 'string') console.error(`RecommendRuleParser/没有这个模块：${notifyName}`)
  // On a copy, because modules write into their parameters and the rule belongs to a table.
  else if (RecommendRuleParser.openModuleCondition(id)) ModuleMgr.openModule(id, false, notifyParam && structuredClone(notifyParam))
}

function openRoom({ camp_room: camp = RoleType.ALL, roleID }: JumpRule): void {
  if (roleID) {
    const role = RoleConfig.inst.getTypeData(roleID)
    if (!role) return
    if (!MVCMgr.roleProxy.getRoleInfo(roleID)?.hasRole) {
      offerRole(role)
      return
    }
    if (canChangeRole(camp, role.id)) PlayerHandler.instance.setUseRole(role.id, role.defaultSkin)
  }
  CreateRoomRule.inst.openRoomWin(camp, GameModeID.free)
}

/** false during a tutorial, which has a role of its own, and if the role is selected already. */
function canChangeRole(camp: RoleType, roleID: number): boolean {
  const { userInfo } = GlobalValue
  if (camp === RoleType.HUMAN) return !userInfo.isNewPlayer() && userInfo.lastHumanId?.roleID !== roleID
  return camp === RoleType.GHOST && !userInfo.isGhostGuide() && userInfo.lastGhostId?.roleID !== roleID
}

function offerRole({ name, shopId, defaultSkin }: RoleTypeData): void {
  const goods = shopId ? ShopConfig.inst.getTypeData(shopId) : null
  if (!goods || goods.onlyShow + 1 === ShopOnlyShow.ONLY_SHOW) {
    Toasts.show(`你当前未拥有${name}`)
    return
  }
  askSure(`你还未拥有${name}，是否前往获得？`, () => {
    if (goods.onlyShow + 1 === ShopOnlyShow.CAN_BUY) GameTextTipsMgr.getInstance().openBuyRoleWin(goods, RoleSkinConfig.inst.getTypeData(defaultSkin))
    else RecommendRuleParser.parseRule(goods.misc?.rule)
  })
}
