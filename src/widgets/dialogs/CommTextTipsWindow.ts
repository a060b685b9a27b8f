import { UIDefine } from '#common/define/UIDefine'
import { BaseWindow } from '#framework/module/BaseWindow'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { FuiRoot } from '#platform/ui/FuiRoot'
import type { TextValue } from '#platform/ui/text/Tagged'

/** A tooltip with a title and an explanation. The caller sets its position. */
export class CommTextTipsWindow extends BaseWindow {
  constructor() {
    super(UIDefine.commui, 'CommTextTips')
    this.showModal = false
    this.createContent(null, false)
    this.centerDisplay = false
  }

  /** `closesOnTouch`: it is disposed at the end of the next touch, anywhere on the screen. */
  setData(title: TextValue, text: TextValue, closesOnTouch = true): void {
    this.getComponent('txtTitle').text = title
    this.getComponent('txtDesc').text = text
    this.ensureSize()
    if (closesOnTouch) FuiRoot.inst.on(FuiEvents.TOUCH_END, this.dispose, this)
  }

  protected override removeEvent(): void {
    FuiRoot.inst.off(FuiEvents.TOUCH_END, this.dispose, this)
  }
}
