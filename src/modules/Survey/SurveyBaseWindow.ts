import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { FuiList } from '#platform/ui/FuiList'
import { RewardUtil } from '#session/rules/RewardUtil'
import { QuestionNaireConfig } from '#tables/readers/QuestionNaireConfig'
import { RewardRow } from '#widgets/features/RewardRow'

export interface SurveyOpenParams {
  /** The number of the questionnaire. */
  questionNaire: number
  /** Record id of the mail with the survey. */
  mailRid?: string
}

const CELL_SCALE = 0.6

/** The common part of the questionnaire and its introduction: the reward, and a close button that sends nothing. */
export class SurveyBaseWindow extends MyModuleWindow {
  /** The mail or room below it stays. */
  protected override opensLobby = false
  declare protected params: SurveyOpenParams
  private lstReward!: FuiList

  override onStartUp(params: SurveyOpenParams): void {
    this.params = params
    new RewardRow(this.lstReward, CELL_SCALE).show(RewardUtil.analysisBonus(QuestionNaireConfig.inst.getQuesBonus(params.questionNaire)) ?? [])
  }

  @Click('btnClose')
  onClose(): void {
    this.dispose()
  }
}
