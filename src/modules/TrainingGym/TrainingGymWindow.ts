import { LogId, ModuleRuleName, MoneyType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { askWithTick } from '#framework/ui/alerts'
import type { TrainingCampRecord } from '#models/vo/trainingCamp'
import { childClasses, componentClasses } from '#modules/TrainingGym/componentClasses'
import type { UiExitableTips } from '#modules/TrainingGym/ending/UiExitableTips'
import type { UiTrainingEndPanel } from '#modules/TrainingGym/ending/UiTrainingEndPanel'
import type { UiTrainingSettlementPanel } from '#modules/TrainingGym/ending/UiTrainingSettlementPanel'
import { sendGymNote } from '#modules/TrainingGym/gameLogic/TrainingEventDefine'
import type { TrainingSettlementData } from '#modules/TrainingGym/gameLogic/TrainingSettlementData'
import { UiIdlePanel } from '#modules/TrainingGym/idle/UiIdlePanel'
import { UiTrainingAssetPanel } from '#modules/TrainingGym/idle/UiTrainingAssetPanel'
import type { LoadingPanel } from '#modules/TrainingGym/LoadingPanel'
import { exitsWithoutAsking, exitTipShown, rulesShown } from '#modules/TrainingGym/stored'
import { ticketCount } from '#modules/TrainingGym/supplies'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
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

/** From the end of the loading. */
const EXIT_TIP_DELAY_MS = 200

/** The gym's window. It shows one page at a time, and panels above it. */
export class TrainingGymWindow extends MyModuleWindow {
  override fullScreen = true
  override showModal = false
  private panelLoader!: FuiLoader
  private moneyBox!: FuiComponent
  private btnTicketNum!: FuiButton
  private btnSound!: FuiButton
  private btnExit!: FuiButton

  declare private money: MoneyCom
  private page = GymPage.Empty
  /** All data that the server has sent. It is kept here, because the idle page is built again after each replay. */
  private readonly camp: Partial<TrainingCampRecord> = {}
  private loadingPanel: LoadingPanel | null = null
  private trainingEndPanel: UiTrainingEndPanel | null = null
  private settlementPanel: UiTrainingSettlementPanel | null = null
  private trainingAssetPanel: UiTrainingAssetPanel | null = null
  private exitableTips: UiExitableTips | null = null

  protected override initComponents(): void {
    for (const [item, type] of Object.entries(componentClasses)) this.registerComponent(item, type)
    for (const [item, classes] of Object.entries(childClasses)) {
      for (const [child, type] of Object.entries(classes)) this.registerChild(child, type, item)
    }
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

  /** The package says what each page shows. On the empty one nothing of a replay may be left. */
  setPanel(page: GymPage): void {
    if (page === this.page) return
    this.page = page
    selectPage(this, 'ctrlPanel', page)
    this.money.setChargeBtnVisible(MoneyType.smoney, page === GymPage.Idle)
    if (page === GymPage.Empty) this.panelLoader.clear()
    this.updateTrainingCampData({})
  }

  /** Also removes the end panel. Usually the push of the reward does that, but the push can get lost with the connection. */
  showIdlePage(): void {
    this.removeLoadingPanel()
    this.hideExitableTips()
    this.trainingEndPanel?.dispose()
    this.trainingEndPanel = null
    this.setPanel(GymPage.Idle)
  }

  updateTrainingCampData(camp: Partial<TrainingCampRecord>): void {
    Object.assign(this.camp, camp)
    const panel = this.panelLoader.component
    if (panel instanceof UiIdlePanel) panel.updateTrainingCampData(this.camp)
  }

  // --- loading

  /** The panel lies below the exit button, so that the player can still leave. */
  addLoadingPanel(percent = 0): void {
    this.loadingPanel ??= this.addOverlay<LoadingPanel>('LoadingPanel', this.contentPane!.getChildIndex(this.btnExit))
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
    }, EXIT_TIP_DELAY_MS)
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
    this.trainingEndPanel = this.addOverlay<UiTrainingEndPanel>('TrainingEndPanel')
    this.trainingEndPanel.setBlurBg(background)
  }

  showSettlement(records: readonly TrainingSettlementData[], isWin: boolean): void {
    this.removeEnding()
    this.removeLoadingPanel()
    this.hideExitableTips()
    this.closeTrainingAsset()
    const background = this.blurred()
    // The replay's page stops all sounds when it is disposed, so the panel with its music is added after that.
    this.setPanel(GymPage.Idle)
    this.settlementPanel = this.addOverlay<UiTrainingSettlementPanel>('SettlementPanel')
    this.settlementPanel.setBlurBg(background)
    this.settlementPanel.setData(records, isWin)
    sendGymNote('TRAINING_FINISH')
  }

  stopAudioItem(): void {
    this.settlementPanel?.stopAudioItem()
    this.trainingEndPanel?.stopAudio()
  }

  private removeEnding(): void {
    for (const panel of [this.trainingEndPanel, this.settlementPanel]) if (panel && !panel.isDisposed) panel.dispose()
    this.trainingEndPanel = this.settlementPanel = null
  }

  private addOverlay<Panel extends FuiComponent>(item: string, index = this.contentPane!.numChildren): Panel {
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
    sendGymNote('OPEN_TRAINING_ASSET_PANEL')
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
    if (isReplay && !exitsWithoutAsking.isSet()) this.confirmExit()
    else this.exitTrainingGym()
  }

  /** The training continues on the server. Its state is requested for the lobby's button. */
  exitTrainingGym(): void {
    ModuleMgr.disposeModule(UIDefine.TrainingGym)
    TrainingCampHandler.instance.openTrainingCamp(false)
  }

  private confirmExit(): void {
    askWithTick('暂离后将在后台继续训练，确定暂离吗?', '不再提示', (isTicked) => {
      if (isTicked) exitsWithoutAsking.set()
      this.exitTrainingGym()
    })
  }

  private createRulePanel(): void {
    rulesShown.set()
    ModuleMgr.openModule(UIDefine.GameRuleModule, false, { moduleName: ModuleRuleName.TrainningRule })
  }
}
