/** How an activity opens: by itself, or on a page of one of the centers, whose controller has these pages. */
export enum ActivityModuleType {
  STANDALONE,
  ACTIVITY_CENTER,
  DISCOUNT_CENTER,
  NEWYEAR_CENTER,
}

/** Rows of the activity table that code asks for by their number. */
export enum ActivityId {
  FirstCharge = 1,
  Quests = 2,
  RoleGoals = 3,
  NewPlayerTasks = 5,
  CallingTasks = 6,
  DailyTasks = 7,
  TestPhases = 8,
  AssemblyOrder = 9,
  NewMapEvent = 10,
  FactoryMap = 11,
  SeasonSkin = 12,
  OneYuanPack = 13,
  SeasonSprint = 14,
  RookieSkin = 15,
  /** Week, month and season card. */
  Cards = 16,
  OnlineGifts = 17,
  Upgrades = 18,
  WeekendGifts = 19,
  BeStronger = 20,
  TrialPacks = 21,
  AdvancedGifts = 22,
  NestingDolls = 23,
  Rebate = 24,
  LevelGifts = 25,
  Trailer = 26,
  TestFeedback = 28,
  RoleTasks = 29,
  RoleLevels = 30,
  PlayersGroup = 31,
  Story = 32,
  StarContest = 33,
  GradePay = 34,
  PalaceMap = 35,
  Companions = 36,
  SkinOffer = 38,
  RebateTeaser = 39,
  Blockade = 40,
  NewYear = 43,
  LuckyDraw = 44,
  PassRebate = 45,
}

/** Pages of the badge on a center's tab. */
export enum ActivityListBadgeType {
  NONE,
  TIME_LIMIT,
}

/** Pages of a task item's controller, too. */
export enum TaskState {
  IN_PROGRESS,
  COMPLETED,
  RECEIVED_REWARD,
}
