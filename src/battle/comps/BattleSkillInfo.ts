import type { Id } from '#battle/define/snapshot'
import { passedTime } from '#common/BattleTime'
import { TypeDefine } from '#common/define/TypeDefine'
import { MyBoolean } from '#common/MyBoolean'
import type { SkillTypeData } from '#tables/readers/SkillConfig'

/** The server's clock may be this far behind the client's. A cast that is sent sooner would be refused. */
const COOL_DOWN_GRACE_MS = 150
const SINGING_GRACE_MS = 100

/** One skill of one hero. Times are battle ms. */
export class BattleSkillInfo {
  /** The stage; 0 is the base skill. */
  status = 0
  startTime = 0
  /** Battle time until which the next stage can be used. */
  nextUseEndTime = 0
  /** 0: no wind-up is under way. */
  singingEndTime = 0
  /** Battle time until which a cast that was sent counts as unanswered. */
  sendTime = 0
  backTime = 0
  /** Saved uses. */
  curNum = 0
  /** Scene units. */
  distance = 0
  /** -1: no limit. */
  remainTimes = -1
  handleEffects: readonly Id[] = []
  lastUseItemId = 0
  /** In tutorials: what the cast sends, wherever the player aims. */
  castDataByTable: Record<string, unknown> | null = null
  readonly isForbided = new MyBoolean(false)
  private coolDownEnd = 0

  constructor(
    readonly skillId: number,
    readonly skillTypeData: SkillTypeData,
  ) {}

  /** The end of the cool-down, which doesn't count in a later stage. */
  get endTime(): number {
    return this.status === 0 ? this.coolDownEnd : 0
  }

  set endTime(time: number) {
    this.coolDownEnd = time
  }

  get singingStartTime(): number {
    return this.singingEndTime - this.skillTypeData.singingTime
  }

  get isCd(): boolean {
    return passedTime() < this.endTime + COOL_DOWN_GRACE_MS
  }

  /** Despite its name: true while a cast is unanswered, so that no other can be sent. */
  get checkSendAble(): boolean {
    return passedTime() < this.sendTime
  }

  get isInPreAction(): boolean {
    return passedTime() < this.singingEndTime + SINGING_GRACE_MS
  }

  /** Whether the wind-up can be interrupted now. */
  get isPreBreak(): boolean {
    const span = this.skillTypeData.interruptSingingTimes
    const sung = passedTime() - this.singingStartTime
    return !!span && span[0] < sung && sung < span[1]
  }

  get nextSkillId(): number {
    return this.getSkillIdByStatus(this.status)
  }

  getSkillIdByStatus(status: number): number {
    const { skillSubType, nextSkillIdList } = this.skillTypeData
    return skillSubType === TypeDefine.SKILL_SUB_TYPE_MORE ? (nextSkillIdList?.[status - 1] ?? 0) : 0
  }
}
