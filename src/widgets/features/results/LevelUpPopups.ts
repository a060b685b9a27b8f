import { BundleDefine, FixType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { now } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiLabel } from '#platform/ui/FuiLabel'
import { playSound } from '#widgets/hints/hintParts'
import { showPicture } from '#widgets/pictures/showPicture'

/** ms that the last popup stays. */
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
  private readonly _waiting: number[] = []
  /** All popups on the screen, also those that are closing. */
  private readonly _all = new Set<LevelUpPopup>()
  private _current: LevelUpPopup | undefined
  private _since = 0

  /** `create` puts a popup on its place. */
  constructor(private readonly _create: (level: number) => LevelUpPopup) {}

  readonly add = (level: number): void => {
    this._waiting.push(level)
  }

  /** Every frame. */
  check(): void {
    const old = this._current
    if (old) {
      if (old.getTransition('show').playing || (this._waiting.length === 0 && now() - this._since <= STAY_MS)) return
      old.getTransition('hide').play(() => {
        this._all.delete(old)
        old.dispose()
      })
    }
    const level = this._waiting.shift()
    this._current = level === undefined ? undefined : this._create(level)
    if (!this._current) return
    this._all.add(this._current)
    this._current.getTransition('show').play()
    this._since = now()
    playSound(SoundEnum.Role_LvUp)
  }

  clear(): void {
    for (const popup of this._all) popup.dispose()
    this._all.clear()
    this._waiting.length = 0
    this._current = undefined
  }
}
