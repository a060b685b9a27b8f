/*
 * Tours `HudMain` first, then the window modules that TOOLS doesn't name, as a 'seasoned' guest.
 */
import { windowModules } from '#app/evening/openableModules'
import { tourOf } from '#app/tour/tourOf'

/** For testers and managers. */
const TOOLS = ['DebugModule', 'GmModule', 'TestModule']

tourOf('seasoned', ['HudMain', ...windowModules.filter((id) => !TOOLS.includes(id))])
