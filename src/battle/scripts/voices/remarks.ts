/** Scripts that show one chat message. They differ in the speaker and the delay. */

import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { registerScripts } from '#battle/context/ScriptDefine'
import { EntitySubType } from '#battle/define/EntityType'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { Steps } from '#battle/scripts/voices/Steps'
import type { VoiceStep } from '#battle/scripts/voices/Voice_base'
import { randomListValue, Voice_base } from '#battle/scripts/voices/Voice_base'
import { anyOf } from '#common/ArrayUtil'
import { RoleType } from '#common/define/Enums'

abstract class Remark extends Voice_base<VoiceStep> {
  protected readonly isImmediate: boolean = false

  /** A user id. */
  protected abstract speaker(): string | undefined

  protected plan(): Steps[] {
    if (!this.isImmediate) return [new Steps(this.barrage(this.m_pParam, () => this.speaker()))]
    this.say(randomListValue(this.m_pParam.descList), this.speaker())
    return []
  }
}

/** By the role that has the script. */
export class Voice_2001 extends Remark {
  protected speaker(): string {
    return this.m_pEntity.ownerBattleUserId
  }
}

/** By any human who hasn't been eliminated. */
export class Voice_3001 extends Remark {
  protected speaker(): string | undefined {
    return anyOf(CombatApi.battleProxy.getAliveRolesByRoleType(RoleType.HUMAN))?.userID
  }
}

/** By the standing human nearest to the role that has the script. */
export class Voice_3002 extends Remark {
  protected speaker(): string | undefined {
    const squaredDistanceTo = (human: CoreEntity) => CombatMath.getDistance(human.positionComp, this.m_pEntity.positionComp)
    const standing = this.m_pCreator.getEntitysBysubType(EntitySubType.Hum).filter((human) => (human.attributeComp?.hp ?? 0) > 0)
    return standing.sort((a, b) => squaredDistanceTo(a) - squaredDistanceTo(b))[0]?.ownerBattleUserId
  }
}

/** At once, by the first human who is hurt. */
export class Voice_3004 extends Remark {
  protected override readonly isImmediate = true

  protected speaker(): string | undefined {
    return this.m_pCreator.getEntitysBysubType(EntitySubType.Hum).find(({ attributeComp: state }) => state?.hp !== state?.maxHp)?.ownerBattleUserId
  }
}

export class Voice_3007 extends Voice_3001 {
  protected override readonly isImmediate = true
}

registerScripts({ Voice_2001, Voice_3001, Voice_3002, Voice_3004, Voice_3007 })
// Several names for one script, because a role can have only one script of each name.
registerScripts({
  Voice_2002: Voice_2001,
  Voice_2003: Voice_2001,
  Voice_2004: Voice_2001,
  Voice_2005: Voice_2001,
  Voice_2006: Voice_2001,
  Voice_2007: Voice_2001,
})
registerScripts({ Voice_3003: Voice_3002, Voice_3005: Voice_3001, Voice_3006: Voice_3001, Voice_3008: Voice_3001 })
