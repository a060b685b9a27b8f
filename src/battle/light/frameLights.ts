/** What `LightMgr` works out in each tick and `ShadowRenderMgr` draws. In a file of its own, so that these two don't import each other. */
import { MyLight } from '#battle/light/MyLight'

/** The viewed role's own light. It is the first of the run and so has the id 0. */
export const viewLight = new MyLight([1, 1, 1, 1], { x: 0, y: 0 }, 1.8, 70)

/** The view light, then the point lights that reach the screen. A light's index in this list is its render index. */
export const renderLights: MyLight[] = [viewLight]
