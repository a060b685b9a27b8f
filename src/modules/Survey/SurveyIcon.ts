import { GameModeID, RedDotId, RedDotType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { BaseModuleIconMediator } from '#widgets/icons/BaseModuleIconMediator'

/** Bit 2 of the player's `questionNaire.index`. */
const ANSWERED = 2
/** Only mails name a questionnaire, so the icon always opens this one. */
const FIRST_QUESTIONNAIRE = 1

/** Shown to players who have played a ghost, until they have answered. */
export class SurveyIcon extends BaseModuleIconMediator {
  override listNotificationInterests(): string[] {
    return [MainNotes.USER_DATA_UPDATE]
  }

  override handleNotification(): void {
    this.update()
  }

  override initView(): void {
    this.redDotId(RedDotId.Survey)
    this.update()
  }

  private update(): void {
    const { ghostNomalCnt, ghostGameCnt } = GlobalValue.userInfo.getModeData(GameModeID.free)
    const index = GlobalValue.userInfo.questionNaire?.index ?? 0
    this.visible = ghostNomalCnt >= 1 && !(ghostGameCnt > 0 && index & ANSWERED)
    if (ghostNomalCnt >= 1 && ghostGameCnt > 0) this.redDotType(index === 0 ? RedDotType.EXCLAM : RedDotType.NONE)
  }

  override onIconClick(): void {
    ModuleMgr.openModule(UIDefine.Survey, true, { questionNaire: FIRST_QUESTIONNAIRE })
  }
}
