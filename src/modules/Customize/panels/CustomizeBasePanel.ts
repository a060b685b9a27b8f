/*
 * Shows the selected entry as an animated preview and plays the sounds of its effects.
 * onConstruct() makes a layer for each preview box in the layout and hands the preview two
 * callbacks, for the start and the end of an effect. A subclass calls updatePreviewWithConfig()
 * with an entry, onFrame() then advances the preview, and the callbacks end in playSound(). The
 * m_pWindowFront flag decides whether sounds may begin.
 */
import { DebugValue } from '#common/DebugValue'
import type { CustomizeType } from '#common/define/Enums'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { CustomizeOpenParams, EntryRow, RoleChoice } from '#modules/Customize/CustomizeData'
import type { CustomizeListItem } from '#modules/Customize/list/CustomizeListItem'
import type { CustomizeListPanel } from '#modules/Customize/list/CustomizeListPanel'
import { CustomizePreview } from '#modules/Customize/preview/CustomizePreview'
import { PreviewLayer } from '#modules/Customize/preview/PreviewLayer'
import { PreviewSounds } from '#modules/Customize/preview/PreviewSounds'
import type { LayerName } from '#modules/Customize/preview/previewArgs'
import { LAYERS } from '#modules/Customize/preview/previewArgs'
import { now } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { CustomizeConfig } from '#tables/readers/CustomizeConfig'
import type { EffectTypeData } from '#tables/readers/EffectConfig'
import { EffectSuffixConfig } from '#tables/readers/EffectSuffixConfig'
import { selectPage } from '#widgets/selectPage'
import { DBParser } from '#widgets/skins/DBParser'

const BOXES: Record<LayerName, string> = { main: 'previewMainBox', front: 'previewFrontBox', back: 'previewBackBox', shadow: 'previewShadowBox' }

function layerIn(box: FuiComponent): PreviewLayer {
  return new PreviewLayer((bundle, path, armature) => {
    const skin = DBParser.instance.getDbSkin(bundle, path, { armature })
    // The lookup may yield no skin; that empty result is passed on and nothing is added to the
    // box.
    skin?.show()
    return skin && box.addChild(skin)
  })
}

/** The part of each page beside the list. It previews the selected entry, with sounds. The window calls its hooks. */
export abstract class CustomizeBasePanel extends MyFuiComponent {
  /**
   * Not assigned in this class. It selects the effect suffix, so it must be set before
   * updatePreviewWithConfig() is called.
   */
  declare customizeType: CustomizeType
  declare listPanel: CustomizeListPanel
  /** Whether a new sound stops the start sound that is playing. End sounds are never stopped by others. */
  protected readonly hasOneSound: boolean = false
  private readonly startSounds = new PreviewSounds()
  private readonly endSounds = new PreviewSounds()

  declare private preview: CustomizePreview
  /** Sounds begin only while no other window lies above. */
  private m_pWindowFront = true

  abstract onPanelLoaded(params?: CustomizeOpenParams): void
  abstract onListItemSelected(item: CustomizeListItem): void
  onRoleChanged(_choice: RoleChoice): void {}

  override onConstruct(): void {
    super.onConstruct()
    const layers = LAYERS.flatMap((name) => {
      const box = this.findChild<FuiComponent>(BOXES[name])
      // A layout may leave out boxes; the empty array drops that layer, so a page with only
      // previewMainBox gets just "main".
      return box ? [[name, layerIn(box)]] : []
    })
    this.preview = new CustomizePreview(Object.fromEntries(layers), {
      started: (effect, suffix) => this.playStratSoundMusic(effect, suffix),
      ended: (effect, suffix) => this.playEndSoundMusic(effect, suffix),
    })
    selectPage(this, 'debug', DebugValue.isDebugOnUI)
  }

  setWindowFront(front: boolean): void {
    // Changes only what may begin from now on; a sound that is already playing goes on.
    this.m_pWindowFront = front
  }

  onPanelUnload(): void {
    this.audioStop()
    // Keeps effects that still start or end after the page is left from making sounds.
    // setWindowFront(true) has to be called before the page is heard again.
    this.m_pWindowFront = false
  }

  protected updatePreviewWithConfig({ id, previewArgs }: EntryRow, skinId: number): void {
    // Comes before the build, so that it ends the previous entry's start sound and not one that
    // the new preview begins.
    if (this.hasOneSound) this.startSounds.disposeAllSound()
    // The start time and the updates in onFrame() must come from the same clock.
    this.preview.build({ config: previewArgs, skinId, suffix: EffectSuffixConfig.inst.getSuffix(this.customizeType, id) }, now())
  }

  override onFrame(): void {
    this.preview.update(now())
  }

  protected playStratSoundMusic(effect: EffectTypeData, suffix: string): void {
    this.playSound(this.startSounds, effect.customizeStartSoundId, suffix)
  }

  protected playEndSoundMusic(effect: EffectTypeData, suffix: string): void {
    this.playSound(this.endSounds, effect.customizeEndSoundId, suffix)
  }

  private playSound(sounds: PreviewSounds, id: number, suffix: string): void {
    // A sound that is due while the window is covered is dropped, not played later.
    if (!this.m_pWindowFront) return
    // An end sound also cuts the start sound, but not the reverse. With hasOneSound, the end of
    // effect A silences A's start sound, and a start sound of B then leaves A's end sound playing.
    if (this.hasOneSound) this.startSounds.disposeAllSound()
    sounds.playSound(id, suffix)
  }

  protected audioStop(): void {
    this.startSounds.disposeAllSound()
    this.endSounds.disposeAllSound()
  }

  /** For testers: shows the kind, the role or item, and the entry. */
  protected updateDebugTxt(subject: string, { id, name }: EntryRow): void {
    const kind = CustomizeConfig.inst.getTypeData(this.customizeType)
    const text = this.findChild('dbgTxt')
    // The text field is optional in the layout.
    if (!kind || !text || !DebugValue.isDebugOnUI) return
    const head = `定制类型：${kind.id} ${kind.name} 使用类型：${kind.useType}-${kind.useSubType} ${kind.useTypeStr}`
    text.text = `${head}\n${subject}\n定制：${id} ${name}`
  }

  override dispose(): void {
    // dispose() may run before onConstruct() has made the preview, hence the optional call.
    // Preview and sounds are ended before the base class disposes the component that holds the
    // boxes.
    this.preview?.clear()
    this.audioStop()
    super.dispose()
  }
}
