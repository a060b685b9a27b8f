import type { BattleScope } from '#battle/context/BattleScope'
import { CombatApi } from '#battle/context/CombatApi'
import { showWhetherDown } from '#battle/context/downedLook'
import { CombatDefine } from '#battle/define/CombatDefine'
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
import type { Vec2 } from '#platform/util/geometry'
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

/** `beginAniType` of the instance row. Any other value stands for the whole opening. */
enum BeginType {
  CURTAIN_ONLY = 1,
  NONE,
  MAP_ONLY,
}

/** The reason for drawing all roles, whether or not they are in sight. */
const SHOW_ROLES = 'CutThroughMgr'
/** The time in which a goal panel appears and disappears. It is added to the time in the table. */
const GOAL_ANIMATION_SECONDS = 1.25
/** At this place the camera of the opening shows the same as the battle's camera. */
const OWN_VIEW = { x: 0, y: 0 }
/** Index of the human who is shown to the ghost. */
const SHOWN_HUMAN = 2

const seconds = (step: Step): number => CutThroughAnimConfig.inst.getTime(step)

/**
 * The opening of a battle, also called the pass. The camera shows the whole map, zooms to the player and moves to an opponent, while panels show the
 * goals of both sides. A curtain and the start sign follow. However it ends, it sends `GAME_STRT`.
 */
export class CutThroughMgr {
  isPlaying = false
  /** Whether the camera has reached the player. After that, the start of the battle doesn't shorten the pass any more. */
  firstTargetPlayed = false
  /** Whether the HUD starts at the end of the pass, and not at the start of the battle. */
  isNormal = false
  private showStartMcFlag = true

  private readonly panels = new PassPanels()
  /** The camera's place and size. Tweens change this record, so that they also work in a scene without that camera. */
  private readonly cameraView = { x: 0, y: 0, halfHeight: 0 }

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

  /** Shortens the pass, because the battle has started before the camera has reached the player. */
  skipAnim(): void {
    stopTweensOf(this.cameraView)
    const showsSign = this.showStartMcFlag
    this.showStartMcFlag = true
    this.finish(this.sequence(), showsSign)
  }

  /** Ends the pass at once. `GAME_STRT` is sent even if no pass was playing. */
  backToGame(): void {
    this.dispose()
    SceneViewPortMgr.inst.setBasicScale(Config.SCENE_SCALE_BASE)
    if (CombatApi.airLayer) CombatApi.airLayer.visible = true
    for (const role of getAllRoleEnity()) {
      if (role === CombatApi.viewEntity) role.displayComp.content.setMaterial(ShaderDefine.MainRoleMat)
      else showWhetherDown(role)
    }
    LightMgr.inst.onLight()
    CombatApi.facade.sendNotification(MainNotes.GAME_STRT)
  }

  /** Also restores the camera, because a battle may close in the middle of the pass. */
  dispose(): void {
    stopTweensOf(this.cameraView)
    this.panels.removeAll()
    showWholeMap(false)
    CombatDefine.roleResBool.unflag(SHOW_ROLES)
    usePassCameras(false)
    this.isPlaying = false
  }

  // --- the four kinds of opening

  playBeginAniNor(): void {
    CombatDefine.roleResBool.flag(SHOW_ROLES)
    const sequence = this.zoomIn()
    const isGhost = CombatApi.viewEntity?.roleType === RoleType.GHOST
    const [own, other] = isGhost ? (['GhostGoalAnim', 'HumanGoalAnim'] as const) : (['HumanGoalAnim', 'GhostGoalAnim'] as const)
    const showGoal = (panel: typeof own, step: Step) =>
      sequence
        .call(() => this.panels.show(panel))
        .delay(GOAL_ANIMATION_SECONDS + seconds(step))
        .call(() => this.panels.remove(panel))

    sequence.call(() => SoundMgr.instance.playEffect(SoundEnum.Game_Goal))
    showGoal(own, Step.FIRST_GOAL)
    const opponent = opponentOf(isGhost)
    sequence.to(seconds(Step.TRAVEL), opponent ? cameraPlaceFor(opponent) : OWN_VIEW, { easing: 'expoInOut' }).delay(seconds(Step.BEFORE_SECOND_GOAL))
    showGoal(other, Step.SECOND_GOAL)
    this.finish(sequence)
  }

  playBeginType1(): void {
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

  /** No opening. Only a player whose first tutorial is that of humans gets the start sign, when the battle starts. */
  playBeginType2(): void {
    this.showStartMcFlag = GlobalValue.userInfo.isHumanFirstGuide
    this.firstTargetPlayed = !this.showStartMcFlag
    this.backToGame()
  }

  playBeginType3(): void {
    this.finish(this.zoomIn())
  }

  // --- parts of the openings

  private sequence(): Tween<typeof this.cameraView> {
    return this.scope.tween(this.cameraView).onUpdate(() => this.placeCamera())
  }

  /** Shows the whole map without shadows, and zooms to the player. */
  private zoomIn(): Tween<typeof this.cameraView> {
    SceneViewPortMgr.inst.setBasicScale(1)
    CombatApi.creator.excute(0, now())
    this.isNormal = true
    usePassCameras(true)
    showWholeMap(true)
    LightMgr.inst.offLight()
    for (const role of getAllRoleEnity()) role.displayComp.content?.setMaterial(ShaderDefine.Shadow)

    const { mapWidth, mapHeight } = CombatApi.meshMap
    Object.assign(this.cameraView, cameraPlaceFor({ x: mapWidth / 2, y: mapHeight / 2 }), { halfHeight: mapHeight / 2 })
    this.placeCamera()
    return this.sequence()
      .delay(seconds(Step.WHOLE_MAP))
      .to(seconds(Step.ZOOM_IN), ownView(), { easing: 'quadInOut' })
      .call(() => {
        this.firstTargetPlayed = true
      })
      .delay(seconds(Step.BEFORE_FIRST_GOAL))
  }

  /** Adds the curtain, behind which the scene is prepared for the battle, and the start sign. */
  private finish(sequence: Tween<typeof this.cameraView>, showsSign = true): void {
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
    Object.assign(this.cameraView, ownView())
    this.placeCamera()
  }

  private placeCamera(): void {
    const camera = passCamera()
    if (!camera) return
    camera.node.setPosition(this.cameraView.x, this.cameraView.y)
    camera.alignWithScreen = false
    camera.orthoSize = this.cameraView.halfHeight
  }
}

export function getAllRoleEnity(): RoleEntity[] {
  return CombatApi.battleProxy.roles.map(({ heroUid }) => CombatApi.creator.getEntity(heroUid)).filter((hero) => hero?.isRole() === true) as RoleEntity[]
}

/** The opponent who is shown. With fewer humans, that is the last one. */
function opponentOf(viewerIsGhost: boolean): Vec2 | undefined {
  const opponents = CombatApi.battleProxy.getRolesByType(viewerIsGhost ? RoleType.HUMAN : RoleType.GHOST)
  const shown = viewerIsGhost ? (opponents[SHOWN_HUMAN] ?? opponents.at(-1)) : opponents[0]
  return CombatApi.creator.getEntity(shown?.heroUid)?.positionComp
}

function ownView() {
  return { ...OWN_VIEW, halfHeight: GlobalValue.getScreenSize().height / 2 }
}

/** The camera's place that shows a point of the scene in the middle of the screen. In the scene y runs down, for nodes it runs up. */
function cameraPlaceFor({ x, y }: Vec2): Vec2 {
  const { width, height } = GlobalValue.getScreenSize()
  return { x: x - (SightTool.screenPoint.x + width / 2), y: SightTool.screenPoint.y + height / 2 - y }
}

function showWholeMap(isShown: boolean): void {
  CombatDefine.SHOW_ALL_MAP_NODE = isShown
  CombatDefine.SEE_ALL_DOOR = isShown
}
