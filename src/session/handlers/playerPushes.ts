/*
 * Turns what the server pushes about the player into changes of the models, notifications and
 * screens. `playerPushes` builds a table from push name to listener; simple listeners pass the
 * body straight to a proxy, the others lead to the functions below it. Screens go through the
 * popup rules: `mayCome` tells whether one may appear now, and the queue functions put it in turn.
 * New roles and skins both end in `queueSkinHint`, and hints of all kinds in `queueHint`.
 */
import type { Above } from '#common/above'
import { above } from '#common/above'
import { ChannelFun } from '#common/ChannelFun'
import { DebugValue } from '#common/DebugValue'
import { ActivityId, DanUpdateType, VIPScreen } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { showAlert } from '#framework/ui/alerts'
import type { DelayHandler } from '#models/DelayNoticeItem'
import type { SocketListener } from '#net/PomeloBase'
import { removeWaitingBar } from '#session/battle/loadingScreens'
import { MatchHandler } from '#session/handlers/MatchHandler'
import type { PlayerHandler } from '#session/handlers/PlayerHandler'
import { mayCome, queueKept, queueModule } from '#session/rules/popups'
import { sessionHooks } from '#session/sessionHooks'
import { ACTIVITY_OPEN, ActivityConfig } from '#tables/readers/ActivityConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'

/** A role or skin that the player has received. `isTip`: he had it already, and may use it for `day` days now. */
interface RewardedFigure {
  /**
   * All fields are optional, because a role and a skin arrive in separate pushes. A missing `day`
   * is treated as 0.
   */
  roleID?: number
  skinID?: number
  day?: number
  isTip?: boolean
}

interface Payment {
  productID: number
  price: number
  buyID?: string | number
}

/** Listeners for changes of the player and the roles, by the name of the push. */
export function playerPushes(handler: PlayerHandler): Record<string, SocketListener> {
  return {
    msgUpdateUserStatus: ({ userStatusMaping }) => MVCMgr.chatingProxy.updateUserStatus(userStatusMaping),
    addNewEmail: withLog('获得新邮件', (mail) => MVCMgr.mailProxy.onAdd(mail)),
    msgDeleteEmail: withLog('失去邮件', (mail) => MVCMgr.mailProxy.onDelete(mail)),
    msgUpdateEmail: withLog('邮件数据更新', (mail) => MVCMgr.mailProxy.onUpdate(mail)),
    MSG_OPEN_NEW_EMAIL: openMail,
    MsgResetDan: withLog('段位重置', showSeasonReset),
    msgUpdateRole: (role) => MVCMgr.roleProxy.UpdateRole(role),
    msgAddRole: (role) => MVCMgr.roleProxy.AddRole(role),
    msgDeleteRole: deleteRole,
    msgByteString: ({ astring }) => {
      // Kept on the handler, not in a model.
      handler.userAstring = astring
    },
    msgNobleLevelUp: showNobleLevel,
    MSG_ROLE_UP_TALENT: (talent) => MVCMgr.roleProxy.updateTalent(talent),
    MSG_ROLE_FIGHTING: (values) => MVCMgr.roleProxy.updateRoleFighting(values),
    updateItem: withLog('物品更新 -> msgUpdateItem', ({ changeInfo }) => MVCMgr.itemProxy.updateItem(changeInfo)),
    // Goes through the handler, not directly to a proxy.
    msgBonus: (bonus) => handler.onMsgBouns(bonus),
    msgPaySuc: onPaid,
    msgBonusRole: withLog('新增角色', showRole),
    msgBonusSkin: showSkin,
    // Gifts are also sent during a match.
    msgSendGiftUpdate: ({ giftID, num, heroism, totalHeroism }) =>
      queueHint((hints, cookie) => hints.showSendGiftHint(giftID, num, heroism, totalHeroism, cookie), queueAtOnce),
    msgDshowCustomize: ({ customizeID, customizeType }) => queueHint((hints, cookie) => hints.showCustomizeHint(customizeID, customizeType, cookie)),
    MSG_ROLE_STORY: (stories) => MVCMgr.roleProxy.setRoleStory(stories),
    MSG_UPDATE_ROLE_STORY: (story) => MVCMgr.roleProxy.updateRoleStory(story),
    // Votes go through the same update as a changed story.
    MSG_ROLE_STORY_VOTE: (votes) => MVCMgr.roleProxy.updateRoleStory(votes),
    MSG_MATCH_WAIT: waitForMatch,
    // Ends the wait that `waitForMatch` has shown.
    MSG_CANCEL_MATCH_WAIT: () => ModuleMgr.closeModule(UIDefine.MsgMatchWait),
  }
}

function withLog(tag: string, listener: SocketListener): SocketListener {
  // Logs before the listener runs, so the body is on record even if the listener throws.
  return (body) => {
    Log.i(tag, body)
    listener(body)
  }
}

function roleName(id: number): string {
  // An unknown id gives an empty name, so the alerts still appear, only without it.
  return RoleConfig.inst.getTypeData(id)?.name ?? ''
}

/** During a battle the mail's id is only stored. `MyGameMediator` opens it afterwards. */
function openMail({ emailRid }: { emailRid: string }): void {
  // Either sign of a battle is enough. `userInfo` may still be missing here. A second mail during
  // the battle replaces the stored id.
  if (GlobalValue.userInfo?.isInBattle || ModuleMgr.moduleIsOpen(UIDefine.BattleModule)) MVCMgr.mailProxy.serverOpenMailRid = emailRid
  else ModuleMgr.openModule(UIDefine.Mail, false, { openRid: emailRid })
}

/** Not shown during a battle. The server sends it again at each login until the player has confirmed it. */
function showSeasonReset(data: object): void {
  if (sessionHooks.GameGuideLoadMgr.needOpenHumMediator && mayCome('rank'))
    queueModule(UIDefine.DanUpdate, false, { type: DanUpdateType.SEASON_RESET, data }, 'STATE_LOGIN')
}

function deleteRole(role: { id: number }): void {
  // A missing or zero id is ignored, with no alert.
  if (!role.id) return
  // The name comes from the table, not from the player's roles, so it doesn't depend on the role
  // still being owned.
  showAlert(`${roleName(role.id)}角色删除成功`)
  MVCMgr.roleProxy.DeleteRole(role)
}

function showNobleLevel(): void {
  // Outside the allowed times the screen is dropped, not postponed.
  if (!mayCome('rank')) Log.w('VIP升级', '正在战斗/匹配中，不显示获奖界面')
  else queueKept((delayCookie) => ModuleMgr.openModule(UIDefine.VIP, true, { type: VIPScreen.LEVEL_UP, delayCookie }))
}

function onPaid(data: Payment): void {
  // The channel may have no `paySuc`; the notification goes out in any case.
  ChannelFun.paySuc?.(data.productID, data.price, data.buyID)
  MVCMgr.facade.sendNotification(MainNotes.PAY_SUCC, { data })
  const rebate = ActivityConfig.inst.getTypeData(ActivityId.Rebate, false)
  // The activity must be both switched on and within its time, or the payment ends here without a
  // screen.
  if (rebate?.IsOpen !== ACTIVITY_OPEN || !rebate.isUnderway) return
  queueKept((delayCookie) => ModuleMgr.openModule(UIDefine.RechargeRebate, true, { data, delayCookie }))
}

function showRole({ roleID = 0, day = 0, isTip }: RewardedFigure): void {
  if (isTip) {
    // An extended role gets a plain alert, and only if both id and days are known: role 103 with
    // `day` 6 is announced with 6 days, with `day` 0 not at all.
    if (roleID && day) showAlert(`角色:${roleName(roleID)}\n剩余时间延长至:${day}天`)
    return
  }
  // A new role is presented by the first skin in its list. An unknown role gives undefined, which
  // `queueSkinHint` ignores.
  const skinID = RoleConfig.inst.getTypeData(roleID)?.skinList?.[0]
  // The hint closes with a tap, which a tutorial that plays itself doesn't make.
  if (DebugValue.isDebugAuToGuide && skinID === TypeDefine.GUIDE_GHOST_ID) return
  queueSkinHint(skinID, day)
}

function showSkin({ skinID, day = 0, isTip }: RewardedFigure): void {
  if (isTip) {
    // A skin missing from the table gives no alert, because its name and its role are read from
    // there.
    const skin = skinID && day ? RoleSkinConfig.inst.getTypeData(skinID) : null
    if (skin) showAlert(`${roleName(skin.roleID)}的装扮(皮肤):${skin.name}\n剩余天数延长至：${day}天`)
    return
  }
  // Only for a skin that is really new, since extensions have returned above. It is noted before
  // the hint is queued, so it stays noted if no hint can be shown.
  if (skinID) GlobalDefine.newHeadList.push(skinID)
  queueSkinHint(skinID, day)
}

function queueSkinHint(skinID: number | undefined, day: number): void {
  // Neither undefined nor 0 is a skin to show.
  if (skinID) queueHint((hints, cookie) => hints.showSkinHint(skinID, day, cookie))
}

/**
 * Passes the popup rules by and adds the entry directly to `delayProxy`.
 */
const queueAtOnce = (show: DelayHandler) => MVCMgr.delayProxy.addDelayHandler(show)

/** The hint ends its queue entry when it closes. */
function queueHint(show: (hints: Above['HintMgr']['instance'], cookie: number) => void, queue: (show: DelayHandler) => unknown = queueKept): void {
  // Looked up before queuing. Without a hint manager no entry is made, because no hint would be
  // there to end it.
  const hints = above.HintMgr?.instance
  if (hints) queue((cookie) => show(hints, cookie))
}

/** All matches are taken. The player waits outside of his room, until the server cancels the wait. */
function waitForMatch(match: object): void {
  removeWaitingBar()
  // `roomId` is 0 outside of a room, and then there is nothing to leave. The screen below opens
  // without waiting for the answer.
  if (MVCMgr.roomProxy.roomId > 0) MatchHandler.instance.exitTeamRoom()
  ModuleMgr.openModule(UIDefine.MsgMatchWait, true, match)
}
