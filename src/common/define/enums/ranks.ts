/** Which grade a player shows: that of the ranked mode or that of the free one. Equal to the ids of the two modes. */
export enum DISPLAY_TYPE {
  DEFAULT = 0,
  dan = 1,
  free = 2,
  BATTLEGROUND = dan,
}

/** Tabs of the combat log: five against one, and the rest. */
export enum COMBATLOG_LABEL_TYPE {
  c5v1 = 1,
  cyuLe,
}

/** Grades of humans and of ghosts; pages of the grade widgets' controller. */
export enum GradeType {
  FiveEle,
  Judge,
}

/** `bigID` of the star tables: the lowest grade and the highest. */
export enum GradeSubType {
  QingTong = 1,
  WangZhe = 7,
}

/** `bigID` from which the names of free-mode levels are counted in steps. */
export enum FreeLevelType {
  ZanLu = 2,
}

/** What the grade-change screen shows. */
export enum DanUpdateType {
  SETTLEMENT = 1,
  LEVEL_SETTLEMENT,
  SEASON_RESET,
}

/** Battle titles that the player's record counts. */
export enum TitleType {
  Mvp_Five = 1,
  Svp_Five,
  Entryway,
  Rescuer,
  Mvp_Judge,
  Svp_Judge,
  Attacker,
  Knockdown,
}

/** Titles of a settlement's title list that mark the best player. */
export enum BattleTitleId {
  HUMAN_MVP = 1,
  GHOST_MVP = 5,
  BATTLE_GROUND_HUMAN_MVP = 9,
  BATTLE_HUNTING_MVP = 10,
}

/** Keys of a settlement's evaluations; the first number of an entry is the count. */
export enum EvaluateId {
  HUMAN_OPEN_HALLWAY = 1,
  HUMAN_SAVE_TEAMMATE,
  GHOST_KILL_ENEMY,
  GHOST_KO_ENEMY,
  BATTLE_GROUND_KO_ENEMY,
  BATTLE_GROUND_SAVE_TEAMMATE,
  BATTLE_GROUND_SHOOT_ENEMY,
}
