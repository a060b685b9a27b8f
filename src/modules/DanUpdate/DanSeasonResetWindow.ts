import { GradeType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { Click } from '#framework/module/bindings'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import type { DanUpdateCom4SeasonReset } from '#modules/DanUpdate/danWidgets'
import { danWidgets } from '#modules/DanUpdate/danWidgets'
import { SoundMgr } from '#services/sound/SoundMgr'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { ResultWindow } from '#widgets/features/results/ResultWindow'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** Total stars before and after the reset. */
export interface IMsgResetDan {
  oldHumanStar: number
  newHumanStar: number
  oldGhostStar: number
  newGhostStar: number
}

const CLOSE_MS = 250

/** Shows how the start of a new season has changed both grades. */
export class DanSeasonResetWindow extends ResultWindow {
  private humanDanCom!: DanUpdateCom4SeasonReset
  private ghostDanCom!: DanUpdateCom4SeasonReset

  protected override initComponents(): void {
    for (const [item, type] of Object.entries(danWidgets)) this.registerComponent(item, type)
  }

  protected override initEvent(): void {
    this.getTransition('reset').hook('playSound', () => SoundMgr.instance.playEffect(SoundEnum.Character_Got))
  }

  override onStartUp({ data }: { data: IMsgResetDan }): void {
    selectPage(this, 'step', 0)
    this.humanDanCom.setData(GradeType.FiveEle, data.oldHumanStar, data.newHumanStar)
    this.ghostDanCom.setData(GradeType.Judge, data.oldGhostStar, data.newGhostStar)
    this.getTransition('init').play(() => {
      selectPageIfThere(this, 'step', 1)
      for (const part of [this, this.humanDanCom, this.ghostDanCom]) part.getTransition('reset').play()
    })
  }

  /** Above the other popups of a login. */
  override show(): void {
    super.show()
    MyLayerMgr.instance.topBonusLayer.addChild(this)
  }

  @Click('btnOK')
  onOK(): void {
    if (this.isLeaving || this.isPlaying('init')) return
    PlayerHandler.instance.finishResetDanAnimation()
    this.leaveAfter(CLOSE_MS, 'close')
  }
}
