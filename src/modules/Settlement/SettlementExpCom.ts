import type { IBattleSettlement, SettlementUser } from '#common/define/settlement'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { CountUp } from '#widgets/features/results/CountUp'
import type { ExpDetail } from '#widgets/features/results/ExpDetail'
import { LevelUpPopups, SettlementLvUpCom } from '#widgets/features/results/LevelUpPopups'
import { PENDING } from '#widgets/features/results/pending'
import { RoleExp } from '#widgets/features/results/RoleExp'
import { selectPage } from '#widgets/selectPage'

const START_DELAY_MS = 300
const COUNT_SECONDS = 1

/** The experience that the player's role has gained, on his card. */
export class SettlementExpCom extends MyFuiComponent {
  private barCom!: FuiProgressBar
  private numTxt!: FuiTextField
  private expDetail!: ExpDetail

  private skinId = 0
  private readonly countUp = new CountUp()
  private readonly popups = new LevelUpPopups((level) => SettlementLvUpCom.create(this.skinId, level, this, 93, -20))

  setData(record: IBattleSettlement, user: SettlementUser): void {
    const exp = new RoleExp(record, user)
    this.skinId = user.skinId
    this.expDetail.setData(exp.drops)
    this.expDetail.visible = false
    this.unScheduleAll()
    const draw = (share: number) => {
      exp.advance(share, this.popups.add)
      exp.fill(this.barCom)
      this.write(exp.level, exp.isPending ? `Exp ${PENDING}` : `Exp+${exp.gained}`)
    }
    this.scheduleOnce(() => this.countUp.run(exp.total ? COUNT_SECONDS : 0, draw, () => this.end(exp)), START_DELAY_MS)
  }

  private end(exp: RoleExp): void {
    if (exp.isCapped) this.write(exp.oldLevel, '角色等级已达上限')
    else if (exp.isWeekFull) this.write(exp.oldLevel, '本周经验已达上限')
    else selectPage(this, 'addition', exp.hasBonus)
  }

  private write(level: number, text: string): void {
    this.numTxt.setVar('lv', level).setVar('value', text).flushVars()
  }

  override onFrame(): void {
    this.popups.check()
  }

  @Click('txtCom')
  onWords(): void {
    if (this.getController('addition').selectedIndex === 1) this.expDetail.visible = true
  }

  override dispose(): void {
    this.countUp.stop()
    this.popups.clear()
    super.dispose()
  }
}
