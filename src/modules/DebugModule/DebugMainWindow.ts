import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { StringUtil } from '#common/StringUtil'
import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { DebugCheckBox } from '#modules/DebugModule/DebugCheckBox'
import { DebugInputItem } from '#modules/DebugModule/DebugInputItem'
import { DebugActivityPanel } from '#modules/DebugModule/pages/DebugActivityPanel'
import { DebugBattlePanel } from '#modules/DebugModule/pages/DebugBattlePanel'
import { DebugCommPanel } from '#modules/DebugModule/pages/DebugCommPanel'
import { DebugReconnectPanel } from '#modules/DebugModule/pages/DebugReconnectPanel'
import { DebugUiTestPanel } from '#modules/DebugModule/pages/DebugUiTestPanel'
import { DebugDuanWeiUI } from '#modules/DebugModule/popups/DebugDuanWeiUI'
import { DebugPingUI } from '#modules/DebugModule/popups/DebugPingUI'
import { DebugSetting } from '#modules/DebugModule/popups/DebugSetting'
import { DebugTestSkillUI } from '#modules/DebugModule/popups/DebugTestSkillUI'
import { selectPage } from '#widgets/selectPage'

export interface DebugParams {
  page?: string
  closeCb?: () => void
}

/** For whoever has covered the window, as nothing does at present. */
const OPEN_MAIN_WINDOW = 'openMainWindow'
const debugBus = () => LocalEventDispatcher.getInst(UIDefine.DebugModule)

const CLASSES = {
  InputItem: DebugInputItem,
  InputItemMultiline: DebugInputItem,
  CheckBox: DebugCheckBox,
  CommPanel: DebugCommPanel,
  BattlePanel: DebugBattlePanel,
  ActivityPanel: DebugActivityPanel,
  UiTestPanel: DebugUiTestPanel,
  ReconnectPanel: DebugReconnectPanel,
  pingPanel: DebugPingUI,
  duanWeiPanel: DebugDuanWeiUI,
  testSkill: DebugTestSkillUI,
  debugSetting: DebugSetting,
}

/** The testers' tools, above everything else. */
export class DebugMainWindow extends MyModuleWindow {
  override showModal = false
  private userIdItem!: DebugInputItem

  protected override initComponents(): void {
    for (const [item, cls] of Object.entries(CLASSES)) this.registerComponent(item, cls)
  }

  protected override initView(): void {
    super.initView()
    this.userIdItem.inputContent = GlobalValue.userInfo?.userID ?? ''
    this.userIdItem.visible = !!this.userIdItem.inputContent
    this.userIdItem.onText = StringUtil.copyToClipboard
  }

  override onStartUp(params?: DebugParams): void {
    const page = params?.page || (GlobalValue.isInBattle && 'battle')
    if (page) selectPage(this, 'page', page)
  }

  protected override initEvent(): void {
    debugBus().addEventListener(OPEN_MAIN_WINDOW, this.bringToTop, this)
  }

  protected override removeEvent(): void {
    debugBus().removeEventListener(OPEN_MAIN_WINDOW, this.bringToTop, this)
  }

  override show(): void {
    super.show()
    this.bringToTop()
  }

  private bringToTop(): void {
    MyLayerMgr.instance.gameMessageLayer.addChild(this)
  }

  @Click('exitBtn')
  close(): void {
    ModuleMgr.closeModule(UIDefine.DebugModule)
  }
}
