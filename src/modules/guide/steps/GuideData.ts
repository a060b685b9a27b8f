import type { Step } from '#modules/guide/steps/Step'

/** How far a tutorial is. */
export class GuideData {
  /** The steps still to come, the next one first. */
  guideNodeList: Step[] = []
  curGuideTypeData: Step | undefined
  /** What the current step still waits for. */
  noticeList: string[] = []
  /** Guide uids of the roles that are on their way to a point. */
  pointGuideList: number[] = []

  checkComplete(): boolean {
    return this.guideNodeList.length === 0
  }

  getGuideNode(): Step | undefined {
    return this.guideNodeList.shift()
  }
}
