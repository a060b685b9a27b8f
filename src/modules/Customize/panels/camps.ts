import { LogId, LogType, RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { RoleChoice } from '#modules/Customize/CustomizeData'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { Tagged } from '#platform/ui/text/Tagged'
import { CommStrConfig } from '#tables/readers/CommStrConfig'

/** The role and skin that the player uses in a camp; without one, his first role there in its first skin. */
export function defaultRoleOf(roleType: RoleType): RoleChoice {
  const used = GlobalValue.userInfo.useRole[roleType]
  const roleId = used?.roleID ?? MVCMgr.roleProxy.getRoleListByType(roleType)[0]?.id ?? 0
  return { roleType, roleId, skinId: used?.skinID ?? roleId * 100 + 1 }
}

/** Connects the two camp buttons of a panel: they follow its controller "roleType", and a tap calls `choose`. */
export function bindCampButtons(panel: FuiComponent, label: string, choose: (camp: RoleType) => void): void {
  const shown = panel.getController('roleType')
  const log = (id: LogId) => CMD.instance.operlog(id, LogType.OutBattle, [label])
  const select = (camp: RoleType) => {
    if (shown.selectedIndex !== camp) choose(camp)
  }
  const onSelectHuman = () => {
    log(LogId.Log_3906)
    select(RoleType.HUMAN)
  }
  const onSelectGhost = () => {
    log(LogId.Log_3907)
    if (MVCMgr.roleProxy.ownsRoleOf(RoleType.GHOST)) select(RoleType.GHOST)
    else Toasts.show(Tagged.of(CommStrConfig.inst.tipNoGhostRole))
  }
  const buttons = [
    [RoleType.HUMAN, 'btnHuman', onSelectHuman],
    [RoleType.GHOST, 'btnGhost', onSelectGhost],
  ] as const
  for (const [camp, name, onSelect] of buttons) {
    const button = panel.getChild<FuiButton>(name)
    button.changeStateOnClick = false
    shown.onChanged(() => {
      button.selected = shown.selectedIndex === camp
    })
    button.onClick(onSelect)
  }
}
