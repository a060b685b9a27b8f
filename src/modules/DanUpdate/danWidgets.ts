/** A grade of the ranked mode: its badge, its name and its row of stars. */
import type { GradeType } from '#common/define/Enums'
import { GradeSubType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiLabel } from '#platform/ui/FuiLabel'
import { SoundMgr } from '#services/sound/SoundMgr'
import type { BaseStarTypeData } from '#tables/BaseStarConfig'
import { Star1Config } from '#tables/readers/Star1Config'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

const STARS = [1, 2, 3, 4, 5]
const GAIN_SECONDS = 0.45
const LOSS_SECONDS = 0.5

const isTop = (row: BaseStarTypeData | null | undefined) => row?.bigID === GradeSubType.WangZhe

function showBand(widget: FuiComponent, row: BaseStarTypeData | null): void {
  if (!row) return
  selectPageIfThere(widget, 'dan', row.bigID)
  selectPageIfThere(widget, 'lv', row.subID)
}

class DanIconCom extends FuiComponent {
  setData(stars: number, kind: GradeType): void {
    showBand(this, Star1Config.inst.getDataByStar(stars))
    selectPage(this, 'roleType', kind)
  }
}

class DanNameLabel extends FuiLabel {
  /** The top grade has no end, so it counts its stars. */
  setData(stars: number): void {
    const row = Star1Config.inst.getDataByStar(stars)
    showBand(this, row)
    if (row && isTop(row)) this.title = String(stars - row.rang[0])
  }
}

class DanStarCom extends FuiComponent {
  setLit(isLit: boolean): void {
    for (const name of ['gain', 'lost']) this.getTransition(name).stop()
    selectPage(this, 'colored', isLit)
  }

  playGainAni(): void {
    this.setLit(false)
    this.getTransition('gain').play(() => this.setLit(true), 1, 0, 0, GAIN_SECONDS)
  }

  playLostAni(): void {
    this.setLit(true)
    this.getTransition('lost').play(() => this.setLit(false), 1, 0, 0, LOSS_SECONDS)
  }
}

export class DanStarGroupCom extends FuiComponent {
  /** Returns the number of lit stars; 0 in the top grade, which shows none. */
  setData(stars: number): number {
    const info = Star1Config.inst.getInfoByStar(stars)
    if (!info) return 0
    const [lit, places] = isTop(info.typeData) ? [STARS.length, 0] : [info.curDanStar, info.curDanMaxStar]
    selectPageIfThere(this, 'star', lit)
    selectPageIfThere(this, 'max', places)
    for (const place of STARS) this.star(place)?.setLit(place <= lit)
    return places && lit
  }

  upStar(from: number): void {
    this.star(this.setData(from + 1))?.playGainAni()
  }

  downStar(from: number): void {
    const lost = this.setData(from)
    // On the way into a lower grade all its stars are lit, and none goes out.
    if (this.setData(from - 1) < lost) this.star(lost)?.playLostAni()
  }

  private star(place: number): DanStarCom | null {
    return this.findChild(`s${place}`)
  }
}

/** An old grade and a new one. A transition replaces the first by the second. */
class BaseDanUpdateCom extends FuiComponent {
  protected get starGroup(): DanStarGroupCom {
    return this.getChild('starGroup')
  }

  setData(kind: GradeType, oldStar: number, newStar = oldStar): void {
    selectPage(this, 'roleType', kind)
    for (const [age, stars] of Object.entries({ old: oldStar, new: newStar })) {
      this.getChild<DanIconCom>(`${age}DanIcon`).setData(stars, kind)
      this.getChild<DanNameLabel>(`${age}DanName`).setData(stars)
    }
    this.starGroup.setData(oldStar)
  }
}

export class DanUpdateCom4Settlement extends BaseDanUpdateCom {
  step(kind: GradeType, from: number, step: 1 | -1): void {
    const to = from + step
    const changesGrade = Star1Config.inst.getDataByStar(from) !== Star1Config.inst.getDataByStar(to)
    for (const name of ['up', 'down']) this.getTransition(name).stop()
    this.setData(kind, changesGrade ? from : to, to)
    if (changesGrade) this.getTransition(step > 0 ? 'up' : 'down').play()
    if (step < 0) {
      this.starGroup.downStar(from)
      return
    }
    this.starGroup.upStar(from)
    SoundMgr.instance.playEffect(changesGrade ? SoundEnum.Character_Got : SoundEnum.Rank_Up)
  }
}

export class DanUpdateCom4SeasonReset extends BaseDanUpdateCom {
  override setData(kind: GradeType, oldStar: number, newStar: number): void {
    super.setData(kind, oldStar, newStar)
    const reset = this.getTransition('reset')
    reset.clearHooks()
    reset.hook('changeStar', () => this.starGroup.setData(newStar))
  }
}

/** By package item. */
export const danWidgets = {
  DanIcon: DanIconCom,
  DanName: DanNameLabel,
  DanStar: DanStarCom,
  DanStarGroup: DanStarGroupCom,
  DanUpdateCom4Settlement,
  DanUpdateCom4SeasonReset,
}
