/*
 * Lays a tinted sprite over the scene and controls it in two independent ways. The fades tween the
 * node's colour between black and white, while the danger distance sets a colour on the material.
 * updateflow only stores the wanted colour, and ecsUpdate applies it in the next frame. Texture
 * and material load separately and may arrive in either order, so a colour chosen earlier is kept
 * until the material exists.
 */
import { bindToBattleChild } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { BundleDefine } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { globalBus } from '#framework/LocalEventDispatcher'
import { LoadMgr } from '#framework/load/LoadMgr'
import { Material } from '#platform/engine/render/Material'
import { Sprite } from '#platform/engine/render/Sprite'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import { Texture } from '#platform/engine/render/Texture'
import type { Tween } from '#platform/engine/tween'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { Color } from '#platform/util/Color'
import { CommConfig } from '#tables/readers/CommConfig'

const WHITE = '#FFFFFF'
/** The camera shifts the layer by up to a quarter of the screen each way. */
const SIZE_IN_SCREENS = 1.5
const FADE_SECONDS = 0.75

/** The fog over the scene. It adds light, so black hides it; it turns red near danger. */
export class AirLayer extends FuiComponent {
  private fog: FuiComponent | null = null
  private m_pSprite: Sprite | null = null
  private m_pMaterial: Material | null = null
  /** The colour that is applied; "" before the first one. */
  private m_pColorStr = ''
  /** From 0 (red, because a danger is near) to 255 (white); null while no danger is near enough to colour the fog. */
  private whiteness: number | null = null
  private m_pSpColor = ''
  /**
   * The tween changes this object in place, so a fade that interrupts another starts from the
   * brightness reached so far.
   */
  private readonly brightness = { value: 255 }
  private gTween: Tween<{ value: number }> | null = null

  addFog(): void {
    const fog = new FuiComponent()
    const sprite = fog.node.addComponent(Sprite)
    fog.setPivot(0.5, 0.5, true)
    // Hidden until the first of the two loads below has finished.
    fog.visible = false
    this.fog = this.addChild(fog)
    this.m_pSprite = sprite
    fitFog(fog)
    CombatApi.scope.listen(globalBus(), MainNotes.WINDOW_RESIZE, () => fitFog(fog))
    const loads = LoadMgr.getInstance()
    loads.loadRes(BundleDefine.SHADER, 'assets/fog', Texture, (texture) => {
      // The layer may be disposed while the load is running, and the sprite must not be touched
      // after that.
      if (!fog.isDisposed) this.showTexture(fog, sprite, texture)
    })
    loads.loadRes(BundleDefine.SHADER, 'Fog', Material, (material) => {
      if (!fog.isDisposed) this.useMaterial(fog, sprite, material)
    })
  }

  animShow(): void {
    this.fadeTo(255)
  }

  animHide(): void {
    this.fadeTo(0)
  }

  /** Red inside `near`, fading to white at `far`. */
  updateflow(distance: number, far: number, near: number): void {
    // With near 100 and far 300, a distance of 200 gives 255 * 0.5, rounded to 128, a light red.
    // Anything nearer than 100 is clamped to 0.
    const whiteness = distance > far ? null : Math.round(255 * Math.max(0, (distance - near) / (far - near)))
    if (whiteness === this.whiteness) return
    this.whiteness = whiteness
    this.m_pSpColor = whiteness === null ? '' : new Color(255, whiteness, whiteness).toHex()
  }

  /** Called in every frame. */
  ecsUpdate(): void {
    // This colour takes precedence over the danger colour. Without either, the material keeps its
    // own colour until one has been applied; from then on the fog returns to white.
    if (CombatApi.battleProxy.hasJiangShi) this.changeFogColor(CommConfig.inst.jiangsiAirColor || WHITE)
    else if (this.m_pSpColor || this.m_pColorStr) this.changeFogColor(this.m_pSpColor || WHITE)
  }

  changeFogColor(hex: string): void {
    if (hex === this.m_pColorStr) return
    // Remembered even while there is no material, since useMaterial applies it later.
    this.m_pColorStr = hex
    this.m_pMaterial?.setProperty('mainColor', Color.fromHex(hex))
    this.m_pSprite?.refreshMaterial()
  }

  override dispose(): void {
    // The tween runs in the battle's scope, not in this component, so it would go on colouring the
    // node after disposal.
    this.gTween?.stop()
    super.dispose()
  }

  private showTexture(fog: FuiComponent, sprite: Sprite, texture: Texture): void {
    sprite.sizeMode = 'custom'
    sprite.spriteFrame = new SpriteFrame(texture)
    sprite.srcBlend = 'srcColor'
    sprite.dstBlend = 'dstAlpha'
    fog.visible = true
  }

  private useMaterial(fog: FuiComponent, sprite: Sprite, material: Material): void {
    this.m_pMaterial = material.variant(sprite)
    if (this.m_pColorStr) this.m_pMaterial.setProperty('mainColor', Color.fromHex(this.m_pColorStr))
    sprite.setMaterial(this.m_pMaterial)
    fog.visible = true
  }

  private fadeTo(value: number): void {
    const fog = this.fog
    if (!fog) return
    const tint = new Color()
    // Two running fades would both write the same brightness.
    this.gTween?.stop()
    this.gTween = CombatApi.scope
      .tween(this.brightness)
      .to(FADE_SECONDS, { value }, { easing: 'smooth' })
      .onUpdate((now) => {
        tint.r = tint.g = tint.b = Math.round(now.value)
        fog.node.color = tint
      })
      .start()
  }
}

function fitFog(fog: FuiComponent): void {
  const { width, height } = GlobalValue.getScreenSize()
  // On a screen 1000 wide the fog is 1500 wide and centred, which leaves 250 to spare on each
  // side.
  fog.setSize(SIZE_IN_SCREENS * width, SIZE_IN_SCREENS * height)
  fog.setPosition(width / 2, height / 2)
}

bindToBattleChild(AirLayer, 'UISkin', 'airLayer')
