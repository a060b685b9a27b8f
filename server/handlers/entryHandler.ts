/*
 * Turns a visitor's token into a signed-in player and sends what his client is to learn at the
 * start. A token without a visitor and a sealed account are refused before `signIn`. The steps
 * after it rely on `peer.player`, so none of them may move ahead of it.
 */
import { LOGIN_ERROR_CODE } from '#common/define/Enums'
import { announceVersion } from '#server/announcement'
import { forGuests, refuse } from '#server/answers'
import { offerRejoin } from '#server/battles'
import { pushAllActivities } from '#server/handlers/activityHandler'
import { sealRefusal } from '#server/managers/penalties'
import { announceBan } from '#server/notices'
import { announceSeason } from '#server/rankedSeason'

export const connector = forGuests({
  entry(peer, { token, sdkType }, game) {
    const visitor = game.entrance.visitorOf(token)
    if (!visitor) return refuse('登录已失效，请重新登录', LOGIN_ERROR_CODE.ERROR)
    const known = game.accountOf(visitor.uid)
    const refusal = sealRefusal(known, game)
    if (refusal) return refusal
    // Settled before `signIn`, while an unknown uid still shows that this is a first visit.
    const isNewcomer = !known || game.isNewcomer(known)
    const userInfo = game.signIn(peer, visitor)
    pushAllActivities(peer.player!, game)
    game.emit(peer.player!, { type: 'login', count: 1, sdkType })
    announceVersion(peer.player!, game)
    announceSeason(peer.player!, game)
    announceBan(peer.player!, game)
    offerRejoin(peer.player!, game)
    if (isNewcomer) game.addNewcomer(peer.player!)
    return { code: 0, userInfo }
  },
})
