/*
 * Connects the simulated server to the running battle. On each update of the hero's node the
 * system measures the real time that has passed and hands it to the server, which it creates on
 * first use. `worldOf` is the server's access to the battle: it wraps the entities, tables, model
 * and socket in one object, so the server's code needs none of these directly.
 */
import { DisplayComp } from '#battle/comps/DisplayComp'
import { GuideClientBattleComp } from '#battle/comps/GuideClientBattleComp'
import { StatusComp } from '#battle/comps/StatusComp'
import { CombatApi } from '#battle/context/CombatApi'
import { EntitySubType } from '#battle/define/EntityType'
import { CompNode } from '#battle/ecs/CompNode'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import type { World } from '#battle/extras/guide/server/PushRows'
import { SimulatedServer } from '#battle/extras/guide/server/SimulatedServer'
import { NodeSystem } from '#battle/world/systems/NodeSystem'
import { passedTime } from '#common/BattleTime'
import { RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { now } from '#platform/engine/time'
import { GuideClientBattleConfig } from '#tables/readers/GuideClientBattleConfig'
import { SkillConfig } from '#tables/readers/SkillConfig'

export class GuideClientBattleNode extends CompNode {
  /**
   * `declare` narrows the type without creating a field, which could otherwise overwrite the
   * inherited value with undefined.
   */
  declare entity: RoleEntity
  guideClientBattleComp!: GuideClientBattleComp

  getDefine() {
    return { guideClientBattleComp: GuideClientBattleComp, display: DisplayComp, statusComp: StatusComp }
  }
}

/** The table has a set of rows for each tutorial. */
const [HUMAN_ROWS, GHOST_ROWS] = [1, 2]

/** Runs a `SimulatedServer` in a battle without a server. Its pushes are fed into a socket without a connection. */
export class GuideClientBattleSystem extends NodeSystem<GuideClientBattleNode> {
  override lazy = false
  protected readonly nodeClass = GuideClientBattleNode
  private server: SimulatedServer | undefined
  /** The device's clock at the last update. */
  private m_pTimes: number | undefined

  protected updateNode({ entity, guideClientBattleComp: state }: GuideClientBattleNode): void {
    // Before the start, or without a view entity, no server is created and the clock isn't read.
    if (!GlobalValue.gameStart || !CombatApi.viewEntity) return
    // The state component identifies the server. If the node brings another component, a new
    // server with a new world replaces the old one; otherwise timers and requests go on with the
    // same state.
    if (this.server?.state !== state) this.server = new SimulatedServer(worldOf(entity), state)
    const time = now()
    // The first update counts as 0 ms, since there is no earlier time to compare with.
    const elapsedMs = time - (this.m_pTimes ?? time)
    this.m_pTimes = time
    this.server.update(elapsedMs)
  }
}

function worldOf(hero: RoleEntity): World {
  const { creator, battleProxy: model, link, scope, facade } = CombatApi
  // Chosen once for the life of this world. Any battle type other than the ghost's tutorial uses
  // the human's rows.
  const set = model.battleType === TypeDefine.BATTLE_TYPE_GUIDEGHOST ? GHOST_ROWS : HUMAN_ROWS
  return {
    hero,
    userId: GlobalValue.userInfo.userID,
    // A getter, because the server keeps this object: a plain value would stay at the time of
    // creation and no timer would ever fall due.
    get passedTime() {
      return passedTime()
    },
    row: (key) => GuideClientBattleConfig.inst.getTypeDataEx(key, set),
    skill: (skillId) => SkillConfig.inst.getTypeData(skillId, false),
    entity: (key) => creator.getEntity(key),
    humans: () => creator.getEntitysBysubType(EntitySubType.Hum),
    humansInPlay: () => model.getAliveRolesByCamp(RoleType.HUMAN).map(({ heroUid }) => heroUid),
    // Gives undefined while there is no role info; `ChargedItem` then counts no uses.
    bagItem: (uid) => model.getMyRoleInfo()?.getItemByUid(uid),
    // The socket is looked up for each push. While there is none, the push is lost and not kept
    // for later.
    emit: (name, body) => link.m_pBattleScoket?.emit(name, body),
    notify: (name) => facade.sendNotification(name),
    later: (action, ms) => scope.once(action, ms),
  }
}
