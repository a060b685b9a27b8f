/** Restores what a battle has changed in the rest of the client. */

import { BattleSingleton } from '#battle/context/BattleSingleton'
import { guideClientBattle } from '#battle/context/battleKind'
import { CombatApi } from '#battle/context/CombatApi'
import { restoreMusic } from '#battle/context/lateMusic'
import { SightTool } from '#battle/geometry/SightTool'
import { LightMgr } from '#battle/light/LightMgr'
import { BattleTime } from '#common/BattleTime'
import { ChannelFun } from '#common/ChannelFun'
import { DebugValue } from '#common/DebugValue'
import { GameModeID } from '#common/define/Enums'
import { QLLogCustomEventEnum } from '#common/define/QLLogCustomEventEnum'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { app } from '#platform/engine/App'
import { guard } from '#platform/engine/current'
import { worldClock } from '#platform/skeleton/worldClock'
import { BattlePreloadMgr } from '#services/preload/BattlePreloadMgr'
import { SceneViewPortMgr } from '#services/scene/SceneViewPortMgr'
import { SoundMgr } from '#services/sound/SoundMgr'
import { AgoraReMgr } from '#services/voice/AgoraReMgr'
import { ServerLogicMediator } from '#session/ServerLogicMediator'
import { SyncGameTips } from '#widgets/dialogs/SyncGameTips'
import { DBParser } from '#widgets/skins/DBParser'

/** These steps run in this order. */
const STEPS: Record<string, () => void> = {
  reportFirstGame() {
    // A count of 0 is reported as well as 1. Where the channel has no such function, the optional
    // call does nothing.
    if (GlobalValue.userInfo.getModeData(GameModeID.free).totalGameCnt <= 1) ChannelFun.vqStatLogCustomEvent?.(QLLogCustomEventEnum.finish_first_game)
  },
  resetPhone() {
    OpenTarnApi.enableMultiTouch(false)
    OpenTarnApi.restforceSendRequest()
  },
  dropCachedUi: () => FuiUtil.clearCache(),
  endClientBattle() {
    // Asked while the battle's context still exists, since `forgetBattle` clears it only some
    // steps later.
    if (guideClientBattle()) ServerLogicMediator.instance.clientGuideBattleEnd()
  },
  dropClock: () => BattleTime.inst.dispose(),
  resetView() {
    // The point is reset in place, so code that holds the same object sees the zeros, too.
    SightTool.screenPoint.x = SightTool.screenPoint.y = 0
    SightTool.scene = null
    LightMgr.inst.dispose()
    SceneViewPortMgr.inst.clear()
  },
  // Comes before `restoreMusic`, so the effects are stopped before the music is dealt with.
  stopSounds: () => SoundMgr.instance.stopAllEffects(),
  restoreMusic,
  closeWindows() {
    ModuleMgr.closeModule(UIDefine.PersonalInfo)
    ModuleMgr.closeModule(UIDefine.BattleSettingModule)
    SyncGameTips.inst.dispose()
  },
  forgetBattle() {
    // The steps above can still reach the battle through CombatApi. A new step that needs it has
    // to be placed before this one.
    BattleSingleton.clear()
    CombatApi.clear()
    CombatApi.meshMap.reset()
  },
  dropSkeletons() {
    DBParser.instance.destoryAllFactory(true)
    // Setting the length empties the existing array, so every holder of that array sees it empty.
    // Assigning a new one would leave them with the old entries.
    worldClock.myAnimatebles.length = 0
  },
  releaseAssets: () => BattlePreloadMgr.getInstance().destory(),
  // The result is dropped and not waited for, so the next step runs at once.
  leaveVoiceRoom: () => void AgoraReMgr.instance.leaveChannel(),
  dropGlyphs() {
    app.clearTextCache()
    // Outside debug mode the cleared cache is all there is to do, and the display of statistics
    // isn't touched.
    if (!DebugValue.isDebug) return
    // The display of statistics uses glyphs that have just been freed.
    app.setStatsVisible(false)
    app.setStatsVisible(true)
  },
}

/** Called when everything that the battle owns has been disposed. An error in one step doesn't stop the others. */
export function cleanUpAfterBattle(): void {
  // `Object.values` returns the steps in the order in which they are written in STEPS, so moving
  // an entry there changes the order of the cleanup. `guard` gets the bare function, so a step
  // must not rely on `this`.
  for (const step of Object.values(STEPS)) guard(step)
}
