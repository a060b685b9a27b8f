/** What a module's mediator is doing: built but closed (preloaded or cached), open, or closed for good. */
export enum ModuleState {
  CACHE,
  OPENED,
  CLOSE,
}

/** The box of the lobby's icon panel that an icon sits in; `area` of the icon tables. */
export enum IconAreaType {
  LEFT = 1,
  RIGHT,
  UP,
}

/** What the lobby's top layer opens with. */
export enum TopTipType {
  INVITE = 1,
  NEW_REWARD,
}

/** Rules that the game-rule module shows, its `moduleName`. */
export enum ModuleRuleName {
  HuntingRule = 'HuntingRule',
  TrainningRule = 'TrainningRule',
  battleground = 'battleground',
  customRule = 'customRule',
}

/** Tabs of the personal screen, and the page ids of its controller "tab". */
export enum PersonalTabType {
  Main = 'Main',
  Decorate = 'Decorate',
  Decorate_Flow = 'Decorate_Flow',
  Decorate_ChatColor = 'Decorate_ChatColor',
  Decorate_ChatBubble = 'Decorate_ChatBubble',
  Decorate_Barrage = 'Decorate_Barrage',
  Decorate_paint = 'Decorate_paint',
  Gift1 = 'Gift1',
  Gift2 = 'Gift2',
  Record = 'Record',
  Record2 = 'Record2',
  Setting = 'Setting',
  Achi = 'Achi',
}

export enum InvitePageType {
  Recv = 1,
  Send,
  Circle,
  CircleManager,
}

export enum BagPage {
  All = 1,
}

/** Rows of the store table. The two camps have the numbers of `RoleType`; 5 is an old name for `Money`. */
export enum StorePage {
  Human = 1,
  Ghost = 2,
  Skin = 3,
  EMoney = 4,
  Money = 6,
  Recommend = 7,
  Item = 8,
  Treasure = 9,
  BinFen = 10,
}

/** Tabs of the season pass, pages of its controller. */
export enum PassCheckTabType {
  empty,
  reward,
  task,
  growUp,
  challenge,
  exchange,
}

/** For whom the role chooser was opened. */
export enum CHANGE_ROLE_ENTRY_TYPE {
  NONE,
  ROOM,
  CUSTOMIZE,
  COPY_LEVEL,
  TRAINING_GYM,
}

/** For whom the item chooser was opened. */
export enum SELECT_ITEM_ENTRY_TYPE {
  ROOM = 1,
  CUSTOMIZE,
}

/** What follows when a battle is left; `type` of an instance's leave data. */
export enum INSTANCE_EXIT_TYPE {
  OPEN_MODULE = 1,
}

// --- `type` of a module's start record: which of its windows opens; without one its main window

export enum BagScreen {
  /** The compose window without the bag. */
  COMPOSE = 1,
}

export enum BoxScreen {
  /** All slots are taken. */
  LIMIT = 1,
  SLOTS,
  REWARDS,
}

export enum CommentatorScreen {
  APPLICATIONS,
  COMMENTATOR_AND_AUDIENCE,
}

export enum EquipTipsScreen {
  RULES = 1,
  SHARE,
  UPGRADE_CARD,
}

export enum FAQPage {
  Quiz = 1,
  StrategyTip,
  Strategies,
}

export enum VIPScreen {
  /** The notice of a new level. */
  LEVEL_UP = 1,
}
