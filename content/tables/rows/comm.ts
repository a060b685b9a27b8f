import type { TableRow } from '#tables/tableColumns'
import { LONG_AGO, lanternNights, written } from '../calendar'
import { sample } from '../sample'

type Column = 'list' | 'value' | 'num'

const constants: Record<Column, Record<string, unknown>> = {
  list: {
    // Login and lobby
    LoginQueueTime: [1, 3],
    userAgreement: '/agreement?name=userAgreement',
    privacy: '/agreement?name=privacy',
    childrenPrivacy: '/agreement?name=childrenPrivacy',
    childrenPrivacyQL: '/agreement?name=childrenPrivacy',
    // biome-ignore lint/suspicious/noTemplateCurlyInString: the client fills the markers
    agreementHtml: '<style>body{margin:0 8px;color:#2B1C12;font:22px/34px Noto Sans SC,sans-serif}p{margin:10px 0}</style><p><b>${title}</b></p>${content}',
    emuPackage: [
      ['BlueStacks', 'com.bluestacks.home'],
      ['Nox', 'com.vphone.launcher'],
    ],
    lobbyMusic: [1],
    // Between the second and the third date the lobby shows the night of the lantern festival, and else the role that the player has used last.
    switchHudBgTime: [LONG_AGO, ...lanternNights()].map(written.inDigits),
    switchHudDragonRole: ['', 'skin10102', ''],
    redDotLimit: [99, 3, 3, 3, 3, 3],
    mobileBindingReward: { bonus: { smoney: 50 } },

    // Chats and complaints
    chatCheck: { A: 3, B: 40, C: 8, D: 60, msg: '重复发言' }, // Friends' lines count, too: six in a custom room may all write 1
    tipOff: { limitReasons: 3, dayLimit: 10 },
    sendGiftParam: [600, 0, 3], // ms before the count, unused, s of the longest count
    tvVideoHot: [1, 5, 10],
    versionTime: { time: '2024~1~1' },

    // Shop
    treasureCostStars: [10, 45],

    // Battle
    itemPromptParam: { num: 10, itemList: [801, 802, 805, 809], desc: '带上一件道具再开玄关，会安全得多', time: 5000 },
    aiChaseItemList: [802, 815, 809],
    battleGroundGuideItemList: [801],
    noWaterEffect: [],
    openRemoteBoxTipAreaSize: [300, 200],
    goGrassSound: [1010],
    wanSpeedData: { ping: 250, time: 60_000, num: 5, continuousTime: 2000 },
    UdpHostList: [],
    envColor: { color: '222B54' },
    jiangsiAirColor: { color: '3E5B3A' },
    battleOpenGuanCaiUI: { desc: '开启棺椁，找出藏在里面的东西', itemList: [805, 806, 809] },
    battleRunGuide: { runGuideTimes: 3, runGuideTime: 3, stopGuideTimes: 3, stopGuideTime: 3, runGuideCnt: 3 },
  },
  value: {
    // Seconds, where nothing else is said
    friendWinRefresh: 60,
    recommendCD: 5,
    conveneSendCd: 30,
    hudConveneCheckTime: 5, // minutes
    inviteCool: 10,
    inviteRefreshCd: 5,
    buyCD: 3,
    LoadOutTime: 40,
    battleLoadWaitTime: 60,
    lowFrameRateDuration: 10,
    battleGiftRecordTimeLimit: 60,
    battleChatRecordTimeLimit: 60,
    audienceSwitchChannelCd: 2,
    barrageReportPauseTime: 5,
    acNewRewardTipDuration: 5,
    audienceTVIconSeriseTime: 5,
    surrenderCdSec: 60,
    humanGiveUpDisableTimeSec: 60,
    ghostGiveUpDisableTimeSec: 60,
    humanSurrenderDisableTimeSec: 180,
    ghostSurrenderDisableTimeSec: 180,
    // ms
    battleLoadResTimeOut: 30_000,
    twoSkillPromptShowTime: 5000,
    backToRoomTipStartTime: 3000,
    smallMapCd: 3000,
    smallMapGuideShowTime: 5000,
    openDoorCd: 500,
    battleNewPlayerSpecRuleTime: 6000,
    battleSkillTipsTime: 500,
    battleItemTipsTime: 500,

    // Squared distances
    pickDistance: 6400,
    rescueDistance: 10_000,
    rescuePromptDistance: 90_000,
    aiChaseDistance: 160_000,
    // Pixels
    soundPxLimit: 900,
    nativeJoystickRadius: 90,
    pcJoystickRadius: 90,
    pcJoystickRadiusDown: 90,
    wheelSideMaxDic: 200,
    skillSideMaxDic: 200,

    // Stars
    showKnowColorGhostStar: 30,
    freeNewPlayerTip: 10,
    specialLoadOpenStarId: 2,
    createCircleFreeLevel: 3,
    friendTVStar: 10,
    boxGuide: 5,

    // Counts
    barrageLengthLimit: 20,
    battlePromptDispLimit: 4,
    battleGiftRecordDispLimit: 5,
    battleChatRecordDispLimit: 5,
    complainPrev: 5,
    complainAfter: 5,
    strategyFirstUnlock: 1,
    strategyNewUnlock: 1,
    smallCircleMaxMembers: 50,
    jionSmallCircleMaxNum: 5,
    audienceMaxNum: 10,
    movePredictFrameCnt: 15,
    movePredictSpeedScale: 1,
    giveUpCost: 1,
    powerRecoverLimit: 100,
    badNetworkCheckFreq: 5,
    badNetworkTipFirstTimes: 3,
    badNetworkTipOtherTimes: 10,
    battleQuickenPercent: 110,
    goGrassSoundRate: 30,
    ghostKillTask: 3,
    battleBronze: 10,
    bagMaxSize: 9999, // nothing is turned away
    roleWeekExpLimit: 5000,
    treasureMaxLuckyValue: 100,
    shadowMapScale: 75, // per cent
    iosNoRmbVer: '1.0.20',

    // Prices in coins: of making one prop of three, and of each piece or card that is used up to raise another
    compoundItemNeedNum: 300,
    feedOneEuipNeedNum: 100,

    // Flags
    enableCampChat: 1,
    enableEntireChat: 1,
    enableAudienceChat: 1,
    diveSeeType: 1,
    openRecord: 1,
    acShowRedeemPrize: 1,
    acShowOfficialAccount: 1,
    acShowAnnouncement: 1,
    acShowShareGift: 1,
    acEnableNewRewardTip: 1,

    // Places for the coffers of the ghost's lesson, by element. The sample's lesson needs none.
    guideColor1: 0,
    guideColor2: 0,
    guideColor3: 0,
    guideColor4: 0,
    guideColor5: 0,
  },
  num: {
    shareTimes: 5,
    shareStar: 10,
    minAndroidMemoryMaxFrame: 4,
    minIosMemoryMaxFrame: 3,
    speechToTextTime: 15,
    giftAnnounceTimeout: 5,
    tvVideoSendCd: 5,
    tvVideoSendMax: 40,
  },
}

const rowsOf = (column: Column): Partial<TableRow<'comm'>>[] => Object.entries(constants[column]).map(([id, value]) => ({ id, [column]: value }))

export default sample('comm', [...rowsOf('list'), ...rowsOf('value'), ...rowsOf('num')], {
  music: ({ id, list }) => (id === 'lobbyMusic' ? list : []),
})
