/*
 * Lays a role's talents out over fixed slots, draws the lines between them and points a finger at
 * one that is ready to activate. showGrowUpData fills the slots first, because lines and finger
 * are derived from the slots' state. A tap on a slot opens one shared window, which is built on
 * first use and released by resetUI. After a successful activation that window calls back to
 * showActivated with the slot.
 */
import { CallBackVo } from '#common/CallBackVo'
import { LogId } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { buildWindow } from '#framework/module/OwnedWindow'
import { Toasts } from '#framework/ui/Toasts'
import { UiRoleActiveTalentWin } from '#modules/RoleBook/child/UiRoleActiveTalentWin'
import type { UiRoleGrowUpItem } from '#modules/RoleBook/child/UiRoleGrowUpItem'
import { RoleBookDefine } from '#modules/RoleBook/RoleBookDefine'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiMovieClip } from '#platform/ui/FuiMovieClip'
import { SoundMgr } from '#services/sound/SoundMgr'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RoleTalentConfig } from '#tables/readers/RoleTalentConfig'

/**
 * The component must contain item1 to item10 and line0 to line8.
 */
const SLOTS = 10
const STILL_FRAME = 1

/** Ten talents joined by lines, with a finger on one that can be activated. */
export class UiRoleGrowUpCom extends MyFuiComponent {
  /** y of the slot with the finger; -1: there is none. */
  unLockItemY = -1
  private fingerBox!: FuiComponent
  private slots: UiRoleGrowUpItem[] = []
  private activationWindow: UiRoleActiveTalentWin | null = null

  override onConstruct(): void {
    super.onConstruct()
    // The children count from 1 and the array from 0: slots[0] is item1.
    this.slots = Array.from({ length: SLOTS }, (_, n) => this.getChild<UiRoleGrowUpItem>(`item${n + 1}`))
    for (const slot of this.slots) slot.onClick(() => this.openTalent(slot))
  }

  showGrowUpData(role: RoleTypeData, newest: boolean): void {
    const talents = RoleTalentConfig.inst.getRoleTalentList(role.id)
    for (const [n, slot] of this.slots.entries()) {
      // Slots beyond the end of the talents get undefined and hide themselves.
      slot.setData(talents[n])
      if (n === 0) continue
      // A line belongs to the slot it leads to: line0 joins item1 and item2. With eight talents,
      // item9 and item10 vanish together with line7 and line8.
      const line = this.getChild<FuiMovieClip>(`line${n - 1}`)
      line.visible = slot.visible
      line.playing = slot.isOpen
      // Stopping alone would leave the line at whatever frame it had reached.
      if (!slot.isOpen) line.frame = STILL_FRAME
    }
    // If the second, fourth and seventh slots can be activated, the finger goes to the seventh for
    // `newest` and otherwise to the second; without any, target is undefined.
    const target = this.slots.filter((slot) => slot.unLockFlag).at(newest ? -1 : 0)
    this.unLockItemY = target?.y ?? -1
    RoleBookDefine.finger.pointAt(this.fingerBox, !!target)
    // The centre of the slot: x 100 and width 80 put the finger at 140.
    if (target) this.fingerBox.setPosition(target.x + target.width / 2, target.y + target.height / 2)
  }

  resetUI(): void {
    this.activationWindow?.dispose()
    // Forgetting the disposed window lets openTalent build another.
    this.activationWindow = null
  }

  private openTalent(slot: UiRoleGrowUpItem): void {
    if (!slot.roleTalentTD) return
    if (slot.isMaxQuality) {
      Toasts.show('该成长属性已达上限')
      return
    }
    this.activationWindow ??= buildWindow(UiRoleActiveTalentWin, UIDefine.RoleBook, 'RoleActiveTalentWin')
    const role = MVCMgr.roleProxy.getRoleInfo(slot.roleTalentTD.roleId)
    // An open talent is only described, so there is no activation to report.
    const callback = slot.isOpen ? null : new CallBackVo(showActivated, null, slot)
    this.activationWindow.setActiveTalentData(slot.roleTalentTD, role, callback, slot.isOpen)
    this.activationWindow.show()
  }

  override dispose(): void {
    this.resetUI()
    super.dispose()
  }
}

/**
 * Runs only once the activation was accepted and the window still exists.
 */
function showActivated(slot: UiRoleGrowUpItem): void {
  CMD.instance.operlog(LogId.Log_2919)
  SoundMgr.instance.playEffect(SoundEnum.GROW_UNLOCK)
  RoleBookDefine.playUnLockAni(slot)
}
