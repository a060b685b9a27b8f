import { CompNode } from '#battle/ecs/CompNode'
import { SceneComp } from '#battle/scene/SceneComp'
import { SceneDisplayComp } from '#battle/scene/SceneDisplayComp'

export class SceneNode extends CompNode {
  sceneComp!: SceneComp

  getDefine() {
    return { sceneComp: SceneComp }
  }
}

export class SceneDisplayNode extends CompNode {
  display!: SceneDisplayComp

  getDefine() {
    return { display: SceneDisplayComp }
  }
}
