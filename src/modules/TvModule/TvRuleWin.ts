import { UIDefine } from '#common/define/UIDefine'
import { BaseWindow } from '#framework/module/BaseWindow'

/** The TV's help. The text is part of the package item. */
export class TvRuleWin extends BaseWindow {
  protected override frameOptions = { showClose: true }

  constructor() {
    super(UIDefine.TvModule, 'TvRuleWin')
    this.createContent(null, false)
  }
}
