import { BundleDefine, FixType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { now } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiLabel } from '#platform/ui/FuiLabel'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { playSound } from '#widgets/hints/hintParts'
import { showPicture } from '#widgets/pictures/showPicture'

/** How long the last popup stays. */
const STAY_MS = 1000

type Beginning = [skinId?: number, level?: number, parent?: FuiComponent | null, x?: number, y?: number, playOnce?: boolean]

abstract class LevelUpPopup extends FuiLabel {
  setRoleAvatar(skinId: number): void {
    const box = this.getChild<FuiComponent>('avatar').getChild<FuiComponent>('box')
    showPicture(box, BundleDefine.SKIN_LARGE_IMG, `${skinId}_s`).setFixed(FixType.NO_BORDER)
  }

  setLevel(level: number): void {
    this.title = `Lv.${level}`
  }

  /** Appears for a moment, then is disposed. `LevelUpPopups` doesn't use it, because it decides itself when a popup ends. */
  playOnce(): void {
    this.getTransition('t0').play(() => this.dispose())
  }

  protected begin([skinId, level, parent, x = 0, y = 0, playOnce]: Beginning): this {
    parent?.addChild(this)
    if (skinId) this.setRoleAvatar(skinId)
    if (level) this.setLevel(level)
    this.setPosition(x, y)
    if (playOnce) this.playOnce()
    return this
  }
}

export class SettlementLvUpCom extends LevelUpPopup {
  static create(...beginning: Beginning): SettlementLvUpCom {
    const popup = FuiPackage.create(UIDefine.Settlement, 'SettlementLvUpCom', SettlementLvUpCom)!
    popup.setScale(0.6, 0.6)
    return popup.begin(beginning)
  }
}

export class EvaluateLvUpFx extends LevelUpPopup {
  static create(...beginning: Beginning): EvaluateLvUpFx {
    return FuiPackage.create(UIDefine.Evaluate, 'EvaluateLvUpFx', EvaluateLvUpFx)!.begin(beginning)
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
