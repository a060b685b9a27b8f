import { BundleDefine, FixType } from '#common/define/Enums'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { Hero } from '#modules/TrainingGym/gameLogic/Hero'
import { skinOf } from '#modules/TrainingGym/portraits'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import { showPicture, TOP } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

/** Pages of "state". */
enum State {
  Other,
  Own,
  Out,
}

/** In each frame the row moves by this share of the way to its rank. If it is closer than `SNAP`, it is put there. */
const EASE = 0.1
const SNAP = 2

/** One human of the ranking. */
export class UiHumanScoreRank extends MyFuiComponent {
  rankScore = 0
  targetY = 0
  private headImg!: FuiComponent
  private ldrScore!: FuiLoader
  private txtSeat?: FuiObject

  override onConstruct(): void {
    super.onConstruct()
    // The leader's, an own and an eliminated human's row may each have a component of its own for the score.
    this.ldrScore.onContentLoaded = () => this.writeScore()
  }

  setHero({ roleId, index }: Hero, isOwn: boolean): void {
    if (this.txtSeat) this.txtSeat.text = `${index}号`
    showPicture(this.headImg, BundleDefine.SKIN_LARGE_IMG, skinOf(roleId, isOwn)?.tipBigIcon ?? '', TOP).setFixed(FixType.FIX_WIDTH)
  }

  show({ score, isOver }: Hero, isOwn: boolean): void {
    this.rankScore = score
    selectPage(this, 'state', isOver ? State.Out : isOwn ? State.Own : State.Other)
    this.writeScore()
  }

  moveTo(y: number, isFirst: boolean): void {
    this.targetY = y
    selectPage(this, 'first', isFirst)
  }

  updateToTarget(): void {
    const gap = this.targetY - this.y
    if (gap !== 0) this.y = Math.abs(gap) < SNAP ? this.targetY : this.y + gap * EASE
  }

  private writeScore(): void {
    const text = this.ldrScore.component?.getChildAt(0)
    if (text) text.text = this.rankScore
  }
}
