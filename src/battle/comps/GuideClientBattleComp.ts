import type { CastRequest } from '#battle/define/requests'
import { BaseComponent } from '#battle/ecs/BaseComponent'
import type { CoreEntity } from '#battle/ecs/CoreEntity'

/** A request of the player that the client answers by itself. `msgRoute` is the push that it sends then. */
export interface GuideRequest {
  route: string
  data: unknown
  msgRoute?: string | null
}

/** A skill that is being prepared, cast or followed through. */
export interface BattleGuideClientSkillInfo {
  skillId: number
  skillCastEndTime: number
  skillSingEndTime: number
  skillBackSingEndTime: number
  castData: CastRequest
}

/** The end of the time in which a skill's next stage can be used. */
export interface BattleGuideNextSkillInfo {
  skillId: number
  time: number
  nextSkillId: number
  break: boolean
}

/** The state of the player's hero in a tutorial battle without a server. Times are battle ms; 0: not under way. */
export class GuideClientBattleComp extends BaseComponent {
  static override readonly field = 'guideClientBattleComp'

  /** Oldest first. */
  readonly requestDataList: GuideRequest[] = []
  /** Routes whose request is still in progress. */
  readonly routeCbFlagDic = new Set<string>()
  /** The id of the last frame, and the ms since then. */
  frameId = 0
  frameTime = 0
  readonly skillDic = new Map<number, BattleGuideClientSkillInfo>()
  readonly skillNextUseEndTimeDic = new Map<number, BattleGuideNextSkillInfo>()
  addSoulEndTime = 0
  startRunTime = 0
  boxEntity: CoreEntity | null = null
  /** The item that is being charged, and the time limit for that. */
  itemId = 0
  endEnergyStorage = 0
  effectEndFrame = 0
  rescueFinishTime = 0
  rescueHeroUid = ''

  addRequestData(route: string, data: unknown, msgRoute?: string | null): void {
    this.requestDataList.push({ route, data, msgRoute })
  }
}
