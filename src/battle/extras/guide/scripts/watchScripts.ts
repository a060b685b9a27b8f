/** Each script notifies the tutorial when its role meets a condition. */

import { CombatApi } from '#battle/context/CombatApi'
import { cofferOfColor, hasRule } from '#battle/context/player'
import { registerScripts } from '#battle/context/ScriptDefine'
import { Held } from '#battle/ecs/Held'
import type { GuideJump } from '#battle/extras/guide/scripts/GuideScript'
import { ARRIVAL_RADIUS, GuideScript } from '#battle/extras/guide/scripts/GuideScript'
import type { GuideOverlay } from '#battle/hud/panel/HudOverlays'
import { RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { StatusDefine } from '#common/define/StatusDefine'
import { SoundMgr } from '#services/sound/SoundMgr'

/** While the role isn't hidden from the other camp. */
class role_2002 extends GuideScript<unknown, { hand_ui?: GuideOverlay }> {
  private get isHidden(): boolean {
    return hasRule(this.m_pEntity, StatusDefine.STATUS_TYPE_VISIBLE_CAMP)
  }

  protected override start(): boolean {
    if (this.isHidden) this.showHint(this.m_pExData.hand_ui)
    return false
  }

  protected override step(): boolean {
    if (!this.isHidden) this.notify(MainNotes.GUIDE_STATUS_CANCLE_VISIBLE)
    return false
  }
}

/** The role is down: the tutorial jumps to another step. */
class role_2003 extends GuideScript<GuideJump> {
  protected override step(): boolean {
    return this.m_pEntity.attributeComp.hurtInfloor && this.jump(this.m_pParam)
  }
}

/** The role has a status: a hint is shown. */
class role_2004 extends GuideScript<{ id: number }, { ui?: GuideOverlay; soundId?: number }> {
  protected override step(): boolean {
    if (!this.m_pEntity.statusComp.hasStatus(this.m_pParam.id)) return false
    const { ui, soundId } = this.m_pExData
    this.showHint(ui)
    if (soundId) SoundMgr.instance.playEffect(soundId)
    return true
  }
}

/** The role has a status that changes its visibility, or with `falseJump` none: the tutorial jumps. */
class role_2007 extends GuideScript<{ falseJump?: unknown }, { data?: GuideJump }> {
  protected override step(): boolean {
    return this.m_pEntity.statusComp.isVisible === !this.m_pParam.falseJump && this.jump(this.m_pExData.data)
  }
}

/** The role has less than `hp` hit points, or without `hp` less than at the start. */
class role_2008 extends GuideScript<{ hp?: number }> {
  private unhurt = 0

  protected override start(): boolean {
    this.unhurt = this.m_pParam.hp ?? this.m_pEntity.attributeComp.hp
    return false
  }

  protected override step(): boolean {
    const { attributeComp, guideUid } = this.m_pEntity
    return attributeComp.hp < this.unhurt && this.notify(MainNotes.GUIDE_HIT_BY_ATTACK, { guideId: guideUid })
  }
}

/** The role has reached a point: the tutorial jumps. */
class role_2009 extends GuideScript<GuideJump & { posX: number; posY: number }> {
  protected override step(): boolean {
    return this.distanceFrom(this.m_pParam.posX, this.m_pParam.posY) < ARRIVAL_RADIUS && this.jump(this.m_pParam)
  }
}

/** A coffer has been opened `num` times. */
class role_2011 extends GuideScript<{ color: number; num: number }> {
  private readonly coffer = new Held()

  protected override start(): boolean {
    this.coffer.hold(cofferOfColor(this.m_pParam.color))
    return false
  }

  protected override step(): boolean {
    const box = this.coffer.entity?.boxComp
    return !!box && box.openCount >= this.m_pParam.num && this.notify(MainNotes.GUIDE_OPEN_BOX_FINISH)
  }
}

/** The role leaves its place: the tutorial jumps. */
class role_2012 extends GuideScript<GuideJump> {
  private from = { x: 0, y: 0 }

  protected override start(): boolean {
    const { sceneX: x, sceneY: y } = this.m_pEntity.positionComp
    this.from = { x, y }
    return false
  }

  protected override step(): boolean {
    return this.distanceFrom(this.from.x, this.from.y) > ARRIVAL_RADIUS && this.jump(this.m_pParam)
  }
}

/** The role isn't moving, perhaps from the start. */
class role_2014 extends GuideScript {
  protected override start(): boolean {
    return this.step()
  }

  protected override step(): boolean {
    return this.m_pEntity.attributeComp.hp > 0 && this.notify(MainNotes.GUIDE_RESCURE_SUCCESS)
  }
}

/** While the role is eliminated. */
class role_2015 extends GuideScript {
  protected override step(): boolean {
    if (this.m_pEntity.attributeComp.isOver) this.notify(MainNotes.GUIDE_PLAYER_OVER)
    return false
  }
}

/** The player has come near: the step ends. The distance is squared. */
class role_2018 extends GuideScript<{ moveDistance: number }> {
  protected override step(): boolean {
    return this.squaredDistanceTo(CombatApi.viewEntity) <= this.m_pParam.moveDistance && this.endStepOf(RoleType.GHOST)
  }
}

registerScripts({ role_2002, role_2003, role_2004, role_2007, role_2008, role_2009, role_2011, role_2012, role_2014, role_2015, role_2018 })
