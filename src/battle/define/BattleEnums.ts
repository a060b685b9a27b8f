/** A role that belongs to no player, the hero of a player, or a role that was summoned by another. */
export enum HeroType {
  Neutral = 'Neutral',
  Hero = 'Hero',
  Summon = 'Summon',
}

/** Whether a `VisibleComp` is shown or hidden whatever its `visibleBool` says. */
export enum MustVisible {
  Free = -1,
  Hidden = 0,
  Shown = 1,
}

/** The `voiceState` of a role, which its player's portrait shows. */
export enum VoiceState {
  Silent = 0,
  Speaking = 1,
  Shielded = 2,
}

export enum MoveState {
  Stop = 0,
  Moving = 1,
  Running = 2,
}

export enum PickItemType {
  pick = 1,
  exchange = 2,
}

/** Whether the ghost knows the element of a human because of a fall, and whether it has been shown to him. */
export enum FallKnowFive {
  none = 0,
  know = 1,
  knowShow = 2,
}

export enum SCENEELEMENT_SWITCH_STATUS {
  CLOSE = 0,
  OPEN = 1,
}

export enum SCENEELEMENT_LIGHT_STATUS {
  DARK = 0,
  LIGHT = 1,
}

export enum SCENEELEMENT_FLAME_STATUS {
  none = 0,
  yellow = 1,
  green = 2,
}

export enum SCENEELEMENT_COFFIN_STATUS {
  CLOSE = 0,
  OPEN = 1,
}

export enum SCENEELEMENT_ESCAPE_DOOR_STATUS {
  Close = 0,
  activate = 1,
  Open = 2,
}

/** What comes out of a scene element. */
export enum SceneElementDropType {
  monster = 'monster',
  item = 'item',
}
