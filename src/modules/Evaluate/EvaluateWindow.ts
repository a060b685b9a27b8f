/*
 * Shows the player's own result after a battle and plays it out over time: the scores count up,
 * then the experience, while the achievements arrive one by one. onStartUp looks up the player's
 * entry and sets record and user before it draws, since the drawing methods read those fields. One
 * RoleExp is shared by the first drawing and the later count. The box slots are drawn at the start
 * and again when user or item data change. Leaving by the next button goes through continueToNext,
 * which drops the waiting timers and decides whether the battle is left as well.
 */
import { CallBackVo } from '#common/CallBackVo'
import { BundleDefine, ItemId, LogId } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import type { IBattleSettlement, SettlementParams, SettlementUser } from '#common/define/settlement'
import { isCalledOff } from '#common/define/settlement'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import { BOX_SLOTS } from '#models/vo/userRecords'
import { EvaluateAchiItem } from '#modules/Evaluate/EvaluateAchiItem'
import { EvaluateBoxListItem } from '#modules/Evaluate/EvaluateBoxListItem'
import type { CountingRow } from '#modules/Evaluate/EvaluateItem'
import { EvaluateItem, fillRows, HuntingEvaluateItem, linesOf } from '#modules/Evaluate/EvaluateItem'
import { EvaluateRuleWindow } from '#modules/Evaluate/EvaluateRuleWindow'
import { EvaluateShareCom } from '#modules/Evaluate/EvaluateShareCom'
import { EvaluateTempBoxWindow } from '#modules/Evaluate/EvaluateTempBoxWindow'
import { creditWarningOf, resultPageOf, resultSoundOf } from '#modules/Evaluate/outcome'
import { CMD } from '#net/CMD'
import { tween } from '#platform/engine/tween'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { Tagged } from '#platform/ui/text/Tagged'
import { SoundMgr } from '#services/sound/SoundMgr'
import { CommConfig } from '#tables/readers/CommConfig'
import { ModeConfig } from '#tables/readers/ModeConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { CountUp } from '#widgets/features/results/CountUp'
import { ExpDetail } from '#widgets/features/results/ExpDetail'
import { EvaluateLvUpFx, LevelUpPopups } from '#widgets/features/results/LevelUpPopups'
import { showRolePicture } from '#widgets/features/results/looks'
import { PENDING } from '#widgets/features/results/pending'
import { ResultWindow } from '#widgets/features/results/ResultWindow'
import { RoleExp } from '#widgets/features/results/RoleExp'
import { bestTitleOf, isBattleground, isHunting, ownEntry, roundsTotalOf, totalScoreOf, viewedTeam } from '#widgets/features/results/record'
import { exitBattle, logLeaving } from '#widgets/features/results/resultActions'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

const SCORE_SECONDS = 1.5
const EXP_SECONDS = 1
const CREDIT_WARNING_SECONDS = 2
const ACHIEVEMENT_MS = 500
const CLOSE_MS = 650
const ROLE_SCALE = 0.9
const POPUP_ABOVE_BAR = 96
/**
 * The position in this list is the round: index 0 holds round 1.
 */
const ROUND_ROWS = ['huntingItem0', 'huntingItem1', 'huntingItem2']

/** Pages of "battleType". */
enum Layout {
  /**
   * The numbers 0, 1 and 2 are used directly as page indices, so the order here is tied to the
   * pages of the package.
   */
  Normal,
  Battleground,
  Hunting,
}

/**
 * Hunting is tested first and wins if a record should pass both tests.
 */
function layoutOf(record: IBattleSettlement): Layout {
  if (isHunting(record)) return Layout.Hunting
  return isBattleground(record) ? Layout.Battleground : Layout.Normal
}

/** The player's own battle: scores, experience, achievements and boxes. */
export class EvaluateWindow extends ResultWindow {
  private pbExp!: FuiProgressBar
  private txtExp!: FuiTextField
  private txtLv!: FuiTextField
  private txtWeekExp!: FuiTextField
  private weekExpTip!: FuiComponent
  private rangkCom!: FuiComponent
  private expDetail!: ExpDetail
  private shareCom!: EvaluateShareCom
  private lstBox!: FuiList
  private achiList!: FuiList

  /**
   * These have a type but no initial value. They are undefined until onStartUp has found the
   * player's entry, and stay so if there is none.
   */
  declare private record: IBattleSettlement
  declare private user: SettlementUser
  private exp: RoleExp | undefined = undefined
  /** The package's words around the gained experience. */
  private expText: string | Tagged | undefined = undefined
  /**
   * One counter serves both counts in turn. The end of the score count starts the experience
   * count, and clear stops whichever is running.
   */
  private readonly counter = new CountUp()
  /**
   * The function reads the user, the pane and the bar only when it is called, so it can be created
   * here before they exist.
   */
  private readonly popups = new LevelUpPopups((level) =>
    EvaluateLvUpFx.create(this.user.skinId, level, this.contentPane, this.pbExp.x, this.pbExp.y - POPUP_ABOVE_BAR),
  )

  /** Trials end without settlement screens. */
  private get isTrial(): boolean {
    return this.record.battleType === TypeDefine.BATTLE_TYPE_TRY_TO_PLAY
  }

  /**
   * A mode without a table row counts as not played alone, because undefined is not 1.
   */
  private get playedAlone(): boolean {
    return isBattleground(this.record) && ModeConfig.inst.getTypeData(this.record.battleMode)?.humanNum === 1
  }

  protected override initComponents(): void {
    // The keys are the names under which the items are registered. Where the short form is used,
    // the class name is that name, so renaming such a class means writing the old name out as its
    // key, as with ExpDetailCom.
    const classes = { EvaluateShareCom, EvaluateItem, HuntingEvaluateItem, ExpDetailCom: ExpDetail }
    for (const [item, type] of Object.entries({ ...classes, BoxListItem: EvaluateBoxListItem, achiItem: EvaluateAchiItem })) this.registerComponent(item, type)
  }

  protected override initEvent(): void {
    this.lstBox.onItemClick(({ boxInfo }: EvaluateBoxListItem) => {
      // A row without a box has nothing to open, and once the window is leaving no other module
      // may be opened from it.
      if (!boxInfo || this.isLeaving) return
      CMD.instance.operlog(LogId.Log_2303)
      ModuleMgr.openModule(UIDefine.Box, true, { boxInfo })
    })
  }

  override onStartUp({ data }: SettlementParams): void {
    const user = ownEntry(data)
    if (!user) {
      // The record has no entry for the player, so the screen closes at once.
      this.leaveAfter(0)
      return
    }
    // Both fields must be set before the calls below, which read them.
    this.record = data
    this.user = user
    // The same object goes to showExp, which draws it at share 0, and then to countUp, which
    // advances it. A second object would not carry on from what was drawn.
    this.exp = new RoleExp(data, user)
    this.showResult()
    this.showExp(this.exp)
    this.updateBoxList()
    this.countUp(this.exp)
    this.listAchievements()
    // Not with a timer of the window, because the warning should also appear if the window has been closed by then.
    const warning = creditWarningOf(data)
    if (warning)
      tween({})
        .delay(CREDIT_WARNING_SECONDS)
        .call(() => Toasts.show(warning))
        .start()
  }

  // Taken from the content, because the share card has children with the same names.
  private showResult(): void {
    const { record, user } = this
    const layout = layoutOf(record)
    showRolePicture(this.getComponent('roleImgContainer'), user.skinId, ROLE_SCALE)
    showPicture(this.getComponent('roleNameContainer'), BundleDefine.ROLE_RECOMM_DESC, `${user.roleID}_n`)
    selectPage(this, 'roleType', user.roleType)
    selectPage(this, 'battleType', layout)
    selectPage(this, 'showBtnC', this.isTrial || this.playedAlone)
    selectPage(this, 'hideShare', 1)
    selectPage(this.getComponent<FuiComponent>('titleCom'), 'title', bestTitleOf(user))
    selectPage(this.getComponent<FuiComponent>('resultCom'), 'result', resultPageOf(record, user))
    selectPage(this.rangkCom, 'c1', layout === Layout.Hunting)
    // A rank of 0 or a missing one falls through || and is shown as a dash.
    this.rangkCom.getChild('txt').text = (layout === Layout.Hunting ? user.rankID : viewedTeam(record).rank) || '-'
    const sound = SoundMgr.instance
    // Handed over as the completion of the result sound, so the lobby music starts after it and
    // not over it.
    const playLobbyMusic = () => {
      sound.stopAll()
      sound.uncacheAll()
      sound.playMusic(CommConfig.inst.lobbyMusic)
    }
    sound.playEffect(resultSoundOf(record, user), { completion: new CallBackVo(playLobbyMusic) })
  }

  private showExp(exp: RoleExp): void {
    const name = RoleConfig.inst.getTypeData(this.user.roleID)?.name ?? ''
    this.txtWeekExp.setVar('name', name).setVar('cur', exp.weekExp).setVar('max', CommConfig.inst.roleWeekExpLimit).flushVars()
    selectPage(this.weekExpTip, 'isMax', exp.isWeekFull)
    // The tip for a full week gives way when the role is capped, since the bar then shows its own
    // lvMaxTip.
    this.weekExpTip.visible = exp.isWeekFull && !exp.isCapped
    selectPage(this.pbExp, 'addition', exp.hasBonus)
    selectPage(this.pbExp, 'lvMaxTip', exp.isCapped)
    selectPage(this, 'focusOnExp', 0)
    this.expDetail.setData(exp.drops)
    // Kept from the first call only. The next line may replace the text with the pending words,
    // and a later start needs the original with its variable back.
    this.expText ??= this.txtExp.writtenText
    this.txtExp.text = exp.isPending ? `经验 ${PENDING}` : this.expText
    // Comes after the text is chosen, because drawExp fills the variable "exp" in it.
    this.drawExp(exp, 0)
  }

  private drawExp(exp: RoleExp, share: number): void {
    // Must run first: the bar, the gained amount and the level below are all read from exp after
    // it has advanced. The popups learn of new levels through the function passed here.
    exp.advance(share, this.popups.add)
    exp.fill(this.pbExp)
    this.txtExp.setVar('exp', exp.gained).flushVars()
    this.txtLv.setVar('lv', exp.level).flushVars()
    selectPage(this.pbExp, 'lvMaxBar', exp.isAtTop)
  }

  /**
   * Fills the rows and returns the visible ones, which countUp then draws with a growing share. A
   * hunting record gives a row for each round, up to the length of ROUND_ROWS, and other records
   * give the lines of the player's entry.
   */
  private showScores(total: number): CountingRow[] {
    const { record, user } = this
    const lines = isHunting(record) ? [] : linesOf(user)
    const rounds = isHunting(record) ? (user.roundScores ?? []) : []
    const scoreRows = fillRows(this.contentPane!, lines)
    // flatMap drops the empty arrays, so hidden rows are not counted up. With 2 rounds,
    // huntingItem0 and huntingItem1 get the round numbers 1 and 2, and huntingItem2 is hidden.
    const roundRows = ROUND_ROWS.flatMap((name, i) => {
      const row = this.getComponent<HuntingEvaluateItem>(name)
      row.visible = i < rounds.length
      if (row.visible) row.setData(rounds[i], i + 1, total)
      return row.visible ? row : []
    })
    const rows = [...scoreRows, ...roundRows]
    selectPageIfThere(this, 'rows', rows.length)
    // The background grows with the rows: 4 rows of height 50 make it 200. Hunting keeps the
    // height it has.
    if (!isHunting(record)) this.getComponent('evaluateBg').height = this.getComponent('evaluate1').height * rows.length
    this.shareCom.setData(user, lines, resultPageOf(record, user))
    return rows
  }

  /** Counts up the scores first, then the experience. */
  private countUp(exp: RoleExp): void {
    const sound = SoundMgr.instance
    // The label's font turns the first character into a word.
    const [prefix, total] = isHunting(this.record) ? ['个', roundsTotalOf(this.user)] : ['s', totalScoreOf(this.user)]
    const rows = this.showScores(total)
    const label = this.getComponent('lblScore')
    const drawScores = (share: number) => {
      // Cut to a whole number while counting: a total of 1000 at share 0.3337 shows 333. At share
      // 1 it is the total itself.
      label.text = `${prefix}${Math.trunc(total * share)}`
      for (const row of rows) row.draw(share)
    }
    // A total of 0 makes no sound, but the count still runs, because its end leads on to the
    // experience.
    if (total !== 0) sound.playEffect(SoundEnum.Score_Up)
    // The experience waits for this callback, as both counts use the same counter.
    this.counter.run(SCORE_SECONDS, drawScores, () => {
      if (bestTitleOf(this.user) > 0) sound.playEffect(SoundEnum.Score_Seal)
      // Without gained experience the focus stays on page 0, where showExp has put it.
      if (!exp.total) return
      selectPage(this, 'focusOnExp', 1)
      sound.playEffect(SoundEnum.Exp_Up)
      this.counter.run(
        EXP_SECONDS,
        (share) => this.drawExp(exp, share),
        () => selectPage(this, 'focusOnExp', 0),
      )
    })
  }

  private listAchievements(): void {
    // Removes the rows of an earlier start before new ones are timed.
    this.achiList.numItems = 0
    // The inner entries are pairs of id and amount, and the outer call adds their position. Object
    // keys are strings, so the id is turned back into a number below.
    for (const [i, [id, amount]] of Object.entries(this.record.achievementAddInfo ?? {}).entries()) {
      const add = () => {
        ;(this.achiList.addFromPool() as EvaluateAchiItem).setData(Number(id), amount)
        this.achiList.scrollToView(i, true)
      }
      // Each achievement has its own timer: the first appears after 500 ms, the third after 1500
      // ms.
      this.scheduleOnce(add, (i + 1) * ACHIEVEMENT_MS)
    }
  }

  override onFrame(): void {
    this.popups.check()
  }

  // --- boxes

  updateBoxList(): void {
    const boxes = MVCMgr.userProxy.getSortedBoxInfo()
    // Each box is copied, so the user's data are not changed. The box is assigned last, which lets
    // its own store value win over the 1. Slots beyond the boxes get undefined.
    this.lstBox.itemRenderer = (i, row: EvaluateBoxListItem) => row.setData(boxes[i] && Object.assign({ store: 1 }, boxes[i]))
    this.lstBox.numItems = BOX_SLOTS
    selectPage(this, 'boxSlotIsFull', boxes.length >= BOX_SLOTS)
    selectPage(this, 'tempBox', !!GlobalValue.userInfo.storeBoxID)
    this.$ITEM_DATA_UPDATE()
  }

  /**
   * Only the presence of the keys counts, so a storeBoxID that changes to 0 also redraws the
   * slots. A call without data does nothing.
   */
  $USER_DATA_UPDATE({ data = {} }: { data?: object } = {}): void {
    if ('boxList' in data || 'storeBoxID' in data) this.updateBoxList()
  }

  /**
   * Also called by updateBoxList, so the ticket mark is right from the start and not just after
   * the first item update.
   */
  $ITEM_DATA_UPDATE(): void {
    selectPage(this, 'boxSlotTicket', MVCMgr.itemProxy.getCanItemTotalAmount(ItemId.BOX_TICKET) > 0)
  }

  // --- taps

  @Click('pbExp')
  onClickPbExp(event: FuiEvent): void {
    // Details open only for a role with a bonus that is not capped, and only if they are closed.
    // In the other cases the tap goes on to onClickWindow, so a second tap on the bar closes them.
    if (!this.exp?.hasBonus || this.exp.isCapped || this.getController('showExpDetail').selectedIndex === 1) return
    selectPage(this, 'showExpDetail', 1)
    // Without this the same tap would reach onClickWindow, which would close the details at once.
    event.stopPropagation()
  }

  @Click()
  onClickWindow(): void {
    selectPage(this, 'showExpDetail', 0)
  }

  @Click('boxSlotFullTip')
  onSlotsFull(): void {
    if (this.isReady()) this.moduleMediator.openModuleWindow(EvaluateTempBoxWindow, 'EvaluateTempBoxWindow')
  }

  @Click('btnHelp')
  onHelp(): void {
    const { mode, roleType, roleID: roleId } = this.user
    if (this.isReady()) this.moduleMediator.openModuleWindow(EvaluateRuleWindow, 'EvaluateRuleWindow', { startArgs: [{ mode, roleType, roleId }] })
  }

  @Click('btnShare')
  onShare(): void {
    if (this.isReady()) this.shareCom.share()
  }

  @Click('btnNext')
  onNext(): void {
    if (this.isReady()) this.continueToNext()
  }

  /** The buttons do nothing while the window opens or closes, or while a box is being opened. */
  private isReady(): boolean {
    return !(this.isLeaving || this.isPlaying('show') || ModuleMgr.isWanted(UIDefine.Box))
  }

  private continueToNext(): void {
    const { record, user } = this
    logLeaving('评分', record)
    // Drops the achievements that still wait for their timers. It stands before leaveAfter so that
    // it cannot remove anything scheduled there.
    this.unScheduleAll()
    this.leaveAfter(CLOSE_MS, 'close')
    // Object.assign writes the two ids into the record itself and passes that same object on. A
    // battle played alone or called off is left without arguments, and in all other cases only the
    // window closes.
    if (this.isTrial) exitBattle(Object.assign(record, { roleID: user.roleID, skinID: user.skinId }))
    else if (this.playedAlone || isCalledOff(record)) exitBattle()
  }

  /**
   * Both would otherwise go on calling functions that draw on this window.
   */
  protected override clear(): void {
    this.counter.stop()
    this.popups.clear()
  }
}
