import type { BattleScope } from '#battle/context/BattleScope'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { Pos } from '#battle/define/snapshot'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { SightTool } from '#battle/geometry/SightTool'
import { LightMgr } from '#battle/light/LightMgr'
import { PassPanels } from '#battle/main/PassPanels'
import { passCamera, usePassCameras } from '#battle/main/passCameras'
import { Config } from '#common/Config'
import { RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { ShaderDefine } from '#common/define/ShaderDefine'
import { SoundEnum } from '#common/define/SoundEnum'
import { GlobalValue } from '#common/GlobalValue'
import { now } from '#platform/engine/time'
import type { Tween } from '#platform/engine/tween'
import { stopTweensOf } from '#platform/engine/tween'
import { SceneViewPortMgr } from '#services/scene/SceneViewPortMgr'
import { SoundMgr } from '#services/sound/SoundMgr'
import { CutThroughAnimConfig } from '#tables/readers/CutThroughAnimConfig'

/** Rows of the table `cutThroughAnim`. */
enum Step {
  WHOLE_MAP = 1,
  ZOOM_IN,
  BEFORE_FIRST_GOAL,
  FIRST_GOAL,
  TRAVEL,
  BEFORE_SECOND_GOAL,
  SECOND_GOAL,
  CURTAIN_CLOSED,
  BEFORE_START_SIGN,
  CURTAIN_ONLY,
  START_SIGN,
}

/** `beginAniType` of the instance row; any other value is the normal pass. */
enum BeginType {
  CURTAIN_ONLY = 1,
  NONE,
  MAP_ONLY,
}

/** The reason for which every role is drawn, whatever the rules of sight. */
const SHOW_ROLES = 'CutThroughMgr'
/** Seconds that a goal panel takes to come and go, beside its time in the table. */
const GOAL_ANIMATION = 1.25
/** Place at which the pass camera shows the same as the battle camera. */
const OWN_VIEW = { x: 0, y: 0 }
/** The ghost is shown the third human. */
const SHOWN_HUMAN = 2

const seconds = (step: Step): number => CutThroughAnimConfig.inst.getTime(step)

/**
 * The opening of a battle: the whole map, a zoom to the player, a look at an opponent while both sides' goals are
 * shown, a curtain, the start sign. However it ends, it sends `GAME_STRT`.
 */
export class CutThroughMgr {
  isPlaying = false
  /** The camera has reached the player: from here on the start of the battle doesn't cut the pass short. */
  firstTargetPlayed = false
  /** The HUD starts when the pass ends, not when the battle starts. */
  isNormal = false
  private showStartMcFlag = true

  private readonly panels = new PassPanels()
  /** Tweens change this record, which then moves the camera. So a scene without a camera still gets its curtain and start sign. */
  private readonly shot = { x: 0, y: 0, halfHeight: 0 }

  constructor(private readonly scope: BattleScope) {}

  beginAnim(): void {
    if (this.isPlaying || GlobalValue.isInSettlement) return
    this.showStartMcFlag = true
    this.isNormal = false
    this.firstTargetPlayed = false
    this.isPlaying = true
    const type = CombatApi.battleProxy.instanceTypeData?.beginAniType
    if (type === BeginType.CURTAIN_ONLY) this.playBeginType1()
    else if (type === BeginType.NONE) this.playBeginType2()
    else if (type === BeginType.MAP_ONLY) this.playBeginType3()
    else this.playBeginAniNor()
  }

  /** The battle has started before the camera reached the player. */
  skipAnim(): void {
    stopTweensOf(this.shot)
    const showsSign = this.showStartMcFlag
    this.showStartMcFlag = true
    this.finish(this.sequence(), showsSign)
  }

  /** Ends the pass at once, and reports its end even when none was playing. */
  backToGame(): void {
    this.dispose()
    SceneViewPortMgr.inst.setBasicScale(Config.SCENE_SCALE_BASE)
    if (CombatApi.airLayer) CombatApi.airLayer.visible = true
    for (const role of getAllRoleEnity()) {
      const material = role === CombatApi.viewEntity ? ShaderDefine.MainRoleMat : role.attributeComp.roleSkinTypeData?.shaderName
      if (material) role.displayComp.content?.setMaterial(material)
    }
    LightMgr.inst.onLight()
    CombatApi.facade.sendNotification(MainNotes.GAME_STRT)
  }

  /** A battle may close in the middle of the pass: the lobby needs its camera back. */
  dispose(): void {
    stopTweensOf(this.shot)
    this.panels.removeAll()
    showWholeMap(false)
    CombatDefine.roleResBool.unflag(SHOW_ROLES)
    usePassCameras(false)
    this.isPlaying = false
  }

  // --- the four kinds

  private playBeginAniNor(): void {
    CombatDefine.roleResBool.flag(SHOW_ROLES)
    const sequence = this.zoomIn()
    const isGhost = CombatApi.viewEntity?.roleType === RoleType.GHOST
    const [own, other] = isGhost ? (['GhostGoalAnim', 'HumanGoalAnim'] as const) : (['HumanGoalAnim', 'GhostGoalAnim'] as const)
    const showGoal = (panel: typeof own, step: Step) =>
      sequence
        .call(() => this.panels.show(panel))
        .delay(GOAL_ANIMATION + seconds(step))
        .call(() => this.panels.remove(panel))

    sequence.call(() => SoundMgr.instance.playEffect(SoundEnum.Game_Goal))
    showGoal(own, Step.FIRST_GOAL)
    const opponent = opponentOf(isGhost)
    sequence.to(seconds(Step.TRAVEL), opponent ? aimAt(opponent) : OWN_VIEW, { easing: 'expoInOut' }).delay(seconds(Step.BEFORE_SECOND_GOAL))
    showGoal(other, Step.SECOND_GOAL)
    this.finish(sequence)
  }

  private playBeginType1(): void {
    SceneViewPortMgr.inst.setBasicScale(1)
    usePassCameras(true)
    this.lookAtPlayer()
    this.panels.closeCurtain()
    this.sequence()
      .delay(seconds(Step.CURTAIN_ONLY))
      .call(() => {
        this.firstTargetPlayed = true
        this.backToGame()
      })
      .start()
  }

  /** A player whose tutorial begins as a human still gets the start sign, when the battle starts. */
  private playBeginType2(): void {
    this.showStartMcFlag = GlobalValue.userInfo.isHumanFirstGuide
    this.firstTargetPlayed = !this.showStartMcFlag
    this.backToGame()
  }

  private playBeginType3(): void {
    this.finish(this.zoomIn())
  }

  // --- their pieces

  private sequence(): Tween<typeof this.shot> {
    return this.scope.tween(this.shot).onUpdate(() => this.placeCamera())
  }

  /** From the whole map, evenly lit, down to the player's own view. */
  private zoomIn(): Tween<typeof this.shot> {
    SceneViewPortMgr.inst.setBasicScale(1)
    CombatApi.creator.excute(0, now())
    this.isNormal = true
    usePassCameras(true)
    showWholeMap(true)
    LightMgr.inst.offLight()
    for (const role of getAllRoleEnity()) role.displayComp.content?.setMaterial(ShaderDefine.Shadow)

    const { mapWidth, mapHeight } = CombatApi.meshMap
    Object.assign(this.shot, aimAt({ x: mapWidth / 2, y: mapHeight / 2 }), { halfHeight: mapHeight / 2 })
    this.placeCamera()
    return this.sequence()
      .delay(seconds(Step.WHOLE_MAP))
      .to(seconds(Step.ZOOM_IN), ownView(), { easing: 'quadInOut' })
      .call(() => {
        this.firstTargetPlayed = true
      })
      .delay(seconds(Step.BEFORE_FIRST_GOAL))
  }

  /** Prepares the scene for the play, while the curtain hides it. */
  private finish(sequence: Tween<typeof this.shot>, showsSign = true): void {
    const hasCurtain = this.isPlaying
    sequence
      .call(() => {
        if (hasCurtain) this.panels.closeCurtain()
      })
      .delay(seconds(Step.CURTAIN_CLOSED))
      .call(() => {
        LightMgr.inst.onLight()
        SceneViewPortMgr.inst.setBasicScale(Config.SCENE_SCALE_BASE)
        this.lookAtPlayer()
        this.panels.openCurtain()
      })
      .delay(seconds(Step.BEFORE_START_SIGN))
      .call(() => {
        SoundMgr.instance.playEffect(SoundEnum.Game_Start)
        if (showsSign) this.panels.createStartMc(CombatApi.battleProxy.instanceTypeData?.startMcType ?? 0)
      })
      .delay(seconds(Step.START_SIGN))
      .call(() => this.backToGame())
      .start()
  }

  private lookAtPlayer(): void {
    Object.assign(this.shot, ownView())
    this.placeCamera()
  }

  private placeCamera(): void {
    const camera = passCamera()
    if (!camera) return
    camera.node.setPosition(this.shot.x, this.shot.y)
    camera.alignWithScreen = false
    camera.orthoSize = this.shot.halfHeight
  }
}

function getAllRoleEnity(): RoleEntity[] {
  return CombatApi.battleProxy.roles.map(({ heroUid }) => CombatApi.creator.getEntity(heroUid)).filter((hero) => hero?.isRole() === true) as RoleEntity[]
}

/** In a battle with fewer humans the ghost is shown the last one. */
function opponentOf(viewerIsGhost: boolean): Pos | undefined {
  const opponents = CombatApi.battleProxy.getRolesByType(viewerIsGhost ? RoleType.HUMAN : RoleType.GHOST)
  const shown = viewerIsGhost ? (opponents[SHOWN_HUMAN] ?? opponents.at(-1)) : opponents[0]
  return CombatApi.creator.getEntity(shown?.heroUid)?.positionComp
}

function ownView() {
  return { ...OWN_VIEW, halfHeight: GlobalValue.getScreenSize().height / 2 }
}

/** The place at which the pass camera shows a point of the scene in the middle of the screen. The scene's y runs down, a node's up. */
function aimAt({ x, y }: Pos): Pos {
  const { width, height } = GlobalValue.getScreenSize()
  return { x: x - (SightTool.screenPoint.x + width / 2), y: SightTool.screenPoint.y + height / 2 - y }
}

function showWholeMap(isShown: boolean): void {
  CombatDefine.SHOW_ALL_MAP_NODE = isShown
  CombatDefine.SEE_ALL_DOOR = isShown
}
