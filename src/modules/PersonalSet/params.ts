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
  /** Opens that popup and leaves the main window alone. */
  page?: AchiPopup
  /** The achievement of the detail popup. */
  id?: number
  type?: PersonalTabType | ''
  /** The main page opens the choice of avatars, once. */
  openChangeProfile?: boolean
  /** The main page points at its title button, once. */
  showTitleGuide?: boolean
  /** The records point at this battle's replay. */
  videoID?: number | string | null
}

export function openAchiPopup(page: AchiPopup, id?: number): void {
  ModuleMgr.openModule(UIDefine.PersonalSet, true, id ? { page, id } : { page })
}
