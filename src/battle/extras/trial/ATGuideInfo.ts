import type { ATGuideTypeData } from '#tables/readers/ATGuideConfig'

/** How far one run of a trial has come. */
export class ATGuideInfo {
  /** null between two rows and after the last, so that nothing ends a row twice. */
  curGuideTypeData: ATGuideTypeData | null = null
  /** Guide uids of the roles whose walks a wait is for. */
  readonly pointGuideList: number[] = []

  /** `guideNodeList`: the rows still to run. */
  constructor(public guideNodeList: ATGuideTypeData[]) {}

  checkComplete(): boolean {
    return this.guideNodeList.length === 0
  }

  getNextGuideNode(): ATGuideTypeData | null {
    return this.guideNodeList.shift() ?? null
  }
}
