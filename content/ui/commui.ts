/** The common package: loaded at start-up, before any screen. */
import { badges } from './commui/badges'
import { items } from './commui/items'
import { loaders } from './commui/loaders'
import { notices } from './commui/notices'
import { purchases } from './commui/purchases'
import { tools } from './commui/tools'
import { windows } from './commui/windows'
import { uiPackage } from './kit/index'

// Merges the items of seven modules into the package "commui". Names must differ between modules,
// because a later spread replaces an earlier item of the same name.
uiPackage('commui', { ...windows, ...purchases, ...notices, ...items, ...badges, ...loaders, ...tools })
