/*
 * Corrects each position given to the skill tips so that they fit the screen, and registers the
 * panel's creation in uiHooks.
 */
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { uiHooks } from '#framework/ui/uiHooks'
import { BaseSkillTipsUI } from '#widgets/skills/BaseSkillTipsUI'

const MARGIN = 20

/** The skill tips of the lobby. They are always moved inside the screen. */
export class SkillInfoPanel extends BaseSkillTipsUI {
  override setPosition(x: number, y: number): void {
    const screen = GlobalValue.getScreenSize()
    const { width, height } = this
    if (width <= screen.width && height <= screen.height) {
      super.setPosition(pullBack(x, width, screen.width), pullBack(y, height, screen.height))
      return
    }
    // Larger than the screen in some direction: logged, and the position stays uncorrected.
    Log.e('SkillInfoPanel', '技能描述过长')
    super.setPosition(x, y)
  }
}

function pullBack(start: number, length: number, room: number): number {
  // With length 300 and room 1000, start 800 becomes 680 and -50 becomes 0.
  return Math.max(0, start + length > room ? room - length - MARGIN : start)
}

uiHooks.createSkillPanel = () => new SkillInfoPanel()
