import { BoxScreen } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import { showAlert } from '#framework/ui/alerts'
import { BoxLimitWindow } from '#modules/Box/BoxLimitWindow'
import { BoxOpenWindow } from '#modules/Box/BoxOpenWindow'
import { BoxWindowNew } from '#modules/Box/BoxWindowNew'
import type { ShownBox } from '#modules/Box/boxRules'
import { boxAt } from '#modules/Box/boxRules'
import { openBoxScreen } from '#modules/Box/openBoxScreen'
import { SingleBoxWindow } from '#modules/Box/SingleBoxWindow'
import type { BoxBonus } from '#session/handlers/BoxHandler'

export interface BoxOpenParams {
  /** Without it, the window of one box is opened. */
  type?: BoxScreen
  /** Continues what the player was about to do when he was told that the slots are full. */
  cb?: () => void
  boxBonusInfo?: BoxBonus
  boxInfo?: ShownBox
  pos?: number
}

declare module '#framework/module/startRecords' {
  interface StartRecords {
    Box: BoxOpenParams
  }
}

class BoxMediator extends MyModuleMediator<BoxOpenParams> {
  override startModule(params: BoxOpenParams = {}, isPreload = false): void {
    super.startModule(params, isPreload)
    const ready = () => this.dispatchModuleOpenComplete()
    const box = params.boxInfo ?? boxAt(params.pos)
    if (params.type === BoxScreen.LIMIT) this.openModuleWindow(BoxLimitWindow, '当前宝箱上限', { ready, startArgs: [params.cb] })
    else if (params.type === BoxScreen.SLOTS) this.openModuleWindow(BoxWindowNew, '保险界面', { ready })
    else if (params.type === BoxScreen.REWARDS && params.boxBonusInfo) this.reveal(params.boxBonusInfo, ready)
    else if (box) openBoxScreen(this, box, { ready })
    else {
      showAlert(`箱子${params.pos}不存在`)
      ready()
      ModuleMgr.disposeModule(UIDefine.Box)
    }
  }

  override listNotificationInterests(): string[] {
    return [MainNotes.BOX_BONUS]
  }

  /** The rewards are shown once, whichever window has opened the box, and the window of a single box closes for them. */
  override handleNotification({ body }: { body?: unknown }): void {
    const bonus = body as BoxBonus
    this.reveal(bonus, () => {
      for (const window of this.relatedViews) if (window instanceof SingleBoxWindow && window.pos === bonus.pos) window.hideNow()
    })
  }

  /** The loading view keeps the player from opening another box before he sees these rewards. */
  private reveal({ pos, showBonus, storeBoxID }: BoxBonus, ready: () => void): void {
    this.openModuleWindow(BoxOpenWindow, '宝箱获得界面', { ready, showLoading: true, startArgs: [boxAt(pos), showBonus, storeBoxID] })
  }
}

export const register = defineModule(UIDefine.Box, BoxMediator)
