// The tasks of beginners, one after another. Up to the last chapter each victory brings a level, and a short task
// for what it opens (pages/functions.cpp). After that the tasks bring experience, and what the next function
// needs.
#pragma once

#include "proto/carnival.h"
#include "proto/equip.h"
#include "proto/farm_own.h"
#include "proto/fashion.h"
#include "proto/gem.h"
#include "proto/gun.h"
#include "proto/league_manage.h"
#include "proto/nature_call.h"
#include "proto/pet.h"
#include "proto/realm.h"
#include "proto/rune.h"
#include "proto/sheng_wu.h"
#include "proto/spell.h"
#include "proto/talent.h"
#include "proto/title.h"
#include "proto/transformation.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/modes.h"

namespace stand_in {

// Behavior.Type of the tables; from kSummon on only for beginners.
enum MissionDeed {
  kNothing,
  kLogIn,
  kFinishWave,
  kGiveStamina,
  kRaisePlant,
  kTakeFinds,
  kSowSeeds,
  kSummon = 101,
  kWearGear,
  kSow,
  kStrengthenGear,
  kJoinLeague,
  kRaisePet,
  kChangeLook,
  kHatch,
  kSetGem,
  kLearnTalent,
  kRaiseBeast,
  kDress,
  kRaiseSpell,
  kMasterGun,
  kSetRune,
  kWakeWeapon,
  kEatPills,
  kEngrave,
  kRaiseTransformation
};
// The requests that stand for these deeds.
inline constexpr std::pair<int32_t, MissionDeed> kMissionDeeds[] = {
    {net::CSNatureCallReq::kCommand, kSummon},  // the button for summons leads there
    {net::CSFarmSeedReq::kCommand, kSow},
    {net::CSCreateLeagueReq::kCommand, kJoinLeague},
    {net::CSLeagueApplyReq::kCommand, kJoinLeague},
    {net::CSLeagueRandEnterReq::kCommand, kJoinLeague},
    {net::CSWearEquipReq::kCommand, kWearGear},
    {net::CSOneClickWearEquipReq::kCommand, kWearGear},
    {net::CSPetUpLevelReq::kCommand, kRaisePet},
    {net::CSSetHeadReq::kCommand, kChangeLook},
    {net::CSSetHeadFrameReq::kCommand, kChangeLook},
    {net::CSNatureCallReq::kCommand, kHatch},
    {net::CSGemInlayReq::kCommand, kSetGem},
    {net::CSEquipInlayReq::kCommand, kSetGem},
    {net::CSActiviteNormalTalentReq::kCommand, kLearnTalent},
    {net::CSActiviteSpecialTalentReq::kCommand, kLearnTalent},
    {net::CSOneKeyActiviteAllTalentReq::kCommand, kLearnTalent},
    {net::CSShengwuUpLevelReq::kCommand, kRaiseBeast},
    {net::CSWearFashionReq::kCommand, kDress},
    {net::CSUpXianFaLvReq::kCommand, kRaiseSpell},
    {net::CSGunUpLevelReq::kCommand, kMasterGun},
    {net::CSFuWenInlayReq::kCommand, kSetRune},
    {net::CSFuWenInlayOneKeyReq::kCommand, kSetRune},
    {net::CSPlantExclusiveActiveReq::kCommand, kWakeWeapon},
    {net::CSDanYaoUseItemReq::kCommand, kEatPills},
    {net::CSDanYaoUseAllReq::kCommand, kEatPills},
    {net::CSElementEngraveUpLevelReq::kCommand, kEngrave},
    {net::CSBianShenUpLvReq::kCommand, kRaiseTransformation}};

// A task asks for deeds, for something that the player has reached, for a chapter, or for a level.
struct BeginnerTask {
  struct Gift {
    uint32_t Item = 0, Count = 0;
    bool IsRune = false;  // the wanted thing is a rune, which is a kind of reward of its own
  };
  const char *Name, *Text;
  int32_t Way;
  MissionDeed Counts = kNothing;
  int32_t Needed = 1;
  bool (*IsReached)(GameServer&) = nullptr;
  int32_t Chapter = 0;
  int32_t Level = 0;  // the level that the player has when the task is due
  bool BringsExperience = false;
  Gift Gifts[2]{};  // beside the usual reward
};

inline bool OwnsHybrid(GameServer& server) { return !server.AskingPlayer().Of<Fighters>().Hybrids.empty(); }
template <int32_t First, int32_t Last = First>  // of the challenges
bool HasWon(GameServer& server) {
  for (int32_t challenge = First; challenge <= Last; ++challenge) {
    if (WonChapter(server, challenge) != 0) return true;
  }
  return false;
}
template <uint32_t Function>  // today
bool HasFought(GameServer& server) {
  return Today(server, Function).Used > 0;
}

constexpr int32_t kWayToBattle = 63, kWayToGear = 13;
constexpr uint32_t kWaterOfLife = 3803;  // for who hatches plants
constexpr BeginnerTask Win(const char* name, int32_t chapter,
                           const char* text = "打赢这一关，园丁就会升级，花园里会有新的东西",
                           BeginnerTask::Gift gift = {}) {
  return {.Name = name, .Text = text, .Way = kWayToBattle, .Chapter = chapter, .Gifts = {gift}};
}
constexpr BeginnerTask Reach(const char* name, const char* text, int32_t way, bool (*isReached)(GameServer&)) {
  return {.Name = name, .Text = text, .Way = way, .IsReached = isReached};
}
// The level that opens a function, and what the player needs to try it. The tasks that follow it tell what it is.
constexpr BeginnerTask Grow(const char* name, int32_t level, BeginnerTask::Gift gift = {}) {
  constexpr int32_t kHatching = 15;
  const BeginnerTask::Gift water{kWaterOfLife, level < kHatching ? 0u : level == kHatching ? 6u : 3u};
  return {.Name = name,
          .Text = "打赢关卡、完成任务都能得到经验",
          .Way = kWayToBattle,
          .Needed = level,
          .Level = level,
          .Gifts = {gift, water}};
}
constexpr BeginnerTask Try(int32_t level, BeginnerTask task) {
  task.Level = level;
  task.BringsExperience = true;
  return task;
}

inline constexpr BeginnerTask kBeginnerTasks[] = {
    // After this battle a hand points at the tab of plants: the next task has to be one for there.
    Win("初次战斗", 1, "打赢一个关卡，保护花园", {3003, 1}),
    // The button for summons leads to where plants are hatched.
    {.Name = "升级植物",
     .Text = "升级一株植物，让它更强壮",
     .Way = 12,
     .Counts = kRaisePlant,
     .Gifts = {{kWaterOfLife, 3}}},
    {"召唤植物", "召唤一次，得到新的植物", 3, kSummon},
    {"穿上装备", "穿上一件装备", kWayToGear, kWearGear},
    Win("打赢1-2", 2),
    {"领取巡逻奖励", "领取巡逻时找到的东西", 21, kTakeFinds},
    Win("打赢1-3", 3),
    {"给好友送体力", "同意一位园丁的好友申请，再给他送体力", 20, kGiveStamina},
    Win("打赢1-4", 4),
    Reach("培育金盏花", "把向日葵和番茄都升到5级，就会得到金盏花", 12, &OwnsHybrid),
    Win("打赢2-1", 5),
    {"在农场播种", "在农场里播下一颗种子", 17, kSow},
    Win("打赢2-2", 6),
    Reach("打赢资源关卡", "在玩法里打赢一个资源关卡", 16, &HasWon<201, 203>),
    Win("打赢2-3", 7),
    {"升级装备", "升级装备3次", kWayToGear, kStrengthenGear, 3},
    Win("打赢2-4", 8),
    {"加入联盟", "找一个喜欢的联盟，申请加入", 15, kJoinLeague},
    Win("打赢3-1", 9),
    Win("打赢3-2", 10),
    Win("打赢3-3", 11),
    Reach("打赢元素之塔", "在元素之塔里打赢一层", 23, &HasWon<401, 405>),
    Win("打赢3-4", 12, "打赢最后一关，就能培养宠物", {3006, 5}),
    Try(13, {"升级宠物", "把一只宠物升一级", 22, kRaisePet}),
    Grow("升到14级", 14),
    Try(14, {"更换头像", "在形象里换一个头像或头像框", 24, kChangeLook}),
    Grow("升到15级", 15),
    Try(15, {"孵化植物", "在自然呼唤里孵化3次，得到植物碎片", 26, kHatch, 3}),
    Try(15, Reach("挑战世界首领", "和世界首领战斗一次，伤害越高奖励越多", 25, &HasFought<107>)),
    Grow("升到16级", 16, {5101, 1}),
    Try(16, {"镶嵌宝石", "在背包里找到宝石，镶嵌到装备上", 48, kSetGem}),
    Grow("升到17级", 17),
    Try(17, Reach("打赢三星挑战", "打赢一个三星挑战", 27, &HasWon<5>)),
    Grow("升到18级", 18, {3015, 6}),
    Try(18, {"激活天赋", "激活一个天赋", 28, kLearnTalent}),
    Grow("升到19级", 19, {3601, 10}),
    Try(19, {"升级神兽", "把一只神兽升一级", 29, kRaiseBeast}),
    Grow("升到20级", 20),
    Try(20, Reach("守护无尽果树", "和伙伴一起守护一次无尽果树", 30, &HasFought<130>)),
    Grow("升到21级", 21),
    Try(21, {"更换服装", "穿上一件服装", 31, kDress}),
    Grow("升到22级", 22, {3401, 10}),
    Try(22, {"升级奥术", "把一个奥术升一级", 32, kRaiseSpell}),
    Grow("升到23级", 23, {3221, 5}),
    Try(23, {"提升武器精通", "提升一次武器精通", 34, kMasterGun}),
    Grow("升到24级", 24),
    Try(24, Reach("挑战跨服首领", "和跨服首领战斗一次", 35, &HasFought<124>)),
    Grow("升到25级", 25, {6111, 1, true}),
    Try(25, {"镶嵌符文", "镶嵌一枚符文", 36, kSetRune}),
    Grow("升到26级", 26, {3201, 1}),
    Try(26, {"激活专属武器", "在植物页面激活向日葵的专属武器", 49, kWakeWeapon}),
    Grow("升到27级", 27, {3711, 3}),
    Try(27, {"服用丹药", "服用一颗丹药", 38, kEatPills}),
    Grow("升到28级", 28, {3721, 4}),
    Try(28, {"升级铭刻", "把一个铭刻升一级", 39, kEngrave}),
    Grow("升到29级", 29, {3554, 5}),
    Try(29, {"升级化身", "把一个化身升一级", 40, kRaiseTransformation}),
    Grow("升到30级", 30)};

}  // namespace stand_in
