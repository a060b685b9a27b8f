/** Pages of "money", beside a price. */
export enum PricePage {
  /** There is nothing to pay yet. */
  NONE,
  ENOUGH,
  SHORT,
}
