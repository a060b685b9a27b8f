import { BundleDefine, FrameType } from '#common/define/Enums'
import type { NobleInfo } from '#models/vo/NobleInfo'
import { assets } from '#platform/engine/assets/assets'
import { Sprite } from '#platform/engine/render/Sprite'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { Vec2 } from '#platform/util/geometry'
import type { FrameTypeData } from '#tables/readers/FrameConfig'
import { NoblePrivilegeConfig } from '#tables/readers/NoblePrivilegeConfig'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { TextureUtils } from '#widgets/pictures/TextureUtils'
import { webAddress } from '#widgets/web/webAddress'

/** Place and size of the VIP badge; `pos` is its middle. */
export interface BadgeOptions {
  scaleX?: number
  scaleY?: number
  pos?: Vec2
}

export const BADGE = { width: 112, height: 88, scale: 0.5, pos: { x: 15, y: 10 } }
/** On narrower avatars the badge is smaller and further outside, so that it does not hide the face. */
const USUAL_HEAD_WIDTH = 76
const SMALL_BADGE_POS = { x: 0.14, y: 0.04 }

/** A decoration in its container: the frame, the player's picture in it and the VIP badge. `FrameMgr` hands them out. */
export class FrameBox extends FuiComponent {
  fData: FrameTypeData | null = null
  /** Address of the picture; "" without one. */
  m_pUrl = ''
  noble: NobleInfo | null = null

  private frame: FuiComponent | null = null
  private avatar: Sprite | null = null
  private badge: ImageLoaderCom | null = null

  /** The frame's package has to be loaded. */
  initData(row: FrameTypeData, url = '', width?: number, height?: number, noble?: NobleInfo | null, options?: BadgeOptions | null): void {
    this.fData = row
    this.frame = FuiPackage.create<FuiComponent>(row.icon, row.icon)
    if (!this.frame) {
      console.error('传入了无法找到资源的数据: ', row)
      return
    }
    const box = this.frame.findChild('box')
    this.avatar = box?.node.addComponent(Sprite) ?? null
    this.m_pUrl = url
    if (box && url) this.loadIcon(url, box.width, box.height)
    this.setContainerSize(row, width, height)
    this.addChild(this.frame)
    const isSmallHead = row.type === FrameType.Head && !!width && width < USUAL_HEAD_WIDTH
    this.setNoble(noble, options ?? (isSmallHead ? smallBadge(width) : null))
  }

  /** Frames of avatars are scaled, all others stretched. */
  setContainerSize(row: FrameTypeData, width?: number, height?: number): void {
    const { frame } = this
    if (!frame) return
    if (row.type === FrameType.Head) frame.setScale(width ? width / frame.width : frame.scaleX, height ? height / frame.height : frame.scaleY)
    else frame.setSize(width || frame.width, height || frame.height)
  }

  setNoble(noble?: NobleInfo | null, options?: BadgeOptions | null): void {
    this.noble = noble ? { level: noble.level, setUp: noble.setUp } : null
    this.badge?.dispose()
    this.badge = null
    if (!noble?.level || !NoblePrivilegeConfig.inst.canShowVip(noble)) return
    const { x, y } = options?.pos ?? BADGE.pos
    this.badge = this.addChild(ImageLoaderCom.createLite(null, BADGE.width, BADGE.height))
    this.badge.setPivot(0.5, 0.5, true)
    this.badge.setScale(options?.scaleX ?? BADGE.scale, options?.scaleY ?? BADGE.scale)
    this.badge.setPosition(x, y)
    this.badge.loadBundle(BundleDefine.VIP_ICON, noble.level)
  }

  /** If the picture can't be loaded, the frame doesn't change. */
  loadIcon(url: string, width: number, height: number): void {
    const { avatar } = this
    this.m_pUrl = url
    assets.loadRemoteImage(webAddress(url), (_error, texture) => {
      if (!texture || !avatar || avatar !== this.avatar || url !== this.m_pUrl) return
      if (!avatar.node.isValid) {
        console.log('loadIcon传入的node不可用')
        return
      }
      avatar.spriteFrame?.destroy()
      avatar.spriteFrame = new SpriteFrame(texture)
      TextureUtils.setFixedScale(avatar.node, width, height)
    })
  }

  /** Empties it for the next frame. */
  retrieve(): void {
    this.avatar?.spriteFrame?.destroy()
    this.removeChildren(0, -1, true)
    this.removeFromParent()
    this.fData = null
    this.m_pUrl = ''
    this.noble = null
    this.frame = null
    this.avatar = null
    this.badge = null
  }
}

function smallBadge(width: number): BadgeOptions {
  const scale = (BADGE.scale * width) / USUAL_HEAD_WIDTH
  return { scaleX: scale, scaleY: scale, pos: { x: SMALL_BADGE_POS.x * width, y: SMALL_BADGE_POS.y * width } }
}
