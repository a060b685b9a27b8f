/*
 * Draws one prize, or an empty frame, as a list cell. A virtual list reuses its cells, so setData
 * may follow another prize and has to replace or hide what that one left. The icon picture and the
 * stone share one holder, comIcon: showIcon may move it first, and addStone, run afterwards for
 * stone prizes, has the last word on its place.
 */
import { AlignType, BundleDefine } from '#common/define/Enums'
import { MyComponent } from '#framework/module/MyComponent'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { Tagged } from '#platform/ui/text/Tagged'
import type { Prize } from '#widgets/features/shop/treasure/prizes'
import { isOwnedForever, PrizeType } from '#widgets/features/shop/treasure/prizes'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { selectPage } from '#widgets/selectPage'

/** The place of the icon's holder, before a row's offset. */
const ICON_AT = { x: 22, y: 1 }

/** A prize in the list of the pool or of the exchange. */
export class StorePoolItem extends MyComponent(FuiButton) {
  /** The item of its package that stands for stones. */
  protected stoneItem = 'StoneIcon'
  private ldrBg!: FuiLoader
  private comIcon!: FuiComponent
  private stone: FuiObject | null = null
  /** Where stones are: pictures have places of their own. */
  private stoneTop = 0

  override onConstruct(): void {
    super.onConstruct()
    // Read before showIcon can move the holder, while it still has its designed position.
    this.stoneTop = this.comIcon.y
  }

  /** Without a prize the frame is empty. */
  setData(prize: Prize | null): void {
    const pkgName = this.packageItem!.owner.name
    this.name = `prize${prize?.id ?? ''}`
    this.ldrBg.url = FuiPackage.itemUrl(pkgName, `treasureFrame_${prize ? prize.frame : 'null'}`)
    this.title = Tagged.of(prize?.desc)
    this.comIcon.visible = !!prize
    selectPage(this, 'level', prize?.level ?? 0)
    selectPage(this, 'have', !!(prize && isOwnedForever(prize)))
    if (!prize) return
    // The text belongs to the component loaded through the url above, so it can be filled only
    // after that.
    this.ldrBg.component!.getChild('txtDesc').text = Tagged.of(prize.desc)
    this.showIcon(prize)
    // Without this, a reused cell would pile up stones.
    this.stone?.dispose()
    this.stone = prize.type === PrizeType.Stone ? this.addStone(pkgName) : null
  }

  private showIcon({ frameIcon, frameIconOffset }: Prize): void {
    const icon = ImageLoaderCom.inside(this.comIcon)
    icon.visible = !!frameIcon
    if (!frameIcon) return
    // An offset of [4, -2] puts the holder at 26, -1; without one it goes to 22, 1.
    const [x = 0, y = 0] = frameIconOffset ?? []
    icon.setAlign(AlignType.H_LEFT)
    icon.loadBundle(BundleDefine.TREASURE_ICON, frameIcon)
    this.comIcon.setPosition(ICON_AT.x + x, ICON_AT.y + y)
  }

  private addStone(pkgName: string): FuiObject {
    const stone = this.comIcon.addChild(FuiPackage.create(pkgName, this.stoneItem) as FuiObject)
    this.comIcon.setPosition(ICON_AT.x, this.stoneTop)
    // Aligns the stone right: in a holder 100 wide, a stone 30 wide gets x 70.
    stone.x = this.comIcon.width - stone.width
    return stone
  }
}
