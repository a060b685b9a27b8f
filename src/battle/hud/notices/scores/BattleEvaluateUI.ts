/*
 * Displays one score gain at a time as a card that starts hidden and ignores touches. Each call of
 * `setData` first ends the previous showing, then fills the card, plays `t0` and after it `t1`,
 * and hides the card again. A timer runs beside the transitions and hides the card after two
 * seconds if they have not done so by then.
 */
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import type { EvaluatePush } from '#battle/define/pushes'
import { setTexts, signed } from '#battle/hud/notices/pieces/views'
import { BundleDefine, FixType } from '#common/define/Enums'
import type { TimerId } from '#platform/engine/time'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiImage } from '#platform/ui/FuiImage'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { Tagged } from '#platform/ui/text/Tagged'
import { EvaluateConfig } from '#tables/readers/EvaluateConfig'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPageIfThere } from '#widgets/selectPage'

const MAX_SHOWN_MS = 2000

/** Shows points that the player has just earned, and how much of the limit for that kind of points is reached. While hidden, it can be used again. */
export class BattleEvaluateUI extends FuiComponent {
  private timer: TimerId = 0

  override onConstruct(): void {
    super.onConstruct()
    this.touchable = false
    this.visible = false
  }

  setData(record: EvaluatePush | null | undefined): void {
    // Must come first: the timer of the previous record would otherwise hide the new card too
    // early. It also means that a missing record, or an id without a table row, leaves the card
    // hidden.
    this.hide()
    const kind = record && EvaluateConfig.inst.getTypeData(record.evaluateId, false)
    if (!record || !kind) return
    const card = this.getChild<FuiComponent>('mc')
    // With a limit of 5 and 10 points each, the full amount is 50, so a current score of 20 fills
    // 0.4 of the image. 0 / 0 gives NaN, which becomes 0; anything beyond the limit is cut to 1.
    card.getChild<FuiImage>('img').fillAmount = Math.min(1, (record.curScore ?? 0) / (kind.limit * kind.score) || 0)
    setTexts(card, { nameTxt: Tagged.of(kind.desc) })
    card.getChild<FuiTextField>('scoreTxt').setVar('score', signed(record.score)).flushVars()
    selectPageIfThere(card, 'scoreType', kind.type ?? 0)
    showPicture(card.getChild('boxComp'), BundleDefine.EVALUATE, kind.url).setFixed(FixType.FIX_HEIGHT)
    this.visible = true
    this.getTransition('t0').play(() => this.getTransition('t1').play(() => this.hide()))
    this.timer = CombatApi.scope.once(() => this.hide(), MAX_SHOWN_MS)
  }

  override dispose(): void {
    // The timer runs in the scope of CombatApi, not in this widget, so it has to be cancelled here
    // or it would call `hide` on a disposed card.
    CombatApi.scope.cancel(this.timer)
    super.dispose()
  }

  private hide(): void {
    CombatApi.scope.cancel(this.timer)
    this.getTransition('t0').stop()
    this.getTransition('t1').stop()
    this.visible = false
  }
}

bindToBattleUi(BattleEvaluateUI, BATTLE_UI, 'EvaluateUI')
