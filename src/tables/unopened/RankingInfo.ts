/** An entry of a rank list, without data of its own: `RankEntry` has the fields of the servers' entries. */
export class RankingInfo {}
