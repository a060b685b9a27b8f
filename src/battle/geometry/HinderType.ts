/** Kinds of obstacles. Each number is a bit position in the masks of queries. */
export enum HinderType {
  WALL,
  /** Tables, and boxes and scene elements that block the way. */
  TABLE,
  /** Only while the door is closed. */
  DOOR,
  /** Small bodies may pass: see `crossRange`. */
  TABEL_SP,
  /** A closed door that may not be opened. */
  LOCK_DOOR,
  WALK_TABLE,
}

/** The trees of a map area. */
export enum QuadTreeType {
  /** Doors and other obstacles that change during a battle. */
  DYNAMIC,
  /** The map's walls and tables. */
  SKILL,
  MOVE,
}

/** The mask for obstacles of all kinds. */
export const ALL_HINDERS = -1

export function hinderMask(...types: HinderType[]): number {
  return types.reduce((mask, type) => mask | (1 << type), 0)
}

export function isDoor(type: HinderType): boolean {
  return type === HinderType.DOOR || type === HinderType.LOCK_DOOR
}
