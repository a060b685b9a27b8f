/*
 * Fills a two-column grid with pictures from the player's own customisation data and sends a
 * request when one is clicked. One of the two init methods reads the slots and calls `createItem`
 * for each entry that has a config row. Neither removes earlier items, so a second call would put
 * new ones on top of the old.
 */
import { bindToBattleChild, createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { refuse } from '#battle/context/player'
import { passedTime } from '#common/BattleTime'
import { BundleDefine, CustomizeType, FixType } from '#common/define/Enums'
import type { FuiButton } from '#platform/ui/FuiButton'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { SprayPaintConfig } from '#tables/readers/SprayPaintConfig'
import { StickerConfig } from '#tables/readers/StickerConfig'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { selectPage } from '#widgets/selectPage'

/** Slot number to id. */
type Slots = Record<string, number>

const LAST_STICKER_SLOT = 10

/** The stickers, or the spray paints, that the player has put into his slots. */
export class BattleChatStickerPanel extends FuiComponent {
  /** Stickers leave no gaps between them. */
  initSticker(): void {
    const me = CombatApi.battleProxy.getMyRoleInfo()
    const bySide = me?.useCustomize?.[CustomizeType.sticker] as Record<number, Slots> | undefined
    // Whole-number keys are listed in ascending order, so the items follow their slots. With slots
    // 2, 5 and 12 filled, 12 is left out and the others get indexes 0 and 1. An id without a
    // config row takes no place either.
    const rows = Object.entries((me && bySide?.[me.roleType]) ?? {})
      .filter(([slot]) => Number(slot) <= LAST_STICKER_SLOT)
      .flatMap(([, id]) => StickerConfig.inst.getTypeData(id, false) ?? [])
    for (const [index, { id, resId }] of rows.entries()) this.createItem(BundleDefine.STICKER, index, resId).onClick(() => useSticker(id))
  }

  /** Spray paints keep the places of their slots. */
  initSprayPaint(): void {
    // Unlike stickers, these slots aren't divided by role type.
    const slots = CombatApi.battleProxy.getMyRoleInfo()?.useCustomize?.[CustomizeType.sprayPaint] as Slots | undefined
    for (const [slot, id] of Object.entries(slots ?? {})) {
      const row = SprayPaintConfig.inst.getTypeData(id, false)
      // The slot number itself is the index, so an empty slot or an unknown id leaves a hole in
      // the grid.
      if (row) this.createItem(BundleDefine.SPRAY_PAINT, Number(slot), row.resId).onClick(() => useSprayPaint(row.id))
    }
  }

  /** The items are in two columns; three children of the package give their positions. */
  createItem(bundle: string, index: number, resId: string): FuiButton {
    const [first, right, below] = ['ref0', 'refX1', 'refY1'].map((name) => this.getChild(name))
    const cell = this.addChild(createBattleUi<FuiButton>('ChatStickerItem')!)
    cell.setSize(first.width, first.height)
    // Even indexes go left, odd ones right, and each pair is a row. With `first.y` 10 and
    // `below.y` 90, index 5 lands in the right column at 10 + 80 * 2 = 170.
    cell.setPosition(index % 2 === 0 ? first.x : right.x, first.y + (below.y - first.y) * Math.trunc(index / 2))
    const picture = ImageLoaderCom.createLite(cell.getChild<FuiComponent>('box'))
    picture.setFixed(FixType.SHOW_ALL)
    picture.loadBundle(bundle, resId)
    selectPage(this, 'noData', 0)
    return cell
  }

  override onConstruct(): void {
    super.onConstruct()
    // Page 1 stays if no item is ever created; the first `createItem` switches to page 0.
    selectPage(this, 'noData', 1)
  }
}

function useSticker(id: number): void {
  const { chat } = CombatApi.battleProxy
  if (chat.isInUseStickerCD) refuse('表情发太快了，先缓缓哦')
  else {
    // Noted at sending, without waiting for an answer. Spray paints keep a time of their own.
    chat.lastUseStickerTimeMs = passedTime()
    CombatApi.link.requests.useSticker(id)
  }
}

function useSprayPaint(id: number): void {
  const { chat } = CombatApi.battleProxy
  if (chat.isInUseSprayPaintCD) refuse('喷漆发太快了，先缓缓哦')
  else {
    chat.lastUseSprayPaintTimeMs = passedTime()
    CombatApi.link.requests.useSprayPaint(id)
  }
}

bindToBattleChild(BattleChatStickerPanel, 'ChatUI', 'stickerPanel', 'sprayPaintPanel')
