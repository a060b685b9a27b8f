import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { BattleData } from '#battle/define/snapshot'
import { removePrompt } from '#battle/link/common'
import { doBoxData } from '#battle/main/rebuild/boxes'
import { doDoorData } from '#battle/main/rebuild/doors'
import { doEffectData } from '#battle/main/rebuild/effects'
import { doSceneElementData } from '#battle/main/rebuild/elements'
import { doHeroData } from '#battle/main/rebuild/heroes'
import { doItemData } from '#battle/main/rebuild/items'
import { forEachEntry } from '#battle/main/rebuild/reconcile'
import { BattleTime, battleTimeOfFrame } from '#common/BattleTime'

/** Creates the entities from the first snapshot, and updates them from later ones. */
export class WorldBuilder {
  createAllData(snapshot: BattleData): void {
    const { creator, battleProxy, sceneProxy } = CombatApi
    forEachEntry(sceneProxy.doorList, (door) => creator.createDoorItem(door))
    forEachEntry(snapshot.boxList, (box) => creator.createrBox(box))
    // The player's own hero comes first, because some details of the others depend on the viewer.
    const heroes = snapshot.heroList?.filter(Boolean) ?? []
    const mine = heroes.find((hero) => String(hero.userID) === battleProxy.getMyRoleInfo()?.userID)
    forEachEntry([mine, ...heroes.filter((hero) => hero !== mine)], (hero) => creator.createRole(hero))
    forEachEntry(snapshot.itemList, (item) => creator.createItem(item))
    forEachEntry(snapshot.sceneList, (element) => creator.createSceneElement(element.id, element))
    battleProxy.serverGuideData = snapshot.guideData ?? battleProxy.serverGuideData
    creator.changePlayerLayer()
    // The first effects were created before there was a viewed hero.
    creator.reviewEffects()
  }

  /** The clock is set first, because the other steps convert server times into battle times. */
  rebuild(snapshot: BattleData, isRestart: boolean): void {
    BattleTime.inst.setBattleStartTime(snapshot.startTime ?? 0)
    BattleTime.inst.frameID = snapshot.frameId ?? 0
    CombatApi.link.endLostRequests()
    CombatApi.sync.dispose()
    this.readModel(snapshot)
    this.restUI()
    CombatApi.link.rounds.endOpenShows()
    doHeroData(snapshot.heroList, isRestart)
    doBoxData(snapshot.boxList)
    doItemData(snapshot.itemList)
    doDoorData(snapshot.doorList)
    doEffectData(snapshot.effectList)
    doSceneElementData(snapshot.sceneList)
    this.doBattleground(snapshot)
  }

  private readModel(snapshot: BattleData): void {
    const battle = CombatApi.battleProxy
    battle.battleType = snapshot.battleType
    battle.weather = snapshot.weather ?? 0
    battle.serverGuideData = snapshot.guideData ?? battle.serverGuideData
    // Whoever was out is in play again.
    if (battle.huntingRoundNum !== (snapshot.roundNum ?? 0)) CombatApi.hud(EcsDefine.HUD_MISC_UI)?.hideHuntingThreekill()
    battle.huntingRoundNum = snapshot.roundNum ?? 0
    battle.huntingRoundStartTime = battleTimeOfFrame(snapshot.roundStartFrameId)
    battle.huntingRoundFinishTime = battleTimeOfFrame(snapshot.roundFinishFrameId)
    battle.huntingFullViewStartTime = battleTimeOfFrame(snapshot.fullViewStartFrameId)
    battle.huntingFullViewFinishTime = battleTimeOfFrame(snapshot.fullViewFinishFrameId)
    battle.huntingFullViewNextTime = battleTimeOfFrame(snapshot.fullViewNextFrameId)
    const humansLeft = battle.getAliveHumNum()
    battle.initUsersData(snapshot.userList)
    // Somebody has been eliminated meanwhile, so it's no longer the named player's turn.
    if (battle.getAliveHumNum() !== humansLeft) removePrompt(CombatDefine.PROMPT_TYPE_OUT)
    battle.initHeroData(snapshot.heroList)
  }

  /** Removes all bars. The entities restore those of actions that are still under way. */
  private restUI(): void {
    CombatApi.link.getSetUICompDataByKey(EcsDefine.HUD_BOX_OPEN_BAR, null)
    CombatApi.hud(EcsDefine.HUD_PROGRESS_BAR)?.restUI()
    CombatApi.hud(EcsDefine.HUD_PROGRESS_COFE_BOX)?.restUI()
  }

  private doBattleground(snapshot: BattleData): void {
    const map = CombatApi.sceneProxy
    map.roundNum = snapshot.roundNum ?? 0
    map.roundEndTime = battleTimeOfFrame(snapshot.roundEndFrameId)
    map.duWuStartTime = battleTimeOfFrame(snapshot.duWuStartFrameId)
    map.duWuEndTime = battleTimeOfFrame(snapshot.duWuEndFrameId)
    map.safeRoomAppearTime = battleTimeOfFrame(snapshot.safeRoomAppearFrameId)
    map.safeRooms = snapshot.safeRooms ?? []
  }
}
