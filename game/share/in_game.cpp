/*
 * Adds the sharing parts to the game in one call, the net managers and phone binding as modules,
 * the remaining managers as systems.
 */
#include "core/singleton/game_parts.h"
#include "game/share/bind_phone_data_mgr.h"
#include "game/share/dou_yin_data_mgr.h"
#include "game/share/game_club_data_mgr.h"
#include "game/share/kzp_share_mgr.h"
#include "game/share/share_data_mgr.h"
#include "game/share/subscribe_data_mgr.h"

void InGame_game_share() {
  AddModule<BindPhoneDataMgr, ShareNetMgr, KZPShareNetMgr, MiniSubscribeNetMgr, DouYinNetMgr, GameClubNetMgr>();
  AddSystem<KZPShareMgr, DYSubscribeDataMgr, DouYinDataMgr, GameClubDataMgr>();
}
