/** What a player learns of others and shows of himself: rankings, cards, friends, titles and his own profile. */
import { beforeAll, expect, it } from 'vitest'
import { SameStart } from '#app/tour/SameStart'
import type { Step } from '#app/tour/together/StepNotes'
import { close } from '#app/tour/together/StepNotes'
import { TwoPlayers } from '#app/tour/together/testing'
import { CreditScoreReason, DISPLAY_TYPE, FRIENDINDEX, FriendPage, GameModeID, ItemId, PersonalTabType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { TvDanItem } from '#modules/TvModule/live/TvDanItem'
import { app } from '#platform/engine/App'
import type { Sight } from '#platform/ui/sights'
import { sightsUnder } from '#platform/ui/sights'
import { grant, updateUser } from '#server/belongings'
import { modeRecord } from '#server/guestKinds'
import { noteLike } from '#server/social/ties'
import type { TvUser } from '#session/handlers/AudienceTvHandler'

/** Raises the title that arrives. */
const INCENSE = 6012
/**
 * The streak notices and the friend's card use this same ID. The mate's own ID is read from his
 * session when a step runs.
 */
const FRIEND = '9002'

/**
 * Both are set once in `beforeAll` and shared by the cases of this file, so what a case does to
 * the mate or the server is done to the same pair that the next case uses.
 */
let pair: TwoPlayers
let start: SameStart
beforeAll(async () => {
  pair = await TwoPlayers.start()
  // It gets the client of the player and not that of the mate, and can only be made once the pair
  // has started. Its `renew` is awaited before the steps of each case.
  start = new SameStart(pair.client)
  // It has red dots for what is new here.
  pair.notes.isLobbyShown = true
})

/**
 * These are functions because `pair` has no value yet when the table of cases is built. As plain
 * constants they would read it while the file loads, before `beforeAll`, and fail.
 */
const game = () => pair.client.server.game
const player = () => pair.client.player
const mate = () => pair.mate.player

/**
 * `params` is a function so that its values are looked up when the step runs. The `rid` of the
 * rename card, for example, exists only after an earlier step has granted the card. Without
 * `params` the module gets undefined. The cast lets plain numbers through, such as
 * `FriendPage.fans`.
 */
const open = (id: string, params?: () => object | number): Step => [`open ${id}`, () => ModuleMgr.openModule(id, true, params?.() as object)]
/**
 * The title is given by hand because one case opens the same card several times, and the steps
 * must be told apart. Without `userID` it is the mate's card, looked up when the step runs.
 */
const openCard = (title: string, userID = () => mate().userID): Step => [title, () => ModuleMgr.openModule(UIDefine.PersonalInfo, true, { userID: userID() })]
/**
 * The mate is the one who acts and the player is the target, so `addFollow` gives the player a
 * fan. In the profile case he follows, stops following and follows again.
 */
const friend = (operation: string): Step => [`mate: ${operation}`, () => pair.mate.lobby(`friend.friendHandler.${operation}`, { fuserID: player().userID })]
const type = (field: string, words: string): Step => [`type "${words}"`, () => pair.client.tester.type(field, words)]

/** The tester taps the last row; this taps the first one that fits. */
function tapFirst(fits: (sight: Sight) => boolean): void {
  // A sight's position is a fraction of the canvas, while the input wants pixels: on a canvas 1000
  // wide, an `x` of 0.25 becomes 250.
  const { width, height } = app.getCanvasSize()
  // When nothing fits, taking `x` and `y` from undefined throws, so the step fails here instead of
  // tapping at a wrong place.
  const { x, y } = sightsUnder(app.scene.root).find(fits)!
  pair.client.ports.input.tap(x * width, y * height)
}
/**
 * The whole text must be equal; a longer text that contains the words is not tapped. If several
 * are equal, the first one in the scene's order is taken.
 */
const tapWords = (words: string): Step => [`tap "${words}"`, () => tapFirst(({ text }) => text === words)]

/** Pulls the list in the middle of the screen up to its end and beyond, which loads further rows. */
const pullUp: Step = [
  'pull the list up',
  async () => {
    const { tester, ports } = pair.client
    const { width, height } = app.getCanvasSize()
    // Four pulls in a row, since the end of the list moves further away when a pull has loaded
    // more rows.
    for (let pulls = 0; pulls < 4; pulls++) {
      const finger = ports.input.press(width / 2, height * 0.75)
      // The finger goes down at three quarters of the height and climbs to about a tenth of it, by
      // a twentieth at a time. The pauses of 20 ms between these dozen or so moves make it a drag
      // and not one jump.
      for (let y = 0.7; y > 0.1; y -= 0.05) {
        ports.input.move(finger, width / 2, height * y)
        await tester.wait(20)
      }
      ports.input.release(finger)
      // New rows need time to arrive and the list has to settle before the next finger goes down.
      await tester.wait(800)
    }
  },
]

/**
 * Only `show` is replaced; the spread keeps the rest of the achievement data, which would
 * otherwise be lost. Called with nothing it empties the display and is titled "show 0
 * achievements"; with 1 and 2 the title says 2.
 */
const showAchievements = (...show: number[]): Step => [
  `show ${show.length} achievements`,
  () => updateUser(player(), { achievement: { ...player().userInfo.achievement, show } }, game()),
]
/**
 * The message is the same at each call, five wins of the same friend, and only the title differs.
 * The television case sends it twice, with a visit to the screen between, to record what a
 * repeated streak does.
 */
const streak = (title: string): Step => [title, () => game().push(player(), 'msgPropellingHamburger', { userID: FRIEND, winningStreakCnt: 5 })]

/**
 * A key names both the test and its record, so renaming a case also moves its file. A step is
 * either a string, which names what is tapped, or a title with an action. Steps build on each
 * other: a tap needs the screen that the steps before it have left open, so moving one can break
 * those after it.
 */
const cases: Record<string, Step[]> = {
  rankings: [
    open(UIDefine.Rank),
    'btnRankBonus',
    'RankBonusRule/btnClose',
    'tabKill',
    'btnRankBonus',
    'RankBonusRule/btnClose',
    'tabSave',
    pullUp,
    'btnRefresh',
    pullUp,
    'tabRole',
    'tabTotal',
    'btnRoleChange',
    'tabGhosts',
    'lstList/comName',
    'tabHuman',
    'btnBack',
    open(UIDefine.Rank),
    'lstRank/labName',
    'PersonalInfoWindow/btnFollow',
    'PersonalInfoWindow/btnCancel',
    'PersonalInfoWindow/btnClose',
    'tabRole',
    'btnBack',
    ['a new season begins without stars', () => updateUser(player(), { modeData: { [GameModeID.match5v1]: modeRecord(0, 0) } }, game())],
    open(UIDefine.Rank, () => ({ selectIdx: 0 })),
    'tabGhost',
    'tabHuman',
  ],
  cards: [
    openCard('open the own card', () => player().userID),
    ['the mate hides his profile', () => pair.mate.area('playerHandler.setFriendIndex', { index: FRIENDINDEX.FORBIDDETAIL, value: true })],
    openCard("open the mate's card"),
    ['the mate shows it again', () => pair.mate.area('playerHandler.setFriendIndex', { index: FRIENDINDEX.FORBIDDETAIL, value: false })],
    openCard('open it again'),
    'PersonalInfoWindow/btnFollow',
    'btnCancel',
    [
      'open it while he plays',
      async () => {
        // The match must be running before the card opens, hence the await; otherwise the card
        // could still show the mate as idle.
        await pair.playMatchOf(mate())
        ModuleMgr.openModule(UIDefine.PersonalInfo, true, { userID: mate().userID })
      },
    ],
    'PersonalInfoWindow/btnChat',
    close(UIDefine.Chating),
    'PersonalInfoWindow/btnSendGift',
    close(UIDefine.Gift),
    openCard("open a friend's card", () => FRIEND),
    'PersonalInfoWindow/btnChat',
    close(UIDefine.Chating),
    'PersonalInfoWindow/btnSendGift',
    close(UIDefine.Gift),
    [
      'open it after his match',
      () => {
        // The match ends before the card is opened again, so that `btnInvite` in the next step is
        // tapped on the card of a player who is free.
        pair.endMatchOf(mate())
        ModuleMgr.openModule(UIDefine.PersonalInfo, true, { userID: mate().userID })
      },
    ],
    'PersonalInfoWindow/btnInvite',
  ],
  friends: [
    friend('addFollow'),
    open(UIDefine.Friend, () => FriendPage.fans),
    'btnZan',
    'btnFans',
    ['remove the first fan', () => tapFirst(({ path }) => path.at(-1) === 'btnDel')],
    'sureBtn',
    'btnRecommend',
    type('txtFind', '夜航'),
    'btnFind',
    'btnFindReset',
    type('txtFind', '霜降'),
    'btnFind',
    'FriendUI/btnBack',
    open(UIDefine.Friend, () => FriendPage.find),
    'btnBlack',
    'FriendUI/btnBack',
    open(UIDefine.Recommend, () => ({ itemId: ItemId.RENAME_CARD })),
    'btnFollowAll',
    'btnChange',
  ],
  'a gift for a friend': [open(UIDefine.UseGift), type('txtFind', '夜航'), 'btnFind', 'btnClear', type('txtFind', '夜航'), 'btnFind'],
  profile: [
    'avatarBox',
    friend('addFollow'),
    ['mate: like', () => noteLike(player(), mate(), { roleID: 102, cureCnt: 2 }, game())],
    [
      'the player has fled, and was given two decorations',
      () => {
        // Read once, so that the entries lie exactly 7200 seconds, two hours, apart. They are
        // listed newest first and agree with each other: the older one ends at 100, the flight
        // takes 12, and 88 is left, which is also the `creditScore` set below.
        const time = game().seconds
        const creditRecord = [
          { time, change: -12, value: 88, type: CreditScoreReason.escape },
          { time: time - 7200, change: 1, value: 100, type: CreditScoreReason.finishGame },
        ]
        updateUser(player(), { creditScore: 88, creditRecord, sex: 2 }, game())
        // Gives frames 102 and 501 for three days each. The gain is announced in a window, which
        // the next step closes before anything beneath it can be tapped.
        grant(player(), { frameList: [102, 501].map((id) => ({ id, day: 3 })) }, game())
      },
    ],
    'ItemGainUI/txtClose',
    'btnCredit',
    close(UIDefine.Credit),
    'fansGroup',
    'FriendUI/btnBack',
    'likeGroup',
    'FriendUI/btnBack',
    friend('delFollow'),
    friend('addFollow'),
    'btnSelect',
    'btnShow',
    'btnSelect',
    ['the server refuses to change it', () => game().faults.add({ at: 'WispwoldArea.playerHandler.setDisplayType', reply: { code: 1, errMsg: '服务器繁忙' } })],
    'btnShow',
    'btnSign',
    type('btnSign', '灯下见'),
    'tabDecorateBtn',
    ...['灯会', '黄铜', '灯会'].flatMap((frame) => [tapWords(frame), 'btnGet']),
    'tabDecorateFlowBtn',
    'tabDecoratePaintBtn',
    tapWords('暮色'),
    tapWords('霜天'),
    'tabAchiBtn',
    tapWords('灯火相传'),
    'AchInfoUI/btnClose',
    tapWords('巧手开关'),
    'AchInfoUI/btnClose',
    'btnNextReward',
    'ItemGainUI/txtClose',
    'AchiCom/btnShow',
    'AchiChangeItem',
    'AchiChangeUI/btnCancel',
    'AchiCom/btnShow',
    'AchiChangeUI/btnCancel',
    'tabMainBtn',
    showAchievements(),
    showAchievements(1, 2),
    'setSelectBtn',
    ...['manBtn', 'womanBtn'].flatMap((button) => ['changeSexBtn', button, 'confirmBtn', 'setSelectBtn']),
    'backBtn',
    'avatarBox',
    'tabDecorateBtn',
    'backBtn',
    ['an achievement rises', () => game().emit(player(), { type: 'sendGift', count: 2 })],
    'avatarBox',
    'backBtn',
    ['a decoration arrives', () => grant(player(), { frameList: [{ id: 103, day: 3 }] }, game())],
    'ItemGainUI/txtClose',
    ['a skin arrives', () => grant(player(), { skinList: [{ id: 10102, forever: 1 }] }, game())],
    [
      'tap beside it',
      async () => {
        await pair.client.tester.wait(2000)
        // These are plain pixels near the corner and not fractions as in `tapFirst`, so the spot
        // stays close to the edge whatever the size of the canvas.
        pair.client.ports.input.tap(20, 20)
      },
    ],
    'ItemGainUI/txtClose',
    [
      'open the choice of pictures',
      () => ModuleMgr.openModule(UIDefine.PersonalSet, true, { type: PersonalTabType.Main, openChangeProfile: true, showTitleGuide: true }),
    ],
    close(UIDefine.ChangeProfile),
    'iconHeadCom',
    'headList/headPos',
    ['the server refuses pictures', () => game().faults.add({ at: 'WispwoldArea.playerHandler.changeAvatar', reply: { code: 1, errMsg: '服务器繁忙' } })],
    ['tap the first one', () => tapFirst(({ path }) => path.at(-1) === 'headPos')],
    close(UIDefine.ChangeProfile),
    // This one has no levels.
    'btnTitleSetting',
    tapWords('灯会常客'),
    'btnSet',
    'TitleSettingWindow/btnBack',
  ],
  'a new name': [
    ['a card for it arrives', () => grant(player(), { itemList: [{ id: ItemId.RENAME_CARD, amount: 1 }] }, game())],
    'ItemGainUI/txtClose',
    open(UIDefine.UserRename, () => ({ itemRid: player().userInfo.packData.find(({ id }: { id: number }) => id === ItemId.RENAME_CARD)?.rid })),
    // A neighbour's, one that the server doesn't allow, and a free one.
    ...['提灯的阿婆', '外挂', '灯下见'].flatMap((name) => [type('inputName', name), 'btnOK']),
  ],
  titles: [
    open(UIDefine.TitleSetting),
    ['a title arrives, and material', () => grant(player(), { titleList: [{ id: 2 }], itemList: [{ id: INCENSE, amount: 100 }] }, game())],
    'btnGoto',
    'ItemGainUI/txtClose',
    open(UIDefine.TitleSetting, () => ({ upgradeTitleId: 2 })),
    'sureBtn',
    'btnSet',
    'tabHistory',
    'tabCurrent',
    'TitleSettingWindow/btnBack',
    open(UIDefine.TitleSetting),
    'btnShare',
    'sureBtn',
    'sendBtn',
    open(UIDefine.TitleSetting),
    tapWords('灯会常客'),
    'btnSet',
    'btnShare',
    'sureBtn',
    open(UIDefine.PersonalSet, () => ({ type: PersonalTabType.Achi })),
    ['share the first achievement', () => tapFirst(({ path }) => path.at(-1) === 'btnShare')],
    'sureBtn',
  ],
  television: [
    [
      'three friends play',
      async () => {
        // The matches are started one after another, for the first three residents. They have to
        // be running before the television opens, for it to have something to show.
        for (const one of game().residents.slice(0, 3)) await pair.playMatchOf(one)
        updateUser(player(), { propelling: 1 }, game())
      },
    ],
    open(UIDefine.TvModule),
    'leftPartCom/btnFocus',
    'btnRight',
    'btnLeft',
    'btnRight',
    'MainUI/btnClose',
    streak('a streak'),
    open(UIDefine.TvModule),
    'TvItemCom/headItem',
    'PersonalInfoWindow/btnFollow',
    'PersonalInfoWindow/btnCancel',
    'PersonalInfoWindow/btnClose',
    'MainUI/btnClose',
    streak('the same streak again'),
    open(UIDefine.TvModule),
    'leftPartCom/btnFocus',
    'btnHuman',
    'btnChange',
    'btnRefurbish',
    [
      'show badges of both sides',
      () => {
        // Packages may place them; the sample's doesn't.
        const window = ModuleMgr.getOpenedModule(UIDefine.TvModule)!.mainWin!
        // The four badges share the player's own mode data; only role and display type differ. Two
        // types times two roles make four items. They are added to the open window and stay there,
        // which does no harm because this is the last step of the case.
        const { modeData } = player().userInfo
        for (const displayType of [DISPLAY_TYPE.dan, DISPLAY_TYPE.free])
          for (const roleID of [101, 301]) window.addChild(window.createObject<TvDanItem>('DanItem')!).setDanData({ roleID, displayType, modeData } as TvUser)
      },
    ],
  ],
  stories: [
    open(UIDefine.RoleStory, () => ({ roleID: 101, storyId: 1, showFinger: true })),
    open(UIDefine.RoleStory, () => ({ roleID: 101, storyId: 1, canVote: true })),
    'btnNext',
    'btnLast',
    'btnRecruit',
    'RecruitAuthorWin/btnClose',
    'voteLabel',
    'voteList/option2',
    'sureBtn',
    open(UIDefine.RoleStory, () => ({ roleID: 101, storyId: 3, getReward: true })),
    'btnGet',
    'ItemGainUI/txtClose',
    open(UIDefine.RoleStory, () => ({ roleID: 105, storyId: 1 })),
    'voteLabel',
    'btnRecruit',
  ],
  'battles and gifts': [
    open(UIDefine.PersonalSet, () => ({ type: PersonalTabType.Record })),
    '_recordList/btnFeedback',
    'lstOption/check',
    type('txtDesc', '听不见声音'),
    'btnSubmit',
    'tabGiftBtn',
    'sendBackBtn',
    'btnSend',
    close(UIDefine.Gift),
    'tabGift2Btn',
    ['mate: a precious gift', () => pair.mate.area('giftHandler.sendGift', { giftID: 3, num: 1, receiveUserID: player().userID })],
    'tabGift1Btn',
    tapWords('一盏清茶'),
    tapWords('满城烟火'),
  ],
}

it.each(Object.entries(cases))('%s', async (name, steps) => {
  // What the player has seen in one case would have no red dot in the next.
  await start.renew()
  // The inner await runs the steps and gives their notes, the outer one waits for the comparison
  // with the file. Without the outer one the test could end before a difference is reported.
  await expect(await pair.watch(steps)).toMatchFileSnapshot(`records/profiles/${name}.txt`)
})
