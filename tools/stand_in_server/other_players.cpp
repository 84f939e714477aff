#include "tools/stand_in_server/other_players.h"

#include <algorithm>
#include <deque>
#include <string>
#include <vector>

#include "base/text.h"
#include "proto/attribute.h"
#include "proto/battle_player.h"
#include "proto/level.h"
#include "proto/role.h"
#include "proto/role_data.h"
#include "proto/sheng_wu.h"
#include "tools/stand_in_server/battles.h"

namespace stand_in {

std::span<const OtherPlayer> OtherPlayers() {
  // The client takes roles up to 10000 for robots. These are as strong as players who have come as far.
  static constexpr OtherPlayer kPlayers[] = {
      {15008, "Weed", 1, 3, 900},
      {15003, "爱种菜的小仙女", 2, 7, 3900},
      {15006, "三叶草小园丁", 2, 9, 5200},
      {15005, "仙人掌先生", 1, 12, 6400},
      {15009, "Bramble", 1, 13, 6900, 1, 0, 0, 12},
      {15010, "小竹子", 2, 14, 7500},
      {15007, "蘑菇汤", 1, 15, 8100},
      {15011, "Dandelion", 2, 15, 8600},
      {15012, "晒太阳的猫", 2, 16, 9300},
      {15013, "Root", 1, 17, 10100, 1002, 0, 0, 3},
      {15014, "露珠", 2, 17, 10800, 1001},
      {15002, "Moss", 1, 18, 11700, 1002, 8002},
      {15015, "Old Oak", 1, 19, 12600},
      {15016, "花田里的风", 2, 20, 13600, 1003, 0, 0, 2},
      {15004, "Thorn", 1, 21, 14700},
      {15017, "Ivy", 2, 23, 16300, 1001},
      {15018, "稻草人", 1, 25, 18200, 1002, 0, 0, 3},
      {15019, "Marigold", 2, 27, 20400, 1003, 8002},
      {15020, "守夜的园丁", 1, 29, 22900, 1002, 8002},
      {15001, "向日葵妈妈", 2, 32, 26500, 1003, 8003, 1},
      {15021, "Juniper", 1, 34, 29500, 1002, 8003, 2, 2},
      {15022, "四季果园", 2, 38, 36000, 1001, 8003, 3},
  };
  return kPlayers;
}

// The members of leagues: as many as the leagues have (leagues.cpp), and each with a name of his own.
static const std::vector<OtherPlayer>& Members() {
  static constexpr const char* kHabits[] = {"爱笑的", "早起的",   "安静的", "晒太阳的", "贪吃的", "种花的",
                                            "迷路的", "数星星的", "追风的", "打瞌睡的", "唱歌的"};
  static constexpr const char* kBeings[] = {"豌豆", "南瓜", "瓢虫", "蜗牛", "松鼠",
                                            "刺猬", "番茄", "萝卜", "蜜蜂", "青蛙"};
  static std::deque<std::string> names;  // a deque, as the members point to the names
  static const std::vector<OtherPlayer> all = [] {
    std::vector<OtherPlayer> made;
    for (const char* being : kBeings) {
      for (const char* habit : kHabits) {
        const auto at = static_cast<uint32_t>(made.size());
        const uint32_t level = 30 - at % 19;
        made.push_back({kFirstMember + at, names.emplace_back(std::string(habit) + being).c_str(),
                        static_cast<uint8_t>(1 + at % 2), level, level * 500,
                        static_cast<uint16_t>(1001 + at % 3)});
      }
    }
    return made;
  }();
  return all;
}

// Players whom one meets on their farms alone.
static constexpr OtherPlayer kStrangers[] = {
    {6001, "月下的萝卜", 1, 11, 5800, 1001}, {6002, "守夜人", 1, 40, 40000, 1005},
    {6003, "Fern", 2, 8, 2100, 1001},        {6004, "雨后彩虹", 2, 14, 7500, 1006},
    {6005, "Clover", 1, 17, 9800, 1002},     {6006, "晒谷场的麻雀", 2, 22, 15200, 1003}};

const OtherPlayer* FindOtherPlayer(uint64_t role) {
  if (role >= kFirstMember) {
    const uint64_t at = role - kFirstMember;
    return at < Members().size() ? &Members()[at] : nullptr;
  }
  const std::span<const OtherPlayer> groups[] = {OtherPlayers(), kStrangers};
  for (const auto& players : groups) {
    const auto found = std::ranges::find(players, role, &OtherPlayer::Role);
    if (found != players.end()) return &*found;
  }
  return nullptr;
}

const OtherPlayer* OtherPlayerNamed(const std::string& name) {
  const std::span<const OtherPlayer> groups[] = {OtherPlayers(), kStrangers, Members()};
  for (const auto& players : groups) {
    const auto found = std::ranges::find(players, ToLower(name), [](auto& each) { return ToLower(each.Name); });
    if (found != players.end()) return &*found;
  }
  return nullptr;
}

int32_t FarmLevelOf(const OtherPlayer& player) {
  constexpr uint32_t kLevelsForOne = 8;  // so many levels of a player bring one of his farm
  return static_cast<int32_t>(player.Level / kLevelsForOne);
}
int32_t FarmProsperityOf(const OtherPlayer& player) {
  constexpr int32_t kForEachLevel = 8;
  return FarmLevelOf(player) == 0 ? 0 : kForEachLevel * static_cast<int32_t>(player.Level);
}
int32_t LikesOf(const OtherPlayer& player, GameServer& server) {
  constexpr int32_t kForEachLevel = 3;
  return kForEachLevel * static_cast<int32_t>(player.Level) + server.AskingPlayer().Of<Likes>().Given[player.Role];
}

std::vector<uint64_t> Friendships::Friends() const {
  std::vector<uint64_t> friends;
  for (const Acquaintance& each : All()) {
    if (each.Is == Bond::Friend) friends.push_back(each.Role);
  }
  return friends;
}
bool Friendships::Has(uint64_t role, Bond bond) const {
  return std::ranges::any_of(All(),
                             [=](const Acquaintance& each) { return each.Role == role && each.Is == bond; });
}

// Fills in all but what the player wears and how far he has come.
static void ShowRole(net::CSRoleBaseShowData& shown, const OtherPlayer& player) {
  shown.RoleID = player.Role;
  shown.Uin = static_cast<uint32_t>(player.Role);
  shown.WorldID = player.World;
  shown.RoleNO = 1;
  shown.RoleName = player.Name;
  shown.Sex = shown.HeadSex = player.Sex;
  shown.Level = player.Level;
  shown.FightVal = shown.PvpDuelFightVal = player.Fight;
  shown.Head = player.Head;
  shown.HeadFrame = static_cast<int32_t>(player.HeadFrame);
  shown.TitleID = player.Title;
}

void ShowPlayer(net::CSRoleBaseShowData& shown, const OtherPlayer& player) {
  ShowRole(shown, player);
  shown.ClothID = ClothesOf(player);
  shown.GunID = WeaponOf(player);
  ShowPlants(*shown.PlantData, player);
}

void ShowSelf(net::CSRoleBaseShowData& shown, GameServer& server) {
  const GameServer::Role& own = server.AskingPlayer();
  ShowRole(shown, {server.AskingRole(), own.Name.c_str(), own.Sex, own.Level, server.Strength(),
                   static_cast<uint16_t>(own.Head), own.HeadFrame, own.Title});
  shown.Uin = server.Asking();
  shown.ChatFrame = static_cast<int32_t>(own.ChatFrame);
  shown.ClothID = own.Clothes;
  shown.GunID = own.Weapon;
  ShowPlants(*shown.PlantData, own);
}

uint32_t ClothesOf(const OtherPlayer& player) {
  constexpr uint16_t kFirstDressedHead = 1001;
  return player.Head >= kFirstDressedHead ? player.Head - 1000u : 1;
}
uint32_t WeaponOf(const OtherPlayer& player) { return ClothesOf(player) == 3 ? 22 : 21; }

void ShowPlants(net::CSShowPlantData& shown, const OtherPlayer& player) {
  shown.FightPlanNum = 0;
  for (uint32_t plant : {101, 103, 104, 102, 105}) {
    if (shown.FightPlanNum > player.Level / 8) break;
    net::CSShowFightPlantEntry& entry = *shown.FightPlanList[shown.FightPlanNum++];
    entry.PlantID = plant;
    entry.Lv = 4 + player.Level / 4;
    entry.StarLv = (entry.Lv - 3) / 3;  // the fewest stars that allow this level
  }
}

void ShowPlants(net::CSShowPlantData& shown, const GameServer::Role& player) {
  shown.FightPlanNum = 0;
  const Fighters& own = player.Of<Fighters>();
  const auto fighting = own.LineUps.find(1);
  if (fighting == own.LineUps.end()) return;
  for (int32_t id : fighting->second) {
    net::CSShowFightPlantEntry& entry = *shown.FightPlanList[shown.FightPlanNum++];
    const Fighters::Grown plant = own.GrownPlant(id);
    entry.PlantID = static_cast<uint32_t>(id);
    entry.Lv = static_cast<uint32_t>(plant.Level);
    entry.StarLv = static_cast<uint32_t>(plant.Star);
  }
}

ChapterReached ChapterOf(const OtherPlayer& player) {
  constexpr int32_t kChapters = 12, kStages = 3;
  constexpr int32_t kFurthest = kChapters * kStages - 1;  // who passes the last stage, too, is the first
  const int32_t passed = std::min(static_cast<int32_t>(player.Level), kFurthest) - 1;
  return {1 + passed / kStages, 1 + passed % kStages};
}

void ShowProgress(net::CSPublicRoleData& shown, const OtherPlayer& player) {
  constexpr uint32_t kPets = 13, kBeasts = 19;  // the levels that open them
  constexpr uint32_t kLevelsForOne = 5, kLastPet = 4, kLastBeast = 6;
  constexpr int32_t kBeforeFirstBeast = 500;
  net::CSUnLockChapterInfo& open = *shown.LevelData->UnlockList[0];
  shown.LevelData->UnlockCount = open.ChapterType = open.Difficult = 1;
  const ChapterReached reached = ChapterOf(player);
  open.ChapterID = reached.Chapter;
  open.MaxStage = reached.Stage;
  const auto owned = [&](uint32_t opened, uint32_t all) {
    return player.Level < opened ? 0 : std::min(1 + (player.Level - opened) / kLevelsForOne, all);
  };
  net::CSShowPetData& pets = *shown.ShowPetData;
  for (const uint32_t all = owned(kPets, kLastPet); pets.PetCnt < all;) {
    net::CSShowPetEntry& pet = *pets.PetList[pets.PetCnt++];
    pet.PetID = pets.PetCnt;
    pet.Lv = player.Level / 5;
    pet.StarLv = (pet.Lv - 1) / 5;  // the fewest stars that allow this level
  }
  net::CSShowShengwuData& beasts = *shown.ShowShengwuData;
  for (const uint32_t all = owned(kBeasts, kLastBeast); beasts.ShengwuNum < all;) {
    net::CSShengWuEntry& beast = *beasts.ShengwuList[beasts.ShengwuNum++];
    beast.ShengWuID = kBeforeFirstBeast + static_cast<int32_t>(beasts.ShengwuNum);
    beast.Level = static_cast<int32_t>(player.Level / 5);
    beast.IsActive = 1;
  }
}

void SetHero(net::CSBattlePlayerBaseData& fighter, const OtherPlayer& player) {
  constexpr int32_t kAttack = 110, kHitPoints = 1100;  // for each level, as players of this server come to have
  fighter.PlayerLevel = player.Level;
  fighter.FashionID = ClothesOf(player);
  fighter.GunData->GunFashionID = WeaponOf(player);
  fighter.AttrData->Atk = kAttack * static_cast<int32_t>(player.Level);
  fighter.AttrData->Hp = kHitPoints * static_cast<int32_t>(player.Level);
}

}  // namespace stand_in
