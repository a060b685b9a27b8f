import type { CallBackVo } from '#common/CallBackVo'
import type { GmTap } from '#common/define/Enums'
import type { UserInfo } from '#models/vo/UserInfo'
import { SocialDialog } from '#widgets/features/social/SocialDialog'

export interface GmParams {
  type?: GmTap
  /** The player whom the notice is about. After a refused login only the seal is known. */
  userInfo?: Partial<Pick<UserInfo, 'userID' | 'userName' | 'gagReason' | 'gagEndTime' | 'sealReason' | 'sealEndTime'>>
  /** The page of the warning window, or of the notice. */
  subIdx?: number
  /** The report that led to the measure. */
  tipOffRid?: string | number | null
  /** Runs when the player has read the notice. */
  callVo?: CallBackVo
  userInfoList?: UserInfo[]
  closeCb?: () => void
}

/** What the module's windows have in common. Each is built anew for one opening. */
export class GmWindow extends SocialDialog {
  declare protected params: GmParams

  override onStartUp(params: GmParams): void {
    this.params = params
  }
}
