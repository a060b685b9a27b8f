/*
 * Plays an effect over a cell and keeps a pool of the components it made. `take` hands out a
 * finished one or creates another, and the end of the transition puts it back.
 */
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import type { DecorateBaseItem } from '#modules/PersonalSet/decorations/DecorateBaseItem'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { SoundMgr } from '#services/sound/SoundMgr'

/** Plays the light effect on a cell whose decoration was just unlocked. Finished effects are reused. */
export class UnlockEffects {
  private readonly unLockList: FuiComponent[] = []
  /**
   * Holds every effect made until the clearing, also those playing. Pooled ones have no parent, so
   * disposing the page's tree would miss them.
   */
  private readonly allUnLockList: FuiComponent[] = []

  playUnLockAni(cell: DecorateBaseItem): void {
    const effect = this.take()
    const { x, y, width, height } = cell.findChild('lockLoader') ?? { x: 0, y: 0, width: cell.width, height: cell.height }
    // Centres the effect with a small offset: for x 10, width 60 and an effect 100 wide, x is 10 -
    // 20 - 4 = -14.
    cell.addChild(effect).setPosition(x + (width - effect.width) / 2 - 4, y + (height - effect.height) / 2 + 2)
    cell.showGrayItem(true)
    const burst = effect.getTransition('t0')
    // A reused effect still has the hook for its former cell.
    burst.clearHooks()
    burst.hook('bomb', () => cell.showGrayItem(false))
    burst.play(() => {
      effect.removeFromParent()
      this.unLockList.push(effect)
    })
    SoundMgr.instance.playEffect(SoundEnum.ITEM_HE_CHENG)
  }

  private take(): FuiComponent {
    const free = this.unLockList.pop()
    if (free && !free.isDisposed) return free
    const made = FuiPackage.create<FuiComponent>(UIDefine.PersonalSet, 'UnLockAni')!
    this.allUnLockList.push(made)
    return made
  }

  clearAllLockAni(): void {
    for (const effect of this.allUnLockList.splice(0)) effect.dispose()
    this.unLockList.length = 0
  }
}
