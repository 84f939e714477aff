#include "tools/stand_in_server/other_players.h"

#include <algorithm>

#include "proto/role.h"

namespace stand_in {

std::span<const OtherPlayer> OtherPlayers() {
  // The client takes roles up to 10000 for robots.
  static constexpr OtherPlayer kPlayers[] = {
      {15008, "Weed", 1, 3, 400},
      {15003, "爱种菜的小仙女", 2, 7, 3100},
      {15006, "三叶草小园丁", 2, 9, 5200},
      {15005, "仙人掌先生", 1, 12, 9800},
      {15009, "Bramble", 1, 13, 12400},
      {15010, "小竹子", 2, 14, 15900},
      {15007, "蘑菇汤", 1, 15, 20800},
      {15011, "Dandelion", 2, 15, 24000},
      {15012, "晒太阳的猫", 2, 16, 28800},
      {15013, "Root", 1, 17, 35100, 1002},
      {15014, "露珠", 2, 17, 39600, 1001},
      {15002, "Moss", 1, 18, 45200, 1002, 8002},
      {15015, "Old Oak", 1, 19, 50300},
      {15016, "花田里的风", 2, 20, 55000, 1003},
      {15004, "Thorn", 1, 21, 60400},
      {15017, "Ivy", 2, 23, 68800, 1001},
      {15018, "稻草人", 1, 25, 77000, 1002},
      {15019, "Marigold", 2, 27, 88500, 1003, 8002},
      {15020, "守夜的园丁", 1, 29, 101000, 1002, 8002},
      {15001, "向日葵妈妈", 2, 32, 128000, 1003, 8003, 1},
      {15021, "Juniper", 1, 34, 143000, 1002, 8003, 2},
      {15022, "四季果园", 2, 38, 176000, 1001, 8003, 3},
  };
  return kPlayers;
}

const OtherPlayer* FindOtherPlayer(uint64_t role) {
  const auto all = OtherPlayers();
  const auto found =
      std::find_if(all.begin(), all.end(), [role](const OtherPlayer& each) { return each.Role == role; });
  return found == all.end() ? nullptr : &*found;
}

void ShowPlayer(net::CSRoleBaseShowData& shown, const OtherPlayer& player) {
  constexpr uint16_t kFirstDressedHead = 1001;
  shown.RoleID = player.Role;
  shown.Uin = static_cast<uint32_t>(player.Role);
  shown.WorldID = 1;
  shown.RoleNO = 1;
  shown.RoleName = player.Name;
  shown.Sex = shown.HeadSex = player.Sex;
  shown.Level = player.Level;
  shown.FightVal = shown.PvpDuelFightVal = player.Fight;
  shown.Head = player.Head;
  shown.HeadFrame = static_cast<int32_t>(player.HeadFrame);
  shown.TitleID = player.Title;
  shown.ClothID = player.Head >= kFirstDressedHead ? player.Head - 1000u : 1;
  shown.GunID = shown.ClothID == 3 ? 22 : 21;
  ShowPlants(*shown.PlantData, player);
}

void ShowPlants(net::CSShowPlantData& shown, const OtherPlayer& player) {
  for (uint32_t plant : {101, 103, 104, 102, 105}) {
    if (shown.FightPlanNum > player.Level / 8) break;
    net::CSShowFightPlantEntry& entry = *shown.FightPlanList[shown.FightPlanNum++];
    entry.PlantID = plant;
    entry.Lv = player.Level;
    entry.StarLv = 1 + player.Level / 10;
  }
}

}  // namespace stand_in
