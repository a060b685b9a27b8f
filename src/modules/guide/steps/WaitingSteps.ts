import { GuideDefine } from '#common/define/GuideDefine'
import { MainNotes as Note } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { BaseGuideMediator } from '#modules/guide/BaseGuideMediator'
import { director, forDirector, isRunning, waitsForMatch } from '#modules/guide/steps/facts'
import type { Step, StepParam } from '#modules/guide/steps/Step'
import { paramOf } from '#modules/guide/steps/Step'
import type { Notification } from '#platform/notify/Notification'
import { Tagged } from '#platform/ui/text/Tagged'
import { isBusy, isRejoining, queueModule } from '#session/rules/popups'

/** Whether a notification is the awaited one, judged by its body. */
type Condition = (body: Notification['body'], param: StepParam) => boolean

const CONDITIONS: Record<string, Condition | undefined> = {
  [Note.ROLE_DATA_ADD]: ({ info }, { roleId }) => info?.id === roleId,
  [Note.ROOM_INITED]: (room, { battleType }) => room.battleType === battleType,
  [Note.GUIDE_HIT_BY_ATTACK]: (hit, { guideId }) => hit.guideId === guideId,
  [Note.GUIDE_ATTACK_COMPLETE]: (cast, { skillId }) => cast.skillId === skillId,
  [Note.GUIDE_SKILL_BTN_TOUCH_START]: ({ info }, { skillId }) => info?.skillId === skillId,
  [Note.GUIDE_GET_MODULE_UI]: (shown, { module }) => shown.module === module,
  [Note.MODULE_OPEN_COMPLETE]: (id, param) => modulesOf(param).includes(id),
  [Note.MODULE_CLOSED]: (id, { module }) => id === module,
}

/** The player has gone from the lobby into a room or a match. */
function isAway(): boolean {
  return isRunning(UIDefine.RoomModule) || isBusy()
}

function modulesOf({ moduleList, module }: StepParam): (string | undefined)[] {
  return moduleList ?? [module]
}

/** Ends the steps that wait for the player or the game. */
export class WaitingSteps {
  private isSweptAway = false

  constructor(private readonly guide: BaseGuideMediator) {}

  /** Ends the step at once if the condition is met already. */
  waiteMvcNotice(step: Step): void {
    const param = paramOf(step)
    this.guide.data.noticeList = [...(param.noticeList ?? [])]
    if (isAway()) this.makeWay(param)
    if ('skinStep' in param || this.isAlreadyMet(param)) this.guide.endCurGuideNode(step)
  }

  /** Each check looks at the current step anew, so one notification may end several steps. */
  handleNotification(note: Notification): void {
    this.repeatPopups(note)
    this.checkWaitNotice(note)
    this.waitCheckEnterBattle(note)
    this.gameSettlement(note)
    this.waitMvcNoticeList(note)
  }

  private checkWaitNotice({ name, body }: Notification): void {
    const { data, screens } = this.guide
    const step = this.current(GuideDefine.WAIT_MVC_NOTICE)
    if (!step || data.noticeList.length === 0) return
    const param = paramOf(step)
    if (!data.noticeList.includes(name)) {
      if (name === Note.GUIDE_UI_MC_PLAY_COMPLETE && param.clickDesc && screens.has(param.name)) Toasts.show(Tagged.of(param.clickDesc))
      return
    }
    if (!this.isAwaited(name, body, param)) return
    if (name === Note.GUIDE_GET_MODULE_UI) screens.maskModule(body.ui)
    data.noticeList = data.noticeList.filter((awaited) => awaited !== name)
    if (data.noticeList.length === 0) this.guide.endCurGuideNode(step)
    else this.repeatMissed(param)
  }

  /** The player has gone into another match instead of answering. */
  private repeatPopups(note: Notification): void {
    const param = paramOf(this.current(GuideDefine.WAIT_MVC_NOTICE))
    const { popups, inLobby } = param
    if (!popups) return
    const opened = note.name === Note.MODULE_OPEN_COMPLETE && note.body
    if (note.name === Note.BATTLE_ALL_START) this.isSweptAway = true
    else if (opened && inLobby && isAway()) this.makeWay(param)
    else if (this.isSweptAway && (inLobby ? isBackInLobby(note) : [UIDefine.HudMain, UIDefine.RoomModule].includes(opened)) && !isRejoining()) {
      this.isSweptAway = false
      for (const { module = '', param } of popups) queueModule(module, false, { ...param })
    }
  }

  /** Popups that still wait behind others are closed when their turn comes. */
  private makeWay({ popups = [], inLobby }: StepParam): void {
    for (const { module = '' } of inLobby ? popups : []) {
      if (!isRunning(module) && !ModuleMgr.moduleWillOpen(module)) continue
      this.isSweptAway = true
      ModuleMgr.disposeModule(module)
    }
  }

  /** The exit of a lesson has asked for the first real room. */
  nextCreateRoom(body: { result?: number } | undefined): void {
    const step = this.check('enterBattle')
    if (!step || body?.result === undefined) return
    if (body.result === 0 && !waitsForMatch()) this.guide.skipStep(paramOf(step).battleFail, true)
    this.guide.endCurGuideNode(step)
  }

  private isAlreadyMet(param: StepParam): boolean {
    const { data, screens, announced } = this.guide
    const awaits = (name: string) => data.noticeList.includes(name)
    if (awaits(Note.BATTLE_ALL_START)) return GlobalValue.gameStart && this.guide.checkBattleType(param)
    if (awaits(Note.GUIDE_JOYSTICK_MOVE)) return director()?.joyStickMoved ?? false
    if (awaits(Note.MODULE_OPEN_COMPLETE)) return modulesOf(param).some(isRunning)
    const content = awaits(Note.GUIDE_GET_MODULE_UI) && announced.get(param.module)
    if (content) screens.maskModule(content)
    return !!content
  }

  private isAwaited(name: string, body: Notification['body'], param: StepParam): boolean {
    if (name === Note.GUIDE_ROLE_MOVE_POINT) return !body || this.doRoleMovePoint(Number(body.guideUid), param)
    if (name === Note.BATTLE_ALL_START) return !!body && this.guide.checkBattleType(param)
    const holds = CONDITIONS[name]
    return !holds || (!!body && holds(body, param))
  }

  /** A step that names no role waits for all that were sent to a point. */
  private doRoleMovePoint(arrived: number, { guideUid }: StepParam): boolean {
    const { data } = this.guide
    if (guideUid !== undefined) return Number(guideUid) === arrived
    data.pointGuideList = data.pointGuideList.filter((walker) => walker !== arrived)
    return data.pointGuideList.length === 0
  }

  /** Repeats the notification of a rescue or of an opened box that was over before the step began, because the battle won't. */
  private repeatMissed(param: StepParam): void {
    const guide = this.guide
    const step = guide.data.curGuideTypeData
    const repeat = (name: string, count = 0) => {
      if (count > 0 && step === guide.data.curGuideTypeData && guide.data.noticeList.includes(name)) guide.sendNotification(name)
    }
    repeat(Note.GUIDE_RESCURE_SUCCESS, director()?.getHumHp(forDirector(param)))
    repeat(Note.GUIDE_OPEN_BOX_FINISH, director()?.getCofferOpenNum(forDirector(param)))
  }

  private waitCheckEnterBattle(note: Notification): void {
    const step = this.current(GuideDefine.WAIT_CHECK_ENTER_BATTLE)
    if (!step || (waitsForMatch() && note.body !== UIDefine.MsgMatchWait)) return
    const { skinStep, removeUI } = paramOf(step)
    if (note.name === Note.BATTLE_ALL_START) this.guide.endCurGuideNode(step)
    else if (isBackInLobby(note)) this.guide.jumpTo(skinStep, removeUI)
  }

  private gameSettlement(note: Notification): void {
    const step = this.check('gameSettlement')
    if (step && (note.name === Note.GAME_SETTLEMENT || isBackInLobby(note))) this.guide.endCurGuideNode(step)
  }

  /** Any one of the listed notifications or modules is enough. */
  waitMvcNoticeList(note: Notification): void {
    // The lobby is only there to ask the player whether he returns to his match, which would sweep away what opens now.
    if (opensLobby(note) && isRejoining()) return
    const { name, body } = note
    const step = this.current(GuideDefine.WAIT_MVC_NOTICE_LIST)
    const { moduleList, noticeList } = paramOf(step)
    if (step && (name === Note.MODULE_OPEN_COMPLETE ? moduleList?.includes(body) : noticeList?.includes(name))) this.guide.endCurGuideNode(step)
  }

  private current(kind: string): Step | undefined {
    const step = this.guide.data.curGuideTypeData
    return step?.typeFun === kind ? step : undefined
  }

  private check(funName: string): Step | undefined {
    const step = this.current(GuideDefine.GUIDE_CHECK)
    return paramOf(step).funName === funName ? step : undefined
  }
}

export function opensLobby({ name, body }: Notification): boolean {
  return name === Note.MODULE_OPEN_COMPLETE && body === UIDefine.HudMain
}

/**
 * Whether the player is in the lobby without a match: it has opened, or the screens above it have closed without one. After a lost connection the lobby
 * may also open for a moment although the match is about to begin.
 */
function isBackInLobby(note: Notification): boolean {
  if (GlobalValue.userInfo.isInBattle) return false
  if (opensLobby(note)) return true
  // The room's screen may have been about to come back when the connection was lost.
  if (note.name === Note.CLIENT_POMELO_RECONET_SUCCESS) return ModuleMgr.moduleIsOpen(UIDefine.HudMain) && !ModuleMgr.moduleIsOpen(UIDefine.RoomModule)
  if (note.name !== Note.MODULE_CLOSED || !ModuleMgr.moduleIsOpen(UIDefine.HudMain)) return false
  if (note.body === UIDefine.MsgMatchWait) return !ModuleMgr.moduleIsOpen(UIDefine.RoomModule)
  // With a room, its screen comes after that of the matching.
  return note.body === UIDefine.RoomModule || (note.body === UIDefine.BattleLoadModule && !MVCMgr.roomProxy.roomId)
}
