/*
 * Opens the player's own profile, or an achievement popup in its place. The page in the start
 * parameters selects a popup from `POPUPS`; without one, the main window is opened. Apart from
 * that, a notification opens the window for changing the sex.
 */
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import type { WindowClass } from '#framework/module/WindowOpening'
import { PersonalAchiChangeWindow } from '#modules/PersonalSet/achievements/PersonalAchiChangeWindow'
import { PersonalAchiInfoWindow } from '#modules/PersonalSet/achievements/PersonalAchiInfoWindow'
import { PersonalAchiRewardWindow } from '#modules/PersonalSet/achievements/PersonalAchiRewardWindow'
import { PersonalSexChangeWindow } from '#modules/PersonalSet/main/PersonalSexChangeWindow'
import { PersonalSetWindow } from '#modules/PersonalSet/PersonalSetWindow'
import type { PersonalSetParams } from '#modules/PersonalSet/params'
import { AchiPopup } from '#modules/PersonalSet/params'

const POPUPS: Record<AchiPopup, [WindowClass, string]> = {
  [AchiPopup.Showcase]: [PersonalAchiChangeWindow, 'AchiChangeUI'],
  [AchiPopup.Rewards]: [PersonalAchiRewardWindow, 'AchiRewardUI'],
  [AchiPopup.Detail]: [PersonalAchiInfoWindow, 'AchInfoUI'],
}

export class PersonalSetMediator extends MyModuleMediator<PersonalSetParams> {
  override startModule(params?: PersonalSetParams, isPreload = false): void {
    super.startModule(params, isPreload)
    const popup = params?.page && POPUPS[params.page]
    const [window, item] = popup || [PersonalSetWindow, 'PersonalSetUI']
    const ready = () => {
      // The flag is reset once the main window is ready; a popup leaves it as it was.
      if (!popup) GlobalValue.isGhostGuideEnter = false
      this.dispatchModuleOpenComplete()
    }
    // Missing parameters become an empty object, because the main window reads fields of its
    // argument directly.
    this.openModuleWindow(window, item, { showLoading: true, startArgs: [params ?? {}], ready })
  }

  override listNotificationInterests(): string[] {
    return [MainNotes.SHOW_SEX_CHANGE_UI]
  }

  /**
   * The notification isn't examined, since this class listens to a single one. Another interest
   * would need a check here.
   */
  override handleNotification(): void {
    this.openModuleWindow(PersonalSexChangeWindow, 'SexChangeUI', { showLoading: true })
  }
}
