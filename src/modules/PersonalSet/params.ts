import type { PersonalTabType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'

/** The popups that open over the profile. */
export enum AchiPopup {
  Showcase = 1,
  Rewards,
  Detail,
}

export interface PersonalSetParams {
  /** Opens only this popup, without the main window. */
  page?: AchiPopup
  /** The achievement that the detail popup shows. */
  id?: number
  type?: PersonalTabType | ''
  /** The main page opens the choice of avatars, once. */
  openChangeProfile?: boolean
  /** A finger points to the title button of the main page, once. */
  showTitleGuide?: boolean
  /** A finger points to the replay of this battle, in the list of battles. */
  videoID?: number | string | null
}

export function openAchiPopup(page: AchiPopup, id?: number): void {
  ModuleMgr.openModule(UIDefine.PersonalSet, true, id ? { page, id } : { page })
}
