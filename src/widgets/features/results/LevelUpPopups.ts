import { BundleDefine, FixType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { now } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiLabel } from '#platform/ui/FuiLabel'
import { playSound } from '#widgets/hints/hintParts'
import { showPicture } from '#widgets/pictures/showPicture'

/** How long the last popup stays. */
const STAY_MS = 1000

export class LevelUpPopup extends FuiLabel {
  setData(skinId: number, level: number): this {
    const box = this.getChild<FuiComponent>('avatar').getChild<FuiComponent>('box')
    showPicture(box, BundleDefine.SKIN_LARGE_IMG, `${skinId}_s`).setFixed(FixType.NO_BORDER)
    this.title = `Lv.${level}`
    return this
  }
}

/** Announces levels one after the other. */
export class LevelUpPopups {
  private readonly waiting: number[] = []
  /** All popups on the screen, also those that are closing. */
  private readonly all = new Set<LevelUpPopup>()
  private current: LevelUpPopup | undefined
  private shownAt = 0

  /** `create` makes a popup and adds it to the screen. */
  constructor(private readonly create: (level: number) => LevelUpPopup) {}

  readonly add = (level: number): void => {
    this.waiting.push(level)
  }

  /** Called every frame: ends the popup that has been shown long enough, and shows the next. */
  check(): void {
    const old = this.current
    if (old) {
      if (old.getTransition('show').playing || (this.waiting.length === 0 && now() - this.shownAt <= STAY_MS)) return
      old.getTransition('hide').play(() => {
        this.all.delete(old)
        old.dispose()
      })
    }
    const level = this.waiting.shift()
    this.current = level === undefined ? undefined : this.create(level)
    if (!this.current) return
    this.all.add(this.current)
    this.current.getTransition('show').play()
    this.shownAt = now()
    playSound(SoundEnum.Role_LvUp)
  }

  clear(): void {
    for (const popup of this.all) popup.dispose()
    this.all.clear()
    this.waiting.length = 0
    this.current = undefined
  }
}
