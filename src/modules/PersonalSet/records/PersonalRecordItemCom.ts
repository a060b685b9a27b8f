/*
 * Fills one row of the battle list and handles its two buttons. initData gets the page and the
 * record and stores both for the clicks that come later. A replay is loaded through the page,
 * which all rows share, while feedback opens its own window with the battle's time, role and ID.
 */
import { DateUtil } from '#common/DateUtil'
import { BundleDefine, COMBATLOG_LABEL_TYPE, FixType, GameModeID, LogId, RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { isMe } from '#common/users'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { Toasts } from '#framework/ui/Toasts'
import type { CombatRecord } from '#modules/PersonalSet/records/combatRecords'
import { hasReplay, outcomeOf, ownEntry } from '#modules/PersonalSet/records/combatRecords'
import type { PersonalRecordCom2 } from '#modules/PersonalSet/records/PersonalRecordCom2'
import { hasExpired } from '#modules/PersonalSet/records/replay'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { BattleTitleConfig } from '#tables/readers/BattleTitleConfig'
import { ModeConfig } from '#tables/readers/ModeConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** One battle of the log. */
export class PersonalRecordItemCom extends MyFuiComponent {
  btnReplay!: FuiButton
  /**
   * Compared again after an await, to see whether the row still shows the same battle.
   */
  declare record: CombatRecord
  private btnFeedback!: FuiButton
  private timeTxt!: FuiTextField
  private roleTxt!: FuiTextField
  private sideTxt!: FuiTextField
  private resultTxt!: FuiTextField
  private roleBox?: FuiComponent
  declare private page: PersonalRecordCom2

  initData(page: PersonalRecordCom2, record: CombatRecord, index: number): void {
    // listedRecords drops battles without an entry of the player, so one is present here.
    const own = ownEntry(record)!
    // A teamResult of 2 with a result of 5 gives state 5 and 逃跑, while a rankID of 3 gives state 9
    // and 第3名.
    const { state, words } = outcomeOf(own)
    const ladder = own.mode === GameModeID.free ? '自由赛' : '段位赛'
    const camp = own.camp === RoleType.HUMAN ? '五行者' : '审判者'
    this.page = page
    this.record = record
    this.timeTxt.text = DateUtil.millisecondsToDate(record.startTime * 1000, 'yyyy年MM月dd日 hh:mm:ss')
    const role = RoleConfig.inst.getTypeData(own.roleID)
    this.roleTxt.text = role?.name
    if (this.roleBox && role) showPicture(this.roleBox, BundleDefine.SKIN_LARGE_IMG, `${role.defaultSkin}_s`).setFixed(FixType.SHOW_ALL)
    // The 5v1 page names the camp too, as in 段位赛-五行者. The other page shows the name of the mode.
    this.sideTxt.text = page.label === COMBATLOG_LABEL_TYPE.c5v1 ? `${ladder}-${camp}` : ModeConfig.inst.getTypeData(record.mode)?.name
    this.resultTxt.text = words
    selectPage(this, 'bg', index % 2)
    selectPage(this, 'state', state)
    selectPageIfThere(this, 'camp', own.camp)
    selectPage(this, 'feedBackC', !!record.feedBack?.userIDs?.some(isMe))
    // Page 0 stands for a battle without such a title.
    this.getController('score').selectedPageId = String(BattleTitleConfig.inst.getMostValuableTitle(own.titleList)?.id ?? 0)
    // onReplay may have disabled the button for the battle that this row showed before.
    this.btnReplay.enabled = true
    this.btnReplay.visible = this.btnFeedback.visible = hasReplay(record, own)
  }

  @Click('btnReplay')
  async onReplay(): Promise<void> {
    // Taken before the await, because the row may get another battle while the address is fetched.
    // The button of that battle must then stay enabled.
    const { record, page } = this
    CMD.instance.operlog(LogId.Log_2429)
    // The order matters: in a room, the age of the replay isn't checked and no download starts.
    if (MVCMgr.roomProxy.pauseRoom) Toasts.show('你当前在房间里，无法回放')
    else if (hasExpired(record)) page.refreshRows()
    else if ((await page.loadReplay(record)) && record === this.record) this.btnReplay.enabled = false
  }

  @Click('btnFeedback')
  onFeedback(): void {
    const time = DateUtil.millisecondsToDate(this.record.startTime * 1000, 'yyyy/MM/dd hh:mm:ss')
    CMD.instance.operlog(LogId.Log_2009)
    ModuleMgr.openModule(UIDefine.Feedback, false, { preStr: `[比赛场次:${time} ${this.roleTxt.text}]`, label: this.page.label, combatID: this.record.id })
  }
}
