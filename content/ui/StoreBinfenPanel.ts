/*
 * Declares the StoreBinfenPanel package from a page and an item built in Store/binfen.
 */
import { uiPackage } from './kit/index'
import { BinfenItem, binfenPage } from './Store/binfen'

uiPackage('StoreBinfenPanel', { MainUI: binfenPage(), BinfenItem })
