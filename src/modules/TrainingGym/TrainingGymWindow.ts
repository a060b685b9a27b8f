import { CallBackVo } from '#common/CallBackVo'
import { AlertBtnType, LogId, ModuleRuleName, MoneyType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import type { TrainingCampRecord } from '#models/vo/trainingCamp'
import { componentClasses } from '#modules/TrainingGym/componentClasses'
import type { UiExitableTips } from '#modules/TrainingGym/ending/UiExitableTips'
import type { UiTrainingEndPanel } from '#modules/TrainingGym/ending/UiTrainingEndPanel'
import type { UiTrainingSettlementPanel } from '#modules/TrainingGym/ending/UiTrainingSettlementPanel'
import { tell } from '#modules/TrainingGym/gameLogic/TrainingEventDefine'
import type { TrainingSettlementData } from '#modules/TrainingGym/gameLogic/TrainingSettlementData'
import { UiIdlePanel } from '#modules/TrainingGym/idle/UiIdlePanel'
import { UiTrainingAssetPanel } from '#modules/TrainingGym/idle/UiTrainingAssetPanel'
import type { LoadingPanel } from '#modules/TrainingGym/LoadingPanel'
import { exitTipShown, leavesUnasked, rulesShown } from '#modules/TrainingGym/stored'
import { ticketCount } from '#modules/TrainingGym/supplies'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { SoundMgr } from '#services/sound/SoundMgr'
import { TrainingCampHandler } from '#session/handlers/TrainingCampHandler'
import { GaussianBlurImgTool } from '#widgets/capture/GaussianBlurImgTool'
import { MoneyCom } from '#widgets/money/MoneyCom'
import { selectPage } from '#widgets/selectPage'

/** Pages of "ctrlPanel". */
export enum GymPage {
  Empty,
  Idle,
  Replay,
}

const PANELS: Partial<Record<GymPage, string>> = { [GymPage.Idle]: 'IdlePanel', [GymPage.Replay]: 'TrainingPanel' }
/** ms after the loading. */
const EXIT_TIP_AFTER = 200

/** The gym's frame: one page at a time, and what lies over it. */
export class TrainingGymWindow extends MyModuleWindow {
  override showModal = false
  private panelLoader!: FuiComponent
  private moneyBox!: FuiComponent
  private btnTicketNum!: FuiButton
  private btnSound!: FuiButton
  private btnExit!: FuiButton

  declare private money: MoneyCom
  private page = GymPage.Empty
  /** All that the server has said so far: the idle page is made anew after each replay. */
  private readonly camp: Partial<TrainingCampRecord> = {}
  private loadingPanel: LoadingPanel | null = null
  private trainingEndPanel: UiTrainingEndPanel | null = null
  private settlementPanel: UiTrainingSettlementPanel | null = null
  private trainingAssetPanel: UiTrainingAssetPanel | null = null
  private exitableTips: UiExitableTips | null = null

  protected override initComponents(): void {
    for (const [item, type] of Object.entries(componentClasses)) this.registerComponent(item, type)
  }

  protected override initEvent(): void {
    this.money = MoneyCom.create(this.moneyBox, true, [MoneyType.smoney])
    if (!rulesShown.isSet()) this.scheduleOnce(() => this.createRulePanel())
  }

  override onStartUp(): void {
    const sound = SoundMgr.instance
    this.btnSound.selected = sound.getEffectSoundStorage() || sound.getBgSoundStorage()
    this.$ITEM_DATA_UPDATE()
    this.$USER_DATA_UPDATE()
  }

  onClose(): void {
    this.setPanel(GymPage.Empty)
    this.removeLoadingPanel()
    this.closeTrainingAsset()
    this.removeEnding()
  }

  $ITEM_DATA_UPDATE(): void {
    this.btnTicketNum.title = String(ticketCount())
  }

  $USER_DATA_UPDATE(): void {
    this.money.updateMoney()
  }

  // --- pages

  /** Disposes the old page, so that nothing of a replay stays. */
  setPanel(page: GymPage): void {
    if (page === this.page) return
    this.page = page
    selectPage(this, 'ctrlPanel', page)
    this.money.setChargeBtnVisible(MoneyType.smoney, page === GymPage.Idle)
    this.panelLoader.removeChildren(0, -1, true)
    const item = PANELS[page]
    if (item) this.panelLoader.addChild(this.createObject(item)!)
    this.updateTrainingCampData({})
  }

  /** Also removes the end panel: when the push of its reward was lost with the connection, nothing else would remove it. */
  showIdlePage(): void {
    this.removeLoadingPanel()
    this.hideExitableTips()
    this.trainingEndPanel?.dispose()
    this.trainingEndPanel = null
    this.setPanel(GymPage.Idle)
  }

  updateTrainingCampData(camp: Partial<TrainingCampRecord>): void {
    Object.assign(this.camp, camp)
    const [panel] = this.panelLoader.children
    if (panel instanceof UiIdlePanel) panel.updateTrainingCampData(this.camp)
  }

  // --- loading

  /** Below the exit button, which stays usable. */
  addLoadingPanel(percent = 0): void {
    this.loadingPanel ??= this.cover<LoadingPanel>('LoadingPanel', this.contentPane!.getChildIndex(this.btnExit))
    this.loadingPanel.setProgress(percent)
  }

  removeLoadingPanel(): void {
    this.loadingPanel?.dispose()
    this.loadingPanel = null
  }

  loadingSetToComplete(): void {
    this.loadingPanel?.setToComplete()
    this.scheduleOnce(() => {
      if (exitTipShown.isSet() || this.exitableTips || this.page !== GymPage.Replay || this.trainingEndPanel) return
      this.exitableTips = this.contentPane!.addChild(this.createObject<UiExitableTips>('ExitableTips')!)
      this.exitableTips.setPosition(this.btnExit.x + this.btnExit.width, 5)
      this.exitableTips.addRelation(this.btnExit, 'left-left')
    }, EXIT_TIP_AFTER)
  }

  private hideExitableTips(): void {
    if (this.exitableTips?.isDisposed === false) this.exitableTips.hide()
    this.exitableTips = null
  }

  // --- the end of a training

  showTrainingEndPanel(): void {
    if (this.trainingEndPanel) return
    this.hideExitableTips()
    this.removeLoadingPanel()
    const background = this.blurred()
    this.trainingEndPanel = this.cover<UiTrainingEndPanel>('TrainingEndPanel')
    this.trainingEndPanel.setBlurBg(background)
  }

  showSettlement(records: readonly TrainingSettlementData[], isWin: boolean): void {
    this.removeEnding()
    this.removeLoadingPanel()
    this.hideExitableTips()
    this.closeTrainingAsset()
    const background = this.blurred()
    // The replay's page ends all sounds when it goes, so the panel with its tune comes after that.
    this.setPanel(GymPage.Idle)
    this.settlementPanel = this.cover<UiTrainingSettlementPanel>('SettlementPanel')
    this.settlementPanel.setBlurBg(background)
    this.settlementPanel.setData(records, isWin)
    tell('TRAINING_FINISH')
  }

  stopAudioItem(): void {
    this.settlementPanel?.stopAudioItem()
    this.trainingEndPanel?.stopAudio()
  }

  private removeEnding(): void {
    for (const panel of [this.trainingEndPanel, this.settlementPanel]) if (panel && !panel.isDisposed) panel.dispose()
    this.trainingEndPanel = this.settlementPanel = null
  }

  private cover<Panel extends FuiComponent>(item: string, index = this.contentPane!.numChildren): Panel {
    const content = this.contentPane!
    const panel = content.addChildAt(this.createObject<Panel>(item)!, index)
    panel.setSize(content.width, content.height)
    panel.addRelation(content, 'size')
    return panel
  }

  private blurred(): FuiComponent {
    return GaussianBlurImgTool.inst.getGaussianBlurBg(this)
  }

  // --- tasks

  openTrainingAsset(): void {
    this.trainingAssetPanel ??= new UiTrainingAssetPanel()
    this.trainingAssetPanel.setBlurBg(this.blurred())
    this.trainingAssetPanel.show()
  }

  closeTrainingAsset(): void {
    this.trainingAssetPanel?.dispose()
    this.trainingAssetPanel = null
  }

  // --- buttons

  @Click('btnTicketNum')
  onTickets(): void {
    tell('OPEN_TRAINING_ASSET_PANEL')
    CMD.instance.operlog(LogId.Log_3502)
  }

  @Click('btnRule')
  onRule(): void {
    CMD.instance.operlog(LogId.Log_3503)
    this.createRulePanel()
  }

  @Click('btnSound')
  switchSoundSettings(): void {
    const sound = SoundMgr.instance
    const isOn = this.btnSound.selected
    sound[isOn ? 'resumeEffectSound' : 'pauseEffectSound'](true)
    sound[isOn ? 'resumeMusic' : 'pauseMusic'](true)
    CMD.instance.operlog(LogId.Log_3505)
  }

  @Click('btnExit')
  onExit(): void {
    const isReplay = this.page === GymPage.Replay
    this.closeTrainingAsset()
    this.hideExitableTips()
    CMD.instance.operlog(isReplay ? LogId.Log_3516 : LogId.Log_3501)
    if (isReplay && !leavesUnasked.isSet()) this.askToStepAway()
    else this.exitTrainingGym()
  }

  /** The training goes on on the server; the lobby's button learns how it stands. */
  exitTrainingGym(): void {
    ModuleMgr.disposeModule(UIDefine.TrainingGym)
    TrainingCampHandler.instance.openTrainingCamp(false)
  }

  private askToStepAway(): void {
    const answer = new CallBackVo((_bound: unknown, button: AlertBtnType, isTicked: boolean) => {
      if (button !== AlertBtnType.SURE) return
      if (isTicked) leavesUnasked.set()
      this.exitTrainingGym()
    })
    GameTextTipsMgr.getInstance()
      .createAlert('暂离后将在后台继续训练，确定暂离吗?', AlertBtnType.SURE | AlertBtnType.CANCEL, answer)
      .setBottomTipText('不再提示')
      .setShowSelectBox(true)
  }

  private createRulePanel(): void {
    rulesShown.set()
    ModuleMgr.openModule(UIDefine.GameRuleModule, true, { moduleName: ModuleRuleName.TrainningRule })
  }
}
