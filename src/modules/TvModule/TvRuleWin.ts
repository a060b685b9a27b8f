import { UIDefine } from '#common/define/UIDefine'
import { BaseWindow } from '#framework/module/BaseWindow'

/** The TV's help; its words stand in the package. */
export class TvRuleWin extends BaseWindow {
  constructor() {
    super(UIDefine.TvModule, 'TvRuleWin')
    this.createContent(null, false)
  }
}
