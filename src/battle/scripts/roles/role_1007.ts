import { CombatApi } from '#battle/context/CombatApi'
import { registerScripts } from '#battle/context/ScriptDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import { OwnSound } from '#battle/scripts/OwnSound'
import { RoleScript } from '#battle/scripts/roles/RoleScript'

interface Param {
  /** The distance within which she can be heard. */
  distance: number
  /** While she has this status she plays her scene, with the loop `soundId`. */
  startStatus: number
  soundId?: number
  /** Her lines. The server sends their numbers, from 1. */
  talkSounds?: number[]
}

/** Rows of the role action and the music table. */
const SCENE_ACTION = 30_001
const LAUGH = 3005
const BUBBLE_HEIGHT = 55

/** The woman, a role of the computer. She plays a scene, laughs at its end, and speaks in a bubble. */
export class role_1007 extends RoleScript<Param> {
  private loop = new OwnSound()
  private line = new OwnSound()
  private readonly laugh = new OwnSound(LAUGH)
  private isInScene = false

  protected override start(): boolean {
    this.loop = new OwnSound(this.m_pParam.soundId)
    return false
  }

  protected override step(): boolean {
    this.playScene()
    this.speak()
    this.placeBubble()
    return false
  }

  protected override release(): void {
    this.m_pCreator.removeEntityByName(EcsDefine.HUD_ROLE_TALK_UI)
    for (const sound of [this.loop, this.line, this.laugh]) sound.stop()
  }

  private playScene(): void {
    const isInScene = this.m_pEntity.statusComp.hasStatus(this.m_pParam.startStatus)
    if (isInScene) this.sound(this.loop)
    if (isInScene === this.isInScene) return
    this.isInScene = isInScene
    this.m_pEntity.roleActionComp.setAction(isInScene ? SCENE_ACTION : 0)
    if (isInScene) return
    this.loop.stop()
    this.laugh.stop()
    this.sound(this.laugh)
  }

  private speak(): void {
    const attributes = this.m_pEntity.attributeComp
    if (!attributes.womanSoundId) return
    this.line.stop()
    this.line = new OwnSound(this.m_pParam.talkSounds?.[attributes.womanSoundId - 1])
    this.sound(this.line)
    attributes.womanSoundId = 0
  }

  /** Plays the sound. Its volume depends on the squared distance. */
  private sound(sound: OwnSound): void {
    sound.keepWithin(this.squaredDistanceTo(CombatApi.viewEntity), this.m_pParam.distance ** 2)
  }

  private placeBubble(): void {
    const bubble = CombatApi.hud(EcsDefine.HUD_ROLE_TALK_UI)
    const { visibleComp, displayComp } = this.m_pEntity
    bubble?.setVisible(visibleComp.visible)
    bubble?.setPosition(displayComp.content.x, displayComp.content.y - BUBBLE_HEIGHT)
  }
}

registerScripts({ role_1007 })
