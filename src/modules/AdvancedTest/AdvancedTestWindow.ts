import { TaskState } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { AdvancedTestCampButton } from '#modules/AdvancedTest/AdvancedTestCampButton'
import { AdvancedTestTaskItem } from '#modules/AdvancedTest/AdvancedTestTaskItem'
import { areClaimed, gradeOnShow, inListOrder, isFinished, Page, PassReward, stateOfPass, tasksFor } from '#modules/AdvancedTest/progress'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { AdvancedTestHandler } from '#session/handlers/AdvancedTestHandler'
import { RewardUtil } from '#session/rules/RewardUtil'
import { ATPassBonusConfig } from '#tables/readers/ATPassBonusConfig'
import type { ATTaskTypeData } from '#tables/readers/ATTaskConfig'
import { ATTaskConfig } from '#tables/readers/ATTaskConfig'
import { RewardRow } from '#widgets/features/RewardRow'
import { MoneyCom } from '#widgets/money/MoneyCom'
import { selectPage } from '#widgets/selectPage'

export interface AdvancedTestParams {
  tab?: Page
  /** The camp whose tasks are shown on the page of the camps. `taskId` chooses the camp of that task. */
  camp?: number
  taskId?: number
}

const FIRST_GHOST = 301
const ROW_DISTANCE = 94
const CAMP_SOUNDS = { btnTestHuman: SoundEnum.TRIAL_HUMAN, btnTestGhost: SoundEnum.TRIAL_GHOST }
/** Each set of tasks has its list, its controller, and the button of its reward. */
const SETS = [
  { reward: PassReward.Graded, list: 'lstTaskNew', finished: 'finishNew', button: 'btnGetNew' },
  { reward: PassReward.Human, list: 'lstTaskTestHuman', finished: 'finishHuman', button: 'btnGetTitleHuman' },
  { reward: PassReward.Ghost, list: 'lstTaskTestGhost', finished: 'finishGhost', button: 'btnGetTitleGhost' },
] as const

const isPassed = (reward: PassReward) => stateOfPass(reward) !== TaskState.IN_PROGRESS

/** The trials for beginners, one grade after the other, and those of the two camps. */
export class AdvancedTestWindow extends MyModuleWindow {
  override fullScreen = true
  private lstTaskNew!: FuiList
  private lstNewBonus!: FuiList
  private progPercent!: FuiProgressBar
  private txtNewProg!: FuiTextField
  private txtNewMoney1!: FuiTextField
  private txtNewMoney2!: FuiTextField
  private btnGetGhost!: FuiButton
  private moneyBox!: FuiComponent
  declare private money: MoneyCom
  declare private passRewards: RewardRow
  private readonly listed = new Map<PassReward, ATTaskTypeData[]>()

  protected override initComponents(): void {
    this.registerComponent('taskItem', AdvancedTestTaskItem)
    for (const button of Object.keys(CAMP_SOUNDS)) this.registerChild(button, AdvancedTestCampButton)
  }

  protected override initView(): void {
    super.initView()
    this.money = MoneyCom.create(this.moneyBox)
    this.lstNewBonus.defaultItem = FuiPackage.itemUrl(UIDefine.AdvancedTest, 'ItemBox')
    this.passRewards = new RewardRow(this.lstNewBonus)
    this.passRewards.markedBy = 'get'
    this.passRewards.tellsForever = true
    for (const { reward, list, button } of SETS) {
      const rows = this.getComponent<FuiList>(list)
      rows.itemRenderer = (index, row: AdvancedTestTaskItem) => row.setData(this.listed.get(reward)![index])
      rows.setVirtual()
      this.getComponent<FuiButton>(button).onClick(() => this.guarded(`claim ${reward}`, () => AdvancedTestHandler.instance.getPassReward(reward)))
    }
    for (const name of ['tab', 'testTab']) this.getController(name).onChanged(this.replayCamps, this)
  }

  override onStartUp({ tab, camp, taskId }: AdvancedTestParams = {}): void {
    const wantedCamp = (taskId && ATTaskConfig.inst.getTypeData(taskId)?.camp) || (tab === Page.OfCamp && camp)
    const onlyGhostIsLeft = isPassed(PassReward.Human) && !isPassed(PassReward.Ghost)
    const isGradedPageDone = stateOfPass(PassReward.Graded) === TaskState.RECEIVED_REWARD && areClaimed(gradeOnShow())
    selectPage(this, 'tab', String(Page.Graded))
    selectPage(this, 'testTab', wantedCamp ? wantedCamp - 1 : Number(onlyGhostIsLeft))
    selectPage(this, 'tab', String(tab ?? (isGradedPageDone ? Page.OfCamp : Page.Graded)))
    this.showProgress()
    this.money.updateMoney()
    this.$ROLE_DATA_ADD()
  }

  $USER_DATA_UPDATE({ data }: { data?: object } = {}): void {
    if (data && 'advancedTest' in data) this.showProgress()
    this.money.updateMoney()
  }

  $ROLE_DATA_ADD(): void {
    this.btnGetGhost.visible = !MVCMgr.roleProxy.hasRole(FIRST_GHOST)
  }

  @Click('btnBack')
  onBack(): void {
    this.closeWindow()
  }

  @Click('btnGetGhost')
  onGetGhost(): void {
    ModuleMgr.openModule(UIDefine.SevenDaysLogin, true)
  }

  private showProgress(): void {
    this.showGraded()
    for (const { reward, list, finished, button } of SETS) {
      const tasks = inListOrder(reward === PassReward.Graded ? gradeOnShow() : tasksFor(reward))
      const state = stateOfPass(reward)
      const claim = this.getComponent<FuiButton>(button)
      this.listed.set(reward, tasks)
      this.getComponent<FuiList>(list).numItems = tasks.length
      selectPage(this, finished, isPassed(reward))
      selectPage(claim, 'state', state)
      claim[reward === PassReward.Graded ? 'touchable' : 'enabled'] = state === TaskState.COMPLETED
    }
    selectPage(this, 'finishTest', isPassed(PassReward.Human) && isPassed(PassReward.Ghost))
  }

  private showGraded(): void {
    const tasks = tasksFor(PassReward.Graded)
    const finished = tasks.filter(isFinished).length
    const total = (currency: string) => tasks.reduce((sum, { bonus }) => sum + (bonus?.[currency] ?? 0), 0)
    const rewards = RewardUtil.analysisBonus(ATPassBonusConfig.inst.getTypeData(PassReward.Graded)?.bonus) ?? []
    this.progPercent.value = (100 * finished) / (tasks.length || 1)
    this.txtNewProg.text = `${finished}/${tasks.length}`
    this.txtNewMoney1.text = total('money')
    this.txtNewMoney2.text = total('smoney')
    this.AdaptAfter()
    this.passRewards.show(rewards, stateOfPass(PassReward.Graded) === TaskState.RECEIVED_REWARD)
  }

  /** A change of the screen's height would be added to that of the list. */
  protected override AdaptAfter(): void {
    this.lstTaskNew.height = ROW_DISTANCE * gradeOnShow().length + 10
  }

  private replayCamps(): void {
    if (this.getController('tab').selectedPage !== String(Page.OfCamp)) return
    for (const [name, soundId] of Object.entries(CAMP_SOUNDS)) this.getComponent<AdvancedTestCampButton>(name).replay(soundId)
  }
}
