/** Rows of the sound table that code plays by name; tables and scripts name many more by number. */
export enum SoundEnum {
  // Lobby, results and popups
  Lobby_BGM = 1,
  Gym_BGM = 5, // training gym music
  buttonSound = 6,
  DOOR_OPEN = 13,
  DOOR_CLOSE = 14,
  NEW_MAP_POPUP = 74,
  ACTIVITY_POINTS = 86,
  ACTIVITY_LEVEL_UP = 87,
  DOLL_OPEN = 901,
  VIP_LEVEL_UP = 902,
  DOLL_STREAK = 903,
  Item_Up = 15,
  Item_Hecheng = 16,
  Role_LvUp = 17,
  Exp_Use = 18,
  Item_Got = 19,
  Box_Reward = 20,
  Character_Got = 21,
  Rank_Up = 22,
  Rank_Exp_Up = 23,
  Game_Goal = 24,
  Game_Start = 25,
  Game_Over = 26,
  Exp_Up = 27,
  Score_Up = 28,
  Score_Seal = 29,
  Five_Win = 30,
  Five_Fail = 31,
  Judge_Win = 32,
  Judge_Fail = 33,
  Zhui_Zhu = 34,
  Scene_Wind = 35,
  Scene_Ghost = 36,
  Matching = 37,
  Matching_Suc = 38,
  Raining = 39,
  ItemEquip = 54,
  ItemTakeOff = 55,
  TRIAL_HUMAN = 65,
  TRIAL_GHOST = 66,
  rankUp = 70,
  ACTIVITY_NEW_REWARD = 71,
  TRAINING_OPEN = 72,
  BATTLEGROUND_OPEN = 73,
  CUSTOM_OPEN = 75,
  ROLE_LEVEL_UP = 76,
  ITEM_HE_CHENG = 78,
  MODEL_OPEN2 = 79,
  SELECT_MODE = 80,
  TITLE_EXP_ADD = 82,
  TITLE_UP = 83,
  STOCK_OPEN = 84,
  STOCK_CLOSE = 85,
  DEGREE_UP = 88,
  Rank_Protect = 89, // grade protection on the settlement screens
  TREASURE_BOOK = 90,
  ENTRY_CLEAR = 91,
  PASS_CHECK_ADV = 92,
  REFRESH_TASK = 93,
  Game_Over_Human = 94,
  Game_Over_Ghost = 95,
  COPY_LEVEL = 81,
  GROW_UNLOCK = 96,
  CompletionValue_start = 97,
  CompletionValue_end = 98,
  JianShiShow = 99,

  // Coffer
  CofeBoxOpen = 707,
  CofeBoxClose = 708,
  CofeBoxIcon = 709,
  CofeBoxShow = 710,

  // Training replays
  xunlianguanyiliaobao = 801,
  shenpanzheskill = 802,
  wuxingskill = 803,
  xunlianguanjiesuan = 804,
  xunlianguanover = 805,
  xunlianguanjinyantiao = 806,
  xunlianattack = 807,
  xunlianjiuren = 808,
  xunlianshouji = 809,
  xunliandaodi = 810,
  xunliancaijue = 811,
  xunlianguangold = 812,
  xunlianguanendxuanguan = 813,

  // Battle actions
  DiaoLuoDaoJu = 1001, // item dropped
  DiaoLuoYaoshi = 1002, // key dropped
  ShiQuDaoJu = 1003, // item picked up
  ShiQuYaoShi = 1004, // key picked up
  KaiDaoJuXiang = 1005, // item box opened
  KaiYaoShiXiang = 1006, // key box opened
  KaiXuanGuan = 1007, // coffer opened
  KaiXuanGuan_1Ci = 1008,
  KaiXuanGuan_3Ci = 1009,
  ZouCaocong = 1010, // walking in grass
  ZhengChangzou = 1011, // walking
  PaoBuzou = 1012, // running
  XiaoDiTuJingGao = 1013,
  XiaoDiTuJingGao1 = 1014, // minimap warnings
  HuanManXinTiao = 1015, // slow heartbeat, the danger warning's sound
  RemainTime = 1016, // remaining-time tick
  MapSignalTip = 1034,
  MapSignalWarn = 1035,

  // Player announcements
  Player_1 = 1101,
  Player_2 = 1102,
  Player_3 = 1103,
  Player_4 = 1104,
  Player_5 = 1105, // seats 1 to 5
  Player_Metal = 1106,
  Player_Wood = 1107,
  Player_Water = 1108,
  Player_Fire = 1109,
  Player_Earth = 1110, // elements
  ManDown = 1111,
  Knockout = 1112,
  LikeEffect = 1118,

  // Others
  nightSound = 2201, // played once per battle by the remaining-time display
  Lingdan = 30201, // a status's looping sound, resolved per skin
  Menjinfu = 204101, // the door-ban seal on a door
}
