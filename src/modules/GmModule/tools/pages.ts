import { GmTap } from '#common/define/Enums'
import type { WindowClass } from '#framework/module/WindowOpening'
import { GmComplainListWin } from '#modules/GmModule/tools/GmComplainListWin'
import { GmPardonWin } from '#modules/GmModule/tools/GmPardonWin'
import { GmBanSpeakWin, GmSealAccountWin } from '#modules/GmModule/tools/GmPenaltyWin'
import { GmRoomListWin } from '#modules/GmModule/tools/GmRoomListWin'
import { GmSearchWin } from '#modules/GmModule/tools/GmSearchWin'
import { GmWarnWin } from '#modules/GmModule/tools/GmWarnWin'

/** The managers' windows and their components. */
export const pages: Record<GmTap, [WindowClass, string]> = {
  [GmTap.dismissRoomTap]: [GmWarnWin, 'WarnWin'],
  [GmTap.warnTap]: [GmWarnWin, 'WarnWin'],
  [GmTap.banSpeakTap]: [GmBanSpeakWin, 'BanSpeakWin'],
  [GmTap.sealAccountTap]: [GmSealAccountWin, 'SealAccountWin'],
  [GmTap.sealOrBanUserTap]: [GmPardonWin, 'SealUserTipsWin'],
  [GmTap.searchUserTap]: [GmSearchWin, 'SearchWin'],
  [GmTap.roomListTap]: [GmRoomListWin, 'RoomListWin'],
  [GmTap.complainTap]: [GmComplainListWin, 'ComplainListWin'],
}
