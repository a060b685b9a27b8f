import type { GradeType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import type { IBattleSettlement } from '#common/define/settlement'
import { Click } from '#framework/module/bindings'
import type { GradeChange } from '#modules/DanUpdate/gradeChange'
import { gradeChangeOf, signed } from '#modules/DanUpdate/gradeChange'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { SoundMgr } from '#services/sound/SoundMgr'
import { Star2Config } from '#tables/readers/Star2Config'
import { isPending, PENDING } from '#widgets/features/results/pending'
import { ResultWindow } from '#widgets/features/results/ResultWindow'
import { logLeaving } from '#widgets/features/results/resultActions'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

const LEVEL_UP_SOUND_MS = 200
const CLOSE_MS = 250

function levelTransitionOf({ before, after }: GradeChange): string {
  const [from, to] = [before, after].map(({ stars }) => Star2Config.inst.getDataByStar(stars)?.id ?? 0)
  if (from !== to) return to > from ? 'up' : 'down'
  return (after.stars - before.stars || after.score - before.score) >= 0 ? 'upScore' : 'scoreSub'
}

/** The level after a battle that isn't ranked. */
export class LevelSettlementWindow extends ResultWindow {
  private pbScore!: FuiProgressBar
  private lblScore!: FuiTextField
  private btnOK!: FuiButton

  declare private record: IBattleSettlement

  override onStartUp({ data }: { data: IBattleSettlement }): void {
    this.record = data
    const grade = gradeChangeOf(data)
    const { kind, before, after, change } = grade
    this.showLevel('old', before.stars, kind)
    this.showLevel('new', after.stars, kind)
    selectPage(this, 'roleType', kind)
    this.lblScore.text = isPending(data, change) ? PENDING : signed(change)
    if (change > 0) SoundMgr.instance.playEffect(SoundEnum.Rank_Exp_Up)
    const transition = levelTransitionOf(grade)
    this.getTransition(transition).play()
    if (transition === 'up') this.scheduleOnce(() => SoundMgr.instance.playEffect(SoundEnum.Rank_Protect), LEVEL_UP_SOUND_MS)

    const info = Star2Config.inst.getLevelInfoByStar(after.stars)
    if (!info) return
    this.pbScore.max = info.curDanMaxStar * info.typeData.starScore
    this.pbScore.value = info.curDanStar * info.typeData.starScore + after.score
  }

  private showLevel(age: 'old' | 'new', stars: number, kind: GradeType): void {
    const row = Star2Config.inst.getDataByStar(stars)
    const icon = this.getComponent<FuiComponent>(`${age}LevelIcon`)
    selectPageIfThere(icon, 'dan', row?.bigID ?? 0)
    selectPageIfThere(icon, 'lv', row?.subID ?? 0)
    selectPage(icon, 'roleType', kind)
    const label = this.getComponent<FuiComponent>(`${age}LevelName`)
    for (const title of ['title', 'title1']) label.getChild(title).text = row?.name ?? ''
    selectPage(label, 'roleType', kind)
  }

  @Click('btnOK')
  onOK(): void {
    logLeaving('等级', this.record)
    if (this.btnOK.alpha === 1) this.leaveAfter(CLOSE_MS)
  }
}
