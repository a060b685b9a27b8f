import { SceneSprite } from '#widgets/skins/SceneSprite'

/** A widget that gets its data and updates from `UISystem`. It is a scene sprite, so it can also be in a layer of the scene. */
export class BaseBattleUI<Data = unknown> extends SceneSprite {
  /** What `setData` was given last. */
  protected m_pData: Data | null = null

  /** Called in the tick after the entity's data was written; several writes give one call. */
  setData(data: Data | null): void {
    this.m_pData = data
  }

  setVisible(visible: boolean): void {
    this.visible = visible
  }

  /** Called once a tick, with the battle ms that it advanced and the engine's clock in ms. */
  OnEcsUpdate(_elapsed: number, _engineTime: number): void {}
}
