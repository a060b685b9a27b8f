/*
 * Lets the player put together a call for teammates and sends it to the world chat. onStartUp
 * reads the room, shows the sender's own grade and role, and fills two drop-down lists: the
 * greetings and the minimum grades. The arrays texts and grades run parallel to the rows of these
 * lists, so an index into a list is also an index into its array. onSend takes the selected
 * entries from there, checks the pause between calls, and lets callOf add the room's data. The
 * last minimum grade is stored through teamCall.
 */
import { ChatContentType, ConveneShowType, DISPLAY_TYPE, GradeSubType, RoleType, WORLD_CHAT_TYPE } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { Click, Controller } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { Toasts } from '#framework/ui/Toasts'
import type { ConveneCall, WorldLine } from '#models/vo/chat'
import type { RoleInfo } from '#models/vo/RoleInfo'
import { StarItem } from '#modules/Convene/StarItem'
import type { GradeOption } from '#modules/Convene/teamCall'
import { callerOf, gradeOptions, ownGrade, storedMinimum, storeMinimum } from '#modules/Convene/teamCall'
import { isAccepted } from '#net/reply'
import { now } from '#platform/engine/time'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiList } from '#platform/ui/FuiList'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { ChatHandler } from '#session/handlers/ChatHandler'
import { CommConfig } from '#tables/readers/CommConfig'
import { ConveneGradeConfig } from '#tables/readers/ConveneGradeConfig'
import { ConveneTextConfig } from '#tables/readers/ConveneTextConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { selectPage } from '#widgets/selectPage'

/**
 * A page index of the controller addC, which callOf compares with.
 */
const SENDS_EQUIPS = 2

/**
 * A function rather than a constant, so each use asks for the proxy anew.
 */
const room = () => MVCMgr.roomProxy

/** Writes a call for teammates into the world chat. */
export class ConveneWindow extends MyModuleWindow {
  override _autoSize = false
  protected override frameOptions = { showClose: true }
  /** The package moves it: on page `SENDS_EQUIPS` the call says how good the sender's equipment is. */
  @Controller('addC') private addC!: FuiController
  private labCamp!: FuiTextField
  private labCurCount!: FuiTextField
  private labMaxCount!: FuiTextField
  private chkMyDan!: FuiButton
  private chkFinishDegree!: FuiButton
  private contentCombo!: FuiButton
  private starCombo!: FuiButton
  private lstContent!: FuiList
  private lstStar!: FuiList
  /**
   * Decides which grades count here; onStartUp sets it before showOwn and listGrades read it.
   */
  private displayType = DISPLAY_TYPE.dan
  /**
   * The sender's last used role for the side; undefined if the player has no record of it, and
   * then the call carries no role.
   */
  private role: RoleInfo | undefined = undefined
  private texts: string[] = []
  private grades: GradeOption[] = []

  protected override initComponents(): void {
    this.registerComponent('StarItem', StarItem)
  }

  protected override initView(): void {
    super.initView()
    // Rows are told apart by their position, which must match the order of texts.
    this.lstContent.onItemClick((row) => this.chooseText(this.lstContent.children.indexOf(row)))
    this.lstStar.onItemClick((row) => this.chooseGrade(this.lstStar.children.indexOf(row)))
  }

  override onStartUp(): void {
    // The player may have left the room while this was loading.
    if (!room().roomId) {
      ModuleMgr.closeModule(UIDefine.Convene)
      return
    }
    const { title, displayType, side } = callerOf(room())
    this.displayType = displayType
    this.closeLists()
    this.labCamp.text = title
    this.labMaxCount.text = room().roomCount
    selectPage(this, 'typeC', displayType === DISPLAY_TYPE.free)
    this.$ROOM_ROLE_COUNT_CHANGE()
    this.showOwn(side)
    // Only the greetings written for the camp of this room.
    this.texts = ConveneTextConfig.inst.dicList.filter(({ type }) => type === room().camp).map(({ text }) => text)
    this.fill(this.lstContent, 'ContentItem', this.texts)
    // Preselects the first greeting; with an empty list the field shows the prompt instead.
    this.chooseText(0)
    this.listGrades()
  }

  $ROOM_ROLE_COUNT_CHANGE(): void {
    // Also called from onStartUp for the first value; the map holds one entry per user in the
    // room.
    this.labCurCount.text = room().allUserDic.size
  }

  private showOwn(side: RoleType): void {
    const { lastHumanId, lastGhostId } = GlobalValue.userInfo
    const grade = ownGrade(this.displayType, side)
    // The number of stars is shown only at WangZhe in the dan display. A true value also implies
    // that grade exists, which lets the title below read it without a check.
    const isTop = this.displayType === DISPLAY_TYPE.dan && grade?.typeData.bigID === GradeSubType.WangZhe
    // A missing last role becomes ID 0, and the lookups that follow have fallbacks for finding
    // nothing.
    const roleID = (side === RoleType.HUMAN ? lastHumanId : lastGhostId)?.roleID ?? 0
    this.role = MVCMgr.roleProxy.getRoleInfo(roleID) ?? undefined
    this.chkMyDan.title = `当前:${grade?.typeData.name ?? ''}${isTop ? `${grade.curDanStar}星` : ''}`
    this.chkFinishDegree.title = `当前${RoleConfig.inst.getTypeData(roleID)?.name ?? ''}:${this.role?.equipsValue ?? 0}`
    // If the role has no table row, the side itself picks the page.
    selectPage(this.chkFinishDegree, 'roleTypeC', RoleConfig.inst.getTypeData(roleID)?.type ?? side)
    // Both ticks start empty, so a call shows neither grade nor equipment unless the player asks
    // for it.
    this.chkMyDan.selected = false
    this.chkFinishDegree.selected = false
  }

  private listGrades(): void {
    const own = ownGrade(this.displayType, room().camp)?.typeData
    const range = own && ConveneGradeConfig.inst.getGradeTypeData(own.bigID, Number(this.displayType))
    // A stored choice comes first, and the table's default replaces it when storedMinimum returns
    // 0.
    const wanted = own && (storedMinimum(this.displayType, own.id) || range?.default)
    this.grades = range ? gradeOptions(this.displayType, range) : []
    this.fill(
      this.lstStar,
      'StarItem',
      this.grades.map(({ title }) => title),
    )
    // fill has added one row per title in the same order, so row i belongs to grades[i].
    for (const [i, item] of (this.lstStar.children as StarItem[]).entries()) item.itemData = this.grades[i].row
    // If the wanted grade is not in the list, findIndex gives -1, and chooseGrade then shows the
    // prompt and stores nothing.
    this.chooseGrade(this.grades.findIndex(({ row }) => row.id === wanted))
  }

  private fill(list: FuiList, item: string, titles: readonly string[]): void {
    // The selection is cleared while the old rows are still in the list, since the pool hands the
    // same buttons out again.
    list.clearSelection()
    list.returnAllToPool()
    const url = FuiPackage.itemUrl(this.contentPkgName, item)
    for (const title of titles) (list.addFromPool(url) as FuiButton).title = title
  }

  private chooseText(index: number): void {
    // An index outside the array gives an undefined title, which choose turns into the prompt.
    choose(this.lstContent, this.contentCombo, index, this.texts[index])
  }

  private chooseGrade(index: number): void {
    const grade = this.grades[index]
    choose(this.lstStar, this.starCombo, index, grade?.title)
    // Runs for the preselection too, so opening the window already stores the grade it shows.
    if (grade) storeMinimum(this.displayType, grade.row.id)
  }

  @Click('contentCombo')
  openTexts(): void {
    selectPage(this, 'contentDrop', 1)
  }

  @Click('starCombo')
  openGrades(): void {
    selectPage(this, 'starDrop', 1)
    // Brings the chosen grade into view, as the list may be longer than its box.
    this.lstStar.scrollToView(this.lstStar.selectedIndex)
  }

  @Click('contentCom')
  @Click('starCom')
  closeLists(): void {
    selectPage(this, 'contentDrop', 0)
    selectPage(this, 'starDrop', 0)
  }

  @Click('btnClose')
  onClose(): void {
    this.closeWindow()
  }

  @Click('btnSend')
  onSend(): void {
    const cache = MVCMgr.inputCacheProxy
    // Taken once, so the check below and the stored time use the same moment.
    const tapTime = now()
    const pause = 1000 * Number(CommConfig.inst.getTypeData('conveneSendCd')?.dataValue ?? 0)
    // Rounded up to whole seconds: with a pause of 30 s, a call at 10000 ms and a tap at 25400 ms,
    // 14600 ms are left and the toast says 15. Before the first call there is no wait.
    const wait = cache.prevConveneTime ? Math.ceil((cache.prevConveneTime + pause - tapTime) / 1000) : 0
    const content = this.texts[this.lstContent.selectedIndex]
    const grade = this.grades[this.lstStar.selectedIndex]
    // The pause is checked first, so a player who has to wait hears that before anything about his
    // choice.
    if (wait > 0) Toasts.show(`召集消息处于CD中，请等待${wait}秒再发送`)
    else if (!content || !grade) Toasts.show('请先选择招呼和最低段位')
    else {
      // Built before the request starts, so changes in the window while waiting don't alter the
      // call.
      const call = this.callOf(content, grade.row.id)
      void this.closeAfter(`call for ${call.roomID}`, async () => {
        // A refused call returns before the time is stored, so it starts no pause and can be
        // repeated at once.
        if (!(await isAccepted(ChatHandler.instance.convene(call, 1)))) return false
        Toasts.show('成功发送召集消息')
        // The pause counts from the tap, not from the reply.
        cache.prevConveneTime = tapTime
        return true
      })
    }
  }

  /**
   * Joins the room's present state with the player's choices. The equipment tick wins over the
   * grade tick if both are set, and an equipment value of -1 stands for not sending it, which
   * keeps it apart from a real 0.
   */
  private callOf(content: string, minStarID: number): WorldLine & ConveneCall {
    const { mode, battleType, roomId: roomID, camp, allUserDic, roomCount: totalNum, clientData } = room()
    const ofGrade = this.chkMyDan.selected ? ConveneShowType.SHOW_DAN : ConveneShowType.EMPTY
    return {
      content,
      chatType: ChatContentType.CONVENE,
      type: WORLD_CHAT_TYPE.difPid,
      noble: GlobalValue.userInfo.noble,
      mode,
      battleType,
      roomID,
      camp,
      curNum: allUserDic.size,
      totalNum,
      activityID: clientData?.activityID ?? null,
      minStarID,
      minStarIDType: this.displayType,
      conveneShowType: this.chkFinishDegree.selected ? ConveneShowType.EQUIP_FINISH : ofGrade,
      equipsValue: this.addC.selectedIndex === SENDS_EQUIPS ? (this.role?.equipsValue ?? 0) : -1,
      roleID: this.role?.id,
      skinID: this.role?.useSkinID,
    }
  }
}

/**
 * Updates the list and its closed field together. Without a title the selection is left alone,
 * which is none after fill, so onSend still finds nothing chosen.
 */
function choose(list: FuiList, field: FuiButton, index: number, title: string | undefined): void {
  if (title !== undefined) list.selectedIndex = index
  field.title = title ?? '请选择'
}
