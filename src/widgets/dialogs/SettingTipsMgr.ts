import { UIDefine } from '#common/define/UIDefine'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { SettingTips } from '#widgets/dialogs/SettingTips'

/** Keeps the one bubble that all screens of settings borrow; they take it out again when they close. */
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
