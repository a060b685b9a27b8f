/*
 * Turns pushes from the lobby connection into changes of the models, messages on the screen and
 * notifications. `listenOn` ties each push to its handler. Both task pushes take the same path: a
 * copy of the daily tasks is changed and then handed to the user model as a whole. The only state
 * kept here is the alert about a full pack, which prevents a second one from opening over it.
 */
import { AlertBtnType, ChatContentType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { StringUtil } from '#common/StringUtil'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { askSure } from '#framework/ui/alerts'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { Toasts } from '#framework/ui/Toasts'
import type { UserInfo } from '#models/vo/UserInfo'
import type { TaskDaily } from '#models/vo/userRecords'
import type { PomeloScoket } from '#net/PomeloScoket'
import { Tagged } from '#platform/ui/text/Tagged'
import type { ServerLogicMediator } from '#session/ServerLogicMediator'
import { updateUserAndTutorial } from '#session/updateUser'
import { BagFullTipConfig } from '#tables/readers/BagFullTipConfig'

/**
 * Each part is optional. `doing` describes a single task, while `finish` is the whole list of
 * finished ones.
 */
interface TaskProgress {
  actNum?: number
  doing?: { taskID: number; num: number }
  finish?: number[]
}

interface ServerTip {
  type: number
  content?: string
  fontType?: string
  /** Not 0: the alert is shown above all windows. */
  contentType?: number
}

/** Results of an advanced trial's battle after which no settlement comes, so the client leaves it by itself. */
const RESULTS_WITHOUT_SETTLEMENT = [2, 5]

/** Pushes that concern the whole client and belong to no request handler. */
export class GlobalPushes {
  private packFullAlert: MyAlertWindow | null = null

  constructor(private readonly session: ServerLogicMediator) {}

  listenOn(lobby: PomeloScoket): void {
    lobby.on('sendObjectUpdate', (record) => updateUserAndTutorial(() => MVCMgr.userProxy.updateUserInfo(record)))
    lobby.on('msgUpdateTaskDaily', (progress) => changeDailyTasks((tasks) => advanceTasks(tasks, progress)))
    lobby.on('msgFinishTaskDaily', ({ taskID }) => changeDailyTasks((tasks) => finishTask(tasks, taskID)))
    lobby.on('tipConfirm', (tip) => this.clientTipConfirm(tip))
    lobby.on('msgPackFullSendEmailTip', ({ bonusType }) => this.msgPackFullSendEmailTip(bonusType))
    lobby.on('MSG_ONLINE_ANNOUNCE', onlineAnnounce)
    lobby.on('MSG_UPDATE_MODE_COMBAT_RECORD', (record) => this.msgUpdateModeCombatRecord(record))
    lobby.on('msgATBattleResult', ({ res }) => {
      if (RESULTS_WITHOUT_SETTLEMENT.includes(res)) this.session.sendNotification(MainNotes.EXIT_BATTLE)
    })
  }

  /** Battle servers send this push too. */
  clientTipConfirm({ type, content = '', fontType, contentType }: ServerTip): void {
    const tips = GameTextTipsMgr.getInstance()
    const text = Tagged.of(StringUtil.replaceWrapLine(content))
    // Black tips pass by as toasts and sure tips wait for a button; other types show nothing. A
    // missing `contentType` counts like 0, so the alert is then an ordinary window.
    if (type === TypeDefine.TIP_CONFIRM_TYPE_BLACK) Toasts.show(text, fontType)
    else if (type === TypeDefine.TIP_CONFIRM_TYPE_SURE) tips.createAlert(text, AlertBtnType.SURE, null, { asWindow: !contentType })
  }

  /**
   * While an alert is open, further pushes are dropped, even those with another `bonusType`.
   */
  private msgPackFullSendEmailTip(bonusType: number): void {
    // `isDisposed` is needed, because a battle that begins removes alerts without calling back.
    if (this.packFullAlert && !this.packFullAlert.isDisposed) return
    // Runs for either button, so that the next push can open an alert again.
    const forgetAlert = () => {
      this.packFullAlert = null
    }
    const openMail = () => {
      forgetAlert()
      ModuleMgr.openModule(UIDefine.Mail)
    }
    // A bonus type without a text in the table gives an empty message instead of passing on a
    // missing value.
    const text = Tagged.of(StringUtil.replaceWrapLine(BagFullTipConfig.inst.getTipTextByBonusType(bonusType) ?? ''))
    this.packFullAlert = askSure(text, openMail, forgetAlert).setBtnText(AlertBtnType.SURE, '前往邮箱').setBtnText(AlertBtnType.CANCEL, '知道了')
  }

  /**
   * Dropped without a notification as long as there is no user record. Otherwise the record is
   * updated first, so that listeners already read the new values.
   */
  private msgUpdateModeCombatRecord(data: Parameters<UserInfo['updateModeData']>[0]): void {
    if (!GlobalValue.userInfo) return
    GlobalValue.userInfo.updateModeData(data)
    this.session.sendNotification(MainNotes.USER_DATA_UPDATE, { data })
  }
}

/**
 * The same announcement goes to two places: the notice on the screen and the world chat, where it
 * stays as a message.
 */
function onlineAnnounce(body?: { content: string }): void {
  if (!body) return
  GameTextTipsMgr.getInstance().createNotice(Tagged.of(body.content))
  MVCMgr.chatingProxy.updateWorldChat({ content: body.content, chatType: ChatContentType.NOTICE })
}

/** Changes a copy, because the model only sends notifications for fields that differ from its record. */
function changeDailyTasks(change: (tasks: TaskDaily) => void): void {
  const { userInfo } = MVCMgr.userProxy
  if (!userInfo) return
  const before = userInfo.taskDaily
  // `doing` and `finish` get copies of their own, because the changes write into them and would
  // otherwise alter the model's record. Entries within `doing` are replaced as a whole, so they
  // need no copy. Without earlier tasks the result is a count of 0 with nothing doing or finished.
  const taskDaily = { actNum: 0, ...before, doing: { ...before?.doing }, finish: [...(before?.finish ?? [])] }
  change(taskDaily)
  MVCMgr.userProxy.updateUserInfo({ taskDaily })
}

function advanceTasks(tasks: TaskDaily, { actNum, doing, finish }: TaskProgress): void {
  // An `actNum` of 0 leaves the old count standing.
  if (actNum) tasks.actNum = actNum
  if (doing) tasks.doing[doing.taskID] = { num: doing.num }
  // Replaces the list and doesn't add to it, so an empty list clears it.
  if (finish) tasks.finish = finish
}

/**
 * With `finish` [3] and task 4 doing, a push for 4 gives `finish` [3, 4] and takes 4 out of
 * `doing`.
 */
function finishTask(tasks: TaskDaily, taskID: number): void {
  tasks.finish.push(taskID)
  delete tasks.doing[taskID]
}
