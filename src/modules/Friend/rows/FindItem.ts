import { FriendItemBase } from '#modules/Friend/rows/FriendItemBase'

/** A result of the search. */
export class FindItem extends FriendItemBase {}
