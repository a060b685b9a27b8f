import { UIDefine } from '#common/define/UIDefine'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { SettingTips } from '#widgets/dialogs/SettingTips'

/** Has the only bubble for tips about settings. The screens of settings share it, and have to remove it when they close. */
export class SettingTipsMgr {
  private static instance: SettingTipsMgr | null = null

  private tips: SettingTips | null = null

  static getInstance(): SettingTipsMgr {
    SettingTipsMgr.instance ??= new SettingTipsMgr()
    return SettingTipsMgr.instance
  }

  createTips(): SettingTips {
    if (!this.tips || this.tips.isDisposed) this.tips = FuiPackage.create(UIDefine.commui, 'SettingTips', SettingTips)!
    return this.tips
  }
}
