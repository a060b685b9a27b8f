/**
 * Every table of the game with its columns, by the type that the table's head gives them. The content build writes
 * tables from it, and row classes may take their columns from it. A column that the client never reads is not listed.
 */

/** A "list" is a "table" whose cells are always lists. An "optional" is a number whose empty cells mean something else than 0. */
export type ColumnType = 'number' | 'optional' | 'string' | 'boolean' | 'table' | 'list' | 'strings'

/**
 * Each property named after a column type holds the names of the columns of that type, separated
 * by single spaces: `number: 'id index'` declares two numeric columns. Types that a table doesn't
 * use are left out, which is why the record is partial. `key` and `repeats` aren't column types
 * and add no fields, so a key column has to be named under its type as well, as `id` is in nearly
 * any entry below. A key may consist of several columns: 'id modeID' lets `conveneGrade` have the
 * same id once for each mode.
 */
export interface TableColumns extends Partial<Record<ColumnType, string>> {
  /** Without a key the table is a plain list of rows. */
  key?: string
  /** Several rows may have the same key. Their reader uses further columns to find the right one. */
  repeats?: true
}

/** The four tutorials. `isKept` and `bonus` are the server's. */
const guideSteps = { key: 'id', number: 'id typeScoket logId isKept', string: 'typeFun', strings: 'param autoParam args bonus' } as const

/**
 * The entries serve twice: `registerTable` hands them to the readers at run time, and the types
 * below compute the fields of row classes from the same texts. `as const` makes the second use
 * possible; without it 'id index' would widen to `string` and the column names would be lost to
 * the compiler. `satisfies` checks the shape without widening it, so a misspelt column type in an
 * entry written out here doesn't compile. A misspelt column name does, as any text is accepted.
 * Renaming a column renames the field in row classes built with `rowOf`, and code that reads the
 * old name stops compiling.
 */
export const tableColumns = {
  achievementID: { key: 'id', number: 'id index', string: 'name desc', list: 'limit icon exp', strings: 'effect' },
  achievementLevelUpExp: { key: 'level', number: 'level levelUpExp', table: 'bonus bonusLevel' },
  activity: {
    key: 'id',
    number: 'id activityID isOpen moduleType level platOttarShow index',
    string: 'activityName startTime endTime displayRule moduleName',
    table: 'iconUrlData iconPosData activityRuleArg displayRuleArg',
  },
  activity14: { key: 'id', number: 'id', string: 'desc startTime endTime', table: 'condition', list: 'sortRule' },
  activity20: { key: 'id', number: 'id', string: 'desc', table: 'bonus rule condition' },
  activity3: { key: 'id', number: 'id', string: 'desc', table: 'bonus bonusArg arg condition' },
  activity40: { key: 'id', number: 'id type subType', string: 'desc', table: 'bonus condition' },
  activity5: { key: 'id', number: 'id days isSee', string: 'desc', table: 'condition bonus rule' },
  activity_30: { key: 'level', number: 'level levelUpValue', table: 'bonus' },
  activity_33: { key: 'id', string: 'id', list: 'list' },
  aiBarrage: { key: 'id', number: 'id avatarPos', string: 'content', list: 'gapRange' },
  areaSound: { key: 'id', number: 'id type roleShapeType walkSoundId runSoundId floorSoundId', list: 'mapList' },
  ATGuide: { key: 'id', number: 'id atTaskId staticsID', string: 'typeFun', table: 'param' },
  ATPassBonus: { key: 'id', number: 'id', table: 'bonus' },
  ATTask: { key: 'id', number: 'id tab star camp index', string: 'task tip', table: 'bonus' },
  avatar: { key: 'id', number: 'id type skinId', string: 'avatar' },
  bagFullTip: { key: 'id', number: 'id', string: 'text', list: 'bonusTypes' },
  battleBox: { key: 'id', number: 'id type skinId openType openCount', table: 'misc' },
  battleItemBoxDrop: { key: 'dropId', number: 'dropId itemId' },
  battleItemDropGroup: { key: 'dropGroupId', number: 'dropGroupId', list: 'mayDropGroups' },
  battleMisc: { key: 'id', number: 'v_number', string: 'id v_string', table: 'v_list' },
  battlePrompt: {
    key: 'id',
    number: 'id times showType sortNum mySortNum useImgFont',
    string: 'showDesc icon',
    boolean: 'isOnlyOne',
    table: 'bgTypeData misc',
  },
  battleTask: { key: 'id', number: 'id step taskCnt', string: 'stepName desc', list: 'modes' },
  battleTip: { key: 'id', number: 'id type channel speed', string: 'content replyOper replyContent' },
  battleTipAnim: { key: 'id', number: 'id pos duration musicID', optional: 'humanPriority ghostPriority' },
  battleTitle: { key: 'id', number: 'id order sfxId', string: 'statisticsType clientTxt clientTxt2 desc' },
  behavior: { key: '__id', number: '__id type track' },
  box: { key: 'id', number: 'id boxType subType cd itemID', string: 'name', list: 'moneyNumRange itemOut' },
  // Flags with texts and numbers as well; whatever isn't empty counts.
  channelShield: { key: 'id', string: 'id', strings: 'feedbackQun feedbackQQ sealQQ surveyQun tvUp vicinity', list: 'activity title' },
  comm: { key: 'id', string: 'id', strings: 'list value num' },
  commStr: { key: 'key', string: 'key text' },
  conveneGrade: { key: 'id modeID', number: 'id modeID minID maxID default' },
  conveneText: { key: 'id', number: 'id type', string: 'text' },
  credit: { key: 'scoreMax', number: 'scoreMax scoreLimitMatch scoreLimitDrop', list: 'costLmt cost' },
  customize: { key: 'id', number: 'id useType useSubType', string: 'name tableName', boolean: 'allowRandom' },
  cutThroughAnim: { key: 'id', number: 'id time' },
  drop: { key: 'dropID', number: 'dropID', list: 'dropItems' },
  effect: {
    key: 'id',
    number:
      'id particleID delay removeTime loop topside noLimitPx backGroundPlay useNormalMap calcOcclusion pointLightId centerScope viewRadius viewWidth viewHeight grassVisible showType posType startSound endSound nextId synId smallMapTagId soundInGym',
    string: 'bundleName url armature className animation shaderName normalMapName effectInGym',
    table: 'param effectOwner misc',
    list: 'leftPos viewPivot scripts preloadMapList',
  },
  effectSuffix: { key: 'id', number: 'id customizeType customizeId priority', string: 'suffix' },
  equipLevelUpExp: { key: 'class_id', number: 'class_id levelUpExp' },
  equipSlotGhost: { key: 'id', number: 'id roleLevel subType slotId' },
  equipSlotHuman: { key: 'id', number: 'id roleLevel subType slotId' },
  evaluate: {
    key: 'id',
    number: 'id camp roleId type noShow score limit viewType',
    string: 'desc unitType url ruleDesc maxDesc',
    table: 'condition',
    list: 'modes',
  },
  fanLight: { key: 'id', number: 'id range centerRange intensity offsetBehind', string: 'color' },
  faq: { key: 'id', number: 'id type qa', string: 'question text img' },
  faqTest: { key: 'id', number: 'id type', string: 'question', strings: 'option answer' },
  feedBack: { key: 'id', string: 'id title', table: 'args' },
  fiveElem: { key: 'id', number: 'id', table: 'rescuePercent openSafeBoxSpeedPercent' },
  flowView: { key: 'id', number: 'id', string: 'path', table: 'decorate matchLoad match5v1 battlegroundSingle battleground customRoom huntingRoom settlement' },
  frame: {
    key: 'id',
    number: 'id type itemID nobleLv time state',
    string: 'name icon colorName getSource showScript endScript',
    boolean: 'isDefault isExtra',
    table: 'gotoScript',
    list: 'color',
  },
  functionSwitch: { key: 'id', number: 'value', string: 'id' },
  ghostAction: {
    key: 'id',
    number: 'id hitId standAniId attackShieldAniId attackHitAniId attackNoHitAniId killAniId hitPhotographAniId moveAniId runStatusAnid appearAni',
  },
  gift: { key: 'giftID', number: 'giftID itemID costValue charm heroism musicID', string: 'name costType fxRes' },
  gmTips: { key: 'id type', number: 'id type', string: 'content' },
  guide: guideSteps,
  guide2: guideSteps,
  guideClientBattle: { key: 'id', repeats: true, number: 'guideType', string: 'id', strings: 'arg' },
  guideGhost: guideSteps,
  guideGhost2: guideSteps,
  gymBrocastText: { key: 'id', number: 'id', string: 'desc' },
  gymCommTips: {
    key: 'id',
    number: 'id',
    table: 'attack rescue rescueFinish revive judge1 judge2 judge3 judge4 judge5 openCoffer1 openCoffer2 openCoffer3 openCoffer4 openCoffer5',
  },
  gymSpState: { key: 'id', number: 'id effectId weight', string: 'desc' },
  hallwayFx: {
    key: 'id',
    number: 'id itemId materialId materialRequire default specRoleId',
    optional: 'isShow',
    string: 'name resId',
    table: 'go2GetArgs previewArgs',
  },
  honorTip: {
    key: 'id',
    number: 'id itemId materialId materialRequire default specRoleId',
    optional: 'isShow roleType',
    string: 'name resId',
    table: 'go2GetArgs previewArgs',
  },
  humanAction: {
    key: 'id',
    number: 'id standAni moveAni runAni injuredStandAni injuredClimbAni dieAni escapeDieAni norHitAni openBoxAni dismantleEffectAni appearAni',
    table: 'rescueData openCofferData',
  },
  instance: { key: 'id', number: 'id mode type', table: 'leaveData misc', list: 'battlePlug' },
  item: {
    key: 'id',
    number:
      'id type subType quality level subID nextID isBatch useCnt useTime owner pageType exp exchangeMoney exchangeSmoney entryGroupId combine skinId upID aiType',
    string: 'name icon desc attribName specialDesc',
    boolean: 'pickAccumulate',
    table:
      'effects useArg couponsPrice sellPrice misc interruptTypes requireArg entryMisc exData clientArg divDesc judgeArg preUseItemClientScripts useItemClientScripts canclePreClientScripts startEnergyClientScripts cancelEnergyClientScripts backwardBeginClientScripts backwardFinishClientScripts doUseItemClientScripts useItemPromptClientScript tipsInGymWhenUsed',
  },
  itemEntry: { key: 'id', number: 'id', string: 'desc', table: 'divDesc' },
  itemEntryGroup: { key: 'id', number: 'id', list: 'closeList' },
  itemFx: {
    key: 'id',
    number: 'id itemId materialId materialRequire default subId',
    optional: 'isShow',
    string: 'name resId',
    table: 'go2GetArgs previewArgs misc',
  },
  knockoutFx: { key: 'id', number: 'id itemId materialId materialRequire default', optional: 'isShow', string: 'name resId', table: 'go2GetArgs previewArgs' },
  leaveMessageChat: { key: 'id', number: 'id', string: 'content' },
  leaveMessageDefault: { key: 'id', number: 'id', string: 'content' },
  leaveMessageGift: { key: 'id', number: 'id itemID weight' },
  loginNotice: { key: 'id', number: 'id' },
  map: {
    key: 'mapId',
    number: 'mapId dropGroupId',
    string: 'dir mapIcon packName normalMapdir mapInGym',
    table: 'powerRule mapSizeData misc',
    list: 'proTimes sound_scene soundRandomTime battlePlug',
  },
  matchLoadTips: { key: '_id', number: '_id type platType roleID', string: 'tipsDesc' },
  mode: { key: 'id', number: 'id humanNum ghostNum', string: 'name', table: 'openCondition misc' },
  moduleIcon: { key: 'moduleName', repeats: true, number: 'isClose', string: 'moduleName iconName', table: 'iconUrlData iconPosData' },
  monthAndWeeklyCard: {
    key: 'channel',
    number: 'channel RMB emoney day totalRMB shengRMB flow',
    string: 'name fileName rewardCntFileName rewardFileName',
    table: 'dayBonus',
  },
  moveFx: {
    key: 'id',
    number: 'id itemId materialId materialRequire default specRoleId',
    optional: 'isShow roleType',
    string: 'name resId',
    table: 'go2GetArgs previewArgs',
  },
  multiplePay: { key: 'id', number: 'id emoney', strings: 'cost_arg' },
  music: { key: 'id', number: 'loopNum soundRange prePlay', string: 'id url', boolean: 'isDynamic', table: 'misc preLoadData' },
  newPlayerSpecRule: { key: 'id', number: 'id roleType whoAddScript', table: 'url conditionArgs', list: 'clientScripts' },
  nobleLevelUpExp: { key: 'level', number: 'level levelUpExp', table: 'weekBonus' },
  noblePrivilege: { key: 'id', number: 'id orderId settingSort hideType', optional: 'openLevel', string: 'name settingName tip', list: 'data' },
  notch: { key: 'model', number: 'height', string: 'model' },
  particleEffect: { key: 'id', number: 'id rotationIsDir', string: 'bundleName url' },
  pass_check_challenge_task: { key: 'id', number: 'id num exp', string: 'title desc taskType', table: 'rule condition' },
  pass_check_challenge_task_1: { key: 'id', number: 'id num exp', string: 'title desc taskType', table: 'rule condition' },
  pass_check_exchange: {
    key: 'id',
    number: 'id exchangeItemId exchangeItemAmount exchangeCostItemId exchangeCostAmount exchangeLimitAmount order',
    string: 'name',
    boolean: 'advance isBatch',
  },
  pass_check_exchange_1: {
    key: 'id',
    number: 'id exchangeItemId exchangeItemAmount exchangeCostItemId exchangeCostAmount exchangeLimitAmount order',
    string: 'name',
    boolean: 'advance isBatch',
  },
  pass_check_level: {
    key: 'level',
    number: 'level levelUpExp stopAni scale inheritLevel showStage emoney',
    string: 'bonusName',
    boolean: 'advance bigReward showLabel showGetRole dbShow inheritFlag',
    table: 'bonus',
  },
  pass_check_level_1: {
    key: 'level',
    number: 'level levelUpExp stopAni scale inheritLevel showStage emoney',
    string: 'bonusName',
    boolean: 'advance bigReward showLabel showGetRole dbShow inheritFlag',
    table: 'bonus',
  },
  pass_check_season: {
    key: 'id',
    number: 'id weekExpLimit incWeekExpLimit refreshCntMax advTotalValue costValue',
    string: 'startTime endTime passCheckLevelName passCheckTaskName passCheckChallengeTaskName passCheckExchangeName seasonChartRes',
    table: 'chartResTips roleList',
    list: 'refreshWeekTaskCost',
  },
  pass_check_task: { key: 'id', number: 'id type num exp quotiety weekMaxCnt noRefresh', string: 'title desc taskType', table: 'rule condition' },
  pass_check_task_1: { key: 'id', number: 'id type num exp quotiety weekMaxCnt noRefresh', string: 'title desc taskType', table: 'rule condition' },
  pingServers: { key: 'province', string: 'province' },
  pointLight: { key: 'id', number: 'id range intensity enable', string: 'color' },
  prop: { key: 'id', number: 'id max', string: 'name desc', list: 'affectValueDesc showType' },
  qd: { key: '__id', string: '__id qq qq1' },
  questionNaire: { key: 'id', number: 'questionType type questionID', string: 'id title', strings: 'option', table: 'args' },
  ranking: {
    key: 'id',
    number: 'sort_recomm requirement pageNum num bonusDate',
    string: 'id note note2 date clearTime bonusTime reqDesc rankingType',
    table: 'clientArg bonusArg',
  },
  redDot: { key: 'id', number: 'id areaType priority', string: 'desc' },
  reviveFx: { key: 'id', number: 'id itemId materialId materialRequire default', optional: 'isShow', string: 'name resId', table: 'go2GetArgs previewArgs' },
  rewardGuide: { key: 'id', number: 'id btn order', string: 'content0 content icon textIcon title', table: 'arg condition' },
  role: {
    key: 'id',
    number:
      'id type subType norAttack moveSpeed runSpeed maxLevel viewRangeAngle fanLightId fanScope pointLightId centerScope showHalo smallMapTagId roleShapeType oxygenSubtract storeId shopId isShow preload power attackDamage',
    string: 'name nameRes information trainingOpen',
    table: 'misc',
    list: 'skinList skills passiveSkills showSkills battleScripts hitScripts expItemIds equipDivDesc',
  },
  roleAction: { key: 'id', number: 'id loopTimes break', string: 'name' },
  roleLevelUpExp: { key: 'level', number: 'level levelUpExp' },
  roleStory: { key: 'roleId storyId', number: 'roleId storyId', string: 'chapterName story chart', table: 'unlockConditon storyBonus' },
  roleStoryVote: { key: 'roleId storyId', number: 'roleId storyId optionNum', string: 'topic voteQues option1 option2 option3 option4' },
  roleTalent: {
    key: 'roleId talentId',
    number: 'roleId talentId level talentType',
    string: 'talentDesc simpleTalentDesc',
    list: 'paramListX paramListN paramListM levelUpCost',
  },
  sceneElement: {
    key: 'id',
    number: 'id type effectId triggerDistance crossRange enterCreate',
    optional: 'mapId',
    table: 'misc serverMisc',
    list: 'pos clientScripts collider',
  },
  sceneGongStationItem: { key: 'id', number: 'id', string: 'desc' },
  selectMode: {
    key: 'id',
    number: 'id modeId battleType logId tag doubleExp orderId campType',
    string: 'name openRule timeDesc conditionDesc tips',
    table: 'createRoomArg condition dayOpenTime preCondition rule',
  },
  settingTip: { key: 'id', number: 'id', string: 'name tips' },
  sevenDaysLogin: { key: 'id', number: 'id tipsItemId reverseTipsItemId', boolean: 'reverseRewards' },
  shareAD: { key: 'id', number: 'id dayLimit', table: 'args' },
  shop: {
    key: 'shopID',
    number: 'shopID id subID pageType type goodsType limitType limitTimes onlyShow actEndShow isBatch disItemID',
    string: 'showCurrencyType name desc icon dropDesc effect',
    table: 'price bonus misc',
    list: 'coupons couponsMix',
  },
  shopBF: { key: 'id', number: 'shopID iconId amount', string: 'id desc', table: 'price misc' },
  shopRecommend: { key: 'id', number: 'id goodType order shopID' },
  shopRMB: {
    key: 'id',
    number: 'id price emoney extra_emoney isDiYongJin diYongJin discount limitType limitTimes',
    string: 'name iosProductId',
    table: 'extra_bonus',
  },
  skill: {
    key: 'id',
    number: 'id skillType skillSubType CD distance singingTime backswingTime limitNum unShow selectScript requireScript soundInGym',
    string: 'name icon desc movieName',
    boolean: 'useSoul',
    table:
      'descArgs decCD selectArg singingBeginArgs singingEndArgs actionOverArgs interruptTypes interruptSingingTimes nextSkillIdList nextUseTimes requireArg conditions forbidList effects initClientScripts preStartClientScripts preCancleClientScripts startClientScripts startClientBackSwingScripts endClientScripts resultClientScripts castClientScripts promptClientScript onCancelScript misc tipsInGymWhenUsed',
  },
  skill_item_effect: {
    key: 'id',
    number: 'id clientEffectId removeEffectId breakEffectId applyScript selectScript soundInGymWhenHitTarget',
    string: 'effectInGymWhenHitTarget',
    table: 'applyArg clearArg effectArg tipsInGymWhenHitSelf tipsInGymWhenHitTarget misc',
    list: 'applyEffects carshScriptList',
  },
  skillCondition: { key: 'id', number: 'id conditionScript', string: 'conditionType', table: 'conditionArg' },
  skillHint: { key: 'id', number: 'id roleId', string: 'url', list: 'modes' },
  skin: {
    key: 'id',
    number:
      'id roleID itemId shopId quality restrict avatarItemId dynamic height width collision topside needFoot actionId appearEffectId disAppearEffectId normalEffectId shadowEffectId glowEffectId sound_walk sound_run sound_crawl sound_walkOnGrass sound_hit sound_fall sound_die',
    string: 'name imgRes bgRes bigBgRes bunldName dbRes shaderName lightImg effectSuffix',
    table: 'topsideArg casualAniData misc moreActionEffectData',
    list: 'skinProps sound_dialogue',
  },
  smallMapTag: { key: 'id', number: 'id', string: 'res', table: 'clickScript misc' },
  sprayPaint: { key: 'id', number: 'id itemId materialId materialRequire default', optional: 'isShow', string: 'name resId', table: 'go2GetArgs previewArgs' },
  star_1: { key: 'id', number: 'id bigID subID starScore', string: 'name bigName', list: 'rang' },
  star_2: { key: 'id', number: 'id bigID subID starScore', string: 'name bigName', list: 'rang' },
  starSeason: { key: 'id', number: 'id', string: 'startTime endTime' },
  status: {
    key: 'id',
    number: 'id showArea keepTime statusType startEffect endEffect breakEffect soundInGym',
    string: 'name desc icon effectInGym',
    table: 'applyArg misc tipsInGymWhenAdd tipsInGymWhenRemove',
    list: 'clientRule clientScriptList statusProps',
  },
  sticker: {
    key: 'id',
    number: 'id itemId materialId materialRequire default customize displayType effectId width height x y',
    optional: 'isShow roleType',
    string: 'name resId',
    table: 'go2GetArgs previewArgs',
  },
  stickerAutoUse: { key: 'id', number: 'id', optional: 'roleType', string: 'desc' },
  store: { key: 'id', number: 'id btnTabID orderId isShield', string: 'btnTabName moduleName', table: 'extraParams startParams' },
  taskCalling: { key: 'taskID', number: 'taskID', boolean: 'finishAllNums', table: 'bonus', list: 'nums taskType condition', strings: 'desc' },
  taskDaily: { key: 'taskID', number: 'taskID group num actNum tipsID bubbleId', string: 'desc taskType', table: 'bonusIcon condition' },
  thanks: { key: 'id', number: 'phase bit', string: 'id avatar comment reply', table: 'args' },
  tipOff: { key: 'id', number: 'id type', string: 'reason tips' },
  title: {
    key: 'id',
    number: 'id enable dispType roleType itemId materialId maxLv how2UpType sfxId lightFx',
    optional: 'how2GetType',
    string: 'name nameAbbr nameRes nameBgRes resId guiPkg how2GetDesc how2UpDesc',
    table: 'go2GetArgs',
  },
  titleLevel: { key: 'lv', number: 'lv nextExp' },
  townWiki: { key: 'id', number: 'type index', string: 'id title res', table: 'bonus' },
  trainingCamp: { key: 'id', number: 'v_number', string: 'id', list: 'v_list' },
  trainingCampTask: { key: 'id', number: 'id progressStyle', string: 'desc', table: 'condition bonus gotoRule' },
  treasure: {
    key: 'id',
    number: 'id index type level frame weight broColor',
    string: 'name desc startTime endTime bigRes frameIcon',
    boolean: 'isStone',
    table: 'bonus',
    list: 'frameIconOffset',
  },
  treasureDiscount: { key: 'id', number: 'id value seconds' },
  treasureExchange: { key: 'id', number: 'id type level frame itemID amount', string: 'name desc bigRes frameIcon', table: 'bonus', list: 'frameIconOffset' },
  treasureLuckyWeight: { key: 'id', number: 'id weight', list: 'luckyValueRange' },
  treasureShop: { key: 'id', number: 'id', string: 'name', table: 'bonus price' },
  treasureWelfare: { key: 'id', number: 'id weekTimes', table: 'bonus' },
  valueDesc: { key: 'id', number: 'id max max1 isAffectBase isAffectCD', string: 'desc unit unit1' },
  winChat: { key: 'id', number: 'id', string: 'content' },
} as const satisfies Record<string, TableColumns>

/**
 * Derived from the object, so a new entry above is all it takes to make a name known. `rowOf` and
 * `registerTable` accept only these names, which means that a reader can't be registered for a
 * table whose columns aren't listed. The reverse isn't checked: a listed table may have no reader,
 * and that shows only when `tableReader`, which takes any text, throws for it. Names are compared
 * exactly, including their mixed styles, as in `activity14` next to `activity_30`.
 */
export type TableName = keyof typeof tableColumns

/**
 * Gives each column type the TypeScript type of its fields. `TableRow` looks up every member of
 * `ColumnType` here, so a type that is added there and not here stops the file from compiling.
 * These are promises to the compiler only: nothing in this interface converts or checks a cell,
 * and whatever fills the rows has to deliver values of these types. `rowOf` relies on that too,
 * since the class it returns is empty at run time and merely cast to a class with the columns as
 * fields.
 */
interface ValueOf {
  /**
   * Has no `undefined`, because an empty cell of such a column counts as 0. Readers lean on that:
   * the gift draw compares `weight` with 0 and adds the weights up, where a single undefined would
   * turn the sum into NaN. Many switches are numbers too, such as `isOpen` or `isShow` of a role,
   * so they can be tested for truth but not compared with `true`. If 0 and an empty cell have to
   * be told apart, the column belongs under `optional`.
   */
  number: number
  /**
   * Makes the reader of the column decide what an empty cell means before it calculates with the
   * value. `??` is the fitting default here: `row.openLevel ?? 5` keeps a written 0, while `||`
   * would treat 0 and an empty cell alike and undo the difference that this type exists for. The
   * same name can be of either kind in different tables: `isShow` is optional in `honorTip` but a
   * plain number in `role`, so code moved from one reader to another may need another test.
   */
  optional: number | undefined
  /**
   * Dates are text as well, in the form '2024~4~1', and the compiler won't object to comparing two
   * of them directly. That would go wrong, since text is compared character by character:
   * '2024~10~1' sorts before '2024~4~1', as '1' comes before '4'. They have to be parsed first.
   * Ids can be text too: `townWiki` has ids such as '1', while those of `title` are numbers, so an
   * id taken from one kind of table needs converting before a strict comparison with the other.
   */
  string: string
  /**
   * Covers only the columns listed under `boolean`; a flag's name doesn't tell which kind it is.
   * `isBatch`, for one, is a number in `item` and `shop` but a boolean in `pass_check_exchange`.
   * Code that handles rows of both sorts should therefore test for truth, as a comparison with 1
   * or with `true` suits just one of them.
   */
  boolean: boolean
  // biome-ignore lint/suspicious/noExplicitAny: each column has a shape of its own
  table: any
  // biome-ignore lint/suspicious/noExplicitAny: each column has a shape of its own
  list: any
  // biome-ignore lint/suspicious/noExplicitAny: each column has a shape of its own
  strings: any
}

/**
 * Splits a text of names into a union at compile time. `First` takes everything up to the first
 * space and the rest goes round again: 'id mode type' gives 'id' and 'mode type', then 'mode' and
 * 'type', and the last name, having no space, is returned as it is. The separator is exactly one
 * space, so two in a row or one at the end would add an empty name to the union. Each name costs
 * one level of recursion, which TypeScript limits, so a list can't grow without end.
 */
type Names<List> = List extends `${infer First} ${infer Rest}` ? First | Names<Rest> : List
/**
 * Gives `never` for a column type that the table doesn't use, and a mapped type drops keys that
 * are `never`, so such a table simply gets no fields of that type. The test is also what allows
 * `Table[Type]` to be looked up at all. `& string` assures the compiler that the names can serve
 * as keys. For `winChat` the results are 'id' under `number` and 'content' under `string`, hence a
 * row with a numeric id and a text. A name listed under two types would get a field that may be
 * either.
 */
type NamesOf<Table, Type> = Type extends keyof Table ? Names<Table[Type]> & string : never

/** The columns of a table as fields. */
export type TableRow<Name extends TableName> = { [Type in ColumnType as NamesOf<(typeof tableColumns)[Name], Type>]: ValueOf[Type] }
