import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { Vector2 } from '#battle/geometry/Vector2'
import { InteractiveGrass } from '#battle/scene/map/InteractiveGrass'
import { BundleDefine } from '#common/define/Enums'
import { ShaderDefine } from '#common/define/ShaderDefine'
import { LoadMgr } from '#framework/load/LoadMgr'
import type { AssetType } from '#platform/engine/assets/Asset'
import { Material } from '#platform/engine/render/Material'
import type { Sprite } from '#platform/engine/render/Sprite'
import { Texture } from '#platform/engine/render/Texture'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiImage } from '#platform/ui/FuiImage'
import type { Rect, Vec2 } from '#platform/util/geometry'
import type { MapTypeData } from '#tables/readers/MapConfig'

/** How much the alpha changes in each tick. */
const FADE_STEP = 0.13

/** One image of the map, drawn with a material that knows of light. */
export class BattleMapLayerInfo extends FuiComponent {
  sprite: Sprite | undefined
  /** Grass in front of the figures. It is shown only around the viewed figure, for it would also cover those who stand before it. */
  isCover = false
  /** The patch of grass that a cover belongs to. */
  private patch: number | undefined
  private grass: InteractiveGrass | undefined
  /** The image's place while the map area has no offset. */
  private readonly origin: Vec2
  private readonly mapAreaOffset: Vec2 = { x: 0, y: 0 }
  /** Around the image at its origin. */
  private readonly bounds: Record<'left' | 'top' | 'right' | 'bottom', number>

  constructor(
    image: FuiImage,
    /** True if the image moves with the offset of the current map area. */
    readonly isBase: boolean,
  ) {
    super()
    this.touchable = false
    this.setSize(image.width, image.height)
    this.setPivot(image.pivotX, image.pivotY, image.pivotAsAnchor)
    this.setScale(image.scaleX, image.scaleY)
    this.setPosition(image.x, image.y)
    this.rotation = image.rotation
    this.origin = { x: image.x, y: image.y }
    this.bounds = this.calcAABB()
  }

  init(renderer: new () => Sprite, image: FuiImage): void {
    this.sprite = Object.assign(this.node.addComponent(renderer), { sizeMode: 'custom', type: image.spriteType, spriteFrame: image.spriteFrame })
  }

  updateShadowShader(materialName: string, done?: () => void): void {
    this.load(BundleDefine.SHADER, ShaderDefine.getShaderName(materialName), Material, (material, sprite) => {
      sprite.setMaterial(material.variant(sprite))
      done?.()
    })
  }

  /** Normal maps are named after the atlas page that they belong to. A map may have none. */
  loadNormalMap(atlasFile: string, { normalMapdir }: MapTypeData): void {
    if (!normalMapdir) return
    const [page] = atlasFile.slice(atlasFile.lastIndexOf('/') + 1).split('.')
    this.load(BundleDefine.NORMALMAP, `${normalMapdir}/${page}`, Texture, (texture, sprite) => sprite.getMaterial().setProperty('normalMap', texture))
  }

  addInteractiveGrass(weight: number): void {
    this.load(BundleDefine.SHADER, ShaderDefine.InteractiveGrass, Material, (material, sprite) => {
      const { left, top, right, bottom } = this.bounds
      sprite.setMaterial(material)
      this.grass = this.node.addComponent(InteractiveGrass)
      this.grass.init(material, weight)
      this.grass.setTriggerBox(left, top, right - left, bottom - top)
    })
  }

  /** Shows the image only while it reaches into the view, which is in scene units. */
  checkInArea(view: Rect): void {
    if (this.isBase) this.followMapArea()
    const { bounds } = this
    const x = view.x - this.mapAreaOffset.x
    const y = view.y - this.mapAreaOffset.y
    const isInView = bounds.right >= x && bounds.left <= x + view.width && bounds.bottom >= y && bounds.top <= y + view.height
    this.visible = CombatDefine.SHOW_ALL_MAP_NODE || isInView
  }

  updateInteractiveGrass(x: number, y: number, time: number): void {
    if (this.grass && this.visible) this.grass.triggeer(x, y, time)
  }

  /** `patch`: the patch of grass that the viewed figure stands in; 0: none. */
  coverViewer(patch: number): void {
    if (!this.isCover) return
    const { left, top, right, bottom } = this.bounds
    this.patch ??= CombatApi.sceneProxy.isInGrass((left + right) / 2, (top + bottom) / 2)
    const alpha = this.patch === patch ? 1 : 0
    if (this.alpha !== alpha) this.alpha = this.alpha > alpha ? Math.max(alpha, this.alpha - FADE_STEP) : Math.min(alpha, this.alpha + FADE_STEP)
  }

  private followMapArea(): void {
    const area = CombatApi.meshMap.currentMapArea
    const offset = this.mapAreaOffset
    if (!area || (area.mapOffsetX === offset.x && area.mapOffsetY === offset.y)) return
    offset.x = area.mapOffsetX
    offset.y = area.mapOffsetY
    this.setPosition(this.origin.x + offset.x, this.origin.y + offset.y)
  }

  /** An image grows and turns about its pivot. */
  private calcAABB() {
    const { width, height, pivotX, pivotY } = this
    const pivot = this.pivotAsAnchor ? this.origin : { x: this.x + pivotX * width, y: this.y + pivotY * height }
    const corners = [0, 1].flatMap((u) => [0, 1].map((v) => new Vector2((u - pivotX) * width * this.scaleX, (v - pivotY) * height * this.scaleY)))
    for (const corner of corners) corner.rotateAroundOrigin((this.rotation * Math.PI) / 180, false)
    const xs = corners.map(({ x }) => Math.floor(pivot.x + x))
    const ys = corners.map(({ y }) => Math.floor(pivot.y + y))
    return { left: Math.min(...xs), top: Math.min(...ys), right: Math.max(...xs), bottom: Math.max(...ys) }
  }

  /** Assets that arrive after the battle are ignored. */
  private load<A extends Material | Texture>(bundle: string, path: string, type: AssetType<A>, done: (asset: A, sprite: Sprite) => void): void {
    LoadMgr.getInstance().loadRes(bundle, path, type, (asset) => {
      if (this.sprite && !this.isDisposed) done(asset, this.sprite)
    })
  }
}
