/*
 * Turns speech into text in a small dialog that moves through the pages of a controller. Opening
 * it starts the recording and a countdown; when the time is up, the service is told to finish, and
 * its answer decides whether the text, a failure page or a closing message follows.
 * `isRecognising` ties this together: it is true from the start until the first answer or a
 * cancel, and an answer that comes outside of that time is dropped. The opener hears back through
 * `send` or `cancel`, but only when the matching button is tapped.
 */
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { StringUtil } from '#common/StringUtil'
import { hostHooks } from '#framework/host/hostHooks'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { Click } from '#framework/module/bindings'
import { OwnedWindow } from '#framework/module/OwnedWindow'
import { trackDialog } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import { app } from '#platform/engine/App'
import { now } from '#platform/engine/time'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import type { FuiTextField } from '#platform/ui/FuiTextField'

/**
 * The values are page indexes of the controller `c1`, so their order must match its pages. They
 * start at 1; index 0 has no name here.
 */
enum Page {
  Recording = 1,
  Recognising,
  Result,
  Failure,
}

/** The voice service's error codes when it may not use the microphone. */
const PERMISSION_ERRORS = [4102, 4098]
/** In Latin characters; a Chinese one counts as two. */
const MAX_TEXT_LENGTH = 40

/** Records speech, shows the recognised text, and gives it to `send`. Each instance is used once. */
export class SpeechToTextWindow extends OwnedWindow {
  private btnSend!: FuiButton
  private btnComplete!: FuiButton
  private progress!: FuiProgressBar
  private labSecond!: FuiTextField
  private labText!: FuiTextField
  private pages!: FuiController
  /**
   * In milliseconds, as `now()` gives it, while `seconds` is in seconds.
   */
  private startedAt = 0
  /** While the service records or recognises. */
  private isRecognising = false

  constructor(
    private readonly seconds: number,
    private readonly send: (text: string) => void,
    private readonly cancel?: (() => void) | null,
  ) {
    super(UIDefine.commui, 'SpeechToText')
  }

  setCenter(): void {
    // The position is that of the top left corner: in a width of 1280, a window 480 wide gets x =
    // 400.
    const { width, height } = GlobalValue.oldSize
    this.setPosition((width - this.width) / 2, (height - this.height) / 2)
    this.updateModal()
  }

  protected override initView(): void {
    super.initView()
    this.pages = this.getController('c1')
    this.on(FuiEvents.TOUCH_BEGIN, (event: FuiEvent) => event.stopPropagation())
    this.pages.selectedIndex = Page.Recording
    this.progress.max = this.seconds
    this.showTime(this.seconds)
    this.startedAt = now()
    // Must be set before the service starts, because `onRecognised` ignores any answer while this
    // is false.
    this.isRecognising = true
    app.onFrame(this.countDown, this)
    OpenTarnApi.speechToTextStart((text, code) => this.onRecognised(text, code))
  }

  @Click('btnCancel')
  onCancel(): void {
    // Clears `isRecognising`, so the same call inside `dispose` doesn't cancel a second time.
    this.cancelRecognition()
    this.cancel?.()
    this.dispose()
  }

  @Click('btnSend')
  onSend(): void {
    if (!this.btnSend.enabled) return
    this.send(this.labText.text ?? '')
    this.dispose()
  }

  @Click('btnComplete')
  onComplete(): void {
    if (this.btnSend.enabled) this.complete()
  }

  private countDown(): void {
    if (this.pages.selectedIndex !== Page.Recording) return
    // Taken from the clock, not from counted frames, so slow frames don't lengthen the recording.
    // With 15 seconds allowed and 4200 ms gone, 10.8 are left and `showTime` rounds up to 11.
    const left = this.seconds - (now() - this.startedAt) / 1000
    if (left > 0) this.showTime(left)
    else this.complete()
  }

  private showTime(seconds: number): void {
    this.progress.value = seconds
    this.labSecond.text = `${Math.ceil(seconds)}m`
  }

  private complete(): void {
    // Leaving the Recording page also stops `countDown`, which would otherwise finish again on
    // each later frame.
    this.showPage(Page.Recognising)
    this.btnComplete.enabled = false
    OpenTarnApi.speechToTextFinish()
  }

  private onRecognised(text: string | undefined, code: number): void {
    if (!this.isRecognising) return
    this.isRecognising = false
    // Permission errors are tested first because they are also non-zero and would end on the
    // failure page. Code 0 with an empty text closes the window too.
    if (PERMISSION_ERRORS.includes(code)) this.closeWith('麦克风权限未开启，请前往手机设置开启')
    else if (code) this.showPage(Page.Failure)
    else if (!text) this.closeWith('当前未接收到语音内容哦')
    else {
      this.labText.text = StringUtil.cutOutStr(text, MAX_TEXT_LENGTH)
      this.showPage(Page.Result)
    }
  }

  private showPage(page: Page): void {
    this.pages.selectedIndex = page
    this.btnSend.enabled = page === Page.Result
  }

  /**
   * Runs neither `send` nor `cancel`; the player only sees the message.
   */
  private closeWith(reason: string): void {
    Toasts.show(reason)
    this.dispose()
  }

  private cancelRecognition(): void {
    if (this.isRecognising) OpenTarnApi.speechToTextCancel()
    this.isRecognising = false
  }

  /** Also called when the screen around the window is disposed: the recording must not go on without it. */
  override dispose(): void {
    this.cancelRecognition()
    app.offFrame(null, this)
    super.dispose()
  }
}

// The window is returned so that the opener can dispose it early. That stops a running recording
// without calling `send` or `cancel`.
hostHooks.openSpeechWindow = (seconds, send, cancel) => {
  const speech = new SpeechToTextWindow(seconds, send, cancel)
  speech.createContent(null, false)
  speech.show()
  speech.setCenter()
  trackDialog(speech)
  return speech
}
