import { Config } from '#common/Config'
import { Log } from '#common/Log'
import { app } from '#platform/engine/App'
import type { Material } from '#platform/engine/render/Material'
import type { SceneNode } from '#platform/engine/SceneNode'
import type { FadeOut } from '#platform/skeleton/AnimationPlayer'
import type { AnimationState } from '#platform/skeleton/AnimationState'
import type { Armature } from '#platform/skeleton/Armature'
import { ArmatureDisplay } from '#platform/skeleton/ArmatureDisplay'
import type { Slot } from '#platform/skeleton/Slot'
import { worldClock } from '#platform/skeleton/worldClock'
import { SceneSprite } from '#widgets/skins/SceneSprite'
import { SkeletonControler } from '#widgets/skins/SkeletonControler'
import { skinHooks } from '#widgets/skins/skinHooks'
import { applyMaterial, keepMaterial } from '#widgets/skins/skinMaterials'

/** Sent on the skin's node when a finite play of the current animation has ended. */
export const ON_ANI_PLAY_COMPLETE = 'ON_ANI_PLAY_COMPLETE'

const TAG = 'AniDbSkin'
/** The name by which tables say that a skin keeps its material. */
const KEEP_MATERIAL = 'noAdd'

const noSuchAnimation = (animation: string) => `没有找到名为${animation}的动画,请检查资源或配置`

/**
 * One armature of a skeleton, borrowed from `DBParser`. It can be used at once: until its asset is there, changes are
 * stored and applied later in their order, and getters return nothing.
 */
export class AniDbSkin extends SceneSprite {
  static readonly ON_ANI_PLAY_COMPLETE = ON_ANI_PLAY_COMPLETE

  skinArmatureDisplay: ArmatureDisplay | null = null
  armature: Armature | null = null
  /** The play count of the last `play`. */
  playTimes = -1
  /** Seconds that the skin has been hidden since its last update, and how many plays were completed in them. */
  backGroundPassTime = 0
  backGroundPlayTimes = 0
  /** The last change of the lights by the battle; null: none since the skin was taken from `DBParser`. */
  slotIsLighting: boolean | null = null
  useNormalMap = false
  normalMapName: string | null = null

  private isReady = false
  private readonly waiting: { method: (...args: never[]) => unknown; args: unknown[] }[] = []
  private animationName = ''
  private state: AnimationState | null = null
  private totalTime = 0
  private isComplete = false
  private playsHidden = false
  private readonly slots = new Map<string, Slot | null>()

  constructor(
    public bundleName: string,
    public path: string,
    private armatureId: string,
  ) {
    super()
  }

  // --- state

  get identifier(): string {
    return this.bundleName + this.path
  }

  armatureName(): string {
    return this.armatureId
  }

  getClassName(): string {
    return this.constructor.name
  }

  /** Whether the skin's asset has arrived. */
  isValidate(): boolean {
    return this.isReady
  }

  /** For its factory: the node that shows the armature. */
  setData(display: SceneNode): void {
    this.content = display
    this.skinArmatureDisplay = display.getComponent(ArmatureDisplay)
    this.armature = this.skinArmatureDisplay?.armature() ?? null
    this.isReady = true
    for (const { method, args } of this.waiting.splice(0)) Reflect.apply(method, this, args)
  }

  /** true: the armature isn't ready, and this call of `method` will be made when it is. */
  protected defers<Args extends unknown[]>(method: (...args: Args) => unknown, ...args: Args): boolean {
    if (this.isReady) return false
    if (!this.isDisposed) this.waiting.push({ method, args })
    return true
  }

  // --- showing

  override show(backGroundPlay = false): void {
    if (this.defers(this.show, backGroundPlay) || !this.content || this.content.parent === this.node) return
    this.skinArmatureDisplay?.on('complete', this.onPlayComplete, this)
    this.node.addChild(this.content)
    this.setBackGroundPlay(backGroundPlay)
    if (!this.node.getComponent(SkeletonControler)) this.node.addComponent(SkeletonControler)
    if (app.isBrowser && this.skinArmatureDisplay) this.skinArmatureDisplay.premultipliedAlpha = this.premultipliedAlpha
  }

  override setAngle(angle: number): void {
    if (!this.defers(this.setAngle, angle)) super.setAngle(angle)
  }

  /** Which cameras see it. */
  setGroup(group: string): void {
    if (!this.defers(this.setGroup, group) && this.content) this.content.group = group
  }

  getSlot(name: string): Slot | null {
    if (!this.isReady) return null
    if (!this.armature) {
      Log.e(TAG, `AniDbSkin/getSlot获取不到骨架！url:${this.path}`)
      return null
    }
    if (!this.slots.has(name)) this.slots.set(name, this.armature.getSlot(name))
    return this.slots.get(name) ?? null
  }

  /** Switches these lights off. Stops at the first one that the armature doesn't have. */
  override initLight(indexes?: readonly number[] | null): void {
    if (!indexes || this.defers(this.initLight, indexes)) return
    for (const index of indexes) {
      const slot = this.getSlot(`light${index}`)
      if (!slot) return
      slot.visible = false
    }
  }

  // --- playing

  /** Also stops the current animation if the new one doesn't exist. Without a name, it plays what figures of the UI have as their only one. */
  override play(name = 'newAnimation', playTimes = -1): AnimationState | null {
    this.stopCurrent()
    if (this.defers(this.play, name, playTimes) || !this.armature?.animation.has(name)) return null
    this.backGroundPassTime = 0
    this.backGroundPlayTimes = 0
    this.playTimes = playTimes
    return this.setCurrent(name, this.armature.animation.play(name, playTimes))
  }

  override fadeIn(
    name: string,
    seconds = -1,
    playTimes = -1,
    layer = 0,
    group: string | null = null,
    fadeOut: FadeOut = 'sameLayerAndGroup',
    displayControl = true,
  ): AnimationState | null {
    this.stopCurrent()
    if (this.defers(this.fadeIn, name, seconds, playTimes, layer, group, fadeOut, displayControl) || !this.armature?.animation.has(name)) return null
    const state = this.armature.animation.fadeIn(name, seconds, playTimes, layer, group, fadeOut)
    if (state) state.displayControl = displayControl
    return this.setCurrent(name, state)
  }

  private stopCurrent(): void {
    this.isComplete = false
    this.state?.stop()
  }

  private setCurrent(name: string, state: AnimationState | null): AnimationState | null {
    if (!state) Log.e(TAG, `AB包：${this.bundleName} 没有找到路径：${this.path}动画名为${name}的动画,请检查资源或配置`)
    this.state = state
    this.totalTime = (state?.totalTime ?? 0) * 1000
    this.animationName = name
    return state
  }

  override stop(name: string): void {
    this.gotoAndStopByFrame(name, 0)
  }

  /** The `gotoAnd…` methods don't change which animation counts as the current one. */
  override gotoAndStopByFrame(name: string, frame = 0): void {
    if (this.defers(this.gotoAndStopByFrame, name, frame)) return
    if (!name) Log.e(TAG, 'AniDbSkin/gotoAndStopByFrame/aniName为空')
    else if (!this.armature?.animation.gotoAndStopByFrame(name, frame)) Log.e(TAG, `Boundle:${this.bundleName} url:${this.path}${noSuchAnimation(name)}`)
  }

  override gotoAndPlayByTime(name: string, ms: number, playTimes = -1): void {
    if (this.defers(this.gotoAndPlayByTime, name, ms, playTimes)) return
    if (!name) Log.e(TAG, 'AniDbSkin/gotoAndPlayByTime/animationName为空')
    else if (!this.armature?.animation.gotoAndPlayByTime(name, ms / 1000, playTimes)) Log.e(TAG, noSuchAnimation(name))
  }

  override restAnimation(): void {
    if (!this.defers(this.restAnimation)) this.armature?.animation.reset()
  }

  protected onPlayComplete(state: AnimationState): void {
    if (state.name !== this.animationName) return
    // Set before the listeners run, because one of them may start the next animation.
    this.isComplete = true
    if (this.playsHidden && this.backGroundPlayTimes < this.playTimes) this.backGroundPlayTimes++
    this.node.emit(ON_ANI_PLAY_COMPLETE)
  }

  getState(name: string): AnimationState | null {
    return this.armature?.animation.getState(name) ?? null
  }

  override get animationState(): AnimationState | null {
    return this.state
  }

  override get curretnAnimationName(): string {
    return this.animationName
  }

  override clearCurretnAnimationName(): void {
    this.animationName = ''
  }

  override getTotalTime(): number {
    return this.totalTime
  }

  override currentTime(): number {
    return (this.getState(this.animationName)?.currentTime ?? 0) * 1000
  }

  /** Stays true at the end of a play, until the next one begins. */
  override get isPlaying(): boolean {
    if (!this.armature || !this.state) return false
    return this.isComplete || (this.armature.animation.isPlaying && (app.isNative || this.state.isLive))
  }

  override playComplete(): boolean {
    return this.isComplete || (app.isBrowser && !!this.state && (!this.state.isLive || this.state.isCompleted))
  }

  // --- while it is hidden
  //
  // `backgroundClock.ts` counts the hidden skin's time, `SkeletonControler` makes up for it when the skin is shown again, and `closing.ts` ends all
  // this with the battle.

  getBackGroundPlay(): boolean {
    return this.playsHidden
  }

  /** Whether the animation continues in a battle while the skin is hidden. */
  setBackGroundPlay(on: boolean): void {
    if (this.defers(this.setBackGroundPlay, on)) return
    if (!this.armature) {
      Log.e(TAG, 'AniDbSkin.armature为null,无法设置backGroundPlay,请在show之后调用')
      return
    }
    this.leaveBackground()
    this.playsHidden = on
    if (on) worldClock.myAnimatebles.push(this)
  }

  private leaveBackground(): void {
    const index = this.playsHidden ? worldClock.myAnimatebles.indexOf(this) : -1
    if (index >= 0) worldClock.myAnimatebles.splice(index, 1)
    this.playsHidden = false
  }

  // --- material

  override get materialVariant(): Material | null {
    return this.skinArmatureDisplay?.getMaterial() ?? null
  }

  /** The normal map is only used at quality settings that support it. */
  override setMaterial(name = '2dShadowDark', useNormalMap = false, normalMapName: string | null = null): void {
    if (name === KEEP_MATERIAL || this.defers(this.setMaterial, name, useNormalMap, normalMapName)) return
    const display = this.skinArmatureDisplay
    if (!display) return
    if (display.getMaterial().name === name) {
      keepMaterial(display)
      return
    }
    this.useNormalMap = Config.useNormalMap && useNormalMap
    this.normalMapName = normalMapName
    if (this.useNormalMap) applyMaterial(display, '2dSpriteNormalMap', normalMapName)
    else if (name) applyMaterial(display, name, null)
  }

  removeMaterial(): void {
    if (!this.defers(this.removeMaterial) && this.skinArmatureDisplay) applyMaterial(this.skinArmatureDisplay, '2d-sprite', null)
  }

  // --- returning it for reuse

  override free(): void {
    const { animationName } = this
    this.slots.clear()
    this.animationName = ''
    if (this.isDisposed) {
      Log.w(TAG, 'AniDbSkin/free节点node不可用')
      return
    }
    this.waiting.length = 0
    this.premultipliedAlpha = false
    this.leaveBackground()
    this.setPosition(0, 0)
    this.rotation = 0
    this.slotIsLighting = null
    this.isComplete = false
    this.totalTime = 0
    this.state = null
    this.removeFromParent()
    skinHooks.registry()?.recoverDB(this.bundleName, this.path, this)
    if (!this.isReady) return
    this.removeMaterial()
    if (animationName) this.stop(animationName)
    this.restAnimation()
    this.content?.removeFromParent()
    this.skinArmatureDisplay?.off('complete', this.onPlayComplete, this)
  }

  override dispose(): void {
    if (this.isDisposed) Log.w(TAG, 'AniDbSkin/dispose节点node不可用')
    // Needed too when the node was destroyed with its parent: otherwise the factory would count the skin as in use for ever.
    this.leaveBackground()
    skinHooks.registry()?.removeDB(this.bundleName, this.path, this)
    this.content?.destroy()
    this.content = null
    this.skinArmatureDisplay = null
    this.armature = null
    this.state = null
    this.bundleName = ''
    this.path = ''
    this.armatureId = ''
    super.dispose()
  }
}
