/*
 * Creates screens of the tutorials' package by name and adds them to the game message layer. Those
 * created with `storage` are kept under their name until remove or dispose; the others aren't
 * tracked here, so neither call reaches them. The mask needs maskModule before showMask and is
 * reused between steps. Mask and film are held apart from the stored screens, and dispose ends
 * them all.
 */
import { GlobalValue } from '#common/GlobalValue'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { GUIDE_UI, GuideBaseComp } from '#modules/guide/screens/GuideBaseComp'
import { GuideMaskComp } from '#modules/guide/screens/GuideMaskComp'
import type { MaskParam } from '#modules/guide/screens/GuideMdouleMask'
import { GuideMdouleMask } from '#modules/guide/screens/GuideMdouleMask'
import { GuideVideoUI } from '#modules/guide/screens/intro/GuideVideoUI'
import { GuideCommTxtComp } from '#modules/guide/screens/prompts'
import type { StepParam } from '#modules/guide/steps/Step'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { AudioItem } from '#services/sound/AudioItem'
import type { SoundId } from '#services/sound/BaseSoundMgr'
import { SoundMgr } from '#services/sound/SoundMgr'

/** What the two tutorials of the humans-first order both show. */
export const BASE_SCREENS = {
  MaskUI: GuideMdouleMask,
  FllowTxtCom4: GuideMaskComp,
  CommTxtCom1: GuideCommTxtComp,
  CommTxtCom2: GuideCommTxtComp,
  videoUI: GuideVideoUI,
}

/** Everything that a tutorial shows and says above the game: screens, the mask, the film and the voice. */
export class GuideScreens {
  mask: GuideMdouleMask | undefined
  /** Screens that a later step will remove, by item. */
  private readonly m_pUIDic = new Map<string, FuiObject>()
  private m_pGuideVideoUI: GuideVideoUI | undefined
  private m_pCurAudioItem: AudioItem | undefined

  /**
   * A film that has left its parent no longer counts, though the field still holds it.
   */
  get showsVideo(): boolean {
    return !!this.m_pGuideVideoUI?.parent
  }

  has(name = ''): boolean {
    return this.m_pUIDic.has(name)
  }

  create(param: StepParam): void {
    const { name = '', posY } = param
    const screen = FuiPackage.create(GUIDE_UI, name)
    if (!screen) return
    screen.name = name
    // The presence of the key counts, not its value. A stored screen of the same name is disposed
    // first, or the map would lose its reference to it.
    if ('storage' in param) {
      this.remove(name)
      this.m_pUIDic.set(name, screen)
    }
    if (posY !== undefined) screen.y = posY
    if ('left' in param) screen.x = GlobalValue.screenPaddingWidth
    // Silences the voice that playVoice started, so that it doesn't run into the screen's own
    // sound.
    if ('soundId' in param) this.m_pCurAudioItem?.stopAllEffect()
    if (screen instanceof GuideBaseComp) screen.setData(param)
    show(screen)
  }

  remove(name = ''): void {
    this.m_pUIDic.get(name)?.dispose()
    this.m_pUIDic.delete(name)
  }

  /** From now on the mask looks for its elements in that content. */
  maskModule(content: FuiComponent): void {
    // The mask's own `clear` and `reset` take it off the layer without disposing it, so one object
    // can be shown again and again.
    this.mask ??= FuiPackage.create(GUIDE_UI, 'MaskUI', GuideMdouleMask) ?? undefined
    this.mask?.setUI(content)
  }

  showMask(param: MaskParam): void {
    // Nothing is added before maskModule has made a mask, or when the mask doesn't find its
    // element.
    if (this.mask?.setData(param)) show(this.mask)
  }

  playVideo(onPlaying: () => void): void {
    this.m_pGuideVideoUI?.dispose()
    this.m_pGuideVideoUI = FuiPackage.create(GUIDE_UI, 'videoUI', GuideVideoUI) ?? undefined
    if (this.m_pGuideVideoUI) show(this.m_pGuideVideoUI).play(onPlaying)
  }

  /** Stops the last voice first, so that only one is heard. */
  playVoice(sound: SoundId | undefined): void {
    this.m_pCurAudioItem?.stopEffect()
    // Without a sound the call only silences the last voice.
    if (sound !== undefined) this.m_pCurAudioItem = SoundMgr.instance.playEffect(sound)
  }

  dispose(): void {
    // Disposing the mask also puts a lifted element back, if its old parent is still in place.
    for (const screen of [...this.m_pUIDic.values(), this.mask, this.m_pGuideVideoUI]) screen?.dispose()
    this.m_pUIDic.clear()
    // With the field empty, a later maskModule makes a new mask instead of taking the disposed
    // one.
    this.mask = this.m_pGuideVideoUI = undefined
  }
}

function show<Screen extends FuiObject>(screen: Screen): Screen {
  if (screen instanceof FuiComponent) FuiUtil.adaptScreenSafeArea(screen)
  return MyLayerMgr.instance.gameMessageLayer.addChild(screen)
}
