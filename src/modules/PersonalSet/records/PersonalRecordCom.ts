/*
 * Puts the player's totals over two modes into the page's text fields and leaves the list below
 * them to the base class. The label decides which battles the inherited request asks for.
 */
import { COMBATLOG_LABEL_TYPE, GameModeID, TitleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { PersonalRecordCom2 } from '#modules/PersonalSet/records/PersonalRecordCom2'

/** The battles of the mode with five humans and one ghost, below the player's totals. */
export class PersonalRecordCom extends PersonalRecordCom2 {
  override readonly label = COMBATLOG_LABEL_TYPE.c5v1

  override initData(): void {
    const { userInfo } = GlobalValue
    // Both modes are added up: 30 free and 12 ranked battles show 42.
    const [free, ranked] = [userInfo.getModeData(GameModeID.free), userInfo.getModeData(GameModeID.match5v1)]
    const totals = {
      totalTxt: free.totalGameCnt + ranked.totalGameCnt,
      fiveTxt: free.humanWinCnt + ranked.humanWinCnt,
      judgeTxt: free.ghostWinCnt + ranked.ghostWinCnt,
      fiveMvpTxt: userInfo.getBattleTitle(TitleType.Mvp_Five),
      judgeMvpTxt: userInfo.getBattleTitle(TitleType.Mvp_Judge),
    }
    // The keys of totals are names of children, so both must change together.
    for (const [name, total] of Object.entries(totals)) this.getChild(name).text = total
    super.initData()
  }
}
