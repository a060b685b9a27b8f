import { BATTLE_STATUS, BattleTitleId, GameModeID, LogId, RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import type { IBattleSettlement, SettlementParams, SettlementUser } from '#common/define/settlement'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { isSameUser } from '#common/users'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { Toasts } from '#framework/ui/Toasts'
import { compareHumanData, compareHumanDataInBattle, handleTitleData } from '#modules/Settlement/cardRules'
import { SettlementDataWindow } from '#modules/Settlement/SettlementDataWindow'
import { SettlementExpCom } from '#modules/Settlement/SettlementExpCom'
import { SettlementEvaluateMaxItem, SettlementPlayerInfoCom } from '#modules/Settlement/SettlementPlayerInfoCom'
import { SettlementWatchRecordGuideWindow } from '#modules/Settlement/SettlementWatchRecordGuideWindow'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { CommConfig } from '#tables/readers/CommConfig'
import { ModeConfig } from '#tables/readers/ModeConfig'
import { ExpDetail } from '#widgets/features/results/ExpDetail'
import { ResultWindow } from '#widgets/features/results/ResultWindow'
import { hasSideWon, isBattleground, isHuman, MVP_TITLES, ownEntry, usersOf, viewedEntry, viewedTeam } from '#widgets/features/results/record'
import { battleModel, exitBattle } from '#widgets/features/results/resultActions'
import { FingerTip } from '#widgets/marks/FingerTip'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

interface CardResult {
  userID: string
  success: boolean
}

const CARD_NAMES = ['ghost', 'human1', 'human2', 'human3', 'human4', 'human5']
const TEAM_CARDS = { width: 240, gap: 45 }
const FINGER_SCALE = 0.8

/** The last screen after a battle: a card for each player, likes and reports, and the exit. */
export class SettlementWindow extends ResultWindow {
  private teamComp!: FuiComponent
  private boxComp!: FuiComponent
  private goodCom!: FuiComponent
  private btnClose!: FuiButton

  declare private record: IBattleSettlement
  /** The first one is the ghost's. */
  private cards: SettlementPlayerInfoCom[] = []
  private humans: SettlementUser[] = []
  private finger: FingerTip | undefined = undefined

  private get hasEnded(): boolean {
    return this.record.battleStatus === BATTLE_STATUS.ENDED
  }

  /** Looked up in the content, because the cards have buttons with the same name. */
  private get complainToggle(): FuiButton {
    return this.getComponent('btnComplain')
  }

  get isBlockOperate(): boolean {
    return this.isLeaving || this.isPlaying('show', 'close')
  }

  protected override initComponents(): void {
    this.registerComponent('HumanInfoCom', SettlementPlayerInfoCom)
    this.registerComponent('GhostInfoCom', SettlementPlayerInfoCom)
    this.registerComponent('evaluateMaxItem', SettlementEvaluateMaxItem)
    this.registerComponent('SettlementExpComp', SettlementExpCom)
    this.registerComponent('SettlementExpDetailCom', ExpDetail)
  }

  protected override initEvent(): void {
    this.cards = CARD_NAMES.map((name) => this.getComponent(name))
    this.complainToggle.onClick(() => this.showComplainMode())
  }

  override onStartUp({ data }: SettlementParams): void {
    const { isAudience, watchCombatLogId, userInfo } = GlobalValue
    this.record = data
    const own = ownEntry(data)
    if (own) own.level = data.settlementData?.newRoleLevel || own.level
    selectPage(this, 'battleType', isBattleground(data))
    if (isBattleground(data)) this.showTeam()
    else this.showSides()
    const isBlocked = Number(isAudience && !watchCombatLogId)
    selectPage(this, 'blockOperate', isBlocked)
    for (const card of this.cards) selectPageIfThere(card, 'blockOperate', isBlocked)
    this.boxComp.visible = !battleModel()?.likedUserId
    this.complainToggle.visible = true
    this.complainToggle.selected = false
    this.showComplainMode()

    if (userInfo.isNewPlayer()) MVCMgr.facade.sendNotification(MainNotes.GUIDE_GET_MODULE_UI, { ui: this.contentPane, module: UIDefine.Settlement })
    else if (!isAudience) this.scheduleOnce(() => this.pointAtExit(), CommConfig.inst.backToRoomTipStartTime)
  }

  private showSides(): void {
    const record = this.record
    const { isAudience, userInfo } = GlobalValue
    const users = usersOf(record)
    const side = viewedEntry(record)?.roleType
    handleTitleData(users, MVP_TITLES)
    this.fillCards(users.filter((user) => !isHuman(user)).at(-1), users.filter(isHuman))
    const winner = hasSideWon(record, RoleType.HUMAN) ? RoleType.HUMAN : RoleType.GHOST
    const hasReplay = !isAudience && !!CommConfig.inst.isOpenRecord && !!record.videoID
    selectPage(this, 'rangking', 0)
    selectPage(this, 'winner', this.hasEnded ? winner : 0)
    selectPage(this, 'showWatchRecord', hasReplay && !(userInfo.isGhostGuide() && side === RoleType.GHOST))
    selectPage(this, 'showData', !isAudience && side === RoleType.HUMAN)
  }

  private showTeam(): void {
    const { members, rank } = viewedTeam(this.record)
    handleTitleData(members, [BattleTitleId.BATTLE_GROUND_HUMAN_MVP])
    this.fillCards(undefined, members)
    this.arrangeTeam(ModeConfig.inst.getTypeData(GameModeID.battleground)?.humanNum ?? members.length)
    this.teamComp.getChild('numTxt').text = rank
    selectPage(this, 'rangking', rank ? 1 : 2)
    selectPage(this, 'winner', 0)
    for (const button of ['showWatchRecord', 'showData']) selectPage(this, button, !GlobalValue.isAudience)
  }

  private fillCards(ghost: SettlementUser | undefined, humans: SettlementUser[]): void {
    this.humans = humans.sort(this.hasEnded ? compareHumanData : compareHumanDataInBattle)
    const players = [ghost, ...this.humans]
    for (const [i, card] of this.cards.entries()) card.setData(players[i], this.record)
  }

  /** Centres a row of `places` cards on the screen. After other battles the cards stay where the package has them. */
  private arrangeTeam(places: number): void {
    const { width, gap } = TEAM_CARDS
    const left = (this.width - width * places - gap * (places - 1)) / 2
    for (const [i, card] of this.cards.slice(1).entries()) {
      card.width = width
      card.x = left + i * (width + gap)
    }
  }

  private pointAtExit(): void {
    this.finger = FingerTip.on(this.btnClose)
    this.finger.setScale(FINGER_SCALE, FINGER_SCALE)
  }

  private cardOf(userID: string): SettlementPlayerInfoCom | undefined {
    return this.cards.find(({ user }) => isSameUser(user?.userID, userID))
  }

  // --- likes and reports

  private showComplainMode(): void {
    selectPage(this, 'showComplain', this.complainToggle.selected)
    for (const card of this.cards) selectPageIfThere(card, 'showComplain', this.complainToggle.selected)
    this.updateBtnCanLikeAll()
  }

  updateBtnCanLikeAll(): void {
    const isOffered = !this.isLeaving && !this.complainToggle.selected && !isBattleground(this.record)
    selectPage(this, 'showLikeAll', isOffered && this.cards.some((card) => card.isCanLike))
  }

  @Click('btnLikeAll')
  onLikeAllClick(): void {
    CMD.instance.operlog(LogId.Log_2315)
    this.goodCom.getTransition('t0').play()
    if (!this.isBlockOperate) for (const card of this.cards) card.onLikeClick()
  }

  /** Each answer only changes its own card, because the other likes may still be refused. */
  $LIKE_RESULT({ userID, success }: CardResult): void {
    if (!success) return
    this.boxComp.visible = false
    this.cardOf(userID)?.onLikeSuccess()
    this.updateBtnCanLikeAll()
  }

  $TIP_OFF_RESULT({ userID, success }: CardResult): void {
    const card = this.cardOf(userID)
    if (!success || !card) return
    card.isTipOffSuccess = true
    if (this.cards.some((one) => one.isOther && !one.isTipOffSuccess)) return
    this.complainToggle.selected = this.complainToggle.visible = false
    this.showComplainMode()
  }

  // --- other windows and the exit

  @Click('btnData')
  onDataClick(): void {
    if (this.isBlockOperate) return
    this.moduleMediator.openModuleWindow(SettlementDataWindow, 'SettlementDataWindow', {
      startArgs: [{ data: this.humans, type: Number(isBattleground(this.record)) }],
    })
  }

  @Click('btnWatchRecord')
  onWatchRecordClick(): void {
    if (this.isBlockOperate) return
    if (!this.hasEnded) Toasts.show('比赛还未结束，无法观看回放')
    else this.moduleMediator.openModuleWindow(SettlementWatchRecordGuideWindow, 'SettlementWatchRecordGuideWindow', { startArgs: [this.record] })
  }

  @Click('btnClose')
  onCloseClick(): void {
    CMD.instance.operlog(LogId.Log_2314)
    if (this.isBlockOperate) return
    this.isLeaving = true
    this.unScheduleAll()
    for (const card of this.cards) card.touchable = false
    this.updateBtnCanLikeAll()
    exitBattle(this.record)
  }

  protected override clear(): void {
    this.finger?.dispose()
    this.finger = undefined
  }
}
