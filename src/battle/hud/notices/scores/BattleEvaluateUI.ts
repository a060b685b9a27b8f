import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import type { EvaluatePush } from '#battle/define/pushes'
import { IconBox } from '#battle/hud/controls/pieces/IconBox'
import { childAt, setTexts, signed } from '#battle/hud/notices/pieces/views'
import { BundleDefine } from '#common/define/Enums'
import type { TimerId } from '#platform/engine/time'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiImage } from '#platform/ui/FuiImage'
import { EvaluateConfig } from '#tables/readers/EvaluateConfig'
import { selectPageIfThere } from '#widgets/selectPage'

const MAX_SHOWN_MS = 2000

/** Shows points that the player has just earned, and how much of the limit for that kind of points is reached. While hidden, it can be used again. */
export class BattleEvaluateUI extends FuiComponent {
  private picture!: IconBox
  private timer: TimerId = 0

  override onConstruct(): void {
    super.onConstruct()
    this.touchable = false
    this.visible = false
    this.picture = new IconBox(childAt(this, 'mc/boxComp'))
  }

  setData(record: EvaluatePush | null | undefined): void {
    this.hide()
    const kind = record && EvaluateConfig.inst.getTypeData(record.evaluateId, false)
    if (!record || !kind) return
    const card = childAt(this, 'mc')
    card.getChild<FuiImage>('img').fillAmount = Math.min(1, (record.curScore ?? 0) / (kind.limit * kind.score) || 0)
    setTexts(card, { nameTxt: kind.desc, scoreTxt: signed(record.score) })
    selectPageIfThere(card, 'scoreType', kind.type ?? 0)
    this.picture.show(BundleDefine.EVALUATE, kind.url)
    this.visible = true
    this.getTransition('t0').play(() => this.getTransition('t1').play(() => this.hide()))
    this.timer = CombatApi.scope.once(() => this.hide(), MAX_SHOWN_MS)
  }

  override dispose(): void {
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
