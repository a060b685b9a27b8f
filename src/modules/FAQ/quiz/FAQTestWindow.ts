/*
 * Shows the quiz and claims its reward. `onStartUp` builds the questions from the table, and each
 * question restores its stored choices. On submitting, the questions are checked in order, and the
 * first that isn't right stops the check and is named in a toast. Only when all are right does the
 * server get the claim.
 */
import { Click } from '#framework/module/bindings'
import { Toasts } from '#framework/ui/Toasts'
import { TestQuestion, Verdict } from '#modules/FAQ/quiz/TestQuestion'
import { showItemBoxes } from '#modules/FAQ/showItemBoxes'
import { setWikiFlag } from '#modules/FAQ/wiki'
import { isAccepted } from '#net/reply'
import type { FuiList } from '#platform/ui/FuiList'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import type { Bonus } from '#session/rules/RewardUtil'
import { RewardUtil } from '#session/rules/RewardUtil'
import { FAQTestConfig } from '#tables/readers/FAQTestConfig'
import { TownWikiConfig } from '#tables/readers/TownWikiConfig'
import { WikiFlag } from '#tables/wikiFlags'
import { SocialDialog } from '#widgets/features/social/SocialDialog'

/**
 * `Verdict.Right` has no text, because `onSubmit` skips it before looking one up.
 */
const VERDICT_TEXTS = { [Verdict.Unanswered]: '还没作答哦', [Verdict.Wrong]: '回答错误，再想想', [Verdict.Incomplete]: '答案还不够完整哦' }
const REWARD_SCALE = 0.5

/** The quiz. Whoever has every answer right gets its reward, once. */
export class FAQTestWindow extends SocialDialog {
  private lstQuestion!: FuiList
  private lstReward!: FuiList
  private questions: TestQuestion[] = []

  protected override initComponents(): void {
    this.registerComponent('TestQuestion', TestQuestion)
  }

  protected override initView(): void {
    super.initView()
    this.trHide = this.getTransition('t1')
    showItemBoxes(this.lstReward, RewardUtil.analysisBonus(TownWikiConfig.inst.getTypeData('config')?.bonus as Bonus), REWARD_SCALE)
  }

  override onStartUp(): void {
    setWikiFlag(WikiFlag.QuizOpened)
    // Clears the questions of an earlier start, which would otherwise appear twice.
    this.lstQuestion.removeChildren(0, -1, true)
    this.questions = FAQTestConfig.inst.dicList.flatMap((row) => {
      const question = this.createObject<TestQuestion>('TestQuestion')
      // Filled before it joins the list, because `setData` makes the question as high as its
      // options need.
      question?.setData(row)
      return question ? this.lstQuestion.addChild(question) : []
    })
  }

  @Click('btnClose')
  override close(): void {
    // Does nothing on a window that is hidden or disposed of, so closing twice does no harm.
    if (!this.isDisposed && this.isShowing) this.closeWindow()
  }

  @Click('btnSubmit')
  onSubmit(): void {
    for (const [i, question] of this.questions.entries()) {
      const verdict = question.checkAnswer()
      if (verdict === Verdict.Right) continue
      this.lstQuestion.scrollToView(i, true, true)
      // `i` counts from 0, the players from 1. If the second question is empty, the list scrolls
      // to 1 and the toast says "第2题还没作答哦".
      Toasts.show(`第${i + 1}题${VERDICT_TEXTS[verdict]}`)
      return
    }
    void this.closeAfter('claim', () => isAccepted((answered) => PlayerHandler.instance.townWikiHandle('getBonus', {}, answered)))
  }
}
