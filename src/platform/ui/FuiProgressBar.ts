import type { Tween } from '#platform/engine/tween'
import { tween } from '#platform/engine/tween'
import { FuiGauge } from '#platform/ui/FuiGauge'
import { FuiMovieClip } from '#platform/ui/FuiMovieClip'
import { registerKind } from '#platform/ui/kinds'

export class FuiProgressBar extends FuiGauge {
  private tween: Tween<this> | null = null

  override get value(): number {
    return super.value
  }

  override set value(value: number) {
    this.tween?.stop()
    super.value = value
  }

  /** `value` for the tween's own steps, which must not stop it. */
  get fuiMoving(): number {
    return super.value
  }

  set fuiMoving(value: number) {
    super.value = value
  }

  tweenValue(to: number, seconds: number): void {
    this.tween?.stop()
    this.tween = tween(this)
      .to(seconds, { fuiMoving: to } as Partial<this>)
      .start()
  }

  /** A movie clip "ani" has a frame for each per cent. */
  protected override fuiShow(): void {
    super.fuiShow()
    const clip = this.findChild('ani')
    if (clip instanceof FuiMovieClip) clip.frame = Math.floor(this.fuiFraction * 100)
  }
}

registerKind('progressBar', FuiProgressBar)
