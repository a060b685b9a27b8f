/** Rules that show or hide a player in addition to sight: the hunting mode, pairs of statuses, water, stealth, being down. */
import type { PlayerVisibleNode } from '#battle/comps/sightNodes'
import { CombatApi } from '#battle/context/CombatApi'
import { MustVisible } from '#battle/define/BattleEnums'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EntitySubType } from '#battle/define/EntityType'
import type { RoleEntity } from '#battle/ecs/CoreEntity'
import { showsDowned } from '#battle/scene/sight/ViewerRules'
import { passedTime } from '#common/BattleTime'
import { RoleType } from '#common/define/Enums'
import { StatusDefine } from '#common/define/StatusDefine'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { CommConfig } from '#tables/readers/CommConfig'

/** Values of `camp` in a status pair. */
const PAIRS_OTHER_CAMPS = 0
const PAIRS_OWN_CAMP = 1

/** Values of `diveSeeType`. */
const DIVERS_NEVER_SEEN = 0
/**
 * Under any value other than these two, water hides no diver from a viewer who is not diving
 * himself.
 */
const DIVERS_SEEN_BY_WADERS = 1

/**
 * Expects the sight flag of this tick to be written already. `applyOverrides` comes last because
 * it reads the scene entry that `updateStatusPair` adds or removes; called earlier, it would judge
 * by the tick before.
 */
export function updatePlayer(player: PlayerVisibleNode, viewer: RoleEntity): void {
  const { visibleComp } = player
  visibleComp.mustVisible = MustVisible.Free
  // Such a player keeps the `Free` set above, while his minimap, pair and water state stay as they
  // were.
  if (!visibleComp.childValidate) return
  updateHuntingVisible(player, viewer)
  updateStatusPair(player, viewer)
  updateViewWaters(player, viewer)
  visibleComp.mustVisible = applyOverrides(player, viewer)
}

/** Returns the player's `mustVisible`. A teammate whom the battle always shows only loses the out-of-view flag, so that grass and scripts can still hide him. */
function applyOverrides({ entity, visibleComp, statucComp: statuses, attComp }: PlayerVisibleNode, viewer: RoleEntity): MustVisible {
  if (attComp.isDie || visibleComp.getShowInScene(viewer.ownerBattleUserId) || CombatDefine.roleResBool.value) return MustVisible.Shown
  const isDowned = attComp.hp <= 0 && entity.subType !== EntitySubType.Other && !statuses.hasClientRuleType(StatusDefine.STATUS_TYPE_GHOST_STATE)
  // Returns in both cases, so stealth cannot hide a downed player. `Free` leaves him to the
  // ordinary flags, such as sight and grass.
  if (isDowned) return showsDowned(entity, viewer) ? MustVisible.Shown : MustVisible.Free

  const isTeammate = entity.camp === viewer.camp
  if (isTeammate && CombatApi.battleProxy.instanceTypeData?.showSelfCamp) {
    // Takes effect because `VisibleSystem` has written this flag earlier in the same update.
    // Returning here also skips the stealth check below.
    visibleComp.visibleBool.unflag(CombatDefine.UNVISIBLE_TYPE_VIEW)
    return MustVisible.Free
  }
  // Comes before the stealth check, so a viewer with `hurtInfloor` sees even stealthy teammates,
  // unless they have the status that prevents it.
  if (isTeammate && viewer.attributeComp.hurtInfloor && !statuses.hasClientRuleType(StatusDefine.STATUS_TYPE_NO_FIND_BY_DIE_PLAYER)) return MustVisible.Shown

  // The first status works against both camps, the second only against the other one. The viewer's
  // own entities are exempt from both.
  const isStealthy =
    statuses.hasClientRuleType(StatusDefine.STATUS_TYPE_VISIBLE) || (!isTeammate && statuses.hasClientRuleType(StatusDefine.STATUS_TYPE_VISIBLE_CAMP))
  const isViewersOwn = entity.key === viewer.key || entity.ownerBattleUserId === viewer.ownerBattleUserId
  return isStealthy && !isViewersOwn ? MustVisible.Hidden : MustVisible.Free
}

/** The hunted see everybody on the minimap; the hunter only before the first round and while the eye is open. */
function updateHuntingVisible({ entity, visibleComp, statucComp }: PlayerVisibleNode, viewer: RoleEntity): void {
  const battle = CombatApi.battleProxy
  // Outside a running hunting round this returns without removing anything, so minimap entries
  // made before stay.
  if (battle.battleType !== TypeDefine.BATTLE_TYPE_BATTLE_HUNTING || GlobalValue.isInSettlement || !GlobalValue.gameStart) return
  const time = passedTime()
  const isSpirit = statucComp.hasClientRuleType(StatusDefine.STATUS_TYPE_GHOST_STATE)
  const isBeforeRounds = battle.huntingRoundNum === 0
  // Both ends are excluded: with a start of 100 and a finish of 130, the eye is open at 101 and
  // 129 but closed at 100 and 130.
  const isEyeOpen = !isBeforeRounds && battle.huntingFullViewStartTime < time && time < battle.huntingFullViewFinishTime
  const isHumanViewer = viewer.roleType === RoleType.HUMAN

  if (isHumanViewer || (!isSpirit && (isBeforeRounds || isEyeOpen)))
    visibleComp.addShowInSmallMap(viewer.ownerBattleUserId, CombatDefine.MINMAP_SHOW_BY_HUNTING_MODE)
  else visibleComp.delShowInSmallMap(viewer.ownerBattleUserId, CombatDefine.MINMAP_SHOW_BY_HUNTING_MODE)

  // The effect is created only while no key is held. If creation yields nothing, the key stays
  // empty and the next tick with the eye open tries again.
  if (isEyeOpen && isHumanViewer && !isSpirit) {
    visibleComp.huntEyeEntityKey ||= CombatApi.creator.createEffect(CombatDefine.EFFECT_HUNTING_EYE, { source: entity })?.key ?? ''
  } else if (isSpirit || !isBeforeRounds) visibleComp.removeHuntEye()
}

function updateStatusPair(player: PlayerVisibleNode, viewer: RoleEntity): void {
  const { visibleComp } = player
  const userId = viewer.ownerBattleUserId
  // The entries follow the statuses from tick to tick: once either side loses its status, the
  // other branch takes both entries away.
  if (player.entity.ownerBattleUserId !== userId && isPaired(player, viewer)) {
    visibleComp.addShowInScene(userId, CombatDefine.SCENE_SHOW_BY_STATUS_PAIR)
    visibleComp.addShowInSmallMap(userId, CombatDefine.MINMAP_SHOW_BY_STATUS_PAIR)
  } else {
    visibleComp.delShowInScene(userId, CombatDefine.SCENE_SHOW_BY_STATUS_PAIR)
    visibleComp.delShowInSmallMap(userId, CombatDefine.MINMAP_SHOW_BY_STATUS_PAIR)
  }
}

function isPaired({ entity, statucComp }: PlayerVisibleNode, viewer: RoleEntity): boolean {
  const camp = entity.camp === viewer.camp ? PAIRS_OWN_CAMP : PAIRS_OTHER_CAMPS
  const pairs = viewer.statusComp.statusPairVisivle
  for (let i = 0; i < pairs.length; i++) {
    const pair = pairs[i]
    // The pair must match on both sides: with `myStatusId` 5 and `statusId` 9, the viewer needs 5
    // and the player needs 9.
    if (pair.camp === camp && viewer.statusComp.hasStatus(pair.myStatusId) && statucComp.hasStatus(pair.statusId)) return true
  }
  return false
}

function updateViewWaters(player: PlayerVisibleNode, viewer: RoleEntity): void {
  const isHidden = player.entity.camp !== viewer.camp && isHiddenByWater(player, viewer)
  player.visibleComp.visibleBool.setFlagValue(CombatDefine.UNVISIBLE_TYPE_WATERS, !isHidden)
}

function isHiddenByWater({ posComp, statucComp }: PlayerVisibleNode, { positionComp, statusComp }: RoleEntity): boolean {
  const viewerDives = statusComp.hasClientRuleType(StatusDefine.STATUS_TYPE_DIVE)
  if (!viewerDives && !statucComp.hasClientRuleType(StatusDefine.STATUS_TYPE_DIVE)) return false
  const map = CombatApi.sceneProxy
  const isSameWater = map.isInWaters(posComp.sceneX, posComp.sceneY) === map.isInWaters(positionComp.sceneX, positionComp.sceneY)
  // A diving viewer is judged first. He can see players in his own water whether they dive or not,
  // but none of the other camp elsewhere.
  if (viewerDives) return !isSameWater
  const rule = CommConfig.inst.diveSeeType
  // Being in the same water is not enough under this rule; the viewer also needs the wade status.
  if (rule === DIVERS_SEEN_BY_WADERS) return !(isSameWater && statusComp.hasClientRuleType(StatusDefine.STATUS_TYPE_WADE))
  return rule === DIVERS_NEVER_SEEN
}
