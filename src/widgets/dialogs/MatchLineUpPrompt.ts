import { UIDefine } from '#common/define/UIDefine'
import { bindToCommUi } from '#framework/load/uiClasses'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'

/** Shown to a player who has waited for a match longer than was predicted. */
export class MatchLineUpPrompt extends FuiComponent {
  /** Without x, or with 0, it is placed in the middle of the parent. */
  static create(parent: FuiComponent, x?: number | null, y?: number | null): MatchLineUpPrompt {
    const prompt = parent.addChild(FuiPackage.create(UIDefine.commui, 'MatchLineUpPrompt', MatchLineUpPrompt)!)
    prompt.setPosition(x || (parent.width - prompt.width) / 2, y || prompt.y)
    return prompt
  }
}

bindToCommUi(MatchLineUpPrompt, 'MatchLineUpPrompt')
