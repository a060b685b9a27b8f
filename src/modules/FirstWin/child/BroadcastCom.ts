import { FuiComponent } from '#platform/ui/FuiComponent'

/** Shows its lines in turn, again and again. */
export class BroadcastCom extends FuiComponent {
  private lines: readonly string[] = []
  private index = 0

  setBroList(lines: readonly string[] = []): void {
    this.getTransition('t0').stop()
    this.getChild('labBro').text = ''
    this.lines = lines
    this.index = 0
    this.play()
  }

  /** From the current line on. */
  play(): void {
    if (this.lines.length === 0) return
    this.getChild('labBro').text = this.lines[this.index]
    this.getTransition('t0').play(() => {
      this.index = (this.index + 1) % this.lines.length
      this.play()
    })
  }
}
