import { UIDefine } from '#common/define/UIDefine'
import { BaseWindow } from '#framework/module/BaseWindow'

/** Covers the screen while the connection is being restored. */
export class ReconnectUI extends BaseWindow {
  override adaptScreen = true

  constructor() {
    super(UIDefine.commui, 'reConnetUI')
  }
}
