import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { pickItem } from '#battle/context/pickUp'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { IconBox } from '#battle/hud/pieces/IconBox'
import { onScreen, onTouches } from '#battle/hud/pieces/touches'
import { BundleDefine, FixType } from '#common/define/Enums'
import { getQualityColor } from '#common/qualityColors'
import type { RawTouch } from '#platform/engine/input'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { selectPageIfThere } from '#widgets/selectPage'

/** A finger that moves this far scrolls the list and picks nothing up. */
const SCROLL_DISTANCE = 15

/** A row of the pick-up list. */
export class PickItem extends FuiComponent {
  /** null while the row is leaving. */
  entity: CoreEntity | null = null
  /** Tells whether `entity` is still the same, because entities are pooled. */
  hashCode = ''
  /** The height that the row takes in the list; it shrinks while the row is leaving. */
  takenHeight = 0
  private picture!: IconBox
  private startY = 0
  private canClick = false

  override onConstruct(): void {
    super.onConstruct()
    this.picture = new IconBox(this.getChild('box'), FixType.FIX_HEIGHT)
    onTouches(this, this, this.press, undefined, this.move)
    // A touch that is cancelled, for example by a call, picks nothing up.
    this.node.on('touch-end', this.release, this)
  }

  showItem(entity: CoreEntity): void {
    const name = this.getChild('nameTxt')
    const item = entity.itemComp
    this.entity = entity
    this.hashCode = entity.hashCode
    this.takenHeight = this.height
    this.canClick = false
    this.getTransition('hide').stop()
    this.getTransition('show').play()
    this.picture.clear()
    this.picture.show(BundleDefine.ITEM_ICON, item?.typeData.icon)
    name.text = item?.typeData.name
    name.color = getQualityColor(item?.num ?? 1)
    selectPageIfThere(this, 'element', item?.color ?? 0)
  }

  hideItem(): void {
    this.entity = null
    this.getTransition('show').stop()
    this.getTransition('hide').play()
  }

  private press(touch: RawTouch): void {
    this.startY = touch.y
    this.canClick = true
  }

  private move(touch: RawTouch): void {
    if (Math.abs(touch.y - this.startY) >= SCROLL_DISTANCE) this.canClick = false
  }

  private release(touch: RawTouch): void {
    const { x, y } = onScreen(touch)
    if (this.canClick && this.containsPoint(x, y) && this.entity?.hashCode === this.hashCode) pickItem(this)
  }
}

bindToBattleUi(PickItem, BATTLE_UI, 'PickItem')
