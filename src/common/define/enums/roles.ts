/** The side of a role, a player or a room; camps have the same numbers. */
export enum RoleType {
  /** Both camps, or no camp chosen. */
  ALL = 0,
  HUMAN = 1,
  GHOST = 2,
  /** Companions and the like. */
  OTHER = 3,
}

export enum RoleSubType {
  DOG = 1,
  JiangShi,
}

/** `skillType` of the skill table, as text. */
export enum SkillType {
  DRIVING_SKILL = '1',
  PASSIVE_SKILL = '2',
  NOR_ATTACK = '3',
  MORE_SKILL = '5',
}

/** `skillSubType` of the skill table, as text. */
export enum SkillsubType {
  /** Has stages, each a skill of its own. */
  MORE_SKILL = '4',
}

/** Metal, wood, water, fire, earth. */
export enum FiveElement {
  JIN = 1,
  MU,
  SHUI,
  HUO,
  TU,
}

export const ELEMENTS: readonly FiveElement[] = [FiveElement.JIN, FiveElement.MU, FiveElement.SHUI, FiveElement.HUO, FiveElement.TU]
