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

  setHero({ roleId, index }: Hero, isOwn: boolean): void {
    if (this.txtSeat) this.txtSeat.text = `${index}号`
    showPicture(this.headImg, BundleDefine.SKIN_LARGE_IMG, skinOf(roleId, isOwn)?.tipBigIcon ?? '', TOP).setFixed(FixType.FIX_WIDTH)
  }

  show({ score, isOver }: Hero, isOwn: boolean): void {
    this.rankScore = score
    // First, because each state may show the score in a component of its own.
    selectPage(this, 'state', isOver ? State.Out : isOwn ? State.Own : State.Other)
    const text = this.ldrScore.component?.getChildAt(0)
    if (text) text.text = score
  }

  moveTo(y: number, isFirst: boolean): void {
    this.targetY = y
    selectPage(this, 'first', isFirst)
  }

  updateToTarget(): void {
    const gap = this.targetY - this.y
    if (gap !== 0) this.y = Math.abs(gap) < SNAP ? this.targetY : this.y + gap * EASE
  }
}
