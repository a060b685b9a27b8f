/**
 * The fields that every real server sends. Our own server sends more than that, and a client that was only tested with it would break on servers
 * that leave fields out. So a bare server sends only what `onlyPromised` returns.
 */
import type { Body } from '#server/answers'

/*
 * `name`: always there. `name?`: missing when it would be 0, false or empty. `name??`: missing at any time, so that the client must do without it; a bare
 * server always leaves it out. `name{…}`: a record, `name[…]`: a list or map of records, `name[[…]]`: a map of such maps. `*`: any field.
 */
const VISIBLE = 'userID userName sex avatar headFrameID noble??'
/**
 * Put together by text, so these names land on the level of whatever text uses them. A name added
 * here reaches FRIEND and LINE, and through FRIEND also CARD, CIRCLE_MEMBER and CIRCLE.
 */
const PLAYER = `${VISIBLE} uid chatFrameID chatContentFrameID modeData?? displayType??`
/**
 * The plain counts are sent even at 0, but `status?` is dropped at 0, so the client has to take a
 * missing status for 0. The line break does no harm, because only words and signs are read from
 * the text.
 */
const FRIEND = `${PLAYER} humanStar ghostStar lastLogoutTime status? humanGameCnt ghostGameCnt humanWinCnt ghostWinCnt friendIndex isFriend roomID createTime
  combatID battleStartTime? battleWatchTime? creditScore?? charm??`
/**
 * Used for the three lists in ROOM and the three pushes for taking a seat. `roleInfo` and
 * `itemList` have no brackets, so whatever they hold passes whole. `noble`, `muYanTime` and some
 * others are left out here, though `msgUpdateRoomUserData` promises them.
 */
const MEMBER = `${VISIBLE} uid province?? city?? status pos roleID skinID skin?? star?? roleInfo itemList agoraToken mapID? audienceRoleTypeUi? videoID?
  battleStartTime? teamID? camp? roomID? pauseStatus? lineStatus?? microphoneStatus?? loudspeakerStatus?? shieldList?? useTitle?? gameStatus? aiLevel?
  emakiFrameID?? backgroundFrameID?? muYanTime?? displayType?? modeData?? humanStar?? ghostStar??`
/**
 * A whole body with the single field `roomInfo`, the same for the reply and for both pushes that
 * bring a room. An empty `userArr` is still sent as an empty list, while an empty `audienceArr` or
 * `commentatorArr` is missing.
 */
const ROOM = `roomInfo{camp roomID ownerUserID roomStatus voiceID clientData? isHumanNewPlayerAIRoom? createTime mapID? videoID? battleStartTime?
  roomStartGameTime? battleType? mode? userArr[${MEMBER}] audienceArr?[${MEMBER}] commentatorArr?[${MEMBER}] endMatchTime? startMatchTime?}`
/**
 * Whatever FRIEND marks with `??`, such as `creditScore` and `charm`, is left out of a card too.
 */
const CARD = `${FRIEND} roleData signature totalGameCnt followNum fansNum likeNum gagEndTime gagReason sealEndTime sealReason pid achievement? province
  country?? useRole useTitle?`
/**
 * Has no brackets of its own, so it can be the entry of a list, as in `users[…]`, or lie flat in a
 * push, as in `msgSmallCircleInvite`.
 */
const CIRCLE_MEMBER = `circleID tipFlag?? actValue?? ${FRIEND}`
/**
 * Serves as the entry of a list, as a record and as the whole body of `msgSmallCircleEnter`. The
 * brackets after `users` make the filter go into each member; without them the members would pass
 * with all their fields.
 */
const CIRCLE = `circleID leaderUserID num users[${CIRCLE_MEMBER}]`
/**
 * Every name has a `?`, so a line of chat that needs none of them carries none. It also means that
 * `mode`, `camp` or `type` with the value 0 doesn't arrive, and the client can't tell it from a
 * missing one.
 */
const CALL = 'mode? battleType? roomID? camp? curNum? totalNum? activityID? minStarID? minStarIDType? equipsValue? roleID? skinID? conveneShowType? type?'
/**
 * Optional like CALL. An empty `equipList` or `actData` is dropped as well, because a list or
 * record without entries counts as empty.
 */
const SHARE = 'shareType? titleID? titleLevel? achID? achLevel? achNum? roleLevel? equipList? equipInfoList? actData?'
/**
 * Shared by the chat of the world, a room and a small circle; the last two add a name of their own
 * around it. A change here changes all three.
 */
const LINE = `${PLAYER} chatType? content createTime hide? misc? logChat?? ${CALL} ${SHARE}`
/**
 * Built on VISIBLE and not on PLAYER or LINE, so it has no `uid`, and additions to those two don't
 * reach it.
 */
const PRIVATE_LINE = `${VISIBLE} recvId content sendId chatFrameID chatContentFrameID humanStar ghostStar logChat?? createTime`
/**
 * In `getRanking` it shapes both the rows of `ranklist` and the record `info`, which has some more
 * fields, so a new name here shows up in both.
 */
const RANKED = `${VISIBLE} pid loginType uid score`
/**
 * `isComm` and `isNew` are plain, so false is sent. `num` and `flag` are missing at 0.
 */
const GIFT = `rid giftID isComm isNew ${VISIBLE} memo num? flag?`
/**
 * Holds for the pushes about single letters only. The reply of `getAllEmail` names `allEmail`
 * without brackets, so the letters in it aren't filtered by this text.
 */
const MAIL = 'rid state title content sendTime overTime isForever? bonusInfo? misc?'
/**
 * `humanWinCnt`, `humanGameCnt` and `humanStar` are promised even at 0, but a bare server leaves
 * out where the player lives and his credit score.
 */
const INVITABLE = `${VISIBLE} modeData?? displayType?? creditScore?? humanNomalCnt?? humanWinCnt humanGameCnt humanStar city?? province?? distance`
/**
 * With both missing, a reply brings no more than its code and error fields, and the push has
 * nothing in it.
 */
const TASKS = 'task? finishTask?'

/**
 * `amount` and `useCnt` are plain, so a count that falls to 0 still reaches the client. The times
 * are missing while they are 0.
 */
const BAG_ITEM = 'uid cid amount color useCnt useTime? useCD? energyStorageStartTime? energyStorageTimeoutTime?'
/**
 * The same for an entry of the battle's `itemList` and for the push when an item appears, so a
 * client can read both in one way.
 */
const GROUND_ITEM = 'uid cid pos color num? tyroItem? dropedBy? showUserIDs?'
/**
 * Names are compared letter by letter with the keys of the body. Changing the spelling of one
 * here, such as `blcokType`, drops the field if the body keeps the old key.
 */
const BOX = `boxId cid pos color showUserIDs? openedCount? openerIds progress speed itemUid? isUseItemOpen? preItems? guideUid? blockEndTime? blcokType?
  blockSourceId?`
/**
 * `skills[…]` fits a list as well as a map by id, since the filter handles both. `attribs`,
 * `status` and `moveInfo` have no brackets and pass whole. The two records at the end are missing
 * when they are empty.
 */
const HERO = `uid userID roleId roleType skinId camp heroType FiveElements pos dir moveState clientMove isOver beRescueCount useCustomize attribs
  skills[skillId status nextUseEndTime? startTime cdEndTime distance remainTimes limitNum?] status moveInfo? killUserID? tragetUserId? guideUid? onwerHeroUid?
  summonType? dieTime? resuceInfo?{targetHeroUid startTime finishTime radian?}
  useItemInfo?{itemId itemUid useStartTime useEndTime energyStorageStartTime? energyStorageTimeoutTime?}`
/**
 * Most fields are missing at 0 here, but `BATTLE_BRO_SCENE_ELEMENT_UPDATE` names `status`,
 * `flyFlag` and `igniteEndTime` without a mark. So a change back to 0 does arrive in an update.
 */
const ELEMENT = `id uid? pos? effectId? status? igniteEndTime? handleUserID? handleStartTime? handleEndTime? flyFlag? createFrameId? prayEventId?`
/**
 * `keyList` and `itemList` are filtered entry by entry with BAG_ITEM, while `battleTasks`,
 * `useRoleInfo`, `shieldList` and `evaluate` pass as they are.
 */
const BATTLE_USER = `userID uid userName avatar camp roleType fiveElemId heroUid isOver AIType isAiTakeOver killNum openItemBoxCnt openSafeBoxCnt rescues
  knowFiveElemIdUserList knowColorList evaluate keyList[${BAG_ITEM}] itemList[${BAG_ITEM}] battleTasks useRoleInfo roomID microphoneStatus loudspeakerStatus
  shieldList agoraToken guideUid? headFrameID chatFrameID raceFrameID emakiFrameID noble?? useCustomize useTitle?? humanWinningStreak ghostWinningStreak
  audienceTVrecommendTypes?`
/**
 * The whole state of a battle. It is the body of `prepareStartBattle` itself, but lies under
 * `battleData` in two replies and under `battleInfo` in `startBattleReset`. `doorList`,
 * `effectList` and `audienceList` have no brackets, so their entries aren't filtered.
 */
const BATTLE = `battleID battleType mode mapId battleStatus startTime endTime frameId voiceID weather audienceNum userList[${BATTLE_USER}] heroList[${HERO}]
  boxList[${BOX}] itemList[${GROUND_ITEM}] doorList effectList sceneList[${ELEMENT}] audienceList commentatorList ATtaskId roundNum roundStartFrameId
  roundFinishFrameId fullViewStartFrameId fullViewFinishFrameId fullViewNextFrameId roundEndFrameId duWuStartFrameId duWuEndFrameId safeRoomAppearFrameId
  safeRooms`

/** Replies that aren't listed bring nothing. */
const REPLIES: Record<string, string> = {
  'gate.gateHandler.entry': 'oauthStr? norMalNotice? isBusy? stopNotice?',
  'gate.gateHandler.loginConnector': 'host port token stopNotice?',
  'connector.entryHandler.entry': 'userInfo',
  'connector.reconnectHandler.reconnect': 'userData',
  'connector.playerHandler.getCurrentTime': 'time',
  'connector.GMHandler.callingGMMethods': 'data?',
  'friend.friendHandler.getFollow': `list[${FRIEND}]`,
  'friend.friendHandler.getBlack': `list[${FRIEND}]`,
  'friend.friendHandler.addFollow': `user{${FRIEND}}`,
  'friend.friendHandler.addBlack': `user{${FRIEND}}`,
  'friend.friendHandler.getFansByPage': `list[${FRIEND}]`,
  'friend.friendHandler.getRecommendList': `list[${FRIEND} targetId count time]`,
  'friend.friendHandler.chat': 'result?',
  'friend.friendHandler.getUnreadMsgNum': 'list[sendId num]',
  'friend.friendHandler.getUnreadMsgList': 'sender{userID uid userName sex} list[content createTime]',
  'ranking.rankingHandler.getRanking': `rankName maxPage curPage ranklist[${RANKED}] info{${RANKED} ranking last_score ranks aroundArr}`,
  'ranking.rankingHandler.getLastRanking': 'info',
  'audienceTV.audienceTVHandler.getVideoUrl': 'url',
  'audienceTV.audienceTVHandler.roomChat': 'content?',
  'communityVideo.communityVideoHandler.contentList': 'list',
  'pubActivity.redPaperHandler.grabRedPaper': 'data?',
  'WispwoldMatching.matchHandler.getTeamRoomInfo': ROOM,
  'WispwoldMatching.matchHandler.getCommentatorsApplyList': 'data',
  'WispwoldArea.audienceHandler.audienceTV': 'retList',
  'WispwoldArea.audienceTVHandler.enterAudienceTVRoom': 'data{videoId watchTime}',
  'WispwoldArea.areaCommunityVideoHandler.videoList': 'list',
  'WispwoldArea.areaCommunityVideoHandler.videoInfo': 'info',
  'WispwoldArea.trainingCampHandler.openTrainingCamp': 'trainingCamp?',
  'WispwoldArea.trainingCampHandler.getTrainingList': 'roleTrainingList',
  'WispwoldArea.trainingCampHandler.startTraining': 'training',
  'WispwoldArea.trainingCampHandler.finishTrainingTask': TASKS,
  'WispwoldArea.trainingCampHandler.getTrainingTask': TASKS,
  'WispwoldArea.matchHandler.enterTeamRoom': 'errorType?',
  'WispwoldArea.matchHandler.exitTeamRoom': 'exitErrorType?',
  'WispwoldArea.chatHandler.worldChat': 'result?',
  'WispwoldArea.chatHandler.roomChat': 'result?',
  'WispwoldArea.chatHandler.friendWinningStreak': `list[${VISIBLE} status camp cntStreak humanStar ghostStar]`,
  'WispwoldArea.chatHandler.giftChat': 'data{data}',
  'WispwoldArea.areaSmallCircleHandler.getSmallCircleList': `list[${CIRCLE}]`,
  'WispwoldArea.areaSmallCircleHandler.createSmallCircle': `data{${CIRCLE}}`,
  'WispwoldArea.areaSmallCircleHandler.getSmallCircleChangeList': 'data[changeType userName createTime]',
  'WispwoldArea.areaSmallCircleHandler.getSmallCircleDetail': `list[${CIRCLE}]`,
  'WispwoldArea.areaSmallCircleHandler.chat': 'result?',
  'WispwoldArea.inviteHandler.getInviteUsers': `inviteUsers[${INVITABLE}]`,
  'WispwoldArea.inviteHandler.getInviteUsersByNearby': `inviteUsers[${INVITABLE}]`,
  'WispwoldArea.playerHandler.getAllEmail': 'data{allEmail}',
  'WispwoldArea.playerHandler.getUserDetails': `userInfo{${CARD}}`,
  'WispwoldArea.playerHandler.getUserDetailsEx': `tip userInfos[${CARD}]`,
  'WispwoldArea.playerHandler.changeUserInfo': 'result?',
  'WispwoldArea.playerHandler.getUserCombatLog': 'results',
  'WispwoldArea.playerHandler.getLikeUserInfos': `info[${VISIBLE} time roleID ghostStar humanStar koCnt killCnt openSafeCnt cureCnt status lastLogoutTime]`,
  'WispwoldArea.giftHandler.getAllReceiveList': `data{commList[${GIFT}] specialList[${GIFT}]}`,
  'WispwoldArea.giftHandler.getRankRecommendFollow': 'data',
  'WispwoldArea.treasureHandler.luckDraw': 'bonusIDList',
  'WispwoldArea.treasureHandler.getBro': 'arr',
  'WispwoldArea.everydayFirstWinHandler.openUi': 'broList',
  'WispwoldArea.activityHandler.doActivity': 'data?',
  'WispwoldArea.shopHandler.showPaySucBonus': 'data{bonus productInfo{productID price}}',
  'WispwoldArea.shopHandler.RMBbuy': 'data{productID price buyID}',
  'WispwoldBattle.battleHandler.getBattleData': `battleData{${BATTLE}}`,
  'WispwoldBattle.battleHandler.loginBattle': `battleData{${BATTLE}} loadData`,
  'WispwoldBattle.battleHandler.getServerTime': 'time',
}

/**
 * An empty text still matters: being listed here is what marks a name as a push. One that isn't
 * listed is treated like an unlisted reply and keeps its `code`, `errMsg` and `error`. With `*`
 * everything passes, and names beside it, as in `msgPaySuc`, only inform the reader.
 */
const PUSHES: Record<string, string> = {
  // The session and its notices.
  msgLoginConnector: 'code? host port token stopNotice?',
  sendObjectUpdate: '*',
  initUsersInfo: '*',
  initBattleServerInfo: 'host port clientType? clientBattleType?',
  LOGIN_BATTLE: 'host port clientType? clientBattleType?',
  SELECT_RECONNECT: 'mode battleType',
  RECONNECT_FAIL: 'type',
  BATTLE_OVER: '',
  tipConfirm: 'type fontType content contentType?',
  msgPackFullSendEmailTip: 'bonusType',
  MSG_ONLINE_ANNOUNCE: 'content',
  MSG_UPDATE_MODE_COMBAT_RECORD: 'mode updateData',
  msgATBattleResult: 'res',
  msgSeal: 'isFreezed sealEndTime sealReason',
  msgWarning: 'reason',
  msgGag: 'gagEndTime',
  msgGMFunctionSwitch: 'ids type nationalType',
  msgGMChat: 'ids types? times? flag',
  msgVersion: '*',
  // Rooms.
  enterRoom: '',
  leaveRoom: 'userID',
  startMatch: 'code? errMsg? startMatchTime endMatchTime',
  cancelMatch: '',
  msgEnterRoomMatch: ROOM,
  msgReconnectEnterRoom: ROOM,
  msgPunishCredit: 'matchPunishTime',
  roomOwnerInfo: 'userID',
  roomPrepare: 'userID',
  roomCancelPrepare: 'userID',
  roomOffLine: 'userID lineStatus?',
  enterGameSeats: `userInfo{${MEMBER}} changePos?`,
  leaveGameSeats: 'userID',
  enterAudienceSeats: `userInfo{${MEMBER}}`,
  leaveAudienceSeats: 'userID',
  enterCommentatorSeats: `userInfo{${MEMBER}}`,
  leaveCommentatorSeats: 'userID',
  addCommentator: '*',
  updateSelectItems: 'userID itemList',
  updateSelectRole: 'userID roleInfo roleID skinID',
  updateRoomInfo: 'roomStatus mapID videoID battleStartTime roomStartGameTime',
  msgUpdateRoomUserData: `userID pauseStatus userName headFrameID avatar sex useTitle titleID roleInfo itemList noble gameStatus aiLevel emakiFrameID
    backgroundFrameID muYanTime displayType`,
  MSG_VOICE_STATUS_CHANGE: 'userID voiceType status shieldList??',
  msgRefreshAudienceTV: '',
  MSG_MATCH_WAIT: '*',
  MSG_CANCEL_MATCH_WAIT: '',
  MSG_INVITE: `${VISIBLE} sendId humanStar ghostStar displayType activityID? recvId camp roomID mode createTime??`,
  // Chat, friends, mail and gifts.
  msgWorldChat: LINE,
  msgRoomChat: `${LINE} raceFrameID`,
  msgSmallCircleEnter: CIRCLE,
  msgSmallCircleLeave: 'circleID leaderUserID',
  msgSmallCircleChat: `circleID ${LINE}`,
  msgSmallCircleInvite: `code ${CIRCLE_MEMBER}`,
  msgSmallCircleInviteList: `data[[${CIRCLE_MEMBER}]]`,
  msgSmallCircleUpdate: 'circleID leaderUserID num',
  FRIEND_NEW_CHAT: PRIVATE_LINE,
  msgInitFollows: `list[${FRIEND}]`,
  msgUpdateUserStatus: 'userStatusMaping',
  addNewEmail: MAIL,
  msgUpdateEmail: MAIL,
  msgDeleteEmail: 'rid',
  MSG_OPEN_NEW_EMAIL: 'emailRid',
  msgSendGift: '*',
  msgSendGiftUpdate: 'giftID num heroism totalHeroism',
  msgUpdateGiftReceive: `changeInfo[${GIFT}]`,
  msgNewGiftReceive: GIFT,
  msgAppearRedPaper: '*',
  msgGrabRedPaper: 'paperID canGrap',
  msgPropellingHamburger: 'userID winningStreakCnt',
  MSG_TV_ROOM_CHAT: 'userID userName content',
  MSG_TV_ROOM_SEND_GIFT: '*',
  MsgCommunityVideo: 'idsRemove? idsUrlChange?',
  // Belongings.
  msgUpdateRole: '*',
  msgAddRole: '*',
  msgDeleteRole: 'id',
  MSG_ROLE_UP_TALENT: 'roleId talentId talentLevel',
  MSG_ROLE_FIGHTING: '*',
  MSG_ROLE_STORY: 'roleStoryAwards? roleStoryVoteAwards?',
  MSG_UPDATE_ROLE_STORY: 'roleId storyAward? storyVoteAward? votes?',
  MSG_ROLE_STORY_VOTE: 'roleId storyAward? storyVoteAward? votes?',
  updateItem: 'changeInfo[rid id amount amountChange?? misc? endTime?]',
  msgBonus: '*',
  msgBonusRole: 'roleID day? isTip?',
  msgBonusSkin: 'skinID day? isTip?',
  msgBonusTitle: 'titleList',
  msgPaySuc: 'productID price buyID *',
  msgByteString: 'astring',
  msgNobleLevelUp: '',
  msgEquipLeveUp: 'oldLevel newLevel *',
  msgBoxBonus: 'pos showBonus storeBoxID?',
  MSG_ITEM_GIFT_LOG: '*',
  MSG_UPDATE_ITEM_GIFT_LOG: 'itemId openCnt',
  msgDshowCustomize: 'customizeID customizeType',
  msgUpdateHaveCustomize: 'customizeType customizeID updata',
  msgUpdateUseCustomize: 'customizeType updata',
  msgTitleTimeOut: 'list',
  msgUpdateTitle: 'id updata',
  msgFrameTimeOut: 'list',
  msgUpdateFrame: 'id updata',
  msgOpenMonthOrWeekLyCard: 'channel',
  // Tasks, the season and activities.
  msgUpdateTaskDaily: 'actNum? doing? finish?',
  msgFinishTaskDaily: 'taskID',
  MsgResetDan: '*',
  MSG_TRAINING_CAMP_BONUS: 'bonus',
  MSG_TRAINING_CAMP_UPDATE: '*',
  MSG_TRAINING_CAMP_TASK_UPDATA: TASKS,
  msgUpdatePassCheck: '*',
  msgUpdatePassCheckBonus: 'bonus',
  msgUpdatePassCheckChallengeTask: 'taskID data',
  msgUpdatePassCheckWeekTask: 'week? taskID? oldTaskID? newTaskID? data',
  msgActivityUpdate: '*',
  msgActivityRoute: 'activityID name *',
  // The way into a battle and out of it.
  prepareStartBattle: BATTLE,
  startBattleReset: `startTime endTime voiceID battleInfo{${BATTLE}}`,
  startBattle: 'startTime endTime voiceID',
  BATTLE_LOAD_PROGRESS: 'userID progress',
  allLoadOk: '',
  leaveBattle: 'userID',
  BATTLE_SETTLEMENT: '*',
  MSG_NOTIFY_NETWORK_SWITCH: '',
  // Frames and movement.
  BATTLE_BRO_FRAME: 'frameId heroPosList',
  BATTLE_BRO_START_MOVE: 'pos rad heroUid target speed moveState movePathType cornerPos? id adjustFlag?',
  BATTLE_BRO_STOP_MOVE: 'heroUid pos',
  BATTLE_BRO_CLEAR_MOVE: 'heroUid pos',
  BATTLE_FLASH_POS: 'heroUid pos',
  BATTLE_ADJUST_POS: 'heroUid pos',
  BATTLE_LIMIT_MOVE: 'limitFlag',
  // Boxes, items and doors.
  BATTLE_BRO_OPEN_BOX: 'userID boxId radian?? isUseItemOpen? itemUid?',
  BATTLE_OPEN_BOX_SPEED: 'heroUid boxId progress speed itemUid?',
  BATTLE_BRO_OPEN_BOX_FINISH: 'userID boxId isUseItemOpen? itemUid?',
  BATTLE_BRO_CANCEL_OPEN_BOX: 'userID boxId isUseItemOpen? itemUid? interruptType??',
  BATTLE_BOX_COLOR: 'userID boxId',
  BATTLE_BRO_UPDATE_BOX: 'code? boxUid pos? showUserIDs?',
  BATTLE_BRO_BOX_APPEAR: `boxList[${BOX} itemId]`,
  BATTLE_BRO_BOX_DISAPPEAR: 'boxId',
  BATTLE_EFFECT_BROKEN_ARRAY_BLOCK: 'boxUid blockEndTime blockType blockSourceId',
  BATTLE_BRO_ITEM_PRE_SHOW: 'showInfo[boxUid endTime preItem[cid]]',
  BATTLE_HERO_ADD_ITEM: `userID bag index addType item{${BAG_ITEM}}`,
  BATTLE_HERO_UPDATE_ITEM: `userID ${BAG_ITEM}`,
  BATTLE_HERO_REMOVE_ITEM: 'userID uid',
  BATTLE_HERO_MOVE_ITEM: 'userID bag sourcePos targetPos',
  BATTLE_BRO_ITEM_APPEAR: GROUND_ITEM,
  BATTLE_BRO_ITEM_DISAPPEAR: 'itemId',
  BATTLE_PREPARE_USE_ITEM: 'heroUid itemId itemUid useStartTime? useEndTime?',
  BATTLE_USE_ITEM: 'heroUid itemId itemUid radian? pos? clientData?',
  BATTLE_CANCEL_PREPARE_USE_ITEM: 'heroUid itemId itemUid',
  BATTLE_BEGIN_ITEM_ENERGY_STORAGE: 'heroUid itemId itemUid energyStorageStartTime energyStorageTimeoutTime',
  BATTLE_CANCEL_ITEM_ENERGY_STORAGE: 'heroUid itemId itemUid',
  BATTLE_BEGIN_ITEM_BACKWARD: 'heroUid itemId',
  BATTLE_FINISH_ITEM_BACKWARD: 'heroUid itemId',
  BATTLE_BOR_OPEN_DOOR_FINISH: 'doorId',
  BATTLE_BRO_CLOSE_DOOR_FINISH: 'doorId',
  BATTLE_EFFECT_OPEN_DOOR_BAN: 'doorId camp startTime endTime',
  BATTLE_EFFECT_CLEAR_DOOR_BAN: 'doorId',
  // Skills, effects and statuses.
  BATTLE_PREPARE_CAST: 'heroUid skillId singingEndTime? singingEndFrame? clientData?',
  BATTLE_CAST: 'heroUid skillId clientData? cdEndTime status nextUseEndTime? startTime limitNum? remainTimes',
  BATTLE_CANCEL_PREPARE_SKILL: 'heroUid skillId',
  BATTLE_START_SKILL_BACKSWING: 'heroUid skillId',
  BATTLE_FINISH_SKILL_BACKSWING: 'heroUid skillId',
  BATTLE_CANCEL_CASTING_SKILL: 'heroUid skillId',
  BATTLE_OVER_CAST: 'userID heroUid skillId',
  BATTLE_UPDATE_SKILL: 'heroUid skillId cdEndTime status nextUseEndTime? startTime limitNum? remainTimes',
  BATTLE_SKILL_HIT_TRAGET: 'code? heroUid skillId targetHeroUids',
  BATTLE_ATTACK: 'code? heroUid? targetUid damage damageType skillId?',
  BATTLE_JUDGE: 'heroUid targetHeroUid',
  BATTLE_CREATE_EFFECT: 'heroUid effectId effectUid pos? radian? clientData? bornPos? formParams? createFrame endFrame',
  BATTLE_UPDATE_EFFECT: 'effectUid pos? params?',
  BATTLE_EFFECT_CRASH: 'code? effectId effectUid heroUid? targetUid skillId? itemId?',
  BATTLE_REMOVE_EFFECT: 'effectUid params?',
  BATTLE_START_HANDLE_EFFECT: 'userID effectUid dismantleTime radian??',
  BATTLE_INTERRUPT_HANDLE_EFFECT: 'userID effectUid',
  BATTLE_DISMANTLE_EFFECT: 'userID effectUid',
  BATTLE_ADD_STATUS: 'targetUid heroUid statusId params',
  BATTLE_UPDATE_STATUS: 'targetUid statusId params',
  BATTLE_CLEAR_STATUS: 'heroUid statusId params',
  // Heroes and their players.
  BATTLE_ATTRIBS_UPDATE: '*',
  BATTLE_USER_ATTRIB_UPDATE: '*',
  BATTLE_EFFECT_CHANGE_HERO_SKIN: 'heroUid skinId tragetUserId?',
  BATTLE_CREATE_HERO: `${HERO} summonSkillId?`,
  BATTLE_REMOVE_HERO: 'heroUid',
  BATTLE_BRO_RESCUE_START: 'heroUid targetHeroUid startTime finishTime radian??',
  BATTLE_BRO_RESCUE_FINISH: 'heroUid targetHeroUid',
  BATTLE_BRO_RESCUE_CANCEL: 'heroUid targetHeroUid',
  BATTLE_BRO_REVIVE: 'heroUid beRescueCount hp',
  BATTLE_BRO_DIE_TIME: 'heroUid dieTime',
  BATTLE_USER_GAME_OVER: 'userID attackUserID overDamag',
  BATTLE_UPDATE_BATTLE_TASK: 'userID battleTasks',
  BATTLE_EVALUATE: 'userID evaluateId score curScore',
  BATTLE_EVALUATE_COUNTDOWN: 'triggerId evaluateId startFrameId finishFrameId addScore',
  BATTLE_EVALUATE_CLEAR_COUNTDOWN: 'triggerId',
  BATTLE_RANK_TITLE: 'showInfo[userID rankName rankID]',
  // Scene elements.
  BATTLE_BRO_CREATE_SCENE_ELEMENT: ELEMENT,
  BATTLE_BRO_REMOVE_SCENE_ELEMENT: 'uid',
  BATTLE_BRO_SCENE_ELEMENT_UPDATE: 'uid flyFlag dropData pos igniteEndTime status playActivate prayEndTime createFrameId',
  BATTLE_BRO_SCENE_ELEMENT_START_HANDLE: 'uid userID handleStartTime handleEndTime',
  BATTLE_BRO_SCENE_ELEMENT_FINISH_HANDLE: 'uid userID',
  BATTLE_BRO_SCENE_ELEMENT_INTERRUPT_HANDLE: 'uid userID',
  BATTLE_BRO_SCENE_ELEMENT_TRIGGER: 'uid triggerDoorUid',
  BATTLE_BRO_GONG_STATION_EVENT: 'userID uid eventId eventData',
  BATTLE_BRO_GONG_STATION_EVENT_DIALOGUE: 'userID eventId itemId heroUid',
  BATTLE_BRO_GONG_STATION_EVENT_RESULT: 'userID uid eventId',
  BATTLE_BRO_PLAY_MUSIC: 'uid music',
  BATTLE_AI_CROW: 'args',
  BATTLE_AI_CRAZY_WOMAN: 'args',
  // Rounds of the other modes.
  BATTLE_HUNTING_ROUND: 'roundNum roundStartFrameId roundFinishFrameId fullViewStartFrameId fullViewNextFrameId',
  BATTLE_HUNTING_FULL_VIEW: 'fullViewStartFrameId fullViewFinishFrameId fullViewNextFrameId',
  BATTLE_HUNTING_UPDATE_ROUND: 'roundFinishFrameId',
  BATTLE_ROUND: 'roundNum roundEndFrameId duWuStartFrameId duWuEndFrameId safeRoomAppearFrameId',
  BATTLE_SAFE_ROOM: 'safeRooms',
  // Talk, signals and hints.
  BATTLE_BRO_CHANNEL: 'channel userID userName desc barrageType type',
  BATTLE_BRO_MINIMAP: 'index type camp x y',
  BATTLE_BRO_MINIMAP_SHOW_HERO: 'showUid endTime?',
  BATTLE_BRO_MINIMAP_UNSHOW_HERO: 'showUid',
  BATTLE_BRO_MINIMAP_WARN: 'pos durationTime type',
  BATTLE_BRO_STICKER: 'userID stickerId',
  BATTLE_BRO_OPEN_BEHAVIOR_LIKE: 'userID likeType',
  BATTLE_BRO_BEHAVIOR_LIKE: 'userID likeUserID likeType likeCnt index sex',
  BATTLE_BRO_CLIENT_HANDLE: 'oper userID',
  BATTLE_BRO_USER_PING: 'ping frameID color',
  MSG_VOICE_SHIELDLIST_CHANGE: 'userID shieldList',
  BATTLE_UPDATE_AUDIENCE_NUM: 'audienceNum',
  BATTLE_ILLEGAL_WARNING: 'content button?',
  BATTLE_SKILL_HINT: '*',
  BATTLE_NEW_PLAYER_RULE_HINT: '*',
  BATTLE_NEW_PLAYER_SPEC_RULE: 'id',
  BATTLE_NEW_PLAYER_SPEC_VOICE_RULE: 'id',
  BATTLE_AI_CHASE: 'userID',
  BATTLE_AI_CANCEL_CHASE: 'userID',
}

/** Of a list or map, the shape of each value; of a record, that of each field. With neither, anything passes. */
interface Shape {
  /**
   * Goes before `fields` in `keep`; `shapeOf` never sets both in one shape.
   */
  each?: Shape
  /**
   * An empty map lets no field through, whereas a missing one lets everything through, so the two
   * must not be confused.
   */
  fields?: Map<string, Shape>
  /** Missing when it is empty. */
  isOptional?: boolean
}

/**
 * For routes without a text. It needs the empty map, because a shape of `{}` would pass the whole
 * body.
 */
const NOTHING: Shape = { fields: new Map() }

/**
 * Reads words up to `end` and takes them off the front of `words`. Nested calls share that array,
 * so after one returns the caller goes on behind the closing bracket. For example, `list[sendId
 * num]` gives a field `list` whose `each` has the fields `sendId` and `num`. The array is used up,
 * so each call from outside needs a fresh one.
 */
function shapeOf(words: string[], end?: string): Shape {
  // If joined texts name a field twice, the later mark holds, except that a later `??` is skipped
  // and leaves the earlier entry in place.
  const fields = new Map<string, Shape>()
  // The name that a following bracket belongs to. It is still empty when a bracket comes first, as
  // the inner one of `data[[…]]` does, and that shape is then stored under the empty name.
  let name = ''
  // Also ends when the words run out, so a missing closing bracket raises no error; the rest of
  // the text simply ends up inside the open record or list.
  for (let word = words.shift(); word && word !== end; word = words.shift()) {
    // Has to be read before the bracket's shape replaces the entry, or the mark would be lost.
    // With `audienceArr?[…]`, the name first stores `isOptional: true`, and the bracket then
    // stores `each` together with that same value.
    const { isOptional } = fields.get(name) ?? {}
    if (word === '{') fields.set(name, { ...shapeOf(words, '}'), isOptional })
    else if (word === '[') fields.set(name, { each: shapeOf(words, ']'), isOptional })
    else if (!word.endsWith('??')) {
      // A name with `??` doesn't get here, so `name` stays at the one before it. Brackets must
      // therefore not follow a `??` name: they would be given to the earlier field.
      name = word.replace('?', '')
      // A name without brackets gets neither `each` nor `fields`, so its value passes whole,
      // however deep it is.
      fields.set(name, { isOptional: name !== word })
    }
  }
  // `*` anywhere on this level lifts the limits for the whole level. An entry under the empty name
  // means that the text began with a bracket, so its shape is returned itself: for `data[[…]]`,
  // the `each` of `data` is a shape that again has an `each`.
  return fields.has('*') ? {} : (fields.get('') ?? { fields })
}

/**
 * Parsed once, when the module loads. The pattern picks out names with their question marks and
 * the single signs, and skips spaces and line breaks. An empty text, like that of `BATTLE_OVER`,
 * has no match and gives null, hence the empty list, which becomes a shape without fields.
 */
const shapes = new Map(Object.entries({ ...REPLIES, ...PUSHES }).map(([route, text]) => [route, shapeOf(text.match(/\w+\?*|[{}[\]*]/g) ?? [])]))

/**
 * Decides whether a field with `?` is left out: 0, false, an empty text, null, undefined, `[]` and
 * `{}` all count. A list such as `[0]` has an entry and isn't empty.
 */
function isEmpty(value: unknown): boolean {
  return !value || (typeof value === 'object' && Object.keys(value).length === 0)
}

/**
 * Only takes away and never adds: a promised field that the body lacks stays missing. It goes down
 * through the value and its shape together, building new lists and records on the way, so the body
 * that was passed in isn't changed.
 */
function keep(value: unknown, { each, fields }: Shape): unknown {
  // Without the check for null, `Object.entries` would throw further down, because null is an
  // object to `typeof`. Values that aren't filtered are returned as the same object, not as a
  // copy.
  if (typeof value !== 'object' || value === null || (!each && !fields)) return value
  // Entries of a list are filtered but never removed, even when nothing is left in them, so their
  // positions stay right. A list that meets the shape of a record passes unfiltered.
  if (Array.isArray(value)) return each ? value.map((one) => keep(one, each)) : value
  // Reached by records and maps alike. `flatMap` lets each entry give one pair or none, and it
  // flattens only the outer list, so the pair itself stays whole.
  const kept = Object.entries(value).flatMap(([name, one]) => {
    // In a map every key gets the same shape, so no key is dropped for being unknown. In a record,
    // a name that isn't in the text has no shape and falls away, and so does one with `??`.
    const shape = each ?? fields?.get(name)
    // Emptiness is judged before filtering. With `updateItem`, an `amount` of 0 stays and an
    // `endTime` of 0 goes. An optional record that holds only unlisted fields isn't empty at this
    // point, so it is sent as `{}`.
    return shape && !(shape.isOptional && isEmpty(one)) ? [[name, keep(one, shape)]] : []
  })
  return Object.fromEntries(kept)
}

/** The body of that reply or push as a bare server sends it. */
export function onlyPromised(sentAs: string, body: Body): Body {
  // Some battles are reached through a connector, which answers in their place.
  const route = sentAs.replace(/^battleConnector\./, 'WispwoldBattle.')
  // Replies keep these three without naming them in their texts, so a `code` of 0 is sent. A push
  // has to name them itself: `startMatch` lists `code?`, so there a code of 0 is left out, and
  // `BATTLE_OVER` never sends one.
  const { code, errMsg, error } = Object.hasOwn(PUSHES, route) ? {} : body
  // The filtered fields have to come last. For a push the three names in front are undefined, and
  // in the other order they would overwrite a `code` that its text lets through.
  return { code, errMsg, error, ...(keep(body, shapes.get(route) ?? NOTHING) as Body) }
}
