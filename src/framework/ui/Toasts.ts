import { BLACK_TIPS_TYPE } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { GameBlackUI } from '#framework/ui/GameBlackUI'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { netHooks } from '#net/netHooks'
import type { Tween } from '#platform/engine/tween'
import { tween } from '#platform/engine/tween'
import { FuiPackage } from '#platform/ui/FuiPackage'

interface Toast {
  kind: BLACK_TIPS_TYPE
  view: GameBlackUI
  motion: Tween<GameBlackUI>
}

/** Heights on the screen between which a toast rises. */
const LOW = 260
const HIGH = 100

/** Toasts are used again, because every refused request shows one. Only the newest is visible. */
export class Toasts {
  private static readonly idle = new Map<BLACK_TIPS_TYPE, GameBlackUI[]>()
  private static current: Toast | null = null

  /** `fontName`: a bitmap font of the common package. null while that package isn't there. */
  static show(text: unknown, fontName = '', startY = LOW, endY = HIGH): GameBlackUI | null {
    Toasts.takeDown()
    const kind = kindFor(fontName)
    const view = Toasts.idle.get(kind)?.pop() ?? FuiPackage.create(UIDefine.commui, kind, GameBlackUI)
    if (!view) return null
    view.setTxt(text, fontName)
    view.alpha = 0
    view.y = startY
    const motion = tween(view)
      .to(0.5, { y: endY, alpha: 1 }, { easing: 'sineOut' })
      .delay(1)
      .to(0.5, { alpha: 0 })
      .call(() => Toasts.takeDown())
      .start()
    Toasts.current = { kind, view, motion }
    return MyLayerMgr.instance.gameMessageLayer.addChild(view)
  }

  private static takeDown(): void {
    if (!Toasts.current) return
    const { kind, view, motion } = Toasts.current
    Toasts.current = null
    motion.stop()
    view.removeFromParent()
    const idle = Toasts.idle.get(kind)
    if (idle) idle.push(view)
    else Toasts.idle.set(kind, [view])
  }
}

function kindFor(fontName: string): BLACK_TIPS_TYPE {
  if (fontName) return BLACK_TIPS_TYPE.ATLAS_FONT
  return GlobalValue.isInBattle && !GlobalValue.isInSettlement ? BLACK_TIPS_TYPE.GAME : BLACK_TIPS_TYPE.LOBBY
}

netHooks.toast = (text) => void Toasts.show(text)
