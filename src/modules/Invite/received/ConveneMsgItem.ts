import { enterTeamRoomType, GameModeID, RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { ChatMessage } from '#models/vo/chat'
import { RequestRow } from '#modules/Invite/received/RequestRow'
import { Star2Config } from '#tables/readers/Star2Config'
import { ownsGhost } from '#widgets/features/items/equipment'
import { MODE_NAMES, passesJoinChecks } from '#widgets/features/social/joinChecks'
import { shownGrades } from '#widgets/features/social/players'

/** The row of a call to all players, from the world channel. */
export class ConveneMsgItem extends RequestRow<ChatMessage> {
  protected get senderID(): string {
    return this.user.userID ?? ''
  }

  protected get entryType(): enterTeamRoomType {
    return enterTeamRoomType.Convene
  }

  protected get grade(): ReturnType<typeof shownGrades> {
    return shownGrades(this.user)
  }

  protected get words(): string {
    const { minStarID = 1, camp, mode = 0 } = this.user
    const grade = Star2Config.inst.getTypeData(minStarID, false)?.name ?? ''
    return `召集${grade}以上${camp === RoleType.HUMAN ? '五行者' : '审判者'}加入${MODE_NAMES[mode] ?? (mode === GameModeID.free ? '自由赛' : '段位赛')}`
  }

  protected mayJoin(): boolean {
    if (!passesJoinChecks('listedCall', this.user)) return false
    if (this.user.mode !== GameModeID.hunting || ownsGhost()) return true
    ModuleMgr.openModule(UIDefine.NoGhost, false, { hideNoGhostTip: true })
    Toasts.show('尚未拥有审判者，无法接受邀请哦')
    return false
  }

  removeFromModel(): void {
    MVCMgr.chatingProxy.removeWorldChat(this.user)
  }
}
