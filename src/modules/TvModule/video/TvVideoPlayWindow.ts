/*
 * Plays one community video with its comments moving across it and its uploader's details.
 * onStartUp shows the record it was given and then asks the server for more; later notifications
 * fill the same fields again through setVideoInfo and updateFollow. On each frame the window takes
 * a due comment from the cycle and decides whether the video must be hidden. The player, the
 * comment layer and the input are separate helpers, which this window connects in initEvent. The
 * bus listeners and the paused music outlast the window unless removeEvent and onHide undo them.
 */
import { above } from '#common/above'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { StringUtil } from '#common/StringUtil'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { Toasts } from '#framework/ui/Toasts'
import { UIInputText2 } from '#framework/ui/UIInputText2'
import type { IBarrageItem, VideoChanges } from '#models/vo/videos'
import { BarrageCycle } from '#modules/TvModule/video/BarrageCycle'
import { BarrageInput } from '#modules/TvModule/video/BarrageInput'
import type { CommunityVideo } from '#modules/TvModule/video/communityVideos'
import { hotnessOf, TAKEN_DOWN } from '#modules/TvModule/video/communityVideos'
import { TvVideoBarrage, tvBus } from '#modules/TvModule/video/TvVideoBarrage'
import { TvVideoPlayCom } from '#modules/TvModule/video/TvVideoPlayCom'
import { app } from '#platform/engine/App'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { CommunityVideoHandler } from '#session/handlers/CommunityVideoHandler'
import { FriendHandler } from '#session/handlers/FriendHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import type { UserDetails } from '#session/handlers/playerReplies'
import { userFoundIn } from '#session/handlers/playerReplies'
import { CommConfig } from '#tables/readers/CommConfig'
import { BarrageMgr } from '#widgets/barrage/BarrageMgr'
import type { BarrageMessage } from '#widgets/barrage/BarrageTxt'
import { removeAvatar, showAvatar } from '#widgets/frames/avatars'
import { selectPageIfThere } from '#widgets/selectPage'

const BARRAGES = { rowHeight: 40, limit: 100 }
/** Where the uploader is shown: below the description, which can have a few lines. */
const UPLOADER_Y = { line: 31, first: 174, step: 30, fromLines: 3, lowest: 294 }

/** One community video, with its comments and its uploader. */
export class TvVideoPlayWindow extends MyModuleWindow {
  /** The player's choice holds for the next video, too. */
  private static showsBarrage = true

  override fullScreen = true
  override showModal = false
  private comVideo!: TvVideoPlayCom
  private comBarrage!: FuiComponent
  private comHead!: FuiComponent
  private txtInput!: UIInputText2
  private txtTitle!: FuiObject
  private txtDate!: FuiObject
  private txtDesc!: FuiTextField
  private txtHot!: FuiObject
  private txtName!: FuiObject
  private txtFans!: FuiObject
  private grpCtrl!: FuiObject
  private btnFollow!: FuiButton
  private btnBarrage!: FuiButton
  private btnSendBarrage!: FuiButton

  /**
   * With "declare" the class creates no field at construction. The value comes from setVideoInfo,
   * which must run before uploaderID or a notification reads it.
   */
  declare private videoData: CommunityVideo
  /**
   * Stays undefined until onStartUp knows the video's id, so the other methods reach it through
   * "?.".
   */
  private cycle: BarrageCycle | undefined = undefined
  declare private input: BarrageInput
  /**
   * Stays undefined until the details have arrived; the gift button does nothing before that.
   */
  private user: UserDetails | undefined = undefined
  private readonly barrageMgr = new BarrageMgr()

  /**
   * The record holds a number, but the handlers and modules used here are given a string.
   */
  private get uploaderID(): string {
    return String(this.videoData.userID)
  }

  protected override initComponents(): void {
    // The key TvVideoBarrage is also the name that createBarrageTxt passes to createObject, so
    // both must be changed together.
    const classes = { VideoCom: TvVideoPlayCom, InputTxt: UIInputText2, TvVideoBarrage }
    for (const [item, type] of Object.entries(classes)) this.registerComponent(item, type)
  }

  protected override initEvent(): void {
    const { txtInput, comVideo, barrageMgr } = this
    comVideo.parentWnd = this
    this.input = new BarrageInput(txtInput, (text) => this.showToast(text))
    txtInput.onEditingReturn = () => void this.onSendBarrageClick()
    // A phone's keyboard moves the game up, but not the video, so the video is hidden meanwhile. Windows alone has no such keyboards.
    if (app.os !== 'windows') {
      txtInput.onEditingDidBegan = () => comVideo.cover('keyboard')
      txtInput.onEditingDidEnded = () => comVideo.uncover('keyboard')
    }
    barrageMgr._rowH = BARRAGES.rowHeight
    barrageMgr._barrageLimit = BARRAGES.limit
    barrageMgr.createBarrageTxt = () => this.createObject<TvVideoBarrage>('TvVideoBarrage')!
    // When the last comment has left, the layer goes back to its idle state; addBarrage wakes it
    // again with the next one.
    barrageMgr.on('disposeBarrageTxt', () => {
      if (this.comBarrage.numChildren === 0) this.showLayer(false)
    })
    // The bus belongs to the whole module, so removeEvent has to take both listeners off again,
    // with the same method and owner.
    tvBus().addEventListener(MainNotes.TVVIDEO_COPY_BARRAGE, this.onCopyBarrage, this)
    tvBus().addEventListener(MainNotes.TVVIDEO_COMPLAIN_BARRAGE, this.onComplainBarrage, this)
  }

  override onStartUp({ data }: { data: CommunityVideo }): void {
    // Paired with resumeMusic in onHide.
    above.SoundMgr?.instance.pauseMusic()
    this.cycle = new BarrageCycle(data.id)
    this.barrageMgr.initBarrage(this.comBarrage)
    // Set before the first comment can come, because addBarrage asks the button whether to show
    // it.
    this.btnBarrage.selected = TvVideoPlayWindow.showsBarrage
    this.comVideo.setVideo(data)
    // Must come before updateFollow, which needs the uploader's ID from the stored record.
    this.setVideoInfo(data)
    void CommunityVideoHandler.instance.videoPage(data.id)
    this.updateFollow()
    void FriendHandler.instance.getFollow()
  }

  override onFrame(): void {
    this.hideVideoWhenCovered()
    const comment = this.cycle?.next()
    if (comment) this.addBarrage(comment)
  }

  @Click('btnClose')
  onClose(): void {
    this.hideNow()
    this.dispose()
  }

  override onHide(): void {
    super.onHide()
    this.comVideo.stop()
    this.barrageMgr.clearBarrage()
    above.SoundMgr?.instance.resumeMusic()
  }

  protected override removeEvent(): void {
    tvBus().removeEventListener(MainNotes.TVVIDEO_COPY_BARRAGE, this.onCopyBarrage, this)
    tvBus().removeEventListener(MainNotes.TVVIDEO_COMPLAIN_BARRAGE, this.onComplainBarrage, this)
    this.barrageMgr.clearBarrage()
    removeAvatar(this.comHead)
  }

  // --- the video and its uploader

  private setVideoInfo(video: CommunityVideo): void {
    this.videoData = video
    // The server's time is in seconds, while Date takes milliseconds.
    const date = new Date(video.releasTime * 1000)
    this.txtTitle.text = video.title
    // Local time. getMonth counts from 0, hence the added 1. The index gives the year a width of 4
    // and the month and day a width of 2.
    this.txtDate.text = [date.getFullYear(), date.getMonth() + 1, date.getDate()].map((part, i) => StringUtil.PrefixInteger(part, i ? 2 : 4)).join('-')
    this.txtHot.text = hotnessOf(video)
    this.txtDesc.setVar('desc', video.introduction).flushVars()
    // The height is read next, so the text has to be laid out first.
    this.txtDesc.ensureSize()
    const { line, first, step, fromLines, lowest } = UPLOADER_Y
    // A height of 62 gives 2 lines and y = 174 + 30 * 2 = 234. A height of 63 is rounded up to 3
    // lines, and from there on y stays at 294, however long the text is. An empty text of height 0
    // would give 174.
    const lines = Math.ceil(this.txtDesc.height / line)
    this.grpCtrl.y = lines >= fromLines ? lowest : first + step * lines
  }

  $TVVIDEO_VideoInfo(video: CommunityVideo): void {
    // Notifications can concern other videos, for example when an answer comes late, and those
    // must not replace the one on screen.
    if (video.id === this.videoData.id) this.setVideoInfo(video)
  }

  $TVVIDEO_CommunityVideo({ idsRemove, idsUrlChange }: VideoChanges): void {
    const isRemoved = idsRemove?.includes(this.videoData.id)
    // Pushes that don't name this video are ignored. If it is in both lists, the message about the
    // removal wins.
    if (!isRemoved && !idsUrlChange?.includes(this.videoData.id)) return
    Toasts.show(isRemoved ? TAKEN_DOWN : '视频信息发生了变化，稍后再看吧~')
    void CommunityVideoHandler.instance.videoList()
    this.onClose()
  }

  updateFollow(): void {
    const isFollowed = MVCMgr.friendProxy.isInFollow(this.uploaderID)
    this.btnFollow.enabled = !isFollowed
    this.btnFollow.title = isFollowed ? '已关注' : '关注'
    // A change of the follow list can also change the number of fans, so the details are fetched
    // again.
    void this.updateUser()
  }

  /**
   * These three fields hold the same unbound method, so they only work when called on the window
   * itself.
   */
  $FRIEND_FOLLOW_ADD = this.updateFollow
  $FRIEND_FOLLOW_UPDATE = this.updateFollow
  $FRIEND_FOLLOW_DEL = this.updateFollow

  private async updateUser(): Promise<void> {
    const user = userFoundIn(await PlayerHandler.instance.getUserDetails(this.uploaderID, true))
    // The window may be gone by the time the answer comes. If no user was found, the earlier
    // details stay.
    if (!user || this.isDisposed) return
    this.user = user
    showAvatar(this.comHead, user)
    this.txtName.text = user.userName
    this.txtFans.text = user.fansNum ?? 0
    selectPageIfThere(this, 'sex', user.sex ?? 0)
  }

  /** The new number of fans is shown at the notification of the follow list. */
  @Click('btnFollow')
  async onFollowClick(): Promise<void> {
    const { uploaderID } = this
    const reply = await this.guarded(`follow ${uploaderID}`, () => FriendHandler.instance.addFollow(uploaderID))
    if (reply?.code) this.showToast(reply.errMsg)
  }

  // --- overlays

  @Click('btnSendGift')
  onSendGiftClick(): void {
    // The gift window is given the uploader's name and pictures, which are missing until
    // updateUser has its answer.
    if (!this.user) return
    const { headFrameID, avatar, userName } = this.user
    // The ID is taken now, so the callback still means this video when the gift is sent later. The
    // video's figures are requested only after the answer to addGift, so that they can include the
    // gift.
    const { id } = this.videoData
    const sendCb = () => void CommunityVideoHandler.instance.addGift(id).then(() => CommunityVideoHandler.instance.videoInfo(id))
    ModuleMgr.openModule(UIDefine.Gift, true, { userID: this.uploaderID, headFrameID, avatar, userName, sendCb })
  }

  @Click('comHead')
  onHeadClick(): void {
    ModuleMgr.openModule(UIDefine.PersonalInfo, true, { userID: this.uploaderID })
  }

  private onComplainBarrage({ userID, content }: BarrageMessage): void {
    ModuleMgr.openModule(UIDefine.Complain, true, { userID: String(userID), content: `视频《${this.videoData.title}》含有劣质弹幕“${content}”` })
  }

  /** Hides the video while anything is above this window, because the video would cover it. */
  private hideVideoWhenCovered(): void {
    const notices = ModuleMgr.getOpenedModule(UIDefine.TopLayerModule)?.mainWin
    // If the module isn't open the chain gives undefined, which counts as not invited.
    const isInvited = !!notices?.getChildRecursive('danGradingCom').visible
    const isCovered = !this.isTop || isInvited || GlobalValue.isInBattleLoading || ModuleMgr.moduleIsOpen(UIDefine.GmModule)
    // This runs on every frame, but the player keeps its overlays in a set, so repeating a call
    // changes nothing. Each reason has its own name: if "keyboard" is still there when "window" is
    // removed, one overlay remains and the video stays hidden.
    if (isCovered) this.comVideo.cover('window')
    else this.comVideo.uncover('window')
  }

  $EVENT_OUT_GAME(): void {
    this.comVideo.cover('background')
  }

  $EVENT_BACK_GAME(): void {
    this.comVideo.uncover('background')
  }

  @Click('btnSpeech')
  onSpeechClick(): void {
    void OpenTarnApi.speechToText(CommConfig.inst.getTypeData('speechToTextTime')?.num ?? 0, (text) => this.onSpoken(text))
  }

  private onSpoken(text: string): void {
    // The window may have been closed while the player was speaking.
    if (this.isDisposed) return
    if (!text) this.showToast('请输入文字')
    else {
      // Spoken text replaces whatever was typed and is sent at once, with the same checks as a
      // typed comment.
      this.txtInput.text = text
      void this.onSendBarrageClick()
    }
  }

  // --- comments

  /** Also called for the return key and for spoken comments, which don't wait for the answer to an earlier one. */
  @Click('btnSendBarrage')
  async onSendBarrageClick(): Promise<void> {
    // Blocks a second press during the wait. It is undone below for a refused comment as well, so
    // that the player can try again.
    this.btnSendBarrage.touchable = false
    // Read before the wait, so the later request is for the video that was commented on.
    const { id } = this.videoData
    const comment = await this.input.send(id)
    if (!this.isDisposed) this.btnSendBarrage.touchable = true
    // The list behind shows its heat, too.
    if (comment) void CommunityVideoHandler.instance.videoInfo(id)
    // A window hidden in the meantime draws nothing, but the request above has still refreshed the
    // figures.
    if (!comment || !this.isShowing) return
    // The cycle gets the comment along with the others, and the player sees it right away instead
    // of waiting for its turn.
    this.cycle?.add(comment)
    this.addBarrage(comment)
  }

  @Click('btnBarrage')
  onBarrageEnableClick(): void {
    TvVideoPlayWindow.showsBarrage = this.btnBarrage.selected
    // Switching on needs no further step, because addBarrage lets the next comment through and
    // shows the layer.
    if (this.btnBarrage.selected) return
    this.barrageMgr.clearBarrage()
    this.showLayer(false)
  }

  private addBarrage({ userID, content, nobleLevel }: IBarrageItem): void {
    if (!this.btnBarrage.selected) return
    // Has to be asked before addBullet, while the layer is still empty. With other comments on
    // screen the layer is already shown.
    if (this.comBarrage.numChildren === 0) this.showLayer(true)
    // A level of 0 spreads to nothing, so the message has no noble record at all and the label
    // shows no picture.
    this.barrageMgr.addBullet({ userID: String(userID), content, ...(nobleLevel && { noble: { level: nobleLevel } }) })
  }

  private onCopyBarrage(text: string): void {
    // The text goes into the input, where it can be edited or sent, and not to the clipboard.
    this.txtInput.text = text
  }

  private showLayer(isBusy: boolean): void {
    // The opposite transition may still be running and would work against the new one.
    this.getTransition(isBusy ? 't0' : 't1').stop()
    this.getTransition(isBusy ? 't1' : 't0').play()
  }

  /** The toast is placed higher than usual, because the video would cover it. */
  private showToast(text: string | undefined): void {
    if (this.isDisposed) return
    // Both positions follow the comment layer: with y = 100 and a height of 200 they are 280 and
    // 190.
    const { y, height } = this.comBarrage
    Toasts.show(text, '', y + 0.9 * height, y + 0.5 * height - 10)
  }
}
