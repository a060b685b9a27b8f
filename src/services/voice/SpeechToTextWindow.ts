import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { StringUtil } from '#common/StringUtil'
import { hostHooks } from '#framework/host/hostHooks'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { Click } from '#framework/module/bindings'
import { OwnedWindow } from '#framework/module/OwnedWindow'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { app } from '#platform/engine/App'
import { now } from '#platform/engine/time'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import type { FuiTextField } from '#platform/ui/FuiTextField'

enum Page {
  Recording = 1,
  Recognising,
  Result,
  Failure,
}

/** What the voice service says when it may not use the microphone. */
const REFUSED = [4102, 4098]
/** A Chinese character counts twice. */
const LONGEST_TEXT = 40

/** Records a line, shows what was understood, and hands it to the input that asked. Used once. */
export class SpeechToTextWindow extends OwnedWindow {
  private btnSend!: FuiButton
  private btnComplete!: FuiButton
  private progress!: FuiProgressBar
  private labSecond!: FuiTextField
  private labText!: FuiTextField
  private _pages!: FuiController
  private _startedAt = 0
  /** The service records, or works on what it has heard. */
  private _listening = false

  constructor(
    private readonly _seconds: number,
    private readonly _send: (text: string) => void,
    private readonly _cancel?: (() => void) | null,
  ) {
    super(UIDefine.commui, 'SpeechToText')
  }

  setCenter(): void {
    const { width, height } = GlobalValue.oldSize
    this.setPosition((width - this.width) / 2, (height - this.height) / 2)
    this.updateModal()
  }

  protected override initView(): void {
    super.initView()
    this._pages = this.getController('c1')
    this.on(FuiEvents.TOUCH_BEGIN, (event: FuiEvent) => event.stopPropagation())
    this._pages.selectedIndex = Page.Recording
    this.progress.max = this._seconds
    this._showTime(this._seconds)
    this._startedAt = now()
    this._listening = true
    app.onFrame(this._countDown, this)
    OpenTarnApi.speechToTextStart((text, code) => this._recognised(text, code))
  }

  @Click('btnCancel')
  onCancel(): void {
    this._stopListening()
    this._cancel?.()
    this.dispose()
  }

  @Click('btnSend')
  onSend(): void {
    if (!this.btnSend.enabled) return
    this._send(this.labText.text ?? '')
    this.dispose()
  }

  @Click('btnComplete')
  onComplete(): void {
    if (this.btnSend.enabled) this._complete()
  }

  private _countDown(): void {
    if (this._pages.selectedIndex !== Page.Recording) return
    const left = this._seconds - (now() - this._startedAt) / 1000
    if (left > 0) this._showTime(left)
    else this._complete()
  }

  private _showTime(seconds: number): void {
    this.progress.value = seconds
    this.labSecond.text = `${Math.ceil(seconds)}m`
  }

  private _complete(): void {
    this._turnTo(Page.Recognising)
    this.btnComplete.enabled = false
    OpenTarnApi.speechToTextFinish()
  }

  private _recognised(text: string | undefined, code: number): void {
    if (!this._listening) return
    this._listening = false
    if (REFUSED.includes(code)) this._giveUp('麦克风权限未开启，请前往手机设置开启')
    else if (code) this._turnTo(Page.Failure)
    else if (!text) this._giveUp('当前未接收到语音内容哦')
    else {
      this.labText.text = StringUtil.cutOutStr(text, LONGEST_TEXT)
      this._turnTo(Page.Result)
    }
  }

  private _turnTo(page: Page): void {
    this._pages.selectedIndex = page
    this.btnSend.enabled = page === Page.Result
  }

  private _giveUp(reason: string): void {
    GameTextTipsMgr.getInstance().createBlack(reason)
    this.dispose()
  }

  private _stopListening(): void {
    if (this._listening) OpenTarnApi.speechToTextCancel()
    this._listening = false
  }

  /** Also called when the screen around the window is disposed: the recording must not go on without it. */
  override dispose(): void {
    this._stopListening()
    app.offFrame(null, this)
    super.dispose()
  }
}

hostHooks.openSpeechWindow = (seconds, send, cancel) => {
  const speech = new SpeechToTextWindow(seconds, send, cancel)
  speech.createContent(null, false)
  speech.show()
  speech.setCenter()
  return speech
}
