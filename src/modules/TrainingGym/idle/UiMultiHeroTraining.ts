/*
 * Draws the team on offer and starts its training once the player has agreed to the ticket cost.
 * `setData` stores the option that the start button later reads, and plays an animation when a
 * different team replaces the old one. Starting checks tickets first, then the roles, and only
 * then opens the question; the request is sent from its answer. Renewing isn't done here but
 * passed on as a note with the card's index.
 */
import { BundleDefine, LogId } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import type { BaseWindow } from '#framework/module/BaseWindow'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { TrainingOption } from '#models/vo/trainingCamp'
import { sendGymNote } from '#modules/TrainingGym/gameLogic/TrainingEventDefine'
import { checkTickets, UNDER_MAINTENANCE } from '#modules/TrainingGym/supplies'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import { TrainingCampHandler } from '#session/handlers/TrainingCampHandler'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { firstSkinOf } from '#widgets/features/roles/roleFacts'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

const nameOf = (roleId: number) => RoleConfig.inst.getTypeData(roleId)?.name ?? ''

/** The card of a team that the server offers for training: two or three roles. Each costs a ticket. */
export class UiMultiHeroTraining extends MyFuiComponent {
  optionIndex = 0
  private refreshAnimLoader!: FuiLoader
  private iconList!: FuiList
  private option: TrainingOption | undefined = undefined
  private question: BaseWindow | undefined = undefined

  private get roleIdArr(): readonly number[] {
    return this.option?.roleList ?? []
  }

  override onConstruct(): void {
    super.onConstruct()
    // Hidden until a team is replaced, and never touchable, so the animation can't catch taps
    // meant for the card.
    this.refreshAnimLoader.visible = this.refreshAnimLoader.touchable = false
  }

  setData(option: TrainingOption): void {
    // Neither the first team nor the same `trainingId` sent again counts as a renewal, so both
    // leave an open question and the animation alone.
    const isRenewed = this.option !== undefined && this.option.trainingId !== option.trainingId
    this.option = option
    // The page depends on a yes or no: false for two roles, true for any other number.
    selectPage(this, 'ctrlNum', option.roleList.length !== 2)
    // The renderer is replaced before the count is set, so that the icons are drawn from the new
    // option and not from the previous one.
    this.iconList.itemRenderer = (index, icon) => showRole(icon as FuiComponent, option.roleList[index])
    this.iconList.numItems = option.roleList.length
    if (!isRenewed) return
    // Closed, because the question names the old team.
    this.question?.dispose()
    this.refreshAnimLoader.visible = true
    this.refreshAnimLoader.component?.getTransitionAt(0)?.play()
  }

  @Click('btnStart')
  startTraining(): void {
    const roles = this.roleIdArr
    // One ticket for each role, so a team of three needs three. With too few, everything up to the
    // log entry is skipped.
    if (checkTickets(roles.length)) {
      const reason = reasonNotToTrain(roles)
      if (reason) {
        Toasts.show(reason)
        // Leaves before the log entry, so a start refused for its roles isn't logged.
        return
      }
      const answered = (starts: boolean) => {
        if (starts) TrainingCampHandler.instance.startTraining(undefined, this.optionIndex)
      }
      this.question = GameTextTipsMgr.getInstance().createCostTrainingTicketWindow(String(roles.length), roles.map(nameOf), answered)
    }
    CMD.instance.operlog(LogId.Log_3511)
  }

  @Click('btnFresh')
  freshOption(): void {
    // `UiIdlePanel` has the handler for this note, which checks the waiting time and asks for the
    // price.
    sendGymNote('MULTI_TRAINING_REFRESH', this.optionIndex)
  }

  override dispose(): void {
    this.question?.dispose()
    super.dispose()
  }
}

function showRole(icon: FuiComponent, roleId: number): void {
  showPicture(icon.getChild('iconBox'), BundleDefine.SKIN_LARGE_IMG, firstSkinOf(roleId)?.smallIcon ?? '')
  icon.text = nameOf(roleId)
}

/**
 * Ownership is tested first, so a player who lacks a role is told that even if another role is
 * under maintenance. No reason is returned when all roles pass both tests.
 */
function reasonNotToTrain(roles: readonly number[]): string | undefined {
  if (!roles.every((id) => MVCMgr.roleProxy.hasRole(id))) return '你未拥有需要出场的所有角色，无法出场'
  return roles.every((id) => MVCMgr.trainingCampProxy.getRoleTrainingEnable(id)) ? undefined : UNDER_MAINTENANCE
}
