import { BLACK_TIPS_TYPE } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { GameBlackUI } from '#framework/ui/GameBlackUI'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { netHooks } from '#net/netHooks'
import type { Tween } from '#platform/engine/tween'
import { tween } from '#platform/engine/tween'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { TextValue } from '#platform/ui/text/Tagged'

interface Toast {
  kind: BLACK_TIPS_TYPE
  view: GameBlackUI
  animation: Tween<GameBlackUI>
}

/** Where a toast begins to rise, and where it stops. */
const START_Y = 260
const END_Y = 100

/** Short messages that go by themselves. There is one at a time: a new one replaces it. Their objects are reused. */
export class Toasts {
  private static readonly unused = new Map<BLACK_TIPS_TYPE, GameBlackUI[]>()
  private static current: Toast | null = null

  /** `fontName`: a bitmap font of the common package. null while that package isn't there. */
  static show(text: TextValue, fontName = '', startY = START_Y, endY = END_Y): GameBlackUI | null {
    Toasts.removeCurrent()
    const kind = kindFor(fontName)
    const view = Toasts.unused.get(kind)?.pop() ?? FuiPackage.create(UIDefine.commui, kind, GameBlackUI)
    if (!view) return null
    view.setTxt(text, fontName)
    view.alpha = 0
    view.y = startY
    const animation = tween(view)
      .to(0.5, { y: endY, alpha: 1 }, { easing: 'sineOut' })
      .delay(1)
      .to(0.5, { alpha: 0 })
      .call(() => Toasts.removeCurrent())
      .start()
    Toasts.current = { kind, view, animation }
    return MyLayerMgr.instance.gameMessageLayer.addChild(view)
  }

  private static removeCurrent(): void {
    if (!Toasts.current) return
    const { kind, view, animation } = Toasts.current
    Toasts.current = null
    animation.stop()
    view.removeFromParent()
    const unused = Toasts.unused.get(kind)
    if (unused) unused.push(view)
    else Toasts.unused.set(kind, [view])
  }
}

function kindFor(fontName: string): BLACK_TIPS_TYPE {
  if (fontName) return BLACK_TIPS_TYPE.ATLAS_FONT
  return GlobalValue.isInBattle && !GlobalValue.isInSettlement ? BLACK_TIPS_TYPE.GAME : BLACK_TIPS_TYPE.LOBBY
}

netHooks.toast = (text) => void Toasts.show(text)
