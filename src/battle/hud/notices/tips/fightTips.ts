/** Tips about who has downed or eliminated whom. */
import { CombatApi } from '#battle/context/CombatApi'
import type { Id } from '#battle/define/snapshot'
import { setTexts } from '#battle/hud/notices/pieces/views'
import { loadHonorTip, seatOf } from '#battle/hud/notices/tips/players'
import type { BattleRoleInfo } from '#battle/model/BattleRoleInfo'
import { DamageType, ELEMENTS, RoleType } from '#common/define/Enums'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

export interface Hit {
  attacker: Id
  target: Id
  damageType: number
}

/** The element of the eliminated player is shown for this long before its animation. */
const ELIMINATION_DELAY_SECONDS = 0.25

/**
 * Counts the human named by id even if its `isOver` is not set yet, and only once if it is. With
 * two humans out and a third just named, the result is 3. An element that nobody plays adds
 * nothing.
 */
export function countEliminated(eliminated: Id): number {
  const humans = ELEMENTS.map((element) => CombatApi.battleProxy.getRollInfoByColor(element))
  return humans.filter((human) => human?.isOver || human?.userID === String(eliminated)).length
}

export function fillEliminated(view: FuiComponent, { target }: Hit): void {
  for (const element of ELEMENTS) {
    const human = CombatApi.battleProxy.getRollInfoByColor(element)
    const slot = view.getChildByPath(`content/five${element}`)
    // The target is tested first, because its `isOver` may be set by now and would otherwise send
    // it to `t1` with those who were out before. String() is needed as === never matches a number
    // with a string.
    if (human?.userID === String(target)) slot.getTransition('t0').play(null, 1, ELIMINATION_DELAY_SECONDS)
    else if (human?.isOver) slot.getTransition('t1').play()
  }
}

export function fillDowned(view: FuiComponent, { attacker, target }: Hit): void {
  const killer = CombatApi.battleProxy.getRoleInfo(attacker)
  // If the attacker has no role record, the count falls back to 1.
  setTexts(view, { lblKillCnt: killer?.killNum ?? 1, txtIndex: seatOf(target) })
  selectPageIfThere(view, 'c1', !killer)
  const loader = view.getChild<FuiLoader>('bgLoader')
  loadHonorTip(loader, attacker, RoleType.GHOST)
  const leaving = view.getTransition('t1')
  // The panel is reused, so hooks from the last showing must go first; otherwise `hideBg` would
  // also play the closing transition of an earlier banner. This happens before the early return,
  // so a view without a banner keeps no old hook either.
  leaving.clearHooks()
  const banner = loader.component
  if (!banner) return
  // A banner may bring its own transitions. Each of the two falls back separately, so one with
  // only `t0` still closes with the view's `bgHide`.
  const show = banner.findTransition('t0') ?? view.getTransition('bgShow')
  const hide = banner.findTransition('t1') ?? view.getTransition('bgHide')
  loader.alpha = 1
  show.play()
  // Hooked to a label of the view's own `t1`, so the banner closes as part of the tip's closing
  // animation and not by a timer of its own.
  leaving.hook('hideBg', () => hide.play())
}

/** undefined for the fog. */
export function killerOf({ attacker, damageType }: Hit): BattleRoleInfo | undefined {
  // The damage type is tested before the attacker is looked up, so for fog the attacker's id has
  // no effect.
  return damageType === DamageType.DenseFog ? undefined : CombatApi.battleProxy.getRoleInfo(attacker)
}

/** What `fillDowned` and `fillEliminated` are elsewhere, for the battleground. `isOut`: eliminated, not downed. */
export function outKillWhoBattleGround(view: FuiComponent, hit: Hit, isOut: boolean): void {
  selectPage(view.getChild('outType'), 'c1', !isOut)
  // Both name plates use the same controller: page 0 on the killer's, page 1 on the target's.
  selectPage(view.getChild('killerComp'), 'c1', 0)
  selectPage(view.getChild('outComp'), 'c1', 1)
  const target = CombatApi.battleProxy.getRoleInfo(hit.target)
  // The killer's fallback name covers fog and also an attacker without a role record; an unknown
  // target gets an empty name.
  setTexts(view, { 'killerComp/nameTxt': killerOf(hit)?.userName ?? '迷雾', 'outComp/nameTxt': target?.userName ?? '' })
}
