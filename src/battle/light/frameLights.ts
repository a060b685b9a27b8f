/** What `LightMgr` works out in each tick and `ShadowRenderMgr` draws. It stands apart, so that only one of the two imports the other. */
import { MyLight } from '#battle/light/MyLight'

/** The viewed role's own light. It is the first of the run and so has the id 0. */
export const viewLight = new MyLight([1, 1, 1, 1], { x: 0, y: 0 }, 1.8, 70)

/** The view light, then the point lights that reach the screen. A light's place here is its render index. */
export const renderLights: MyLight[] = [viewLight]
