import { TopTipType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { BaseModuleMediator } from '#framework/module/BaseModuleMediator'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import type { Invitation } from '#modules/TopLayerModule/child/TopDanGradingCom'
import { TopLayerWindow } from '#modules/TopLayerModule/TopLayerWindow'

/** The notice that has opened the module. Later ones reach the window as notifications. */
interface TopLayerParams {
  type?: TopTipType
  data?: Invitation
}

/** Stays open from the first notice until a battle begins. */
export class TopLayerMediator extends BaseModuleMediator<TopLayerParams> {
  override startModule(params?: TopLayerParams, isPreload = false): void {
    super.startModule(params, isPreload)
    this.openModuleWindow(TopLayerWindow, 'MainUI', { ready: (window) => this.onReady(window, params ?? {}), startArgs: [params] })
  }

  private onReady(window: TopLayerWindow, { type, data }: TopLayerParams): void {
    MyLayerMgr.instance.loaderLayer.addChild(window)
    window.registerObserver()
    if (TypeDefine.logicSucAndOpenHud) {
      if (type === TopTipType.INVITE) window.updateMsg(data)
      if (type === TopTipType.NEW_REWARD) window.showNewRewardTip()
    }
    this.dispatchModuleOpenComplete()
  }
}
