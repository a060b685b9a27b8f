import { BoxScreen, CustomizeType, LogId, RedDotId, RedDotType, StorePage } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ObjUtil } from '#common/ObjUtil'
import { daysSince, serverDigits } from '#common/serverDays'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { HudBoxButton } from '#modules/HudMain/boxes/HudBoxButton'
import type { HudBottomBtn } from '#modules/HudMain/child/HudBottomBtn'
import type { HudCustomizeRedButton } from '#modules/HudMain/child/HudCustomizeRedButton'
import type { HudRedButton } from '#modules/HudMain/child/HudRedButton'
import { logAndOpen, openFriends } from '#modules/HudMain/openers'
import type { FuiButton } from '#platform/ui/FuiButton'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { CustomizeConfig } from '#tables/readers/CustomizeConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { RoleStoryConfig } from '#tables/readers/RoleStoryConfig'
import { ShopBFConfig } from '#tables/readers/ShopBFConfig'

/** The buttons for roles, bag, equipment, customizations, boxes and the shop. */
export class HudBottomCom extends MyFuiComponent {
  private btnRole!: HudRedButton
  private btnEquip!: FuiButton
  private btnCustomize!: HudCustomizeRedButton
  private btnBox!: HudBoxButton
  private btnShop!: HudBottomBtn

  /** Start parameters that the tutorial sets for the next tap. */
  private m_pOpenEquipData: object | null = null
  /** Whether the player has opened the roles since there was last a new reward for one of them. */
  private clickRoleRed = false

  override onConstruct(): void {
    super.onConstruct()
    this.btnRole.redDot.redDotId = RedDotId.Role
    this.btnBox.redDot.redDotId = RedDotId.Box
    this.btnCustomize.redDot.redDotId = RedDotId.Customize
  }

  initView(): void {
    PlayerHandler.instance.roleStory()
    // The shop's dot depends on the time, and that of the customizations on the bag, so both are also checked by a timer.
    this.schedule(this.updateUserData, 1000, this)
  }

  // --- dots

  updateUserData(): void {
    this.btnShop.setDot(hasFreshGoods())
    if (hasUnseenCustomize()) this.btnCustomize.redDot.type = RedDotType.EXCLAM
    this.btnCustomize.updateDot()
  }

  updateRoleStoryData(): void {
    const stories = RoleStoryConfig.inst
    if (stories.allRoleHasCanReward()) this.clickRoleRed = false
    this.btnRole.redDot.num = !this.clickRoleRed && stories.roleStorylLeftRed() ? 1 : 0
  }

  /** Saves the current level of each role as seen. */
  setRoleRedCustomData(): void {
    const roles = MVCMgr.roleProxy
    const levels = RoleConfig.inst.getAllSortedList(true).map(({ id }) => [id, roles.getRoleInfo(id)?.level ?? 1])
    roles.setCustomData('allRoleStory', Object.fromEntries(levels))
  }

  setOpenEquipArg(args: object): void {
    this.m_pOpenEquipData = args
  }

  // --- taps

  @Click('btnRole')
  onRole(): void {
    this.setRoleRedCustomData()
    this.clickRoleRed = true
    this.updateRoleStoryData()
    logAndOpen(LogId.Log_2022, UIDefine.RoleBook)
  }

  @Click('btnBag')
  onBag(): void {
    logAndOpen(LogId.Log_2023, UIDefine.Bag)
  }

  @Click('btnEquip')
  onEquip(): void {
    this.btnEquip.setState('up')
    logAndOpen(LogId.Log_2024, UIDefine.RoleEquip, { ...this.m_pOpenEquipData, openType: 1 })
    this.m_pOpenEquipData = null
  }

  @Click('btnCustomize')
  onCustomize(): void {
    logAndOpen(LogId.Log_2046, UIDefine.Customize)
    MVCMgr.inputCacheProxy.haveCustomizeHud = ObjUtil.deepCopy(GlobalValue.userInfo.haveCustomize ?? {})
    this.btnCustomize.redDot.type = RedDotType.NONE
  }

  @Click('btnBox')
  onBox(): void {
    logAndOpen(LogId.Log_2026, UIDefine.Box, { type: BoxScreen.SLOTS })
  }

  @Click('btnShop')
  onShop(): void {
    logAndOpen(LogId.Log_2027, UIDefine.Store, this.btnShop.getDot() ? { gotoPage: StorePage.BinFen } : undefined)
    this.btnShop.setDot(false)
  }

  onFriend(): void {
    openFriends()
  }
}

/** Whether the shop has been refreshed today and the player hasn't loaded the new goods yet. */
function hasFreshGoods(): boolean {
  const first: string | undefined = ShopBFConfig.inst.getTypeData('config')?.misc?.refreshTime?.[0]
  if (!first || daysSince(GlobalValue.userInfo.shopBF?.freshTime ?? 0) === 0) return false
  const [hours, minutes] = first.split(':').map(Number)
  return serverDigits('hhmm') >= hours * 100 + minutes
}

/** Whether there are new customizations that were not yet there at the last tap on the button. Knockout effects have no tab that would show them. */
function hasUnseenCustomize(): boolean {
  const seen = MVCMgr.inputCacheProxy.haveCustomizeHud
  const isUnseen = (kind: CustomizeType, id: string) => !seen[kind]?.[+id]?.new && !CustomizeConfig.getCustomizeTypeData(kind, id)?.default
  return Object.entries(GlobalValue.userInfo.haveCustomize ?? {}).some(
    ([kind, owned]) => +kind !== CustomizeType.knockoutFx && Object.entries(owned).some(([id, entry]) => entry.new && isUnseen(+kind, id)),
  )
}
