/** Kinds of rewards that boxes hold. */
export enum BONUSTYPE {
  MONEY,
  ITEM,
  BOX,
  FRAME,
  GIFT,
}

/** The data of a reward's card. So far a card is filled from an `ItemInfo`, so it has no fields. */
export class BoxCardInfo {}
