import { ChannelFun } from '#common/ChannelFun'
import { FUNCTION_SWITCH, LogId } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { StringUtil } from '#common/StringUtil'
import { SensitiveWordMgr } from '#framework/host/SensitiveWordMgr'
import { MVCMgr } from '#framework/MVCMgr'
import { Click, Controller } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { copyAndTell } from '#framework/ui/copyAndTell'
import { isSwitchedOff } from '#framework/ui/featureSwitches'
import { Toasts } from '#framework/ui/Toasts'
import type { UIInputText } from '#framework/ui/UIInputText'
import { CheckBtn } from '#modules/Feedback/CheckBtn'
import { CMD } from '#net/CMD'
import { isAccepted } from '#net/reply'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { Tagged } from '#platform/ui/text/Tagged'
import { FeedbackHandler } from '#session/handlers/FeedbackHandler'
import { ChannelShieldConfig } from '#tables/readers/ChannelShieldConfig'
import { FeedbackConfig } from '#tables/readers/FeedbackConfig'
import { QQGroupConfig } from '#tables/readers/QQGroupConfig'

/** Data of the battle that the feedback is about, if there is one. */
export interface FeedbackParams {
  /** Names it for the player. */
  preStr?: string
  /** `COMBATLOG_LABEL_TYPE` */
  label?: number
  combatID?: number | string
}

/** Display lengths: a Chinese character counts as two. */
const CONTACT_LIMIT = 11
const DESCRIPTION_LIMIT = 800
const TOO_LONG = '输入字数已达上限'

/** What the player has ticked and typed is in the input cache, and stays there until it has been sent. */
export class FeedbackWindow extends MyModuleWindow {
  override fullScreen = true
  override adaptScreen = true
  override showModal = false

  @Controller('recordC') private recordC!: FuiController
  private lstOption!: FuiList
  private txtDesc!: UIInputText
  private txtQQ!: UIInputText
  private grpQQ!: FuiObject
  private labQun!: FuiObject
  private btnQun!: FuiObject
  private btnThank!: FuiObject
  private txtRecord!: FuiObject

  private params: FeedbackParams = {}

  protected override initComponents(): void {
    this.registerComponent('check', CheckBtn)
  }

  protected override initEvent(): void {
    this.lstOption.selectionMode = 'none'
    this.txtQQ.onTextChange = (text) => this.onContactChange(text)
    this.txtDesc.onTextChange = (text) => this.onDescriptionChange(text)
  }

  override onStartUp(params?: FeedbackParams): void {
    this.params = params ?? {}
    this.txtRecord.text = this.params.preStr
    this.recordC.selectedIndex = !!this.params.preStr
    const shield = ChannelShieldConfig.inst.getTypeData(ChannelFun.getPidRaw(), false)
    this.btnQun.visible = !shield?.feedbackQun
    this.grpQQ.visible = !shield?.feedbackQQ
    this.showInput()
    this.labQun.text = QQGroupConfig.inst.qqGroup
    this.btnThank.visible = !isSwitchedOff(FUNCTION_SWITCH.ACTIVITY_4)
  }

  private showInput(): void {
    this.fillOptions()
    this.txtQQ.text = MVCMgr.inputCacheProxy.feedbackQQ
    this.txtDesc.text = MVCMgr.inputCacheProxy.feedbackDesc
  }

  private fillOptions(): void {
    const cache = MVCMgr.inputCacheProxy
    this.lstOption.removeChildren(0, -1, true)
    for (const { id, title } of FeedbackConfig.inst.dicList) {
      // The table's settings.
      if (id === 'config') continue
      const option = this.lstOption.addChild(this.createObject<CheckBtn>('check')!)
      option.changeStateOnClick = true
      option.problemId = id
      option.text = Tagged.of(title)
      option.selected = cache.feedbackSel[id] === true
      option.onClick(() => {
        cache.feedbackSel[id] = option.selected
      })
    }
  }

  // --- typing

  private onContactChange(text: string): void {
    const cache = MVCMgr.inputCacheProxy
    if (StringUtil.getLength(text) > CONTACT_LIMIT) rejectInput(this.txtQQ, TOO_LONG, cache.feedbackQQ)
    else if (/[^0-9a-zA-Z]/.test(text)) rejectInput(this.txtQQ, '请输入正确的QQ号', cache.feedbackQQ)
    else cache.feedbackQQ = text
  }

  private async onDescriptionChange(text: string): Promise<void> {
    const cache = MVCMgr.inputCacheProxy
    if (StringUtil.getLength(text) > DESCRIPTION_LIMIT) {
      rejectInput(this.txtDesc, TOO_LONG, cache.feedbackDesc)
      return
    }
    cache.feedbackDesc = text
    const masked = await SensitiveWordMgr.instance.replaceSensitiveWord(text, false)
    // The player may have typed on meanwhile, or sent the form.
    if (masked === text || cache.feedbackDesc !== text || this.isUnderWay(text.trim())) return
    cache.feedbackDesc = masked
    this.txtDesc.text = masked
  }

  // --- buttons

  @Click('btnBack')
  onBack(): void {
    this.closeWindow()
  }

  @Click('btnThank')
  onThanks(): void {
    CMD.instance.operlog(LogId.Log_2706)
    ModuleMgr.openModule(UIDefine.Thanks)
  }

  @Click('btnQun')
  onCopyGroup(): void {
    copyAndTell(this.labQun.text, 'QQ群号已复制，赶快去认识下其他小伙伴吧！')
  }

  @Click('btnSubmit')
  onSubmit(): void {
    const problems = (this.lstOption.children as CheckBtn[]).filter((option) => option.selected).map((option) => Number(option.problemId))
    const description = this.txtDesc.text.trim()
    if (problems.length === 0) Toasts.show('请先勾选要反馈的问题类型')
    else if (!description) Toasts.show('请先说说您的建议或描述下bug情况')
    else void this.submit(problems, description)
  }

  private async submit(problems: number[], description: string): Promise<void> {
    const isSent = await this.guarded(description, () => this.send(problems, description))
    // While the form was being sent, no words were masked in it.
    if (isSent === false) void this.onDescriptionChange(MVCMgr.inputCacheProxy.feedbackDesc)
  }

  /** false after a refusal. */
  private async send(problems: number[], description: string): Promise<boolean> {
    const { label, combatID } = this.params
    CMD.instance.operlog(LogId.Log_2712)
    const isSameOpening = this.rememberOpening()
    const request = FeedbackHandler.instance.commHandler(problems, description, this.txtQQ.text, label ?? 0, combatID ?? 0)
    if (!(await isAccepted(request))) return false
    Toasts.show('提交成功，感谢您的反馈！')
    MVCMgr.facade.sendNotification(MainNotes.FEEDBACK_SUCCESS)
    const cache = MVCMgr.inputCacheProxy
    // Otherwise the player has begun with his next feedback.
    if (cache.feedbackDesc.trim() === description) {
      cache.feedbackQQ = ''
      cache.feedbackDesc = ''
      cache.feedbackSel = {}
      if (this.isShowing) this.showInput()
    }
    if (isSameOpening()) {
      // As with the back button, the lobby opens if no other window is open.
      this.closeWindow()
      this.dispose()
    }
    return true
  }
}

function rejectInput(field: UIInputText, reason: string, lastValidText: string): void {
  Toasts.show(reason)
  field.text = lastValidText
}
