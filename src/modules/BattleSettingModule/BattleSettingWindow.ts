import { ELEMENTS, ModuleRuleName, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { StringUtil } from '#common/StringUtil'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { ModuleWindow } from '#framework/module/ModuleWindow'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import type { BattleSettingData } from '#modules/BattleSettingModule/BattleSettingData'
import { leave, secondsLocked } from '#modules/BattleSettingModule/leaving'
import { timers } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { BattleSettingCom } from '#services/settings/BattleSettingCom'

/** Pages of "stateCtrl". */
enum State {
  Help,
  NewPlayerHelp,
  NewPlayer,
  Plain,
  OwnRules,
}

/** Names of two rows with a cell for each element. */
const ELEMENT_ROWS = ['sheng', 'ke']
const HELP_LINES = [0, 1]

/** By battle type: those that are played without elements. */
const OWN_RULES: Record<number, ModuleRuleName | undefined> = {
  [TypeDefine.BATTLE_TYPE_BATTLE_GROUND]: ModuleRuleName.battleground,
  [TypeDefine.BATTLE_TYPE_BATTLE_HUNTING]: ModuleRuleName.HuntingRule,
}

/** Length of the closing transition "t1". */
const CLOSE_MS = 250

/** Opens over a running battle: the settings, what the player knows about his element, the rules and the exit. */
export class BattleSettingWindow extends ModuleWindow {
  override adaptScreen = true
  override showModal = false
  override doAni = false

  private m_pData: BattleSettingData | undefined
  private sheet!: FuiComponent
  private panel!: BattleSettingCom
  private btnExit!: FuiComponent
  private txtTime!: FuiObject
  /** Whether the player really wants to leave the battle. */
  private question: MyAlertWindow | null = null
  /** 0 while it isn't closing. */
  private closeTimer = 0

  protected override initComponents(): void {
    for (const item of ['SettingCom', 'TipsCom']) if (FuiPackage.has(this.contentPkgName, item)) this.registerComponent(item, BattleSettingCom)
  }

  protected override initView(): void {
    this.sheet = this.getComponent('frame')!
    this.panel = this.part('settingList').children[0] as BattleSettingCom
    this.btnExit = this.part('btnExit')
    this.txtTime = this.btnExit.getChild('txtTime')
    this.part('btnSurrender').visible = false
    for (const row of ELEMENT_ROWS)
      for (const [i, element] of ELEMENTS.entries()) this.part(row + i).getChild('txt').text = StringUtil.fiveElementToTitle(element)
  }

  /** Listeners go with the children that they are on. */
  protected override initEvent(): void {
    this.windowFrame!.showClose = true
    this.windowFrame!.onCloseClick = () => this.onCloseBtnClick()
    this.getComponent('modalLayer').onClick(this.onCloseBtnClick, this)
    // A node with a listener keeps touches from the battle below.
    this.part('blockTouchArea').on('touch-start', () => {})
    this.btnExit.onClick(this.onExitBtnClick, this)
    this.part('btnRule').onClick(this.onRuleBtnClick, this)
    this.onClick((event: FuiEvent) => this.panel.onSettingStage(event))
  }

  override onStartUp(): void {
    this.cancelClosing()
    this.panel.setData()
    this.getTransition('t1').stop()
    this.getTransition('t0').play()
  }

  setData(data: BattleSettingData | undefined): void {
    this.m_pData = data
    this.sheet.getController('stateCtrl').selectedIndex = stateFor(data)
    // Only a human's help data has these lists.
    const help = data?.roleType === RoleType.GHOST ? undefined : data
    for (const row of ELEMENT_ROWS) for (const i of ELEMENTS.keys()) this.part(row + i).getController('c1').selectedIndex = help?.meList[i] ?? 0
    for (const i of HELP_LINES) {
      const line = help?.descList[i] ?? ''
      this.part(`txt${i}`).text = line
      this.part(`point${i}`).visible = line !== ''
    }
    this.showExitLock()
  }

  override onUpdate(frameTime: number): void {
    super.onUpdate(frameTime)
    if (this.contentPane) this.showExitLock()
  }

  /** Called when the module closes, as it does at the end of the battle. An answer to the question would skip the results then. */
  resetUI(): void {
    this.cancelClosing()
    if (!this.question?.isClosing) this.question?.dispose()
    this.question = null
    this.panel.resetUI()
  }

  override dispose(): void {
    this.cancelClosing()
    super.dispose()
  }

  private showExitLock(): void {
    const seconds = secondsLocked(this.m_pData)
    this.btnExit.enabled = seconds === 0
    if (seconds > 0) this.txtTime.text = String(seconds)
  }

  private onExitBtnClick(): void {
    this.question = leave(this.m_pData, () => this.onCloseBtnClick())
  }

  private onRuleBtnClick(): void {
    const moduleName = this.m_pData && OWN_RULES[this.m_pData.battleType]
    if (moduleName) ModuleMgr.openModule(UIDefine.GameRuleModule, false, { moduleName })
    else ModuleMgr.openModule(UIDefine.GameRuleModule, true, { showBg: 1, roleType: this.m_pData?.roleType })
  }

  /** When the player leaves the battle, the window may be closed already. */
  private onCloseBtnClick(): void {
    if (this.closeTimer || !this.isShowing) return
    this.getTransition('t1').play()
    this.closeTimer = timers.once(() => ModuleMgr.closeModule(UIDefine.BattleSettingModule), CLOSE_MS)
  }

  private cancelClosing(): void {
    timers.clear(this.closeTimer)
    this.closeTimer = 0
  }

  private part(name: string): FuiComponent {
    return this.sheet.getChild(name)
  }
}

function stateFor(data: BattleSettingData | undefined): State {
  if (GlobalValue.isAudience) return State.Plain
  const isNew = GlobalValue.userInfo.isNewPlayer()
  if (!data) return isNew ? State.NewPlayer : State.Help
  if (OWN_RULES[data.battleType]) return State.OwnRules
  if (data.roleType === RoleType.GHOST || data.descList.length === 0) return isNew ? State.NewPlayer : State.Plain
  return isNew ? State.NewPlayerHelp : State.Help
}
