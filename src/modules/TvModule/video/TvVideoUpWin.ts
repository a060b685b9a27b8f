/*
 * Offers the number of a QQ group for copying and a way to the player's records in the personal
 * module. The latter closes the window, so it can be disposed of from here as well as by the tab
 * that opened it.
 */
import { PersonalTabType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { OwnedWindow } from '#framework/module/OwnedWindow'
import { copyAndTell } from '#framework/ui/copyAndTell'
import type { FuiObject } from '#platform/ui/FuiObject'
import { QQGroupConfig } from '#tables/readers/QQGroupConfig'

/** Asks the player to upload his own videos. */
export class TvVideoUpWin extends OwnedWindow {
  protected override frameOptions = { title: '视频UP主招募', showClose: true }
  private txtQun!: FuiObject

  constructor() {
    super(UIDefine.TvModule, 'TvVideoUp')
    this.createContent(null, false)
    // The text field exists only after createContent, so this order must stay.
    this.txtQun.text = QQGroupConfig.inst.qqGroup
  }

  @Click('btnQun')
  onGroup(): void {
    copyAndTell(this.txtQun.text, '成功复制QQ群号')
  }

  @Click('btnLook')
  onLook(): void {
    ModuleMgr.syncOpenModule(UIDefine.PersonalSet, false, { type: PersonalTabType.Record })
    this.dispose()
  }
}
