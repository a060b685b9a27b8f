/*
 * Names the component sets for sight and visibility, with typed access to each component. Every
 * node lists its components twice, as fields and as classes in `getDefine`, and both lists must
 * keep the same keys. The keys are local to a node: `ViewVisibleComp` is `viewComp` in two of them
 * and `viewVisibleComp` in a third, so code written for one node may not fit another.
 */
import { AttributeComp } from '#battle/comps/AttributeComp'
import { DisplayComp } from '#battle/comps/DisplayComp'
import { ParclosesComp } from '#battle/comps/ParclosesComp'
import { PointViewComp } from '#battle/comps/PointViewComp'
import { PositionComp } from '#battle/comps/PositionComp'
import { StatusComp } from '#battle/comps/StatusComp'
import { ViewVisibleComp } from '#battle/comps/ViewVisibleComp'
import { VisibleComp } from '#battle/comps/VisibleComp'
import { CompNode } from '#battle/ecs/CompNode'

/** Anything that can be in sight. */
export class ViewNode extends CompNode {
  viewComp!: ViewVisibleComp
  displayComp!: DisplayComp
  visibleComp!: VisibleComp
  positionComp!: PositionComp

  getDefine() {
    return { viewComp: ViewVisibleComp, displayComp: DisplayComp, visibleComp: VisibleComp, positionComp: PositionComp }
  }
}

export class PointSightViewNode extends CompNode {
  pointViewComp!: PointViewComp
  positionComp!: PositionComp

  getDefine() {
    return { pointViewComp: PointViewComp, positionComp: PositionComp }
  }
}

/**
 * A subset of `ViewNode` with the same keys, so code that reads only these two fields works with
 * both.
 */
export class VisibleViewNode extends CompNode {
  visibleComp!: VisibleComp
  viewComp!: ViewVisibleComp

  getDefine() {
    return { visibleComp: VisibleComp, viewComp: ViewVisibleComp }
  }
}

export class VisibleNode extends CompNode {
  visibleComp!: VisibleComp
  displayComp!: DisplayComp
  posComp!: PositionComp

  getDefine() {
    return { visibleComp: VisibleComp, displayComp: DisplayComp, posComp: PositionComp }
  }
}

export class PlayerVisibleNode extends CompNode {
  visibleComp!: VisibleComp
  viewVisibleComp!: ViewVisibleComp
  posComp!: PositionComp
  /**
   * The same spelling is the key in `getDefine`; change both together.
   */
  statucComp!: StatusComp
  attComp!: AttributeComp

  getDefine() {
    return { visibleComp: VisibleComp, viewVisibleComp: ViewVisibleComp, posComp: PositionComp, statucComp: StatusComp, attComp: AttributeComp }
  }
}

export class SightParclosesNode extends CompNode {
  visibleComp!: VisibleComp
  parclosesComp!: ParclosesComp

  getDefine() {
    return { visibleComp: VisibleComp, parclosesComp: ParclosesComp }
  }
}
