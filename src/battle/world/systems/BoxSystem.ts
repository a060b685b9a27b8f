/*
 * Each update first advances the opening, then settles who may see the box, then keeps its
 * announcement icon in step, and finally drives the animation that suits its skin. Progress and
 * pending moves live in the `BoxComp`, while the icons are kept in a map by node, so that they can
 * be taken off the scene when the item changes, its time ends or the node is removed. A coffer's
 * move takes several ticks: it disappears, jumps, appears and becomes idle, and the name of the
 * current animation tells which step is due.
 */
import type { BoxComp } from '#battle/comps/BoxComp'
import { BoxNode } from '#battle/comps/nodes'
import { isHumanGuide } from '#battle/context/battleKind'
import { createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { checkIsMyControlHero } from '#battle/context/player'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EntityType } from '#battle/define/EntityType'
import { SceneDefine } from '#battle/define/SceneDefine'
import type { EffectEntity } from '#battle/ecs/CoreEntity'
import { BoxAniSkin } from '#battle/skins/BoxAniSkin'
import { CofferBoxAniSkin } from '#battle/skins/CofferBoxAniSkin'
import type { Creator } from '#battle/world/Creator'
import { takeOffScene } from '#battle/world/stage'
import { hideFromGhost, hideFromOthers } from '#battle/world/systems/ItemSystem'
import { NodeSystem } from '#battle/world/systems/NodeSystem'
import { passedTime } from '#common/BattleTime'
import { GameModeID, RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { centred } from '#framework/ui/centred'
import type { Vec2 } from '#platform/util/geometry'
import { CommConfig } from '#tables/readers/CommConfig'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { SceneSprite } from '#widgets/skins/SceneSprite'

const IDLE = 'idle'
/** A full coffer plays this in place of "idle". */
const ALL_OPEN = 'openAll'
const ARROW = 'arrowIdle'

/** The icon over a box that shows its announced item. */
export interface ItemPop extends SceneSprite {
  setUIData(row: ItemTypeData): void
}

/** Advances the openings of boxes and coffers, ends their seals and announcements, and plays their animations. */
export class BoxSystem extends NodeSystem<BoxNode> {
  protected readonly nodeClass = BoxNode
  /**
   * The widget is null if the item has no row or the icon couldn't be created. The entry is kept
   * all the same, so that the creation isn't tried again in every tick.
   */
  private readonly pops = new Map<BoxNode, { cid: number; widget: ItemPop | null }>()

  override initSystem(engine: Creator): void {
    super.initSystem(engine)
    this.addRemovedListner(BoxNode, this.removePop)
  }

  protected updateNode(node: BoxNode, elapsedMs: number): void {
    const { entity, boxComp: box } = node
    const skin = entity.displayComp.content
    // Progress is a percentage: 50 ms of a total time of 5000 ms add 1. It stops at 100, and it
    // rests while the speed is 0 or frames are jammed.
    if (box.isOpening && box.speed > 0 && !CombatApi.frameJam.value) box.progress = Math.min(100, box.progress + (elapsedMs / box.totalTime) * 100)
    if (box.blockEntityKey && !box.isLock) box.removeBlockEffect()
    hideFromOthers(entity, box)
    // For a ghost as viewer this may also turn off the collision of the box, so coffers are left
    // out and keep both their look and their collision.
    if (entity.type !== EntityType.CofferBox) hideFromGhost(entity)
    this.showPop(node)
    if (skin instanceof CofferBoxAniSkin) showCoffer(entity, box, skin)
    else if (skin instanceof BoxAniSkin) showArrow(box, skin)
  }

  private showPop(node: BoxNode): void {
    const { preItems, preEndTime } = node.boxComp
    const skin = node.entity.displayComp.content
    // Without an announcement, or once its time is over, this is undefined, which differs from the
    // cid of a shown icon and so removes it below.
    const cid = passedTime() < preEndTime ? preItems?.[0]?.cid : undefined
    if (this.pops.get(node)?.cid !== cid) {
      this.removePop(node)
      if (cid) this.pops.set(node, { cid, widget: newPop(cid, skin) })
    }
    const widget = this.pops.get(node)?.widget
    if (widget) widget.visible = skin.visible
  }

  private removePop(node: BoxNode): void {
    const widget = this.pops.get(node)?.widget
    this.pops.delete(node)
    if (widget) takeOffScene(widget)
  }
}

function newPop(cid: number, over: SceneSprite): ItemPop | null {
  const row = ItemConfig.inst.getTypeData(cid)
  const display = row && createBattleUi<ItemPop>('preItemUI')
  if (!row || !display) return null
  display.setUIData(row)
  // The icon gets its place once, from the skin at this moment. Later updates change its
  // visibility but not its position.
  centred(display).setPosition(over.x, over.y)
  CombatApi.facade.sendNotification(SceneDefine.ADD_ITEM_TO_SCENE, { display, layer: SceneDefine.PLAYER_MYSELF_LAYER })
  return display
}

/** The animations of a coffer that is opened or moves to another place. Skeletons out of sight don't play, so there the end is shown at once. */
function showCoffer(entity: EffectEntity, box: BoxComp, skin: CofferBoxAniSkin): void {
  // The flag is cleared at once, so that each request plays one time. With an open count of 2 the
  // animation is "open2".
  if (box.playCountAni) {
    box.playCountAni = false
    skin.play(`open${box.openCount}`, 1)
    if (!skin.visible) skin.showStar(box.openCount)
  }
  // The place that the coffer still has to move to. It stays set through all steps of the move,
  // until endMove() clears it.
  if (!box.changePox) return
  const shown = skin.curretnAnimationName
  const isDone = !skin.visible || skin.playComplete()
  const isAppearing = shown.startsWith('openAppear')
  const isLeaving = shown.startsWith('openDisappear')
  // If the target changes while the coffer appears, it jumps again. Otherwise the end of the
  // appearance ends the move. A coffer out of sight skips the disappearance. A visible one that
  // plays something else, such as "open2", waits until it is idle. Where an animation can't be
  // played, its step is passed over at once.
  if (isAppearing && !isAt(entity, box.changePox)) moveCoffer(entity, box, skin, box.changePox)
  else if (isAppearing && isDone) endMove(box, skin)
  else if (isLeaving ? isDone : !isAppearing && !skin.visible) moveCoffer(entity, box, skin, box.changePox)
  else if ((shown === IDLE || shown === ALL_OPEN) && !skin.play(`openDisappear${box.openCount}`, 1)) moveCoffer(entity, box, skin, box.changePox)
}

function isAt({ positionComp: { x, y } }: EffectEntity, to: Vec2): boolean {
  return x === to.x && y === to.y
}

function moveCoffer(entity: EffectEntity, box: BoxComp, skin: CofferBoxAniSkin, to: Vec2): void {
  entity.positionComp.jumpTo(to.x, to.y)
  // The obstacle is placed after the jump, because it has to go with the new position.
  entity.obstacleComp?.place()
  if (entity.viewVisibleComp) entity.viewVisibleComp.enable = true
  if (!skin.play(`openAppear${box.openCount}`, 1)) endMove(box, skin)
}

function endMove(box: BoxComp, skin: CofferBoxAniSkin): void {
  skin.play(IDLE)
  skin.showStar(box.openCount)
  box.changePox = null
}

function showArrow(box: BoxComp, skin: BoxAniSkin): void {
  // The arrow gives way as soon as the box is being opened, goes out of sight or no longer needs
  // pointing at.
  const isWanted = skin.visible && !box.isOpening && needsPointing(box)
  const shown = skin.curretnAnimationName
  if (isWanted && shown === IDLE && !skin.arrowGuideFlag) skin.play(ARROW, 1)
  else if (!isWanted && shown === ARROW) skin.play(IDLE)
  skin.arrowGuideFlag = skin.curretnAnimationName === ARROW
}

/** Whether an arrow shows the box to a new player: only if his bag has room for its content. */
function needsPointing({ type }: BoxComp): boolean {
  const { viewEntity: viewer, battleProxy } = CombatApi
  if (type === EntityType.SuperKeyBox || viewer?.roleType !== RoleType.HUMAN || !checkIsMyControlHero(viewer.key) || isHumanGuide()) return false
  if ((GlobalValue.userInfo.modeData?.[GameModeID.free]?.humanStar ?? 0) > CommConfig.inst.boxGuideStar) return false
  // The comparison with false matters: without role info the result is undefined, and then no
  // arrow is shown either.
  return battleProxy.getMyRoleInfo()?.checkBagFull(type === EntityType.KeyBox ? CombatDefine.BAG_TYPE_KEY : CombatDefine.BAG_TYPE_ITEM) === false
}
