import { bindArrowKind } from '#battle/context/arrows'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { selectPage } from '#widgets/selectPage'
import { SceneSprite } from '#widgets/skins/SceneSprite'

/** The ring is drawn this much narrower than the skill's reach. */
const RING_BORDER = 20

/** The circles around the hero while the player aims at an area: one for the reach, a small one for the target. */
export class BattleAreaCircleComp extends SceneSprite {
  smallComp!: FuiComponent
  private greenCom!: FuiObject

  override onConstruct(): void {
    super.onConstruct()
    this.smallComp = this.getChild('smallComp')
    this.greenCom = this.getChild('greenCom')
  }

  /** 0 green, 1 red. */
  get curSelectIndex(): number {
    return this.getController('c1').selectedIndex
  }

  setType(type: number): void {
    selectPage(this, 'c1', type)
    selectPage(this.smallComp, 'c1', type)
  }

  setSmallCompRad(radius: number): void {
    if (radius > 0) this.smallComp.setSize(2 * radius, 2 * radius)
  }

  setCompScale(diameter: number): void {
    if (!(diameter > 0)) return
    const { width, height } = this.greenCom
    for (const ring of [this.greenCom, this.getChild('redCom')]) ring.setScale((diameter - RING_BORDER) / width, (diameter - RING_BORDER) / height)
  }

  /** `x` and `y` are the offset of the stick's thumb. */
  setSmallPos(x: number, y: number, stickWidth: number): void {
    const { width, height, scaleX, scaleY } = this.greenCom
    this.smallComp.setPosition((width * scaleX * x) / stickWidth, (height * scaleY * y) / stickWidth)
  }

  reset(): void {
    this.smallComp.setPosition(0, 0)
    this.setType(0)
  }
}

// Tables name the items, and skins have variants of them.
bindArrowKind('circle', BattleAreaCircleComp)
