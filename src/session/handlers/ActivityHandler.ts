/*
 * Sends the player's actions in activities to the server and spreads what the server pushes about
 * them. The short methods end in `doActivity`, which builds the body and reports the result twice:
 * to the callback, then through the promise. Pushes take the other way in, through the listeners
 * of `initBroadcast`, to the activity proxy or, for a route, to the screens as a notification.
 */
import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import { BaseMyHandler } from '#net/BaseMyHandler'
import type { ReplyFn } from '#net/reply'
import type { Callback, Code, CodeCallback } from '#session/handlers/replies'
import { passCode, withRefusal } from '#session/handlers/replies'
import { ActivityConfig } from '#tables/readers/ActivityConfig'

/** Operations of activities. Each activity has some of them, with fields of its own. */
export type ActivityOper =
  | 'getReward'
  | 'oneKeyGetReward'
  | 'setCommIndex'
  | 'setFlag'
  | 'giveALike'
  | 'openUi'
  | 'open'
  | 'getCommData'
  | 'buy'
  | 'getFreeBonus'
  | 'getweekReward'
  | 'getTaskReward'
  | 'getLevelReward'
  | 'handleUI'
  | 'selectReward'
  | 'getBronzeTeamList'
  | 'quickJionTeam'
  | 'getSmoneyPoolValue'
  | 'luckDraw'
  | 'getBro'
  | 'dayBonus'
  | 'redPacket'
  | 'share'
  // For testers.
  | 'reset'
  | 'resetData'
  | 'addCnts'
  | 'setWinCnt'
  | 'tstAddNum'

/** `flag` of "setCommIndex": marks the activity as seen. */
const SEEN = 1

/** All activities use one request. Replies don't change the model: the changed records follow as a push. */
export class ActivityHandler extends BaseMyHandler {
  static readonly instance = new ActivityHandler()
  protected override prefix = 'WispwoldArea.activityHandler.'

  protected override initBroadcast(): void {
    this.m_pClientPomelo?.Broadcast('msgActivityUpdate', (records) => {
      // Read before the proxy gets the records, so nothing done to them there can change the
      // decision below.
      const { isAllActivity } = records
      MVCMgr.activityProxy.updateUserActivityData(records)
      // Runs after the proxy's update, so the check doesn't start from the state before this push.
      // A push without the flag leaves the icons alone.
      if (isAllActivity) ActivityConfig.inst.checkAllIcon()
    })
    this.m_pClientPomelo?.Broadcast('msgActivityRoute', (route) => MVCMgr.facade.sendNotification(MainNotes.ACTIVITY_ROUTE, route))
    this.m_pClientPomelo?.Broadcast('msgVersion', (announcement) => MVCMgr.activityProxy.onAnnouncementUpdate(announcement))
  }

  doActivity(activityID: number, oper: ActivityOper, extra?: object | null, callback?: Callback): Promise<Code> {
    return new Promise((resolve) => {
      // `extra` is spread last: a field named `activityID` or `oper` in it would replace the
      // argument. Null or undefined adds nothing.
      this.sendClientRequest('doActivity', { activityID, oper, ...extra }, (reply) => {
        withRefusal(callback)(reply)
        // A refusal resolves the promise too, with its code, so callers must look at the number. A
        // reply without a code counts as 0.
        resolve(reply.code ?? 0)
      })
    })
  }

  getReward(activityID: number, extra?: object | null, callback?: Callback): Promise<Code> {
    return this.doActivity(activityID, 'getReward', extra, callback)
  }

  oneKeyGetReward(activityID: number, extra?: object | null, callback?: Callback): Promise<Code> {
    return this.doActivity(activityID, 'oneKeyGetReward', extra, callback)
  }

  setCommIndex(activityID: number, flag: number, callback?: Callback): Promise<Code> {
    return this.doActivity(activityID, 'setCommIndex', { flag }, callback)
  }

  clearNewActivityFlag(activityID: number, callback?: Callback): void {
    this.setCommIndex(activityID, SEEN, callback)
  }

  doActivityGiveALike(activityID: number, index: number, callback?: CodeCallback): void {
    // The promise is dropped here, so the callback is the only way to learn the result.
    this.doActivity(activityID, 'giveALike', { index }, passCode(callback))
  }

  doActivityOpenUi(activityID: number, callback?: ReplyFn): void {
    this.doActivity(activityID, 'openUi', {}, callback)
  }
}
