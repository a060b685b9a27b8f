/** Scripts that begin the next step when something has happened or the server has answered. */
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { registerScripts } from '#battle/context/ScriptDefine'
import { ATGuideDefine } from '#battle/define/ATGuideDefine'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EntitySubType } from '#battle/define/EntityType'
import { SceneDefine } from '#battle/define/SceneDefine'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { Held } from '#battle/ecs/Held'
import { playerOf } from '#battle/extras/guide/actors'
import { isLinkDown, teleport } from '#battle/extras/trial/commands'
import { isDowned, TrialScript } from '#battle/extras/trial/scripts/TrialScript'

// --- conditions

abstract class ConditionScript<Param = unknown> extends TrialScript<Param> {
  protected abstract isMet(): boolean

  protected override step(): boolean {
    return this.isMet() && this.nextStep()
  }
}

/** The role has a status. */
class ATGuide_1018 extends ConditionScript<{ statusId: number }> {
  protected isMet(): boolean {
    return this.m_pEntity.statusComp.hasStatus(this.m_pParam.statusId)
  }
}

const ARRIVAL_RADIUS_SQUARED = 10

/** The role stands on a point. */
class ATGuide_1019 extends ConditionScript<{ x: number; y: number }> {
  protected isMet(): boolean {
    return CombatMath.getDistance(this.m_pEntity.positionComp, { sceneX: this.m_pParam.x, sceneY: this.m_pParam.y }) < ARRIVAL_RADIUS_SQUARED
  }
}

const countTraps = () => CombatApi.creator.getEntitysBysubType(EntitySubType.Trap).length

/** A trap has been laid. */
class ATGuide_1020 extends ConditionScript {
  private traps = countTraps()

  protected isMet(): boolean {
    const before = this.traps
    this.traps = countTraps()
    return this.traps > before
  }
}

/** The item is no longer in the first slot. */
class ATGuide_1021 extends ConditionScript<{ itemId: number }> {
  protected isMet(): boolean {
    return !!this.player && this.player.getItemByIndex(CombatDefine.BAG_TYPE_ITEM, 0)?.typeData?.id !== this.m_pParam.itemId
  }
}

/** The role rescues nobody. */
class ATGuide_1022 extends ConditionScript {
  protected isMet(): boolean {
    return this.m_pEntity.attributeComp.rescueUserId === ''
  }
}

/** The item is used up. This ends a step that waits for its use. */
class ATGuide_1023 extends TrialScript<{ itemId: number }> {
  protected override step(): boolean {
    const { itemId: id } = this.m_pParam
    return !this.player || (!this.player.hasItemById(id) && this.report(ATGuideDefine.AT_GUIDE_USE_ITEM_SUCCESS, { id }))
  }
}

// --- requests to the server

/** Sends one request. After a lost connection the socket repeats it, so this must not: two answers would end two steps. */
abstract class RequestScript<Param> extends TrialScript<Param> {
  private isSent = false
  private isAnswered = false

  /** Returns false if the request can't be sent yet. */
  protected abstract send(answered: () => void): boolean

  protected override step(): boolean {
    if (this.isAnswered) return true
    if (this.isSent || isLinkDown()) return false
    this.isSent = this.send(() => {
      this.isAnswered = true
      this.nextStep()
    })
    return false
  }
}

/** Begins to rescue a role. */
class ATGuide_1024 extends RequestScript<{ targetGuideUid: number }> {
  protected send(answered: () => void): boolean {
    const target = playerOf(this.m_pParam.targetGuideUid)
    if (target) this.command('rescue', { targetHeroUid: target.heroUid }, answered)
    return !!target
  }
}

/** Puts the role on a point. */
class ATGuide_1025 extends RequestScript<{ posX: number; posY: number }> {
  protected send(answered: () => void): boolean {
    const { key } = this.m_pEntity
    const pos = { x: this.m_pParam.posX, y: this.m_pParam.posY }
    teleport(this.m_pEntity, pos, ({ code }) => {
      // If the connection was lost meanwhile, the snapshot has put the role back.
      if (!code) CombatApi.sync.flashPosLocal(key, pos)
      answered()
    })
    return true
  }
}

const CAST_INTERVAL_MS = 500

/** Casts a skill on the first downed human, repeatedly until the server has answered. */
class ATGuide_1026 extends TrialScript<{ skillId: number }> {
  private untilCast = CAST_INTERVAL_MS
  private isAnswered = false

  protected override step(sliceMs: number): boolean {
    if (this.untilCast > 0) this.untilCast -= sliceMs
    else if (this.isAnswered) return this.nextStep()
    else if (!isLinkDown()) this.cast()
    return false
  }

  private cast(): void {
    const victim = this.m_pCreator.getEntitysBysubType(EntitySubType.Hum).find((human) => isDowned(human) && !human.attributeComp?.isDie)
    const targetHeroUid = victim?.key ?? ''
    this.untilCast = CAST_INTERVAL_MS
    this.command('cast', { targetHeroUid, skillId: this.m_pParam.skillId, clientData: { targetHeroUid } }, () => {
      this.isAnswered = true
    })
  }
}

// --- the camera

/** Shows the escape door for a while. */
class ATGuide_1027 extends TrialScript<{ delaytime: number }> {
  private readonly viewed = new Held(CombatApi.viewEntity)
  /** The time for which the camera still shows the door; null: there is no door. */
  private remainingMs: number | null = null

  protected override step(sliceMs: number): boolean {
    if (this.remainingMs === null) {
      const [door] = this.m_pCreator.getEntitysBysubType(EntitySubType.EscapeDoor)
      if (this.lookAt(door)) this.remainingMs = this.m_pParam.delaytime
      return false
    }
    this.remainingMs -= sliceMs
    if (this.remainingMs > 0) return false
    this.release()
    return this.nextStep()
  }

  /** The camera also returns if the script is removed early. */
  protected override release(): void {
    if (this.remainingMs !== null) this.lookAt(this.viewed.entity)
    this.remainingMs = null
  }

  private lookAt(entity: CoreEntity | undefined): boolean {
    return !!entity?.displayComp && this.report(SceneDefine.CHANGE_VIEW_ROLE, { display: entity.displayComp })
  }
}

registerScripts({ ATGuide_1018, ATGuide_1019, ATGuide_1020, ATGuide_1021, ATGuide_1022, ATGuide_1023, ATGuide_1024, ATGuide_1025, ATGuide_1026, ATGuide_1027 })
