/** Tips about a coffer that has been opened by one stage, or fully. */
import type { BoxComp } from '#battle/comps/BoxComp'
import { createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { allCoffers } from '#battle/context/player'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { Id } from '#battle/define/snapshot'
import { flySparks } from '#battle/hud/notices/pieces/flight'
import { setTexts } from '#battle/hud/notices/pieces/views'
import { loadHonorTip } from '#battle/hud/notices/tips/players'
import type { BattleRoleInfo } from '#battle/model/BattleRoleInfo'
import { BattlePlugPkgName, FixType, RoleType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { centred } from '#framework/ui/centred'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { Vec2 } from '#platform/util/geometry'
import { SoundMgr } from '#services/sound/SoundMgr'
import { StatusConfig } from '#tables/readers/StatusConfig'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/**
 * Pages of `openCnt`. From the second opening on, the opener's count is itself the page, so 2 and
 * above never collide with these two.
 */
const FIRST_OF_BATTLE = 0
const PLAIN = 1
/** By the labels of the transition: three stars, then the coffer. */
const SOUNDS = { 1: SoundEnum.CofeBoxIcon, 2: SoundEnum.CofeBoxIcon, 3: SoundEnum.CofeBoxIcon, 4: SoundEnum.CofeBoxShow }

export function fillCofferOpened(view: FuiComponent, openerId: Id, { color, openCount }: BoxComp): void {
  const opener = CombatApi.battleProxy.getRoleInfo(openerId)
  if (opener) {
    showOpenCount(view.getChild('bgCom'), opener)
    showOpener(view.getChild('avatarComp'), opener)
    loadHonorTip(view.getChildByPath<FuiLoader>('bgCom/bgLoader'), openerId, RoleType.HUMAN)
  }
  // Colours count from 1 and pages from 0, so colour 3 selects page 2. The step needs no such
  // shift.
  selectPageIfThere(view.getChild('colorComp'), 'color', color - 1)
  selectPageIfThere(view.getChild('colorComp'), 'step', openCount)
}

function showOpenCount(view: FuiComponent, { openSafeBoxCnt: count }: BattleRoleInfo): void {
  // An opener's second or later opening can't be the first of the battle, so the count is shown
  // and the coffers need not be added up.
  if (count > 1) {
    selectPageIfThere(view, 'openCnt', count)
    setTexts(view, { txtCombo: count })
    return
  }
  // Adds the opened stages of all coffers. One stage at a single coffer gives 1, which may earn
  // the bonus; one stage at each of two coffers gives 2, which doesn't.
  const openings = allCoffers().reduce((sum, { boxComp }) => sum + boxComp.openCount, 0)
  // Compared with false on purpose: a battle without instance data, or without this setting, still
  // shows the bonus.
  const hasBonus = openings === 1 && CombatApi.battleProxy.instanceTypeData?.showFirstOpenBuff !== false
  selectPage(view, 'openCnt', hasBonus ? FIRST_OF_BATTLE : PLAIN)
  // The text is the second value of the status's first property, or empty if any part of that path
  // is missing.
  if (hasBonus) setTexts(view, { txtBuff: StatusConfig.inst.getTypeData(CombatDefine.FIRST_OPEN_COFFER_STATUS)?.statusProps?.[0]?.[1] ?? '' })
}

function showOpener(view: FuiComponent, { index, avatar }: BattleRoleInfo): void {
  selectPage(view, 'c1', 1)
  setTexts(view, { numTxt: index })
  const picture = ImageLoaderCom.inside(view.getChild('box'), ImageLoaderCom.create)
  picture.setFixed(FixType.NO_BORDER)
  // The panel is shared by successive openers, so without an avatar the picture of the one before
  // has to be cleared.
  if (avatar) picture.loadUrl(avatar)
  else picture.clear()
}

/**
 * Runs before the queue plays `t0`, so the hooks are in place in time. The widget is made for one
 * showing, so they can't pile up and need no clearing.
 */
export function soundCofferFull(view: FuiComponent): void {
  for (const [label, sound] of Object.entries(SOUNDS)) view.getTransition('t0').hook(label, () => SoundMgr.instance.playEffect(sound))
}

/** Sparks fly from the announcement to the coffer's icon under the minimap, so that the player notices it. */
export function flyToMinimap(hub: FuiComponent, color: number, announcement: FuiObject): void {
  const mark = CombatApi.hud(EcsDefine.HUD_SMALL_MAP_UI)?.getFiveComp(color)
  // If the minimap has no icon for this colour, there is neither a sound nor sparks.
  if (!mark) return
  // Both middles are worked out now, since the announcement is disposed of soon after this
  // returns, while the sparks and the closing burst still need the points.
  const [from, to] = [announcement, mark].map((object) => middleIn(hub, object))
  SoundMgr.instance.playEffect(SoundEnum.CofeBoxClose)
  flySparks(hub, color, from, to, () => {
    const boom = createBattleUi<FuiComponent>(`boom${color}`, BattlePlugPkgName.CofeBoxOpen)
    if (!boom) return
    hub.addChild(centred(boom)).setPosition(to.x, to.y)
    // The burst belongs to no queue or panel, so it removes itself when its transition ends.
    boom.getTransition('t0').play(() => boom.dispose())
  })
}

/**
 * Goes through global coordinates, because the two objects need not share a parent. For an object
 * of 200 by 80 the local point is (100, 40).
 */
function middleIn(hub: FuiComponent, object: FuiObject): Vec2 {
  const { x, y } = object.localToGlobal(object.width / 2, object.height / 2)
  return hub.globalToLocal(x, y)
}
