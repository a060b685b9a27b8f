/*
 * Registers the first-win module under its UIDefine key, with a mediator for FirstWinWindow that
 * names three message tables as its config files, and with the icon.
 */
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { FirstWinIcon } from '#modules/FirstWin/FirstWinIcon'
import { FirstWinWindow } from '#modules/FirstWin/FirstWinWindow'

class FirstWinMediator extends OneWindowMediator(FirstWinWindow, 'FirstWinUI', { showLoading: true }) {
  override configFiles = ['leaveMessageDefault.csv', 'leaveMessageGift.csv', 'leaveMessageChat.csv']
}

export const register = defineModule(UIDefine.FirstWin, FirstWinMediator, FirstWinIcon)
