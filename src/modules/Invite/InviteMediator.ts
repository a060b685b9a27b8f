/*
 * Chooses a window by the type in the start parameters and hides the others. WINDOWS pairs each
 * page type with a window class and its resource name, and startModule hands the parameters on to
 * the chosen window as its start argument.
 */
import { InvitePageType } from '#common/define/Enums'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import type { WindowClass } from '#framework/module/WindowOpening'
import type { SmallCircleInfo } from '#models/vo/friends'
import { ChatCircleManagerWindow } from '#modules/Invite/circles/ChatCircleManagerWindow'
import { InviteSmallCircleWindow } from '#modules/Invite/circles/InviteSmallCircleWindow'
import { InviteMsgWindow } from '#modules/Invite/received/InviteMsgWindow'
import { InviteWindow } from '#modules/Invite/send/InviteWindow'

export interface InviteParams {
  /** By default the received invitations are shown. */
  type?: InvitePageType
  /** Only with `Send`: the mode of the room that invites. */
  gameModeID?: number
  /** Only with `CircleManager`. */
  circleInfo?: SmallCircleInfo
}

/**
 * Typed as a Record over the enum, so a new page type without an entry does not compile.
 */
const WINDOWS: Record<InvitePageType, [WindowClass, string]> = {
  [InvitePageType.Recv]: [InviteMsgWindow, 'InviteMsgUI'],
  [InvitePageType.Send]: [InviteWindow, 'InviteUI'],
  [InvitePageType.Circle]: [InviteSmallCircleWindow, 'InviteSmallCircleUI'],
  [InvitePageType.CircleManager]: [ChatCircleManagerWindow, 'CircleManagerWin'],
}

/** Shows one of its four windows at a time. */
export class InviteMediator extends MyModuleMediator<InviteParams> {
  override startModule(params?: InviteParams, isPreload = false): void {
    super.startModule(params, isPreload)
    // The first fallback covers absent parameters or an absent type, the second a value that is
    // not in the table at run time. Both lead to the received invitations.
    const [cls, resName] = WINDOWS[params?.type ?? InvitePageType.Recv] ?? WINDOWS[InvitePageType.Recv]
    // A window of the chosen class is skipped, so opening the same page again does not hide it
    // first.
    for (const window of this.relatedViews) if (!(window instanceof cls)) window.hide()
    this.openModuleWindow(cls, resName, { ready: () => this.dispatchModuleOpenComplete(), showLoading: true, startArgs: [params] })
  }
}
