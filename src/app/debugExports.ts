/** Makes classes and test functions available in the browser's console. Only for test builds. */

import { CBitOperation } from '#common/CBitOperation'
import { ChannelFun } from '#common/ChannelFun'
import { Config } from '#common/Config'
import { DateUtil } from '#common/DateUtil'
import { DebugValue } from '#common/DebugValue'
import { AlertBtnType, BundleDefine, DanUpdateType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { ServerTime } from '#common/ServerTime'
import { StringUtil } from '#common/StringUtil'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { SettingsMgr } from '#framework/stored/SettingsMgr'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { ActivityDefine } from '#models/activity/ActivityDefine'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { DelayNoticeProxy } from '#models/DelayNoticeProxy'
import { CMD } from '#net/CMD'
import { globals } from '#platform/util/globals'
import { RecordMgr } from '#services/replay/RecordMgr'
import { RecordPlayer } from '#services/replay/RecordPlayer'
import { ShaderMgr } from '#services/scene/ShaderMgr'
import { ActivityHandler } from '#session/handlers/ActivityHandler'
import { AudienceTvHandler } from '#session/handlers/AudienceTvHandler'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { ServerLogicMediator } from '#session/ServerLogicMediator'
import { BgWindow } from '#widgets/dialogs/BgWindow'
import { sampleSettlement } from '#widgets/features/results/sampleSettlement'
import { HintMgr } from '#widgets/hints/HintMgr'
import { RedDotMgr } from '#widgets/marks/RedDotMgr'

/**
 * The keys are the names that testers type in the console, because exportToPage publishes each
 * entry under its key. Renaming a key or a shorthand import therefore changes what they have to
 * type.
 */
const exported = {
  CBitOperation,
  ChannelFun,
  CMD,
  DateUtil,
  FuiUtil,
  Log,
  OpenTarnApi,
  ServerTime,
  StringUtil,
  ActivityHandler,
  AudienceTvHandler,
  MatchHandler,
  PlayerHandler,
  ActivityMgr,
  GameTextTipsMgr,
  HintMgr,
  LocalStorageMgr,
  ModuleMgr,
  MVCMgr,
  MyLayerMgr,
  ShaderMgr,
  SettingsMgr,
  RecordMgr,
  RecordPlayer,
  RedDotMgr,
  ServerLogicMediator,
  ActivityDefine,
  BundleDefine,
  Config,
  DebugValue,
  GlobalValue,
  MainNotes,
  TypeDefine,
  UIDefine,
  BgWindow,
  testSettlement,
  testDanSettlement,
  testAlert,
}

/**
 * One entry of the settlement queue. It gets a cookie, by which delayProxy is told that the entry
 * is done: runNow gives it back itself, while the other steps hand it on to what they open.
 */
type Step = (delayCookie: number) => void

/**
 * Only registers the steps, in the order of the arguments. When each one runs is up to delayProxy.
 */
function queue(...steps: Step[]): void {
  for (const step of steps) MVCMgr.delayProxy.addDelayHandler(step, null, DelayNoticeProxy.STATE_SETTLEMENT)
}

/**
 * Hands the cookie to the module with its parameters and, unlike runNow, doesn't delete the notice
 * itself. The cookie is spread in last, so it wins over a delayCookie in `params`.
 */
function screen(module: string, params: object): Step {
  return (delayCookie) => ModuleMgr.openModule(module, false, { ...params, delayCookie })
}

/**
 * For actions that take no cookie. The notice is deleted as soon as `act` returns, so an animation
 * started by it isn't waited for. If `act` throws, the notice stays.
 */
function runNow(act: () => void): Step {
  return (delayCookie) => {
    act()
    MVCMgr.delayProxy.delDelayNotice(delayCookie)
  }
}

/** The made-up battle as a text, for testers, who put the player's id and role in place of "#USRID" and "#ROLEID". */
function settlementText(): string {
  // The role has to be a number here, so a number stands in until the JSON is text. It must not
  // occur elsewhere in the sample, because every occurrence of its digits is replaced.
  const roleID = 999_999
  // A value 999999 becomes #ROLEID without quotes, so the text is valid JSON only after a number
  // has been put in. "#USRID" keeps its quotes, since it was a string from the start.
  return JSON.stringify(sampleSettlement('#USRID', roleID)).replaceAll(String(roleID), '#ROLEID')
}

/**
 * Queues the whole sequence after a battle, with one data object shared by all its screens. The
 * order matters: the background window is shown before the screens that follow the first
 * animation, and hidden by the last step.
 */
export function testSettlement(userID?: string, roleID?: number): void {
  const data = sampleSettlement(userID, roleID)
  queue(
    screen(UIDefine.GameoverAnim, { data }),
    runNow(() => BgWindow.inst.showWithAni()),
    screen(UIDefine.BattleTitle, { data }),
    screen(UIDefine.Evaluate, { data }),
    screen(UIDefine.DanUpdate, { type: DanUpdateType.SETTLEMENT, data }),
    (delayCookie) => HintMgr.instance.showSkinHint(10101, undefined, delayCookie),
    screen(UIDefine.Settlement, { data }),
    runNow(() => BgWindow.inst.hideWithAni()),
  )
}

/**
 * Queues only the DanUpdate screen. testDanSettlement(12, -1), for instance, shows the sample
 * battle with oldHumanStar 12 and changeStarScore -1.
 */
function testDanSettlement(oldHumanStar: number, changeStarScore: number): void {
  const data = sampleSettlement()
  // Both levels are copied before a field is replaced, so the sample's other fields stay. If
  // settlementData or dropList is missing, spreading undefined adds nothing, and the new fields
  // stand alone.
  data.settlementData = { ...data.settlementData, oldHumanStar, dropList: { ...data.settlementData?.dropList, changeStarScore } }
  queue(screen(UIDefine.DanUpdate, { type: DanUpdateType.SETTLEMENT, data }))
}

function testAlert(text: string): MyAlertWindow {
  // The button types are bit flags: joined with | they ask for both buttons, and the calls below
  // address each one by its own flag.
  const alert = GameTextTipsMgr.getInstance().createAlert(text, AlertBtnType.SURE | AlertBtnType.CANCEL)
  alert.setBottomTipText('底部提示文本测试')
  alert.setBtnText(AlertBtnType.SURE, '小黄')
  alert.setBtnText(AlertBtnType.CANCEL, '小蓝')
  alert.setTitleText('我是窗口标题')
  // Published as well as returned, so that a tester can go on changing the open window from the
  // console.
  globals.publish('alertWin', alert)
  return alert
}

/** If the page has a toolbar, a button for the debug window is added to it. */
export function exportToPage(page?: Document): void {
  // Comes before the check for a toolbar, so the names are available even without a page. The
  // toolbar button is extra.
  for (const [name, value] of Object.entries(exported)) globals.publish(name, value)
  globals.publish('testSettleStr', settlementText())
  const toolbar = page?.querySelector('.toolbar')
  if (!page || !toolbar) return
  const item = Object.assign(page.createElement('div'), { className: 'item' })
  item.append(Object.assign(page.createElement('button'), { textContent: 'Debug', onclick: () => ModuleMgr.openModule(UIDefine.DebugModule, true) }))
  toolbar.prepend(item)
}
