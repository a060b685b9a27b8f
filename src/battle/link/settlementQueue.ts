/** The queue of screens after a battle. Each one opens when the one before it has been closed. */
import type { BattleScope } from '#battle/context/BattleScope'
import { CombatDefine } from '#battle/define/CombatDefine'
import { myUserId, notify } from '#battle/link/common'
import type { BattleProxy } from '#battle/model/BattleProxy'
import { BATTLE_STATUS, DanUpdateType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import type { IBattleSettlement } from '#common/define/settlement'
import { isCalledOff } from '#common/define/settlement'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { isMe } from '#common/users'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { showAlert } from '#framework/ui/alerts'
import { DelayNoticeProxy } from '#models/DelayNoticeProxy'
import { RecordPlayer } from '#services/replay/RecordPlayer'
import { AudienceTvHandler } from '#session/handlers/AudienceTvHandler'
import { BgWindow } from '#widgets/dialogs/BgWindow'

/** A module that is opened with the settlement's data and these parameters, or a function that is called. */
export type SettlementEntry = { module: string; params?: object } | { step: () => void }

const leaveAudience = { step: () => AudienceTvHandler.instance.exitAudience() }
const backgroundIn = { step: () => BgWindow.inst.showWithAni() }
const backgroundOut = { step: () => BgWindow.inst.hideWithAni() }

export function settlementEntries(data: IBattleSettlement, model: BattleProxy): SettlementEntry[] {
  const { isAudience, userInfo } = GlobalValue
  const instance = model.instanceTypeData
  const me = model.getMyRoleInfo()
  const hasEnded = data.battleStatus === BATTLE_STATUS.ENDED
  const hasResult = !isCalledOff(data)
  const isBattleground = data.battleType === TypeDefine.BATTLE_TYPE_BATTLE_GROUND
  const isHunting = data.battleType === TypeDefine.BATTLE_TYPE_BATTLE_HUNTING
  // A new player goes back to the tutorial, without the other screens. Who has begun as the ghost knows them when he learns the humans.
  const knowsResults = hasResult && !userInfo.isHumanFirstGuide && !userInfo.isGhostGuide()
  const exitBattle = hasEnded && isMe(me?.userID) && userInfo.isNewPlayer() && !knowsResults
  const gameOver = { module: UIDefine.GameoverAnim, params: { exitBattle } }
  if (exitBattle) return hasResult ? [gameOver] : []

  const hasBackground = !(isAudience && isBattleground)
  const hasTitles = (data.userData?.[myUserId()]?.titleList?.length ?? 0) > 0
  const hasTeam = isBattleground && me !== undefined && model.getRolesByCamp(me.camp).length >= 2
  const rows: [isQueued: boolean | undefined, SettlementEntry][] = [
    [hasEnded ? hasResult : isBattleground || isHunting, gameOver],
    [isAudience && !RecordPlayer.inst.isWatchRecord, leaveAudience],
    [hasBackground, backgroundIn],
    [!isAudience && hasTitles && instance?.showSettlementBattleTitle, { module: UIDefine.BattleTitle }],
    [!isAudience && instance?.showSettlementEvaluate, { module: UIDefine.Evaluate }],
    [!isAudience && instance?.showStarChange, { module: UIDefine.DanUpdate, params: { type: DanUpdateType.SETTLEMENT } }],
    [hasResult && (instance?.showSettlementUI || hasTeam), { module: isHunting ? UIDefine.HuttingSettlement : UIDefine.Settlement }],
    [hasBackground, backgroundOut],
  ]
  return rows.flatMap(([isQueued, entry]) => (isQueued ? entry : []))
}

/** The settlement of the whole battle removes waiting screens of the player's own earlier settlement. */
export function queueSettlement(data: IBattleSettlement, model: BattleProxy, scope: BattleScope): void {
  const entries = settlementEntries(data, model)
  if (data.battleStatus === BATTLE_STATUS.ENDED) MVCMgr.delayProxy.delDelayNoticeByState(DelayNoticeProxy.STATE_SETTLEMENT)
  if (isCalledOff(data) && !model.getRoleInfo(myUserId())) alertCalledOff(data)
  else if (data.battleStatus === BATTLE_STATUS.ENDED) entries.push(exitEntry(data, scope))
  for (const entry of entries) MVCMgr.delayProxy.addDelayHandler((cookie) => run(entry, data, cookie), null, DelayNoticeProxy.STATE_SETTLEMENT)
  // If the next match empties the queue, `backgroundOut` never runs, and the background would stay over the lobby.
  if (entries.includes(backgroundIn)) {
    MVCMgr.delayProxy.whenIdle(DelayNoticeProxy.STATE_SETTLEMENT, () => {
      if (!ModuleMgr.moduleIsOpen(UIDefine.BattleModule) && !BgWindow.inst.isClosing) BgWindow.inst.hideNow()
    })
  }
}

function run(entry: SettlementEntry, data: IBattleSettlement, delayCookie: number): void {
  if ('module' in entry) {
    // The scene is visible behind this screen, so the HUD is hidden.
    if (entry.module === UIDefine.GameoverAnim) notify(CombatDefine.EVT_RESULTS_OPEN)
    ModuleMgr.openModule(entry.module, false, { ...entry.params, data, delayCookie })
    return
  }
  try {
    entry.step()
  } finally {
    MVCMgr.delayProxy.delDelayNotice(delayCookie)
  }
}

/** The last entry: leaves the battle, if none of the screens has done so. */
function exitEntry(data: IBattleSettlement, scope: BattleScope): SettlementEntry {
  let isLeaving = false
  scope.listen(MVCMgr.facade, MainNotes.EXIT_BATTLE, () => {
    isLeaving = true
  })
  // Checked a moment later, because a screen may close first and leave the battle afterwards.
  return {
    step: () =>
      scope.once(() => {
        if (!isLeaving) notify(MainNotes.EXIT_BATTLE, data)
      }),
  }
}

function alertCalledOff(data: IBattleSettlement): void {
  showAlert('玩家离开比赛，本场比赛结束', () => notify(MainNotes.EXIT_BATTLE, data))
}
