/*
 * Lets the player answer a questionnaire page by page and sends all answers together. onStartUp
 * makes one item for each question that can be shown; the items keep the answers, and this window
 * asks them through getAnswer. Buttons, swipes and the automatic step after a choice all end in
 * showBtn, which sets curPage and the visible buttons. Submitting checks the choices first and
 * leads back to the first one that is missing.
 */
import { ChannelFun } from '#common/ChannelFun'
import { Click } from '#framework/module/bindings'
import { copyAndTell } from '#framework/ui/copyAndTell'
import { Toasts } from '#framework/ui/Toasts'
import type { QuestionBase } from '#modules/Survey/child/QuestionBase'
import { SelectAnswer } from '#modules/Survey/child/SelectAnswer'
import { SelectQuestion } from '#modules/Survey/child/SelectQuestion'
import type { SurveyOpenParams } from '#modules/Survey/SurveyBaseWindow'
import { SurveyBaseWindow } from '#modules/Survey/SurveyBaseWindow'
import { isAccepted } from '#net/reply'
import type { FuiButton } from '#platform/ui/FuiButton'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { QuestionHandler } from '#session/handlers/QuestionHandler'
import { ChannelShieldConfig } from '#tables/readers/ChannelShieldConfig'
import { QQGroupConfig } from '#tables/readers/QQGroupConfig'
import { QuestionNaireConfig } from '#tables/readers/QuestionNaireConfig'
import { selectPage } from '#widgets/selectPage'

/** The package's items by the `type` of a question. Questions of other types aren't shown. */
const ITEMS: Record<number, string | undefined> = { 1: 'select', 2: 'qa' }
/**
 * Leaves the player a moment to see the mark on the option before the page turns.
 */
const NEXT_QUESTION_DELAY_MS = 500

/** The questionnaire, with one question on each page. */
export class SurveyWindow2 extends SurveyBaseWindow {
  private lstQuestion!: FuiList
  private labQun!: FuiObject
  private btnQun!: FuiButton
  private btnLeft!: FuiButton
  private btnRight!: FuiButton
  private curPage = 0

  private get questions(): readonly QuestionBase[] {
    return this.lstQuestion.children as QuestionBase[]
  }

  protected override initComponents(): void {
    this.registerComponent('select', SelectQuestion)
    this.registerComponent('qa', SelectAnswer)
  }

  protected override initView(): void {
    super.initView()
    this.labQun.text = QQGroupConfig.inst.qqGroup
    // The group button is hidden only if the channel has a row with `surveyQun` set; a channel
    // without a row shows it.
    this.btnQun.visible = !ChannelShieldConfig.inst.getTypeData(ChannelFun.getPidRaw())?.surveyQun
    const pane = this.lstQuestion.scrollPane!
    // Otherwise a tap on a question could scroll the list by itself, past the paging here.
    this.lstQuestion.scrollItemToViewOnClick = false
    // A swipe changes the page without turnTo, so the page is worked out from the position: 1500
    // with a view 750 wide gives page 2, counted from 0. Rounding absorbs small deviations.
    this.lstQuestion.on(FuiEvents.SCROLL_END, () => this.showBtn(Math.round(pane.posX / pane.viewWidth)))
  }

  override onStartUp(params: SurveyOpenParams): void {
    super.onStartUp(params)
    // Items of an earlier start are disposed of, so a second start doesn't append to them.
    this.lstQuestion.removeChildren(0, -1, true)
    // The first row has the reward.
    for (const row of QuestionNaireConfig.inst.getQuesNaireList(params.questionNaire).slice(1)) {
      const item = ITEMS[row.type]
      if (item) this.lstQuestion.addChild(this.createObject<QuestionBase>(item)!).setData(row, () => this.onSelectOption())
    }
    this.turnTo(0)
  }

  // --- paging

  private turnTo(page: number): void {
    // Drops a pending automatic step; otherwise a page turned by button would be followed by
    // another turn.
    this.unScheduleAll()
    this.lstQuestion.scrollToView(page, false, true)
    this.showBtn(page)
  }

  private showBtn(page: number): void {
    // Also true for an empty list, as 0 >= -1, so both arrows are hidden then.
    const isLast = page >= this.questions.length - 1
    this.curPage = page
    this.btnLeft.visible = page > 0
    this.btnRight.visible = !isLast
    selectPage(this, 'btn', isLast)
  }

  private onSelectOption(): void {
    // Another choice within the delay restarts it, so the page turns once.
    this.unScheduleAll()
    this.scheduleOnce(() => this.onNext(), NEXT_QUESTION_DELAY_MS)
  }

  private showUnanswered(page: number): void {
    // Pages count from 0, the numbers shown to the player from 1.
    Toasts.show(`第${page + 1}题还没作答哦`)
    this.turnTo(page)
  }

  @Click('btnLeft')
  onPrevious(): void {
    this.turnTo(Math.max(0, this.curPage - 1))
  }

  @Click('btnRight')
  @Click('btnNext')
  onNext(): void {
    // On the last page the target stays the same: with five questions, min(5, 4) is 4.
    if (this.questions[this.curPage]?.getAnswer()) this.turnTo(Math.min(this.curPage + 1, this.questions.length - 1))
    else this.showUnanswered(this.curPage)
  }

  // --- other buttons

  /** Only questions with options have to be answered. */
  @Click('btnSubmit')
  onSubmit(): void {
    const unanswered = this.questions.findIndex((question) => question instanceof SelectQuestion && !question.getAnswer())
    if (unanswered >= 0) {
      this.showUnanswered(unanswered)
      return
    }
    // Keyed by the row's id. A text question left blank is sent as an empty string.
    const answers = Object.fromEntries(this.questions.map((question) => [question.quesData.id, question.getAnswer()]))
    const { questionNaire, mailRid } = this.params
    void this.closeAfter(`submit ${questionNaire}`, () => isAccepted(QuestionHandler.instance.commitAnswer(answers, questionNaire, mailRid)))
  }

  @Click('btnQun')
  onCopyGroup(): void {
    copyAndTell(this.labQun.text, 'QQ群号已复制，赶快去认识下其他小伙伴吧！')
  }
}
