/*
 * Plays a scripted chat of a room's robots from the rows of AiBarrageConfig. initRoomData collects
 * the speakers and starts; showBarrage sets a timer for a line, and say shows that line and calls
 * showBarrage again. When the rows are used up, finish clears the screen and reports the end
 * through MatchHandler.
 */
import { FrameType } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { isAI } from '#models/isAI'
import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import { MatchHandler } from '#session/handlers/MatchHandler'
import type { AiBarrageTypeData } from '#tables/readers/AiBarrageConfig'
import { AiBarrageConfig } from '#tables/readers/AiBarrageConfig'
import { FrameConfig } from '#tables/readers/FrameConfig'
import { BarrageMgr } from '#widgets/barrage/BarrageMgr'

/** From the last line to the end of the chat. */
const FINAL_PAUSE_MS = 15_000

/** Lets the robots in a new player's room chat with him. A chat that was stopped goes on with its next line. */
export class RoomBarrageMgr {
  static readonly instance = new RoomBarrageMgr()
  /**
   * Raised when a line is scheduled, not when it is said, so a line whose timer was cleared is
   * passed over.
   */
  private line = 0
  private speakers: RoomMemberVo[] = []
  private timer: TimerId | undefined

  initRoomData(): void {
    this.speakers = [...MVCMgr.roomProxy.allUserDic.values()].filter(({ userID }) => isAI(userID))
    this.showBarrage()
  }

  removeBarrage(): void {
    BarrageMgr.instance.clearBarrage()
    timers.clear(this.timer)
  }

  private showBarrage(): void {
    timers.clear(this.timer)
    const row = ++this.line > AiBarrageConfig.inst.aiLength ? null : AiBarrageConfig.inst.getTypeData(this.line)
    // A gapStartTime of 2 and a gapTime of 3 give a pause from 2000 to just under 5000 ms.
    if (row) this.timer = timers.once(() => this.say(row), 1000 * (row.gapStartTime + Math.random() * row.gapTime))
    else this.timer = timers.once(() => this.finish(), FINAL_PAUSE_MS)
  }

  private say({ avatarPos, content }: AiBarrageTypeData): void {
    // avatarPos counts the robots from 1. If the room has fewer, the line still appears, without a
    // user id or name.
    const { userID, userName } = this.speakers[avatarPos - 1] ?? {}
    BarrageMgr.instance.addBullet({ userID, userName, content, raceFrameID: FrameConfig.inst.getDefaultByType(FrameType.Barrage)?.id })
    this.showBarrage()
  }

  private finish(): void {
    this.removeBarrage()
    MatchHandler.instance.newPlayerAIScenarioFinish()
  }
}
