import { CreditLevel, DISPLAY_TYPE, FriendPage, FUNCTION_SWITCH, GameModeID, GradeType, ItemId, LogId } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { askSure } from '#framework/ui/alerts'
import { copyAndTell } from '#framework/ui/copyAndTell'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { showIfSwitchedOff } from '#framework/ui/featureSwitches'
import type { UIInputText } from '#framework/ui/UIInputText'
import type { UiTextField } from '#framework/ui/UiTextField'
import type { PersonalMainAchiCom } from '#modules/PersonalSet/main/PersonalMainAchiCom'
import type { PersonalMainGradeCom } from '#modules/PersonalSet/main/PersonalMainGradeCom'
import { Signature } from '#modules/PersonalSet/main/Signature'
import type { PersonalSetParams } from '#modules/PersonalSet/params'
import { CMD } from '#net/CMD'
import { isAccepted } from '#net/reply'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiRichText } from '#platform/ui/FuiRichText'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { switchFrameRate } from '#services/settings/frameRate'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { TitleConfig } from '#tables/readers/TitleConfig'
import { showName } from '#widgets/features/profile/playerName'
import { showTitleName } from '#widgets/features/profile/titlePictures'
import { removeAvatar } from '#widgets/frames/avatars'
import { FrameMgr } from '#widgets/frames/FrameMgr'
import { FingerTip } from '#widgets/marks/FingerTip'
import { TitleIcon } from '#widgets/ranks/TitleIcon'
import { selectPage } from '#widgets/selectPage'

const RENAME_CARD_GOODS = 20004
/** The minimum score for each page of the credit badge. */
const CREDIT_CLASSES = [CreditLevel.excellent, CreditLevel.good, CreditLevel.average, Number.NEGATIVE_INFINITY]

/** The three numbers, and the page of the friends' screen that each one opens. */
const COUNTS = [
  { name: 'follow', total: 'followNum', added: 'newFollowNum', friendPage: FriendPage.follows },
  { name: 'fans', total: 'fansNum', added: 'newFansNum', friendPage: FriendPage.fans },
  { name: 'like', total: 'likeNum', added: 'newLikeNum', friendPage: FriendPage.likes },
] as const

/** Also for texts and groups, which usually take no touches. */
function onTap(target: FuiObject, tapped: () => void): void {
  target.touchable = true
  target.onClick(tapped)
}

/** The first page of the profile: the player's own card. */
export class PersonalMainCom extends MyFuiComponent {
  private nameTxt!: UiTextField
  private idLabel!: FuiTextField
  private txtAddr!: FuiTextField
  private signTxt!: UIInputText
  private signTxtRich!: FuiRichText
  private btnSign?: FuiButton
  private btnCopyID?: FuiButton
  private iconHeadCom!: FuiComponent
  private setCom!: FuiComponent
  private btnSelect!: FuiButton
  private btnShow!: FuiButton
  private btnCredit!: FuiButton
  private btnFrame!: FuiButton
  private btnTitleSetting!: FuiButton
  private titleIcon!: FuiComponent
  private titleName!: FuiComponent
  private titleNameBg!: FuiComponent
  private fiveGrade!: PersonalMainGradeCom
  private judgeGrade!: PersonalMainGradeCom
  private achieveCom!: PersonalMainAchiCom

  declare private signature: Signature
  declare private titleBadge: TitleIcon
  private finger: FingerTip | null = null

  override onConstruct(): void {
    super.onConstruct()
    this.signature = new Signature(this, this.signTxt, this.signTxtRich)
    this.titleBadge = TitleIcon.create(this.titleIcon, false)
    onTap(this.btnSign ?? this.signTxtRich, () => this.signature.onTxtFocusOn())
    onTap(this.btnCopyID ?? this.idLabel, () => this.onCopyID())
    for (const { name, friendPage } of COUNTS) {
      onTap(this.getChild(`${name}Group`), () => {
        ModuleMgr.openModule(UIDefine.Friend, true, friendPage)
        this.countText(`${name}AddTxt`).text = ''
      })
    }
  }

  initData(): void {
    const { userInfo } = GlobalValue
    showName(this.nameTxt, userInfo)
    void this.nameTxt.replaceSensitiveWord()
    this.idLabel.text = `ID:${userInfo.userID}`
    this.txtAddr.text = userInfo.province || userInfo.country || ''
    for (const { name, total, added } of COUNTS) {
      this.countText(`${name}Txt`).text = userInfo[total]
      this.countText(`${name}AddTxt`).text = userInfo[added] ? `+${userInfo[added]}` : ''
    }
    const creditClass = CREDIT_CLASSES.findIndex((least) => userInfo.creditScore >= least)
    selectPage(this, 'gender', userInfo.sex || 0)
    selectPage(this.btnCredit, 'c1', creditClass)
    this.onMainClick()
    this.btnFrame.selected = LocalStorageMgr.instance.getFrameRateLocalStorage()
    void this.signature.updateSign()
    FrameMgr.instance.setMyFrameUi(this.iconHeadCom)
    this.achieveCom.initData()
    this.updateTitle()
    this.onSelectMode()
  }

  private countText(name: string): FuiTextField {
    return FuiUtil.getChildRecursive(this, name)
  }

  initOpenData({ openChangeProfile }: PersonalSetParams): void {
    if (openChangeProfile) this.scheduleOnce(() => this.onIconChange())
  }

  // --- title

  private updateTitle(): void {
    const { useTitle } = GlobalValue.userInfo
    const title = useTitle?.id ? TitleConfig.inst.getTypeData(useTitle.id) : null
    selectPage(this.btnTitleSetting, 'notEmpty', !!title)
    this.titleBadge.setData(title?.id, useTitle?.lv)
    showTitleName(this.titleName, this.titleNameBg, title)
  }

  setTitleGuide(isShown: boolean | undefined): void {
    this.finger?.dispose()
    this.finger = isShown ? FingerTip.on(this.btnTitleSetting) : null
  }

  @Click('btnTitleSetting')
  onTitleSetting(): void {
    CMD.instance.operlog(LogId.Log_2417)
    this.finger?.remove()
    this.finger = null
    ModuleMgr.openModule(UIDefine.TitleSetting, true)
  }

  // --- grades

  private get mode(): GameModeID {
    return this.btnSelect.selected ? GameModeID.match5v1 : GameModeID.free
  }

  @Click('btnSelect')
  onSelectMode(): void {
    const isRanked = this.btnSelect.selected
    selectPage(this.btnShow, 'showC', isRanked)
    this.btnShow.selected = GlobalValue.userInfo.displayType === (isRanked ? DISPLAY_TYPE.dan : DISPLAY_TYPE.free)
    this.fiveGrade.initData(GradeType.FiveEle, this.mode)
    this.judgeGrade.initData(GradeType.Judge, this.mode)
  }

  /** If the box is ticked, other players see the grades that are shown here. Otherwise they see those of the other mode. */
  @Click('btnShow')
  async onShowDanOrLevel(): Promise<void> {
    const displayType = this.btnShow.selected === this.btnSelect.selected ? DISPLAY_TYPE.dan : DISPLAY_TYPE.free
    const isChanged = await isAccepted((answered) => PlayerHandler.instance.setDisplayType(displayType, answered))
    if (!isChanged && !this.isDisposed) this.onSelectMode()
  }

  @Click('ruleBtn')
  onRule(): void {
    CMD.instance.operlog(LogId.Log_2420)
    ModuleMgr.openModule(UIDefine.GradeRule, false, { modeID: this.mode })
  }

  // --- the menu of changes

  @Click('setSelectBtn')
  onSetCom(event: FuiEvent): void {
    event.stopPropagation()
    CMD.instance.operlog(LogId.Log_2407)
    this.showMenu(true)
  }

  /** Called for every press on the page, also on the menu's own entries. */
  @Click()
  onMainClick(): void {
    this.showMenu(false)
  }

  /** Closed, the menu still lies over what stands beside its button. */
  private showMenu(isOpen: boolean): void {
    selectPage(this.setCom, 'state', isOpen)
    this.setCom.opaque = isOpen
  }

  @Click('changeIconBtn')
  @Click('iconHeadCom')
  onIconChange(): void {
    CMD.instance.operlog(LogId.Log_2408)
    ModuleMgr.openModule(UIDefine.ChangeProfile, false)
  }

  @Click('changeSexBtn')
  onSexChange(): void {
    CMD.instance.operlog(LogId.Log_2411)
    MVCMgr.facade.sendNotification(MainNotes.SHOW_SEX_CHANGE_UI)
  }

  @Click('changeNameBtn')
  onNameChange(): void {
    CMD.instance.operlog(LogId.Log_2416)
    const card = MVCMgr.itemProxy.getFirstItemByItemId(ItemId.RENAME_CARD)
    if (showIfSwitchedOff(FUNCTION_SWITCH.RENAME)) return
    if (card) askSure('改名需要消耗1张改名卡\n是否使用背包里的改名卡？', () => MVCMgr.itemProxy.useItem(card))
    else askSure('你当前没有改名卡\n是否前往商城购买？', () => ModuleMgr.openModule(UIDefine.Store, true, { autoBuyShopId: RENAME_CARD_GOODS }))
  }

  // --- other buttons

  onCopyID(): void {
    copyAndTell(GlobalValue.userInfo.userID, 'ID已复制，快去分享给好友吧')
  }

  @Click('btnCredit')
  onCredit(): void {
    CMD.instance.operlog(LogId.Log_2405)
    ModuleMgr.openModule(UIDefine.Credit, false)
  }

  @Click('btnFrame')
  onFrameRate(): void {
    switchFrameRate(this.btnFrame)
  }

  override dispose(): void {
    removeAvatar(this.iconHeadCom)
    super.dispose()
  }
}
