/*
 * Registers a package with one window, the training gym's, made by unlocked().
 */
import { uiPackage } from './kit/index'
import { unlocked } from './kit/unlocked'

uiPackage('TrainingActivation', { MainWindow: unlocked('ember', 'gym', '训练馆', '派角色自己去比一局，\n带回经验和铜钱。') })
