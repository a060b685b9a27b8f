import type { ATGuideTypeData } from '#tables/readers/ATGuideConfig'

/** The progress of one run of a trial. */
export class ATGuideInfo {
  /** The present row. It is null between two rows, so that no row is ended twice. */
  curGuideTypeData: ATGuideTypeData | null = null
  /** Guide uids of the roles for whose walks a step waits. */
  readonly pointGuideList: number[] = []

  /** `guideNodeList`: the remaining rows. */
  constructor(public guideNodeList: ATGuideTypeData[]) {}

  checkComplete(): boolean {
    return this.guideNodeList.length === 0
  }

  getNextGuideNode(): ATGuideTypeData | null {
    return this.guideNodeList.shift() ?? null
  }
}
