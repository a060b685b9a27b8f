import { BattleBaseMapPointComp } from '#battle/hud/minimap/marks/BattleBaseMapPointComp'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiObject } from '#platform/ui/FuiObject'

/** A point that shows what the viewer knows of its role. */
export abstract class LabelledMapPointComp extends BattleBaseMapPointComp {
  protected look!: FuiController
  protected know!: FuiController
  private label!: FuiObject
  private labelValue: string | number = ''

  override onConstruct(): void {
    super.onConstruct()
    this.look = this.getController('type')
    this.know = this.getController('know')
    this.label = this.getChild('labIndex')
  }

  protected override resetLook(): void {
    this.look.selectedIndex = 0
    this.know.selectedIndex = 0
  }

  /** An empty text hides the label. */
  setLabTxt(value: string | number): void {
    this.label.visible = value !== ''
    if (value === this.labelValue) return
    this.labelValue = value
    this.label.text = value
  }
}
