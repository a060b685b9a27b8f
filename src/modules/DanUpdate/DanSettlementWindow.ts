import { GradeType, RoleType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import type { IBattleSettlement } from '#common/define/settlement'
import { StringUtil } from '#common/StringUtil'
import { Click } from '#framework/module/bindings'
import type { DanUpdateCom4Settlement } from '#modules/DanUpdate/danWidgets'
import { danWidgets } from '#modules/DanUpdate/danWidgets'
import type { GradeChange } from '#modules/DanUpdate/gradeChange'
import { gradeChangeOf, StarCounter, signed } from '#modules/DanUpdate/gradeChange'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { Tagged } from '#platform/ui/text/Tagged'
import { SoundMgr } from '#services/sound/SoundMgr'
import { CommStrConfig } from '#tables/readers/CommStrConfig'
import { Star1Config } from '#tables/readers/Star1Config'
import { CountUp } from '#widgets/features/results/CountUp'
import { isPending, PENDING } from '#widgets/features/results/pending'
import { ResultWindow } from '#widgets/features/results/ResultWindow'
import { hasSideWon } from '#widgets/features/results/record'
import { logLeaving } from '#widgets/features/results/resultActions'
import { selectPage } from '#widgets/selectPage'

const SCORE_PER_SECOND = 20
/** Humans below this big grade lose nothing. */
const FIRST_UNPROTECTED = 3
const PROTECTED_SOUND_MS = 200
const CLOSE_MS = 250

/** The grade after a ranked battle, star by star. */
export class DanSettlementWindow extends ResultWindow {
  private danCom!: DanUpdateCom4Settlement
  private pbScore!: FuiProgressBar
  private lblScore!: FuiTextField
  private guardUI!: FuiComponent
  private btnOK!: FuiButton

  declare private record: IBattleSettlement
  private readonly count = new CountUp()

  protected override initComponents(): void {
    for (const [item, type] of Object.entries(danWidgets)) this.registerComponent(item, type)
  }

  override onStartUp({ data }: { data: IBattleSettlement }): void {
    this.record = data
    const grade = gradeChangeOf(data)
    const { kind, before, change } = grade
    selectPage(this, 'roleType', kind)
    this.danCom.setData(kind, before.stars)
    this.getTransition('init').play()
    this.lblScore.text = isPending(data, change) ? PENDING : change ? signed(change) : ''
    if (change) this.getTransition(change > 0 ? 'addScore' : 'showScore').play()
    if (change > 0) SoundMgr.instance.playEffect(SoundEnum.Rank_Exp_Up)

    const counter = new StarCounter(before, (from, step) => {
      if (step > 0) this.pbScore.getTransition('up').play()
      this.danCom.step(kind, from, step)
    })
    this.count.run(Math.abs(change) / SCORE_PER_SECOND, (share) => {
      counter.moveTo(Math.trunc(change * share))
      this.pbScore.max = counter.full
      this.pbScore.value = counter.score
    })
    this.showProtection(grade)
  }

  private showProtection({ kind, before, change }: GradeChange): void {
    const row = Star1Config.inst.getDataByStar(before.stars)
    const isLostAsHuman = kind === GradeType.FiveEle && !hasSideWon(this.record, RoleType.HUMAN)
    const isProtected = change === 0 && !isPending(this.record, change) && isLostAsHuman && row !== null && row.bigID < FIRST_UNPROTECTED
    this.guardUI.getChild('txt').text = isProtected ? Tagged.of(StringUtil.stringFormat(CommStrConfig.inst.danKeepLowDan, row.bigName)) : ''
    selectPage(this, 'guard', isProtected)
    if (isProtected) this.scheduleOnce(() => SoundMgr.instance.playEffect(SoundEnum.Rank_Protect), PROTECTED_SOUND_MS)
  }

  @Click('btnOK')
  onOK(): void {
    logLeaving('段位', this.record)
    if (this.btnOK.alpha === 1) this.leaveAfter(CLOSE_MS, 'close')
  }

  protected override clear(): void {
    this.count.stop()
  }
}
