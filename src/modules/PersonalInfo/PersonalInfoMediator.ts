/*
 * Fetches a player's details first and opens the card's window with the result. If the reply holds
 * no user, its message is shown and the module closes without a window. Both outcomes report the
 * opening as complete, so whoever waits for it is not left waiting.
 */
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import type { Card, PersonalInfoParams } from '#modules/PersonalInfo/card'
import { PersonalInfoWindow } from '#modules/PersonalInfo/PersonalInfoWindow'
import { showMessage } from '#net/reply'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { DETAILS_HIDDEN, userFoundIn } from '#session/handlers/playerReplies'
import { LatestRequest } from '#widgets/features/LatestRequest'

export class PersonalInfoMediator extends MyModuleMediator<PersonalInfoParams> {
  private readonly latest = new LatestRequest()

  override startModule(params?: PersonalInfoParams, isPreload = false): void {
    super.startModule(params, isPreload)
    if (params) void this.fetch(params)
    else this.closeUnopened()
  }

  private async fetch(params: PersonalInfoParams): Promise<void> {
    const isCurrent = this.latest.begin()
    const reply = await PlayerHandler.instance.getUserDetails(String(params.userID))
    // During the wait another card may have been requested or the module closed; this reply must
    // then open nothing.
    if (!isCurrent()) return
    const user = userFoundIn(reply)
    if (!user) {
      showMessage(reply)
      this.closeUnopened()
      // The caller may have changed something until the card closes.
      params.closeCb?.()
      return
    }
    // A hidden profile still comes with a user, so its card opens, but without the chat line.
    const open = reply.code !== DETAILS_HIDDEN
    const card: Card = { ...params, user, open, content: open ? params.content : undefined }
    this.openModuleWindow(PersonalInfoWindow, 'PersonalInfoWindow', { showLoading: true, startArgs: [card], ready: () => this.dispatchModuleOpenComplete() })
  }

  private closeUnopened(): void {
    this.dispatchModuleOpenComplete()
    this.closeModule()
  }

  override onClose(): void {
    this.latest.cancel()
    super.onClose()
  }
}
