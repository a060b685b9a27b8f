/** The objectives of trials. */
import { COFFER_STAGES } from '#battle/comps/BoxComp'
import { CombatApi } from '#battle/context/CombatApi'
import { allCoffers, cofferOfColor } from '#battle/context/player'
import { registerScripts } from '#battle/context/ScriptDefine'
import { ATGuideDefine } from '#battle/define/ATGuideDefine'
import { SCENEELEMENT_ESCAPE_DOOR_STATUS } from '#battle/define/BattleEnums'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EntitySubType, EntityType } from '#battle/define/EntityType'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { heroesOf, heroOf, playerOf } from '#battle/extras/guide/actors'
import { itemsOf } from '#battle/extras/trial/bag'
import { teleport } from '#battle/extras/trial/commands'
import { isDowned, isInside, TimedScript, TrialScript } from '#battle/extras/trial/scripts/TrialScript'
import { passedTime } from '#common/BattleTime'
import { Log } from '#common/Log'
import { CommConfig } from '#tables/readers/CommConfig'

const stagesOf = (coffer: CoreEntity | undefined) => coffer?.boxComp?.openCount ?? 0
const allStages = () => allCoffers().reduce((sum, coffer) => sum + stagesOf(coffer), 0)

// --- objectives with a time limit

/** Won if the goal is reached in time, and lost otherwise. The last slice still counts. */
abstract class TimedObjective<Param = unknown> extends TimedScript<Param> {
  protected abstract isWon(): boolean

  protected isLost(): boolean {
    return false
  }

  protected override step(sliceMs: number): boolean {
    this.showTime()
    if (this.isWon()) return this.win()
    return (this.countDown(sliceMs) || this.isLost()) && this.fail()
  }
}

/** Reach a place without being downed. */
class ATGuide_1001 extends TimedObjective<{ rectangle: [x: number, y: number, w: number, h: number] }> {
  protected isWon(): boolean {
    const [x, y, w, h] = this.m_pParam.rectangle
    return isInside(this.m_pEntity, { x, y, w, h })
  }

  protected override isLost(): boolean {
    return isDowned(this.m_pEntity)
  }
}

/** An objective that concerns a role. The time stops while that role doesn't exist. */
abstract class RoleObjective<Param = unknown> extends TimedObjective<Param & { guideUid: number }> {
  protected get role(): RoleEntity | undefined {
    return heroOf(this.m_pParam.guideUid)
  }

  protected override step(sliceMs: number): boolean {
    return !!this.role && super.step(sliceMs)
  }
}

/** Get a downed role back on its feet. */
class ATGuide_1003 extends RoleObjective {
  protected isWon(): boolean {
    return !!this.role && !isDowned(this.role)
  }

  protected override step(sliceMs: number): boolean {
    if (!this.role) this.showTime()
    return super.step(sliceMs)
  }
}

/** Knock a role down. */
class ATGuide_1008 extends RoleObjective<{ stopGuideUid?: number }> {
  protected isWon(): boolean {
    return !!this.role && isDowned(this.role)
  }

  protected override release(): void {
    if ('stopGuideUid' in this.m_pParam) this.report(ATGuideDefine.AT_STOP_CLICK_MOVE, { guideUid: this.m_pParam.stopGuideUid })
  }
}

/** Stop the listed roles from doing what a script has them do. */
class ATGuide_1010 extends TimedObjective<{ guideUidList: number[]; scriptName: string }> {
  protected isWon(): boolean {
    const { guideUidList, scriptName } = this.m_pParam
    return !heroesOf(guideUidList).some(({ scriptComp }) => scriptComp.hasScript(scriptName))
  }
}

/** See one more stage of a coffer opened, by anybody, without being downed. */
class ATGuide_1014 extends TimedObjective {
  private readonly stagesBefore = allStages()

  protected isWon(): boolean {
    return allStages() > this.stagesBefore
  }

  protected override isLost(): boolean {
    return isDowned(this.m_pEntity)
  }
}

/** A time limit beside another objective. */
class ATGuide_1016 extends TimedObjective {
  protected isWon(): boolean {
    return false
  }
}

/** The same, and the role must not be downed. */
class ATGuide_1015 extends ATGuide_1016 {
  protected override isLost(): boolean {
    return isDowned(this.m_pEntity) || this.m_pEntity.attributeComp.isDie
  }

  protected override release(): void {
    Log.i('移除脚本ATGuide_1015')
  }
}

/** Knock a role down. In the last slice it is too late. */
class ATGuide_1005 extends TimedScript<{ guideUid: number }> {
  protected override step(sliceMs: number): boolean {
    const isLate = this.countDown(sliceMs)
    this.showTime()
    if (isLate) return this.fail()
    const role = heroOf(this.m_pParam.guideUid)
    return !!role && isDowned(role) && this.win()
  }
}

/** Get rid of a status. In the last slice it is too late. */
class ATGuide_1017 extends TimedScript<{ statusId: number }> {
  protected override step(sliceMs: number): boolean {
    this.showTime()
    if (this.countDown(sliceMs)) return this.fail()
    return !this.m_pEntity.statusComp.hasStatus(this.m_pParam.statusId) && this.win()
  }
}

// --- coffers

/** The time that an item's effect needs to appear after the item has left the bag. */
const EFFECT_DELAY_MS = 500

/** Find a coffer before the effect of an item has ended. The next step begins when the bag has a free slot. */
class ATGuide_1002 extends TrialScript<{ guideUid: number; itemId: number; effectId: number }> {
  private hasGoneOn = false
  private isReleased = false
  private grace = EFFECT_DELAY_MS

  protected override step(sliceMs: number): boolean {
    const { guideUid, itemId, effectId } = this.m_pParam
    const player = playerOf(guideUid)
    if (!player) return false
    if (!this.hasGoneOn && !player.checkBagFull(CombatDefine.BAG_TYPE_ITEM)) this.hasGoneOn = this.nextStep()
    if (this.isReleased) return true
    if (allCoffers().some(({ viewVisibleComp }) => viewVisibleComp?.isInView)) return this.win()
    if (itemsOf(player, itemId).length > 0) return false
    this.grace -= sliceMs
    return this.grace <= 0 && !this.m_pCreator.getEntitysByType(EntityType.EFFECT).some(({ effectComp }) => effectComp?.typeData.id === effectId) && this.fail()
  }

  protected override release(): void {
    this.isReleased = true
  }
}

/** The player has to stay near the coffer of this colour. The second number is added to his squared reach. */
const HOME_COFFER = 1
const ADDED_REACH_SQUARED = 100

/** Get two stages opened before the coffer of `endColor` gains one, or three in all. */
class ATGuide_1013 extends TrialScript<{ endColor: number; posX: number; posY: number }> {
  private readonly stagesBefore = allStages()
  private endStagesBefore = 0

  protected override start(): boolean {
    this.endStagesBefore = stagesOf(cofferOfColor(this.m_pParam.endColor))
    return false
  }

  protected override step(): boolean {
    const { endColor, posX: x, posY: y } = this.m_pParam
    const [endCoffer, anchor] = [cofferOfColor(endColor), cofferOfColor(HOME_COFFER)]
    if (!endCoffer) return false
    if (anchor && this.squaredDistanceTo(anchor) > CommConfig.inst.pickDistance + ADDED_REACH_SQUARED) teleport(this.m_pEntity, { x, y })
    const hasEnded = stagesOf(endCoffer) > this.endStagesBefore
    if (allStages() - this.stagesBefore >= (hasEnded ? 3 : 2)) return this.win()
    return hasEnded && !allCoffers().some(({ boxComp }) => boxComp.checkInOpenList(this.m_pEntity.ownerBattleUserId)) && this.fail()
  }
}

const COFFERS_TO_WIN = 3

/** Win the battle as a human would, before a time on the battle's clock. */
class ATGuide_1028 extends TrialScript<{ delaytime: number }> {
  private readonly since = passedTime()
  private readonly doors = CombatApi.creator.getEntitysBysubType(EntitySubType.EscapeDoor).map(({ key }) => key)

  protected override step(): boolean {
    if (passedTime() >= this.since + this.m_pParam.delaytime || isDowned(this.m_pEntity)) return this.fail()
    const isDoorOpen = this.doors.some((key) => this.m_pCreator.getEntity(key)?.sceneElementComp?.status === SCENEELEMENT_ESCAPE_DOOR_STATUS.Open)
    return (isDoorOpen || allCoffers().filter((coffer) => stagesOf(coffer) >= COFFER_STAGES).length >= COFFERS_TO_WIN) && this.win()
  }
}

registerScripts({ ATGuide_1001, ATGuide_1002, ATGuide_1003, ATGuide_1005, ATGuide_1008, ATGuide_1010 })
registerScripts({ ATGuide_1013, ATGuide_1014, ATGuide_1015, ATGuide_1016, ATGuide_1017, ATGuide_1028 })
