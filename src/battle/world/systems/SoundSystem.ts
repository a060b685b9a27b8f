import { RoleNode } from '#battle/comps/nodes'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { checkGhostHide } from '#battle/context/player'
import { canPlayMusic, playSound } from '#battle/context/sounds'
import { MoveState } from '#battle/define/BattleEnums'
import { EntitySubType } from '#battle/define/EntityType'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import { SightPolygon } from '#battle/geometry/SightPolygon'
import { SightSegments } from '#battle/geometry/SightSegments'
import { SightTool } from '#battle/geometry/SightTool'
import { NodeSystem } from '#battle/world/systems/NodeSystem'
import { anyOf } from '#common/ArrayUtil'
import { Config } from '#common/Config'
import { StatusDefine } from '#common/define/StatusDefine'
import { GlobalValue } from '#common/GlobalValue'
import type { AudioItem } from '#services/sound/AudioItem'
import { AreaSoundConfig } from '#tables/readers/AreaSoundConfig'
import { CommConfig } from '#tables/readers/CommConfig'

/** The music of a chase ends after this time, or when the two roles are this far apart. */
const CHASE_MS = 5000
const CHASE_DISTANCE_SQUARED = 800 ** 2

/** Plays the sounds of steps and of grass, and ends the music of a chase. */
export class SoundSystem extends NodeSystem<RoleNode> {
  protected readonly nodeClass = RoleNode
  private readonly fanSegments = new SightSegments()
  private readonly fan = new SightPolygon()
  private wasInFan = false
  private fanSound: AudioItem | null = null

  override update(sliceMs: number, engineTimeMs: number, tickLogicMs: number): void {
    super.update(sliceMs, engineTimeMs, tickLogicMs)
    const viewer = CombatApi.viewEntity
    if (viewer?.subType === EntitySubType.Hum) this.warnOfFan(viewer)
  }

  protected updateNode({ entity: role }: RoleNode): void {
    const { soundComp: sounds, positionComp: position } = role
    const grass = CombatApi.sceneProxy.isInGrass(position.sceneX, position.sceneY)
    if (grass !== sounds.grassType && grass !== 0) rustle(role, grass)
    sounds.grassType = grass
    playSteps(role)
    const partner = sounds.zhuiAttactEntity
    if (
      partner &&
      (this.engine.engineTime - sounds.zhuiStartTime > CHASE_MS || CombatMath.getDistance(position, partner.positionComp) > CHASE_DISTANCE_SQUARED)
    )
      sounds.stopChase()
  }

  /** Some ghosts make a sound when a human comes into their cone of sight, even behind walls. */
  private warnOfFan(human: CoreEntity): void {
    let sounds: readonly number[] | undefined
    for (let node = this.nodes.head; node && !sounds; node = node.next) {
      const own = node.entity.attributeComp.roleSkinTypeData.viewZhuizhuSoundList
      if (own && node.entity.camp !== human.camp && this.isInFan(node.entity, human)) sounds = own
    }
    const isPlaying = this.fanSound?.isPlayComplete === false
    const sound = sounds && !this.wasInFan && !isPlaying && anyOf(sounds)
    if (sound) this.fanSound = playSound(sound, { ignoreDistance: true })
    this.wasInFan = sounds !== undefined
  }

  private isInFan({ positionComp: origin, displayComp: display, fanViewComp: view, statusComp }: RoleEntity, { positionComp: at }: CoreEntity): boolean {
    if (!view || !at || checkGhostHide(statusComp) || CombatMath.getDistance(origin, at) > view.viewRange ** 2) return false
    SightTool.calcViewRect(origin, view.viewRange)
    SightTool.getBaseViewRect(this.fanSegments)
    return SightTool.testSight(-display.angle - 90, Config.flashlightAngle / 2, origin, this.fanSegments, this.fan).contains(at.x, at.y)
  }
}

function rustle(role: RoleEntity, grass: number): void {
  const info = CombatApi.sceneProxy.grassInfoDic[grass]
  if (!info || info.goGrassSound < 1 || role.statusComp.hasClientRuleType(StatusDefine.STATUS_TYPE_GRASS_NO_SOUND)) return
  if (Math.random() * 100 < info.goGrassSoundRate) playSound(CommConfig.inst.goGrassSound, { source: role, checkHidden: true })
}

/** Used again for each call, so that moving roles allocate nothing in each tick. */
const place: { source: CoreEntity | null; checkHidden: boolean } = { source: null, checkHidden: true }

function playSteps(role: RoleEntity): void {
  const { soundComp: sounds, roleMoveComp: move, attributeComp: attributes, statusComp: statuses } = role
  const isWalking = move.isMove && move.moveTypeBoo.value && !attributes.isDie && goesOn()
  place.source = role
  const isHeard = isWalking && !statuses.hasClientRuleType(StatusDefine.STATUS_TYPE_MUTE_MOVE_SOUND) && canPlayMusic(place)
  place.source = null
  const id = isHeard ? stepSoundOf(role) : 0
  if (id === sounds.stepSoundId && !sounds.stepAudio?.isPlayComplete) return
  if (id === 0) sounds.clearMoveAudio()
  else if (sounds.grassType !== 0) sounds.playSteps(id, 'grassAudioItem')
  else sounds.playSteps(id, move.moveState === MoveState.Running ? 'runAudioItem' : 'moveAudioItem')
}

/** Not while frames are missing, and not once the player has left, though the battle stays until his next screen is open. */
function goesOn(): boolean {
  return GlobalValue.gameStart && !GlobalValue.isInSettlement && !CombatApi.frameJam.value
}

/** The sound of the ground is preferred to that of the skin. */
function stepSoundOf({ attributeComp: attributes, roleMoveComp: move, positionComp: position, soundComp: sounds, statusComp }: RoleEntity): number {
  const skin = attributes.roleSkinTypeData
  if (sounds.grassType !== 0 && statusComp.hasClientRuleType(StatusDefine.STATUS_TYPE_GRASS_NO_SOUND)) return 0
  if (sounds.grassType !== 0 && skin.sound_walkOnGrass) return skin.sound_walkOnGrass
  const ground = AreaSoundConfig.inst.getTypeDataEx(
    CombatApi.sceneProxy.getSoundAreaId(position.sceneX, position.sceneY),
    attributes.roleTypeData.roleShapeType,
  )
  if (attributes.hurtInfloor) return ground?.floorSoundId || skin.sound_crawl || 0
  if (move.moveState === MoveState.Running) return ground?.runSoundId || skin.sound_run || 0
  return ground?.walkSoundId || skin.sound_walk || 0
}
