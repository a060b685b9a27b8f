import { PersonalTabType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { StringUtil } from '#common/StringUtil'
import { BaseWindow } from '#framework/module/BaseWindow'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import { QQGroupConfig } from '#tables/readers/QQGroupConfig'

/** Asks players to upload videos of their own. */
export class TvVideoUpWin extends BaseWindow {
  constructor() {
    super(UIDefine.TvModule, 'TvVideoUp')
    this.createContent(null, false)
    this.getComponent('txtQun').text = QQGroupConfig.inst.qqGroup
  }

  override buttonTrigger(name: string): void {
    if (name === 'btnQun') {
      StringUtil.copyToClipboard(this.getComponent('txtQun').text)
      Toasts.show('成功复制QQ群号')
    } else if (name === 'btnLook') {
      ModuleMgr.syncOpenModule(UIDefine.PersonalSet, false, { type: PersonalTabType.Record })
      this.dispose()
    }
  }
}
