/*
 * Opens screens with made-up or typed data, so that they can be seen without playing for them, and
 * wires the switches for display settings. The rows for screens end in `open`, which starts the
 * module and then closes the debug window. The switches write to storage and leave the window as
 * it is.
 */
import { ComplainBeType, DanUpdateType, GameModeID } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { GlobalDefine } from '#framework/GlobalDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { Toasts } from '#framework/ui/Toasts'
import { asJson, asText, closeTools, DebugPage, ZOOM } from '#modules/DebugModule/DebugPage'
import { storage } from '#platform/engine/storage'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { sampleSettlement } from '#widgets/features/results/sampleSettlement'

function showLevelSettlement(): void {
  // Starts from the sample and replaces the mode and the stars: the human side rises from 9 to 10,
  // and the ghost side stays at 0.
  const data = sampleSettlement()
  data.battleMode = GameModeID.free
  data.settlementData = {
    oldHumanStar: 9,
    oldHumanStarScore: 3,
    newHumanStar: 10,
    newHumanStarScore: 17,
    oldGhostStar: 0,
    oldGhostStarScore: 0,
    newGhostStar: 0,
    newGhostStarScore: 0,
    dropList: { changeStarScore: 115, totalExp: 100, winExp: 100 },
  }
  open(UIDefine.DanUpdate, { type: DanUpdateType.LEVEL_SETTLEMENT, data })
}

/** The parameters aren't checked, because a tester has typed them. */
function open(module: string, params?: object): void {
  // The window closes on a timer, so the new module is asked for first.
  ModuleMgr.openModule(module, false, params)
  closeTools()
}

/**
 * Opens the complaint only for a user who was found. The toast is for a reply that succeeded
 * without a user; one that failed with a code shows nothing here, and in both cases the debug
 * window stays.
 */
async function complainOf(userID: string): Promise<void> {
  const { code, userInfo } = await PlayerHandler.instance.getUserDetails(userID)
  if (userInfo) open(UIDefine.Complain, { userID, userName: userInfo.userName, beType: ComplainBeType.PLAYER })
  else if (!code) Toasts.show('玩家信息不存在')
}

/** Screens with made-up data, and switches of what is shown. */
export class DebugUiTestPanel extends DebugPage {
  protected override readonly zoom = ZOOM

  override onConstruct(): void {
    super.onConstruct()
    this.buttons({
      testSetting: () => this.togglePopup('debugSetting'),
      openRename: () => open(UIDefine.UserRename),
      openTitleSetting: () => open(UIDefine.TitleSetting),
    })
    // The braces are added, so `"id":3` is read as `{"id":3}`, and an empty row as an empty
    // object.
    this.input('testDanReset', asJson('{', '}'), (data) => open(UIDefine.DanUpdate, { type: DanUpdateType.SEASON_RESET, data }))
    // The typed text isn't used, so any will start the sample.
    this.input('testDanSettlement', asText, showLevelSettlement)
    this.input('testSendGift', asText, (userID) =>
      open(UIDefine.Gift, { userID, headFrameID: 1, avatar: GlobalValue.userInfo.avatar, userName: '目标玩家名字' }),
    )
    // An id typed as a number is turned into text, as the lookup expects.
    this.input('complainCom', asJson('{', '}'), ({ userID }) => complainOf(String(userID)))
    // Here the brackets are those of a list: `{"id":3}` becomes a list of one, and several entries
    // are parted by commas.
    this.input('testTitleGain', asJson('[', ']'), (data) => open(UIDefine.TitleGain, { data }))
    this.wireSwitches()
  }

  private wireSwitches(): void {
    const stored = LocalStorageMgr.instance
    // The box shows the value in force, but a change goes to storage alone and doesn't touch that
    // value here.
    this.check('btnIOSReview', GlobalDefine.openIOSReview, (isOn) => storage.setItem('IOSReview', isOn ? 'open_ios_review' : 'close_ios_review'))
    this.check('cbDebugOnUI', stored.isDebugOnUI, (isOn) => {
      stored.isDebugOnUI = isOn
    })
    this.check('cbScreenPadding', stored.isDebugScreenPadding, (isOn) => {
      stored.isDebugScreenPadding = isOn
      // Comes after the new value is stored, since the width is worked out anew from the settings.
      // The slider below keeps the same order.
      GlobalValue.updateScreenPaddingWidth()
    })
    this.slider('screenPaddingWidth', stored.debugScreenPaddingWidth, (width) => {
      stored.debugScreenPaddingWidth = width
      GlobalValue.updateScreenPaddingWidth()
    })
  }
}
