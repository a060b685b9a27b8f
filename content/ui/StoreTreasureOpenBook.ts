/*
 * Declares a package holding one component, the book window built by openBook.
 */
import { uiPackage } from './kit/index'
import { openBook } from './Store/treasureWindows'

uiPackage('StoreTreasureOpenBook', { TreasureOpenBook: openBook() })
