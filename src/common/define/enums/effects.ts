/** Ids by which the battle's tables say what skills, items and statuses do. The server carries it out; the client sometimes foresees it. */

/** Column `selectScript`: whom an effect reaches. */
export enum EffectTargets {
  /** The targets of the effect that applies this one. */
  Inherited,
  Caster,
  Fan,
  Circle,
  Everywhere,
}

/** Column `applyScript` of "skill_item_effect": what an effect does. */
export enum EffectKind {
  Damage = 3001,
  GiveStatuses,
  Heal,
  ClearStatuses,
  Place,
  Move,
  Reveal,
  Seal,
  LockDoor,
  Summon,
  Peek,
}

/** The first numbers of a status's `statusProps`: what it adds to. The speeds of opening and rescuing are in per cent. */
export enum StatusProp {
  MoveSpeed = 3,
  RunSpeed,
  BoxSpeed,
  CofferSpeed,
  RescueSpeed,
  FanScope,
  DangerWarning,
  HitsBlocked,
}
