/*
 * Publishes three panels of one shared layout, which differ only in the four values passed.
 */
import { uiPackage } from './kit/index'
import { unlocked } from './kit/unlocked'

uiPackage('CustomActiavtion', {
  CustomUI: unlocked('jade', 'friends', '自定义房间', '自选地图和阵营，\n邀好友来一局。'),
  BattlegroundUI: unlocked('teal', 'gym', '菁英选拔', '与队友并肩，\n在迷雾中留到最后。'),
  Match5v1UI: unlocked('gold', 'achieve', '段位赛', '赢下对局，摘星晋级，\n向最高的段位进发。'),
})
