import { GuideDefine } from '#common/define/GuideDefine'
import { MainNotes as Note } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Toasts } from '#framework/ui/Toasts'
import type { BaseGuideMediator } from '#modules/guide/BaseGuideMediator'
import { director, forDirector, isBackInLobby, isRunning, opensLobby, waitsForMatch } from '#modules/guide/steps/facts'
import type { Step, StepParam } from '#modules/guide/steps/Step'
import { paramOf } from '#modules/guide/steps/Step'
import { StepPopups } from '#modules/guide/steps/StepPopups'
import type { Notification } from '#platform/notify/Notification'
import { Tagged } from '#platform/ui/text/Tagged'
import { isRejoining } from '#session/rules/popups'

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

function modulesOf({ moduleList, module }: StepParam): (string | undefined)[] {
  return moduleList ?? [module]
}

/** Ends the steps that wait for the player or the game. */
export class WaitingSteps {
  private readonly popups = new StepPopups()

  constructor(private readonly guide: BaseGuideMediator) {}

  /** Ends the step at once if the condition is met already, or if its row has a `skinStep`, by which the content team can switch a wait off. */
  waiteMvcNotice(step: Step): void {
    const param = paramOf(step)
    this.guide.data.noticeList = [...(param.noticeList ?? [])]
    if ('skinStep' in param || this.catchUp(param)) this.guide.endCurGuideNode(step)
  }

  /** Each check looks at the current step anew, so one notification may end several steps. */
  handleNotification(note: Notification): void {
    this.popups.handleNotification(note, paramOf(this.current(GuideDefine.WAIT_MVC_NOTICE)))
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
    if (!this.takeIn(name, body, param)) return
    if (name === Note.GUIDE_GET_MODULE_UI) screens.maskModule(body.ui)
    data.noticeList = data.noticeList.filter((awaited) => awaited !== name)
    if (data.noticeList.length === 0) this.guide.endCurGuideNode(step)
    else this.repeatMissed(param)
  }

  /** The exit of a lesson has asked for the first real room. */
  nextCreateRoom(body: { result?: number } | undefined): void {
    const step = this.check('enterBattle')
    if (!step || body?.result === undefined) return
    if (body.result === 0 && !waitsForMatch()) this.guide.skipStep(paramOf(step).battleFail, true)
    this.guide.endCurGuideNode(step)
  }

  /** Looks for what has come before the step began, and masks the screen that it waits for. true: the step is over. */
  private catchUp(param: StepParam): boolean {
    const { data, screens, announced } = this.guide
    const awaits = (name: string) => data.noticeList.includes(name)
    if (awaits(Note.BATTLE_ALL_START)) return GlobalValue.gameStart && this.guide.checkBattleType(param)
    if (awaits(Note.GUIDE_JOYSTICK_MOVE)) return director()?.joyStickMoved ?? false
    if (awaits(Note.MODULE_OPEN_COMPLETE)) return modulesOf(param).some(isRunning)
    const content = awaits(Note.GUIDE_GET_MODULE_UI) && announced.get(param.module)
    if (content) screens.maskModule(content)
    return !!content
  }

  /** Counts who arrives at a point. true: the notification has brought what the step waits for. */
  private takeIn(name: string, body: Notification['body'], param: StepParam): boolean {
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
