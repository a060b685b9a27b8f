import { BattleTitleId, BundleDefine, ComplainBeType, DISPLAY_TYPE, EvaluateId, FlowViewInMode, GameModeID, GradeType, LogId } from '#common/define/Enums'
import type { IBattleSettlement, SettlementUser } from '#common/define/settlement'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { isMe, isSameUser } from '#common/users'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { UiTextField } from '#framework/ui/UiTextField'
import { DanModel } from '#models/DanModel'
import { isAI } from '#models/isAI'
import { badgesOf, isInPlay, SKILL_BADGE } from '#modules/Settlement/cardRules'
import type { SettlementExpCom } from '#modules/Settlement/SettlementExpCom'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { Tagged, tagged } from '#platform/ui/text/Tagged'
import { EvaluateConfig } from '#tables/readers/EvaluateConfig'
import { NoblePrivilegeConfig } from '#tables/readers/NoblePrivilegeConfig'
import { nameWithDots } from '#widgets/features/profile/playerName'
import { showMasked, showRolePicture } from '#widgets/features/results/looks'
import { bestTitleOf, countOf, holdsTitle, isBattleground, isHuman } from '#widgets/features/results/record'
import { battleModel, like, openProfile } from '#widgets/features/results/resultActions'
import { removeAvatar, showAvatar } from '#widgets/frames/avatars'
import { FlowView } from '#widgets/frames/FlowView'
import { showPicture } from '#widgets/pictures/showPicture'
import { CommHelper } from '#widgets/ranks/CommHelper'
import type { GradeStar } from '#widgets/ranks/GradeStar'
import { TitleIcon } from '#widgets/ranks/TitleIcon'
import { selectPage } from '#widgets/selectPage'

/** Pages of "element"; those before are the five elements. */
const GHOST_ELEMENT = 6
const BATTLEGROUND_ELEMENT = 7
const HUMAN_SCALE = 0.85
/** What the counters of a battleground are called. */
const TEAM_COUNTERS = { _OpenHallway: '击  倒', txt3: '击  中' }

export class SettlementEvaluateMaxItem extends FuiComponent {
  setData(id: number): void {
    this.getChild('evaluateLab').text = id === SKILL_BADGE ? tagged`[color=#FFF0B6]对抗分[/color]最高` : Tagged.of(EvaluateConfig.inst.getTypeData(id)?.maxDesc)
  }
}

/** The card of one player of the battle. */
export class SettlementPlayerInfoCom extends MyFuiComponent {
  private roleNameCom!: FuiComponent
  private roleNameContainer!: FuiComponent
  private roleImgContainer!: FuiComponent
  private flowContainer!: FuiComponent
  private titleCom!: FuiComponent
  private playerInfo!: FuiComponent
  private avatarBox!: FuiComponent
  private titleIcon!: FuiComponent
  private imgSection?: FuiComponent
  private labSection?: FuiTextField
  private roleLv!: FuiTextField
  private txtUsername!: UiTextField
  private evaluateList?: FuiList
  private btnLike!: FuiButton
  private btnComplain!: FuiButton

  user: SettlementUser | undefined = undefined
  declare private record: IBattleSettlement
  private flow: FlowView | undefined = undefined
  private grade: GradeStar | undefined = undefined
  private wornTitle: TitleIcon | undefined = undefined
  private isReported = false

  /** true: the card shows somebody else than the player himself. */
  get isOther(): boolean {
    return this.user !== undefined && !isMe(this.user.userID)
  }

  get isCanLike(): boolean {
    return this.isOther && this.btnLike.visible
  }

  get isTipOffSuccess(): boolean {
    return this.isReported
  }

  set isTipOffSuccess(isReported: boolean) {
    this.isReported = isReported
    this.btnComplain.visible = this.isOther && !isReported
  }

  /** Without a player the card is hidden. */
  setData(user: SettlementUser | undefined, record: IBattleSettlement): void {
    this.user = user
    this.record = record
    this.visible = this.touchable = user !== undefined
    if (!user) return
    const inBattleground = isBattleground(record)
    selectPage(this, 'isMe', isMe(user.userID))
    selectPage(this.titleCom, 'title', bestTitleOf(user))
    selectPage(this.roleNameCom, 'type', inBattleground)
    this.showRole(user, inBattleground)
    this.showPlayer(user)
    this.showGrade(user)
    if (inBattleground) this.showTeammate(user)
    else if (isHuman(user)) this.showHuman(user)
    else this.showGhost(user)
    this.showBadges(badgesOf(user, record))
    this.btnLike.visible = this.isOther && !wasLiked(user)
    this.isTipOffSuccess = false
  }

  private showRole(user: SettlementUser, inBattleground: boolean): void {
    this.flow ??= FlowView.create(this.flowContainer.getChild<FuiComponent>('box'))
    this.flow.setFlowViewData(user.backgroundFrameID, FlowViewInMode.settlement, user.roleType)
    showRolePicture(this.roleImgContainer, user.skinId, isHuman(user) || inBattleground ? HUMAN_SCALE : 1)
    showPicture(this.roleNameContainer, BundleDefine.ROLE_NAME, user.roleID)
    this.roleLv.text = user.level ?? 1
  }

  private showPlayer(user: SettlementUser): void {
    const isRobot = this.record.battleMode === GameModeID.customRoom && isAI(String(user.userID))
    this.playerInfo.touchable = !isRobot
    showAvatar(this.avatarBox, user)
    this.txtUsername.color = NoblePrivilegeConfig.inst.getNameColor(user.noble)
    showMasked(this.txtUsername, nameWithDots(isRobot ? `${GlobalValue.robotName[user.aiLevel || 1]}机器人` : user.userName))
    selectPage(this.playerInfo, 'gender', user.sex || 1)
    this.wornTitle ??= TitleIcon.create(this.titleIcon)
    this.wornTitle.setData(user.useTitle?.id, user.useTitle?.lv, user.roleType)
  }

  private showGrade(user: SettlementUser): void {
    if (!this.labSection || !this.imgSection) return
    const display = user.displayType === DISPLAY_TYPE.free ? DISPLAY_TYPE.free : DISPLAY_TYPE.dan
    const games = user.modeData?.[display]
    // Computer players have no grade.
    this.labSection.visible = this.imgSection.visible = !!games
    if (!games) return
    const stars = games[isHuman(user) ? 'humanStar' : 'ghostStar'] ?? 0
    this.labSection.text = DanModel.inst.getStarConfig(display).getDataByStar(stars)?.name
    this.grade ??= CommHelper.setGradeStar(this.imgSection)
    this.grade.setData(isHuman(user) ? GradeType.FiveEle : GradeType.Judge, stars, display)
  }

  private showBadges(badges: readonly number[]): void {
    if (!this.evaluateList) return
    this.evaluateList.itemRenderer = (i, row: SettlementEvaluateMaxItem) => row.setData(badges[i])
    this.evaluateList.numItems = badges.length
  }

  private showGhost(user: SettlementUser): void {
    const killCounts = this.playerInfo.findChild<FuiTextField>('txtGhostAction')
    killCounts?.setVar('kill', countOf(user, EvaluateId.GHOST_KILL_ENEMY)).setVar('ko', countOf(user, EvaluateId.GHOST_KO_ENEMY)).flushVars()
    selectPage(this.roleNameCom, 'element', GHOST_ELEMENT)
    selectPage(this.playerInfo, 'haveTitle', !!user.useTitle)
  }

  private showHuman(user: SettlementUser): void {
    this.writeCounts(user, { txtHumanOpenHallway: EvaluateId.HUMAN_OPEN_HALLWAY, txtHumanSaveTeammate: EvaluateId.HUMAN_SAVE_TEAMMATE })
    selectPage(this.roleNameCom, 'element', user.fiveElemId ?? 0)
    selectPage(this, 'inGame', isInPlay(user))
  }

  /** A player of the own team in a battleground. */
  private showTeammate(user: SettlementUser): void {
    this.writeCounts(user, {
      txtHumanOpenHallway: EvaluateId.BATTLE_GROUND_KO_ENEMY,
      txtHumanSaveTeammate: EvaluateId.BATTLE_GROUND_SAVE_TEAMMATE,
      txtNum3: EvaluateId.BATTLE_GROUND_SHOOT_ENEMY,
    })
    for (const [name, words] of Object.entries(TEAM_COUNTERS)) this.write(name, words)
    selectPage(this.playerInfo, 'txt', 1)
    selectPage(this.roleNameCom, 'element', BATTLEGROUND_ELEMENT)
    selectPage(this, 'inGame', isInPlay(user))
    selectPage(this, 'isMvp', holdsTitle(user, BattleTitleId.BATTLE_GROUND_HUMAN_MVP))

    const { rankID = 0 } = user
    selectPage(this, 'rangking', rankID > 0)
    this.getChild<FuiComponent>('rankingCom').getChild('numTxt').text = rankID
    const isOwn = isMe(user.userID)
    const { addMoney = 0 } = this.record.settlementData?.dropList ?? {}
    selectPage(this, 'showGlod', isOwn && addMoney > 0)
    selectPage(this, 'showBar', isOwn)
    if (!isOwn) return
    this.getChild<FuiComponent>('moenyComp').getChild('numTxt').text = addMoney
    const bar = this.getChild<SettlementExpCom>('expCom')
    bar.setData(this.record, user)
    // The evaluation screen has just shown it.
    bar.visible = false
  }

  private writeCounts(user: SettlementUser, ids: Record<string, EvaluateId>): void {
    for (const [name, id] of Object.entries(ids)) this.write(name, countOf(user, id))
  }

  /** Cards have some of these texts only. */
  private write(name: string, words: string | number): void {
    const field = this.playerInfo.findChild(name)
    if (field) field.text = words
  }

  /** The window gets the answer as a notification. */
  @Click('btnLike')
  onLikeClick(): void {
    const { user } = this
    if (user && this.isCanLike) void this.guarded(`like ${user.userID}`, () => like(user, this.record, GlobalValue.watchCombatLogId))
  }

  onLikeSuccess(): void {
    if (!this.isCanLike) return
    this.btnLike.visible = false
    const effect = this.btnLike.parent!.addChild(FuiPackage.create<FuiComponent>(UIDefine.Settlement, 'LikeFx')!)
    effect.setPosition(this.btnLike.x, this.btnLike.y)
    effect.getTransition('t0').play(() => effect.dispose())
  }

  @Click('btnComplain')
  onComplainClick(): void {
    if (!this.user) return
    const { userID, userName, roleType } = this.user
    CMD.instance.operlog(LogId.Log_2309)
    ModuleMgr.openModule(UIDefine.Complain, true, {
      userID: String(userID),
      userName,
      beType: ComplainBeType.PLAYER,
      roleType,
      videoUrl: this.record.videoIDUrl,
    })
  }

  @Click('playerInfo')
  onPlayerInfo(): void {
    openProfile(this.user)
  }

  /** Stops the tap from choosing the card, because the title shows its own tips. */
  @Click('titleIcon')
  onWornTitle(event: FuiEvent): void {
    event.stopPropagation()
  }

  override dispose(): void {
    removeAvatar(this.avatarBox)
    super.dispose()
  }
}

/** Whether the player was liked on the game-over screen, or when the battle of this replay was played. */
function wasLiked({ userID, combatLogLabel = 0 }: SettlementUser): boolean {
  const { watchCombatLogId, userInfo } = GlobalValue
  const earlier = watchCombatLogId ? (userInfo.likeInfo?.[combatLogLabel]?.[watchCombatLogId] ?? []) : []
  return [battleModel()?.likedUserId, ...earlier].some((liked) => isSameUser(liked, userID))
}
