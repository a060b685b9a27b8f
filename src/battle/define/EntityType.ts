/** The numbers are those of the tables and the server. */
export enum EntityType {
  Role = 1,
  CofferBox = 101,
  KeyBox = 102,
  ItemBox = 103,
  SuperKeyBox = 104,
  Door = 201,
  Item = 202,
  EFFECT = 204,
  /** Also the sub-type of those that do nothing special. */
  ELEMENT = 301,
  UI = 401,
}

/** Kinds of roles (1 to 3), of scene elements (3xx) and of placed effects (4xx). */
export enum EntitySubType {
  Hum = 1,
  Ghost = 2,
  Other = 3,
  /** An altar. */
  GongStation = 302,
  GhostBoy = 303,
  ElectricGenerator = 304,
  Lamp = 305,
  /** A candle. */
  LaZu = 306,
  /** A coffin. */
  GuanCai = 307,
  Water = 308,
  /** A goddess. */
  God = 309,
  EscapeDoor = 310,
  /** A wheel. */
  BoxRelation = 311,
  /** A spirit core. */
  LingHe = 312,
  Trap = 401,
  SandStatue = 402,
  Chuansongdian = 403,
  Food = 404,
}
