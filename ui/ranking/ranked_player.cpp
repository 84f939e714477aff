#include "ui/ranking/ranked_player.h"

#include <algorithm>

#include "base/number.h"
#include "engine/ui/containers.h"
#include "game/event/IChatUI.h"
#include "game/event/game_event.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/rank.h"
#include "proto/role.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/window/open_window.h"

bool ShowRankedPlayer(const net::CSRoleBaseShowData& player, RankedTips tips) {
  constexpr uint64_t kLastRobot = 10000;
  const bool isOwn = ActorHelper::IsSelfRoleId(player.RoleID);
  if (!isOwn && player.RoleID > kLastRobot) {
    GameEvent::Get<IChatUI>().ShowPlayerDetail(player.RoleID, player.WorldID, player.Uin, player.RoleName);
    return true;
  }
  if (int32_t tip = isOwn ? tips.Own : tips.Robot) ShowTip(tip);
  return false;
}

void ShowOwnPlant(uint32_t plant) {
  const auto id = static_cast<int32_t>(plant);
  if (CurPlayer() && CurPlayer()->PlantDataMgr->IsUnLock(id)) OpenFullWindow("PlantFosterMainUI", {id});
}

void FitPlants(Node& row, size_t count, float usualScale, float width) {
  constexpr float kPlant = 120;
  const float all = static_cast<float>(count) * (kPlant + row.Get<Row>()->Gap);
  const float scale = std::min(usualScale, width / all);
  row.Scale = {scale, scale, 1};
}

void ShowValueOf(Handle<Image> icon, Handle<Text> text, const std::string& value, const std::string& iconName) {
  constexpr float kBesideIcon = 12;
  text->SetText(value);
  text->GetNode()->GetRect()->Anchored.x = iconName.empty() ? 0 : kBesideIcon;
  icon->SetActive(!iconName.empty());
  UISpriteHelper::SetSprite(icon, iconName);
}

bool SpansServers(int32_t rankId) {
  using enum net::CSRankIDCommonList;
  const bool isTower =
      rankId >= ToInt(RANKID_ELEMENT_TOWER_PHYSICAL) && rankId <= ToInt(RANKID_ELEMENT_TOWER_THUNDER);
  return isTower || rankId == ToInt(RANKID_CROSS_WORLD_BOSS) || rankId == ToInt(RANKID_CROSS_PVP_DUEL) ||
         rankId == ToInt(RANKID_SPRING_NIEN);
}

std::string RankedName(const net::CSRoleBaseShowData& player, bool showsServer) {
  return showsServer && player.WorldID > 0 ? G::R(21006018, player.RoleName, player.WorldID) : player.RoleName;
}
