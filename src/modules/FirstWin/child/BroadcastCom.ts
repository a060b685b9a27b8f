import { FuiComponent } from '#platform/ui/FuiComponent'

/** Shows its lines in turn, again and again. */
export class BroadcastCom extends FuiComponent {
  setBroList(lines: readonly string[] = []): void {
    this.getTransition('t0').stop()
    this.getChild('labBro').text = ''
    if (lines.length > 0) this.play(lines, 0)
  }

  private play(lines: readonly string[], index: number): void {
    this.getChild('labBro').text = lines[index]
    this.getTransition('t0').play(() => this.play(lines, (index + 1) % lines.length))
  }
}
