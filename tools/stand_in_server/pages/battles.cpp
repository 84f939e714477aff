// The stages of a chapter, of all modes: the chapter that is asked for decides. Each stage goes on with what is
// left of the one before. Who fights beside the player is in his room for two, and both play over the relay.
#include "tools/stand_in_server/battles.h"

#include "config/rows/chapter.h"
#include "config/rows/plant.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "proto/attribute.h"
#include "proto/battle_check.h"
#include "proto/battle_player.h"
#include "proto/battle_report.h"
#include "proto/battle_request.h"
#include "proto/battle_run.h"
#include "proto/battle_start.h"
#include "proto/chapter_result.h"
#include "proto/chapter_run.h"
#include "proto/game_play.h"
#include "proto/item.h"
#include "proto/level.h"
#include "proto/result.h"
#include "proto/role.h"
#include "tools/stand_in_server/adverts.h"
#include "tools/stand_in_server/after_battle.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/battle_skills.h"
#include "tools/stand_in_server/bonuses.h"
#include "tools/stand_in_server/chapters.h"
#include "tools/stand_in_server/deeds.h"
#include "tools/stand_in_server/duels.h"
#include "tools/stand_in_server/gear.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/modes.h"
#include "tools/stand_in_server/other_players.h"
#include "tools/stand_in_server/owned.h"
#include "tools/stand_in_server/privileges.h"
#include "tools/stand_in_server/relay.h"
#include "tools/stand_in_server/team_rooms.h"
#include "tools/stand_in_server/tutorial.h"

namespace stand_in {
namespace {

// How the battles of a mode differ from others.
struct BattleRules {
  uint8_t Plan = 1;               // the line-up that fights (PlantFightPlanConfig)
  bool IsNormal = false;          // a chapter of the main screen, no challenge
  bool IsForTwo = false;          // a partner fights beside the player
  bool IsDuel = false;            // another player's plants fight against his
  bool IsTower = false;           // who wins goes on with what is left, one floor above
  bool IsDrift = false;           // the hero swims down a river alone, and his rewards come by mail
  bool HasLineUpOnBoard = false;  // hybrids stand where the player has placed them, and nothing is merged
  bool IsForDamage = false;       // nobody kills the bosses that everybody fights: there the damage counts
  bool CountsWhenLost = false;    // hardly anybody wins there, or nobody: a fight counts however it ends
  bool PaysOnce = false;          // the result shows only what the first victory brings
};
BattleRules RulesOf(const ResDef::ChapterConfig& chapter) {
  using enum ResDef::ChapterType;
  static const std::map<ResDef::ChapterType, BattleRules> kModes{
      {CHAPTER_TYPE_NORMAL, {.IsNormal = true}},
      {CHAPTER_TYPE_TEAM_WORK, {.Plan = 4, .IsForTwo = true}},
      {CHAPTER_TYPE_REPLICA, {.Plan = 3}},
      {CHAPTER_TYPE_WORLD_BOSS, {.Plan = 2, .IsForDamage = true, .CountsWhenLost = true}},
      {CHAPTER_TYPE_ELEMENT_TOWER, {.Plan = kFirstTowerPlan, .IsTower = true}},
      {CHAPTER_TYPE_THREE_STAR, {.Plan = kStarsPlan, .PaysOnce = true}},
      {CHAPTER_TYPE_CROSS_WORLD_BOSS, {.Plan = 11, .IsForDamage = true, .CountsWhenLost = true}},
      {CHAPTER_TYPE_PVP, {.IsDuel = true, .HasLineUpOnBoard = true}},
      {CHAPTER_TYPE_TEAM_HELL, {.Plan = 12, .IsForTwo = true, .CountsWhenLost = true}},
      {CHAPTER_TYPE_LEAGUE_BOSS, {.HasLineUpOnBoard = true, .CountsWhenLost = true}},
      {CHAPTER_TYPE_COBRAND_DRIFT, {.IsDrift = true}},
      {CHAPTER_TYPE_TEST, {}},
  };
  BattleRules rules = kModes.at(ResDef::ChapterType{chapter.ChapterType});
  // Each tower has a line-up of its own.
  if (rules.IsTower) rules.Plan = static_cast<uint8_t>(rules.Plan + (chapter.ChapterID - 6000) / 100);
  return rules;
}

struct BattleSources {
  std::vector<std::function<void(net::CSBattlePlayerBaseData&)>> All;
};

constexpr int32_t kSkillPrices = 3;  // the ladder of prices for other skills

// What is remembered of a player between his chapters.
struct LastBattles {
  int32_t LostChapter = 0, Losses = 0;  // the last chapter lost, and how often in a row
  uint64_t Opponent = 0;                // the other role of the last duel
};

// A stage from the moment when it was sent.
struct SentStage {
  size_t HeardBefore = 0;  // the player's requests until then
  int32_t Revivals = 0;    // of the player
  bool IsUnseen = false;   // the line broke before it arrived
  bool IsFirst = false;    // the chapter has begun with it
};

// The chapter that a player fights, or has fought last.
struct Running {
  Ptr<const ResDef::ChapterConfig> Chapter;  // null: it is over
  int32_t BeginChapter = 0, Seed = 0;
  int32_t Stage = 0;
  SentStage Sent{};
  bool IsWon = true;                      // the next stage may begin
  bool IsUntouched = false;               // it has ended before anybody fought, so it takes no attempt
  int32_t SkillsDrawn = 0;                // how often the player had others drawn before the first stage
  int32_t SkillsTold = 0;                 // SkillsDrawn when the stage was sent
  Ref<net::CSLevelActorRunData> Left{};   // what the stage before has left; null in the first one
  uint32_t TimeLeft = 0;                  // after the stage before, where all stages share a limit
  int32_t WonFloor = 0;                   // of a tower; the climb may go on above it
  int32_t Waves = 1;                      // of which the player has read in the stage that has ended last
  uint64_t Partner = 0;                   // the role that fights beside the player
  size_t Place = 0;                       // the player's own; captains come first
  Ref<net::CSNotifyFinChapter> Result{};  // of the last stage, while the player hasn't heard of it
  Ref<net::CSNotifyFinChapter> Seen{};    // the result that the player is looking at
  Ref<net::CSBootyAwardList> Climbed{};   // what the floors of the climb have brought

  Ptr<const ResDef::LevelBaseConfig> Level() const {
    return LevelTables().GetLevelBaseCfg(Chapter->ChapterID, Stage);
  }
  BattleRules Rules() const { return RulesOf(*Chapter); }
};

// Turns the record of a stage's end into that of the next one's beginning; both hold the same, in another order.
Ref<net::CSLevelActorRunData> Carry(const net::CSBattlePlayerRunData& end) {
  auto start = MakeRef<net::CSLevelActorRunData>();
// clang-format off
#define EACH(F)                                                                                                  \
    F(HP) F(MP) F(TotalHp) F(TotalMaxHp) F(LeftTime) F(InfSunLeftTime) F(Shield) F(Gold) F(Chip) F(Level) F(Exp) \
    F(Score) F(VisualWave) F(AutoReliveNum) F(TotalReliveNum) F(WishNum) F(GetGoldSum) F(LearnSkillBoxCnt)       \
    F(TotalDamage) F(RandomSkillGID) F(FreqLimitCnt) F(FreqLimitList) F(AwaitItemCnt) F(AwaitItemList)           \
    F(PlantRunDataCnt) F(PlantRunDataList) F(GridPlantCnt) F(GridPlantList) F(PlayerEntityRunData)               \
    F(PetRunDataCnt) F(PetRunDataList) F(TaskEventData) F(LimitNumItemRecordCnt) F(LimitNumItemRecordList)       \
    F(GroupRandomDataCnt) F(GroupRandomDataList) F(BuildGroupKeyCount) F(BuildGroupKeyLists)                     \
    F(KillMonsterNumData) F(CacheSkillCnt) F(BattleCacheSkill) F(MapGridCnt) F(MapGridList) F(OtherRunDataCnt)   \
    F(OtherRunDataList) F(AoShuCDCnt) F(AoShuCDList) F(StarMissionCnt) F(StarMissionList) F(GPSkillCacheCnt)     \
    F(GPSkillCacheData) F(GPSkillFreqCnt) F(GPSkillFreqData) F(RewardTaskCnt) F(RewardTaskDataList)
// clang-format on
#define COPY(field) start->field = end.field;
  EACH(COPY)
#undef COPY
#undef EACH
  return start;
}

// Players who have chosen no plants bring those that every garden has; on boards all of these may stand.
std::vector<int32_t> FightingPlants(const GameServer::Role& who, const BattleRules& rules) {
  if (rules.IsTower) return who.Of<Fighters>().Climbers(rules.Plan);
  const auto& lineUps = who.Of<Fighters>().LineUps;
  for (uint8_t plan : {rules.Plan, uint8_t{1}}) {
    const auto chosen = lineUps.find(plan);
    if (!rules.HasLineUpOnBoard && chosen != lineUps.end() && !chosen->second.empty()) return chosen->second;
  }
  return {101, 102, 103, 104};
}

// Who learns the game fights alone, and so does who drifts: pets would stay where he begins.
std::map<uint8_t, uint32_t> FightingPets(const GameServer::Role& who, const BattleRules& rules) {
  if (!who.IsFinGuide || rules.IsDrift) return {};
  return ChosenFor(who.Of<Fighters>().PetsInSlots, rules.Plan);
}

// The last passed chapter: its skills are offered from then on.
int32_t LastPassed(const ChapterProgress& progress) {
  const auto chapter = LevelTables().GetChapterCfg(progress.Chapter);
  return chapter && progress.Stage < chapter->StageCount ? progress.Chapter - 1 : progress.Chapter;
}

// Everything but what the hero owns, which comes from AddToBattle or SetHero, and how others see the hero, which
// the caller fills in.
void FillPlayer(net::CSLevelPlayerData& data, uint64_t role, const GameServer::Role& who,
                const BattleRules& rules) {
  net::CSBattlePlayerData& player = *data.PlayerBattleData;
  player.RoleID = role;
  net::CSBattlePlayerBaseData& base = *player.PlayerBaseData;
  base.BodyType = who.Sex;
  base.FashionID = who.Clothes;
  for (auto [plant, skin] : who.Of<OwnSkins>().OfPlants) {
    net::CSBattlePlantFashionEntry& entry = *base.PlantFashionList[base.PlantFashionCnt++];
    entry.PlantID = plant;
    entry.FashionID = skin;
  }
  base.MaxNormalChapterID = LastPassed(who.Of<ChapterProgress>());
  for (int32_t plant : FightingPlants(who, rules)) {
    net::CSBattlePlantEntry& entry = *base.PlantData->PlantList[base.PlantData->PlantCnt++];
    const Fighters::Grown grown = who.Of<Fighters>().GrownPlant(plant);
    entry.PlantId = static_cast<uint32_t>(plant);
    entry.Lv = static_cast<uint32_t>(grown.Level);
    entry.StarLv = static_cast<uint32_t>(grown.Star);
  }
  for (auto [slot, pet] : FightingPets(who, rules)) {
    net::CSBattlePetEntry& entry = *base.BattlePetData->PetList[static_cast<size_t>(base.BattlePetData->PetCnt++)];
    const Fighters::Grown grown = who.Of<Fighters>().GrownPet(pet);
    entry.SlotID = slot;
    entry.PetID = pet;
    entry.level = static_cast<uint8_t>(grown.Level);
    entry.Star = static_cast<uint8_t>(grown.Star);
  }
  for (auto [hybrid, level] : who.Of<Fighters>().Hybrids) {  // that his plants have unlocked
    net::CSBattleHybridPlantEntry& entry = *base.HybridPlantList[base.HybridPlantCnt++];
    entry.PlantId = static_cast<uint32_t>(hybrid);
    entry.Lv = static_cast<uint32_t>(level);
  }
}

// The partner's role, with the plants that everybody sees on his card.
GameServer::Role PartnerRole(const OtherPlayer& partner) {
  GameServer::Role who{.Name = partner.Name, .Sex = partner.Sex};
  Fighters& own = who.Of<Fighters>();
  own.Hybrids = {{201, 1}, {202, 1}};
  own.PetsInSlots.clear();  // he brings none
  net::CSShowPlantData shown;
  ShowPlants(shown, partner);
  for (size_t i = 0; i < static_cast<size_t>(shown.FightPlanNum); ++i) {
    const net::CSShowFightPlantEntry& plant = *shown.FightPlanList[i];
    const auto id = static_cast<int32_t>(plant.PlantID);
    own.Plants[id] = {static_cast<int32_t>(plant.Lv), static_cast<int32_t>(plant.StarLv)};
    own.LineUps[1].push_back(id);
  }
  return who;
}
void FillPartner(net::CSLevelPlayerData& data, const OtherPlayer& partner, const BattleRules& rules) {
  FillPlayer(data, partner.Role, PartnerRole(partner), rules);
  ShowPlayer(*data.PlayerShowData, partner);
  net::CSBattlePlayerBaseData& base = *data.PlayerBattleData->PlayerBaseData;
  SetHero(base, partner);
  for (int32_t spell : {2, 3}) BringSpell(base, spell, 1);
}

// Places the hybrids that the player has put against the league's boss.
void PlacePlants(net::CSBattlePlayerBaseData& player, const GameServer::Role& who) {
  for (auto [plant, cell] : who.Of<Fighters>().AgainstBoss) {
    net::CSBattleBaseGridPlantEntry& entry =
        *player.BaseGridPlantData->PlantList[static_cast<size_t>(player.BaseGridPlantData->PlantCnt++)];
    entry.ItemType = 1;
    entry.ItemID = plant;
    entry.GridIdx = cell;
    entry.Level = who.Of<Fighters>().GrownPlant(plant).Level;
  }
}

// What may be done a few times: offers of skills are drawn anew for free (1), for money when a chapter begins
// (10), or for an advert (2), which also brings all of them (3), unlocks, pays, and brings new items. A wish is
// free for those with the luxury month card (9). A stage takes two adverts of a kind: without another one, that is
// all.
void LimitUses(net::CSLevelConfig& level, const Running& now) {
  const bool goesOn = now.Chapter->StageCount > 1 || now.Rules().IsTower;
  for (int32_t key : {1, 2, 3, 4, 5, 6, 9, 10, 11}) {
    net::CSFreqLimitCfg& limit = *level.FreqLimitCfgList[level.FreqLimitCfgCnt++];
    limit.Key = key;
    limit.TotalCnt = key == 9 ? 1 : key == 1 ? 2 : key == 10 ? 3 : 5;
    limit.LevelAdCnt = 2;
    limit.BattleAdCnt = goesOn ? limit.TotalCnt : limit.LevelAdCnt;
    limit.PriceLadderId = kSkillPrices;
  }
}

// Who learns the game begins with two of a kind.
void BringLessons(net::CSBattlePlayerBaseData& player) {
  for (; player.SavePlantCnt < 2; ++player.SavePlantCnt) {
    net::CSBattleSavePlantEntry& sunflower = *player.SavePlantList[player.SavePlantCnt];
    sunflower.ItemType = 1;
    sunflower.ItemID = 101;
    sunflower.MergeLv = 1;
  }
}

// The air of a chapter changes what the elements do, as its windows tell.
void AddAir(net::CSBattlePlayerBaseData& player, int32_t chapterId) {
  const auto air = LevelTables().GetChapterPreviewConfig(chapterId);
  if (!air) return;
  struct Change {
    Impact OfPlants;
    int64_t& OfHero;
  };
  net::CSActorBattleAttrData& hero = *player.AttrData;
  const Change changes[] = {{{61, air->PhysicalInjuries}, hero.PhysicalAtkAddition},
                            {{62, air->PoisonInjuries}, hero.PoisonAtkAddition},
                            {{63, air->WaterInjuries}, hero.WaterAtkAddition},
                            {{64, air->FireInjuries}, hero.FireAtkAddition},
                            {{66, air->ElectricityInjuries}, hero.ThunderAtkAddition}};
  for (const Change& change : changes) {
    if (change.OfPlants.Value == 0) continue;
    change.OfHero += ForBattle(change.OfPlants.Value);
    AddToSums(*player.GlobalAttrData, std::span(&change.OfPlants, 1));
  }
}

// Tells how often skills were drawn: the next ones are dearer.
void TellSkillsDrawn(net::CSLevelActorRunData& start, int32_t drawn) {
  constexpr int32_t kDrawnAnew = 10;
  uint32_t at = 0;
  while (at < start.FreqLimitCnt && start.FreqLimitList[at]->Key != kDrawnAnew) ++at;
  if (at == start.FreqLimitCnt) ++start.FreqLimitCnt;
  net::CSFreqLimitData& count = *start.FreqLimitList[at];
  count.Key = kDrawnAnew;
  count.Value = drawn;
}

// The player first, then who fights beside him or against him.
void FillPlayers(net::CSLevelNotifyEnterStage& stage, const Running& now, GameServer& server) {
  const BattleRules rules = now.Rules();
  const GameServer::Role& who = server.AskingPlayer();
  net::CSBattlePlayerBaseData& own = *stage.PlayerData[0]->PlayerBattleData->PlayerBaseData;
  ShowSelf(*stage.PlayerData[0]->PlayerShowData, server);
  FillPlayer(*stage.PlayerData[0], server.AskingRole(), who, rules);
  for (const auto& bring : server.Of<BattleSources>().All) bring(own);
  const auto& last = who.Of<LastBattles>();
  if (last.LostChapter == now.Chapter->ChapterID) own.FailureCount = last.Losses;
  if (rules.IsNormal && now.Stage == 1) who.IsFinGuide ? BringKeptPlants(server, own) : BringLessons(own);
  if (rules.IsTower && who.Of<TowerPass>().MorePlants > 0) {
    net::CSBattleZhanLingPrivilegeEntry& entry = *own.ZhanLingPrivilegeList[own.ZhanLingPrivilegeCnt++];
    entry.ID = 1;
    entry.Value = who.Of<TowerPass>().MorePlants;
  }
  if (now.Left) stage.PlayerData[0]->PlayerBattleData->PlayerRunData = now.Left;
  if (now.SkillsDrawn > 0 || now.Left) {
    TellSkillsDrawn(*stage.PlayerData[0]->PlayerBattleData->PlayerRunData, now.SkillsDrawn);
  }
  if (rules.IsForTwo) {
    FillPartner(*stage.PlayerData[1], *FindOtherPlayer(now.Partner), rules);
    // A battle takes the runes of its last player for all plants: that may be the partner, who has none.
    net::CSBattlePlayerBaseData& partner = *stage.PlayerData[1]->PlayerBattleData->PlayerBaseData;
    partner.FuWeiCnt = own.FuWeiCnt;
    partner.FuWeiList = own.FuWeiList;
  }
  if (rules.IsDuel) {
    FillPlayer(*stage.PlayerData[1], 0, OpponentOf(server), rules);
    FillDuel(server, stage);
  } else if (rules.HasLineUpOnBoard) {
    PlacePlants(own, who);
    BringBoardPets(server, own);
  }
}

void FillStage(net::CSLevelNotifyEnterStage& stage, const Running& now, GameServer& server) {
  const BattleRules rules = now.Rules();
  stage.Chapter->ChapterID = now.Chapter->ChapterID;
  stage.LevelID = static_cast<int32_t>(now.Level()->LevelID);
  stage.MapID = static_cast<int32_t>(now.Chapter->MapID);
  stage.RandSeed = now.Seed;
  stage.Stage = now.Stage;
  stage.LeftBattleFightTime = now.TimeLeft;
  stage.GamePlayData->StartStage = 1;
  LimitUses(*stage.LevelConfig, now);
  stage.GamePlayData->BeginChapterID = now.BeginChapter;
  stage.MultiPlayerBattle = rules.IsForTwo;
  stage.PlayerCnt = rules.IsForTwo || rules.IsDuel ? 2 : 1;
  stage.IsGuide = IsGuided(server, now.Level()->LevelID);
  FillPlayers(stage, now, server);
  for (int32_t i = 0; i < stage.PlayerCnt && !stage.IsGuide; ++i) {
    AddAir(*stage.PlayerData[i]->PlayerBattleData->PlayerBaseData, now.Chapter->ChapterID);
  }
  if (now.Place == 1) {
    const Ref<net::CSLevelPlayerData> self = stage.PlayerData[0];
    stage.PlayerData.Set(0, stage.PlayerData[1]);
    stage.PlayerData.Set(1, self);
  }
}

void FillResult(net::CSNotifyFinChapter& result, const Running& now, const net::CSBattleRunCheckData& end,
                bool isFought, GameServer& server) {
  const BattleRules rules = now.Rules();
  result.Chapter->ChapterID = now.Chapter->ChapterID;
  result.Stage = result.MaxStage = now.Stage;
  result.StartStage = 1;
  result.IsFinChapter = end.IsWin;
  result.Score = end.PlayerRunData[now.Place]->Score;
  result.PlayerCount = 1;
  ShowSelf(*result.PlayerStatDataList[0]->PlayerShowData, server);
  if (rules.IsForTwo) {  // also a partner who has left their room since
    ShowPlayer(*result.PlayerStatDataList[result.PlayerCount++]->PlayerShowData, *FindOtherPlayer(now.Partner));
  }
  net::CSBootyAwardList& rewards = *result.BootyAwardList;
  EndInMode(server, result, end, !now.IsUntouched);
  for (int32_t i = 0; i < std::min(result.PlayerCount, end.PlayerCount); ++i) {
    const size_t shown = static_cast<size_t>(i), place = now.Place == 1 ? 1 - shown : shown;  // own side first
    FillStats(*result.PlayerStatDataList[shown], *end.PlayerRunData[place],
              i == 0         ? server.AskingPlayer().Of<Fighters>()
              : rules.IsDuel ? OpponentOf(server).Of<Fighters>()
                             : PartnerRole(*FindOtherPlayer(now.Partner)).Of<Fighters>());
  }
  // His progress, as in his record, is what he has won.
  if (!end.IsWin && !rules.IsForDamage) --result.Stage;
  if (rules.IsNormal && end.IsWin) {
    AddRewards(rewards, static_cast<uint32_t>(now.Chapter->TourBootyID));  // as the chapter's window shows
    AddGear(rewards, server.AskingPlayer().Level);
  } else if (rules.IsNormal && isFought) {
    // A player who loses gets a little for each stage that he has seen.
    const auto count = static_cast<uint32_t>(std::clamp(now.Stage, 1, 3));
    for (uint32_t item : {3001, 3003, 3010}) AddReward(rewards, kItem, item, count);
  }
  // Each battle that was fought brings something, but where only the first victory pays.
  const bool isEmpty = rewards.AwardItemCnt + result.FirstBootyAwardList->AwardItemCnt == 0 && !now.Climbed;
  if (isFought && isEmpty && !rules.PaysOnce) AddReward(rewards, kGold, 0, 50);
  if (!rules.IsDrift) return GiveRewards(server, rewards);
  if (rewards.AwardItemCnt != 0) server.SendMail("漂流的奖励", rewards);
}

// Only the last result of a climb is seen: it has to show what the floors below have brought, too.
void AddFloor(Running& now) {
  net::CSNotifyFinChapter& result = *now.Result;
  if (now.Climbed) result.ShowBootyList = now.Climbed;
  now.Climbed = MakeRef<net::CSBootyAwardList>();
  for (const auto& list : {result.ShowBootyList, result.FirstBootyAwardList, result.BootyAwardList}) {
    AddUpRewards(*now.Climbed, *list);
  }
}

// A real server plays the battle again; here its beginning has to be the one that was opened.
void CheckEnd(const net::CSLevelFinStageReq& ended, const Running& now, uint64_t role) {
  const net::CSLevelFinStageClientData& data = *ended.ClientData;
  const net::CSBattleRunCheckData& end = *data.PlayerRunCheckData;
  Require(data.BattleVersion == kBattleVersion, "another version of the battle");
  const bool isOpen = data.StartParam->LevelID == now.Level()->LevelID;
  Require(isOpen && data.StartParam->RandomSeed == now.Seed, "not the stage that is open");
  Require(data.StartParam->Fps > 0 && data.InputData->DataSize > 0, "a battle without its input");
  Require(end.PlayerCount >= 1 && end.PlayerRunData[now.Place]->RoleID == role, "somebody else's battle");
  Require(ended.IsFin != 0 || end.IsWin == 0, "who gives up doesn't win");
}

bool HasStruck(const net::CSBattlePlayerRunData& player, const Running& now) {
  return player.PlantRunDataCnt > 0 || (now.Rules().IsDrift && player.PlayerEntityRunData->DamageCnt > 0);
}

// A battle counts for players who have won a stage of it, or whose plants have struck somebody before they lost.
// Who gives up has to fight for a minute first, but against bosses and in duels, which are short.
bool IsFought(const net::CSLevelFinStageReq& ended, const Running& now) {
  constexpr uint32_t kMinute = 60;
  const net::CSBattleRunCheckData& end = *ended.ClientData->PlayerRunCheckData;
  if (end.IsWin || now.Stage > 1) return true;
  const bool isShort = now.Rules().IsForDamage || now.Rules().HasLineUpOnBoard;
  const bool isEarly = ended.IsFin == 0 && ended.ClientData->LastTime < kMinute && !isShort;
  return !isEarly && HasStruck(*end.PlayerRunData[now.Place], now);
}
// So that no mode pays for what was done in a battle that doesn't count.
void ForgetDeeds(net::CSBattleRunCheckData& end) {
  for (int32_t i = 0; i < end.PlayerCount; ++i) {
    net::CSBattlePlayerRunData& player = *end.PlayerRunData[static_cast<size_t>(i)];
    player.TotalDamage = player.Score = 0;
    player.VisualWave = 0;
  }
}

class Battles {
 public:
  explicit Battles(GameServer& server) : m_server(server) {}
  void Update() { m_relay.Update(m_server.Seconds()); }

  // A client that hasn't heard which chapters are open asks for chapter 0: it gets the first one. A climb that
  // goes on begins with what is left of the floor below. A battle that was paid for and has neither ended nor been
  // given up begins anew for nothing, but one for two only with a partner.
  void Start(int32_t asked, bool isBegin) {
    const int32_t chapterId = std::max(asked, 1);
    const auto chapter = LevelTables().GetChapterCfg(chapterId);
    Require(chapter && LevelTables().GetLevelBaseCfg(chapterId, 1), "a chapter without levels");
    const bool isPaid = Mine().Chapter == chapter;
    if (!isBegin && isPaid) return NextStage();  // the client asks again, because the answer is late
    const bool isForTwo = RulesOf(*chapter).IsForTwo;
    const auto& team = m_server.AskingPlayer().Of<OwnTeam>().Room;
    const bool isAlone = isForTwo && (!team || team->Partner == 0);
    isPaid ? RefuseUnless(!isAlone, kNobody) : BeginChapter(m_server, chapterId);
    // The tutorial expects the battle that the seed 0 makes. Who has left before he fought finds the same skills
    // again: others would cost something.
    const int32_t seed = m_server.AskingPlayer().IsFinGuide ? Mine().Seed - Mine().IsUntouched : 0;
    const Running before = std::exchange(Mine(), {.Chapter = chapter, .BeginChapter = chapterId, .Seed = seed});
    if (team) {
      Mine().Partner = team->Partner;
      Mine().Place = isForTwo && !team->IsCaptain ? 1 : 0;
    }
    if (!isBegin && before.WonFloor == chapterId - 1) {
      Mine().BeginChapter = before.BeginChapter;
      Mine().Left = before.Left;
      Mine().Climbed = before.Climbed;
    }
    NextStage();
  }
  void NextStage() {
    Running& now = Mine();
    Require(now.Chapter != nullptr, "no battle is going on");
    // A client that asks twice because the answer is late enters the same stage. But a player who has paid for
    // other skills since has others there.
    const bool hasPaid = std::exchange(now.SkillsTold, now.SkillsDrawn) < now.SkillsDrawn;
    const bool isNext = std::exchange(now.IsWon, false);
    now.Stage += isNext;
    now.Seed += isNext || hasPaid;
    now.Sent = {.HeardBefore = m_server.Heard(), .IsFirst = isNext && now.Stage == 1};
    Tell<net::CSLevelNotifyEnterStage>(m_server, [&](auto& stage) {
      FillStage(stage, now, m_server);
      if (stage.MultiPlayerBattle) JoinRelay(stage);
    });
  }
  void End(const net::CSLevelFinStageReq& ended, net::CSLevelFinStageRes& reply) {
    constexpr uint32_t kIsGone = 7015;
    Running& now = Mine();
    if (!now.Chapter) {  // the battle has ended already, and the client may have missed how
      RefuseUnless(now.Result && ended.ClientData->StartParam->RandomSeed == now.Seed, kIsGone);
      m_server.Refuse();
      reply.IsFinChapter = 1;
      return TellResult();
    }
    // The client tells it again because the answer is late; meanwhile it may be in the next stage.
    if (now.IsWon || ended.ClientData->StartParam->RandomSeed < now.Seed) return m_server.Refuse();
    CheckEnd(ended, now, m_server.AskingRole());
    net::CSBattleRunCheckData& end = *ended.ClientData->PlayerRunCheckData;
    for (const auto& hear : m_server.Of<Deeds>().AfterStage) hear(end);
    const BattleRules rules = now.Rules();
    const auto waves = static_cast<int32_t>(end.PlayerRunData[now.Place]->VisualWave);
    now.Waves = rules.IsForDamage ? 1 : std::max(waves, 1);
    const bool isFought = IsFought(ended, now);
    if (!isFought) ForgetDeeds(end);
    if (!isFought || (!end.IsWin && !rules.CountsWhenLost)) m_server.Refuse();
    if (isFought && rules.IsNormal) UseUpKeptPlants(m_server);
    const bool isFirstPass = end.IsWin && PassStages(m_server, now.Chapter->ChapterID, now.Stage);
    if (end.IsWin && now.Stage < now.Chapter->StageCount) {
      now.Left = Carry(*end.PlayerRunData[now.Place]);
      now.TimeLeft = end.LeftBattleFightTime;
      now.IsWon = true;
      return;
    }
    if (isFought) CountLosses(end.IsWin != 0);
    reply.IsFinChapter = 1;
    // Nobody else begins with them.
    if (end.IsWin && rules.IsNormal) KeepPlants(m_server, *end.PlayerRunData[now.Place]);
    const bool hasStruck = HasStruck(*end.PlayerRunData[now.Place], now);  // he has seen how the fight goes
    now.IsUntouched = !isFought && !hasStruck && !rules.IsDuel;
    now.Result = MakeRef<net::CSNotifyFinChapter>();
    FillResult(*now.Result, now, end, isFought, m_server);
    if (isFirstPass) RewardFirstPass(m_server, *now.Result);
    if (rules.IsTower) AddFloor(now);
    now.Seen = now.Result;
    TellResult();
    if (rules.IsNormal && ended.IsFin != 0) {
      for (const auto& hear : m_server.Of<Deeds>().AfterChapter) hear(now.Chapter->ChapterID, end.IsWin != 0);
    }
    now.WonFloor = rules.IsTower && end.IsWin ? now.Chapter->ChapterID : 0;
    if (now.WonFloor != 0) now.Left = Carry(*end.PlayerRunData[now.Place]);
    now.Chapter = nullptr;
  }
  // A player who left in the middle of a battle may go on from the beginning of that stage. Nobody waits for him
  // where two play, unless he hasn't seen it yet, and lessons begin anew.
  void OfferToContinue() {
    Mine().Sent.IsUnseen = Mine().Sent.HeardBefore == m_server.Heard();
    if (!IsUnfinished()) return;
    Tell<net::CSNotifyUnFinishLevelData>(m_server, [&](auto& told) {
      told.Chapter->ChapterID = Mine().Chapter->ChapterID;
      told.Chapter->Difficult = Mine().Level()->Difficult;
      told.Stage = Mine().Stage;
    });
  }
  // The line was away for a moment: a player who is in his battle goes on with it.
  void OfferUnseen() {
    if (Mine().Sent.HeardBefore == m_server.Heard()) OfferToContinue();
  }
  void TellWaves() {
    for (const auto& hear : m_server.Of<Deeds>().AfterWaves) hear(Mine().Waves);
  }
  bool IsRunning() { return Mine().Chapter != nullptr; }
  uint64_t Partner() { return IsRunning() ? Mine().Partner : 0; }  // 0: he fights alone
  bool IsUnfinished() {
    const Running& now = Mine();
    return now.Chapter && (!now.Rules().IsForTwo || now.Sent.IsUnseen) && m_server.AskingPlayer().IsFinGuide;
  }
  // A duel that gives way to one with somebody else is lost.
  void Challenge(uint64_t opponent) {
    const bool isFighting = IsRunning() && Mine().Rules().IsDuel;
    uint64_t& last = m_server.AskingPlayer().Of<LastBattles>().Opponent;
    if (isFighting && last != opponent) GiveUp();
    ChooseOpponent(m_server, opponent);
    last = opponent;
  }
  // Nobody escapes from a duel that he is losing, nor gets another attempt for a fight that goes badly.
  void GiveUp() {
    const auto chapter = std::exchange(Mine().Chapter, nullptr);
    if (!chapter) return;
    const bool isDuel = RulesOf(*chapter).IsDuel;
    Mine().IsUntouched = Mine().Sent.IsUnseen && Mine().Sent.IsFirst && !isDuel;
    if (!isDuel) return LeaveMode(m_server, chapter->ChapterID, !Mine().IsUntouched);
    const auto result = MakeRef<net::CSNotifyFinChapter>();
    result->Chapter->ChapterID = chapter->ChapterID;
    EndInMode(m_server, *result, *MakeRef<net::CSBattleRunCheckData>(), true);
  }
  // Gives all that the last battle's result shows once more. But a chapter brings one level.
  void FillAgain(net::CSBootyAwardList& rewards) {
    const Ref<net::CSNotifyFinChapter> seen = std::exchange(Mine().Seen, nullptr);
    if (!seen) return;
    for (const auto& shown : {seen->FirstBootyAwardList, seen->BootyAwardList}) {
      for (size_t i = 0; i < static_cast<size_t>(shown->AwardItemCnt); ++i) {
        if (shown->AwardItem[i]->AwardItemType == int32_t{kExperience}) continue;
        rewards.AwardItem.Set(static_cast<size_t>(rewards.AwardItemCnt++), shown->AwardItem[i]);
      }
    }
  }
  // Of other skills than those that are offered.
  Cost PriceOfSkills() { return LadderPrice(kSkillPrices, Mine().SkillsDrawn + 1); }
  void DrawSkills() { ++Mine().SkillsDrawn; }
  // An item pays before diamonds do. Each revival is dearer than the one before, but for the second.
  Cost PriceOfRevival() {
    const auto param = [](ResDef::FuncIdDef id) {
      return static_cast<uint32_t>(ParamConfigMgr::Instance().GetIntParam(id));
    };
    const uint32_t item = param(ResDef::FuncIdDef::ReliveItemID), items = param(ResDef::FuncIdDef::ReliveItemCnt);
    if (item != 0 && ItemsOf(m_server, item) >= items) return {.Item = item, .Items = items};
    const int32_t before = (Mine().Left ? Mine().Left->TotalReliveNum : 0) + Mine().Sent.Revivals;
    return LadderPrice(ParamConfigMgr::Instance().GetIntParam(ResDef::FuncIdDef::ReliveLadderPrice),
                       std::max(before, 1));
  }
  void Revive() { ++Mine().Sent.Revivals; }

 private:
  Running& Mine() { return m_running[m_server.Asking()]; }
  // A chapter that was lost several times becomes easier.
  void CountLosses(bool isWon) {
    LastBattles& last = m_server.AskingPlayer().Of<LastBattles>();
    const int32_t chapter = Mine().Chapter->ChapterID;
    last.Losses = isWon ? 0 : last.LostChapter == chapter ? last.Losses + 1 : 1;
    last.LostChapter = chapter;
  }
  void TellResult() { m_server.Tell(net::CSNotifyFinChapter::kCommand, Packed(*Mine().Result)); }
  void JoinRelay(net::CSLevelNotifyEnterStage& stage) {
    stage.IsHaveRelayRoomInfo = 1;
    net::CSRoomInfo& room = *stage.RelayRoomInfo;
    room.RoomID = room.RoomSeq =
        m_relay.Open(m_server.AskingRole(), Mine().Place, Mine().Partner,
                     LevelTables().GetChapterUnlockIdx(static_cast<uint32_t>(stage.MapID)));
    room.RelaySvrHost = "127.0.0.1";
    room.RelaySvrPort = m_relay.Port();
  }

  GameServer& m_server;
  Relay m_relay;
  std::map<uint32_t, Running> m_running;  // by account
};

}  // namespace

void AddToBattle(GameServer& server, std::function<void(net::CSBattlePlayerBaseData&)> source) {
  server.Of<BattleSources>().All.push_back(std::move(source));
}
void StartBattle(GameServer& server, int32_t chapter) {
  server.Of<std::shared_ptr<Battles>>()->Start(chapter, true);
}
bool IsFighting(GameServer& server) { return server.Of<std::shared_ptr<Battles>>()->IsRunning(); }

uint32_t ElementOfTower(uint8_t plan) {
  constexpr uint32_t kElements[] = {1, 3, 4, 2, 6};  // physical, water, fire, poison, thunder
  return plan < kFirstTowerPlan || plan > kLastTowerPlan ? 0 : kElements[plan - kFirstTowerPlan];
}
std::vector<int32_t> Fighters::Climbers(uint8_t towerPlan) const {
  const auto chosen = LineUps.find(towerPlan);
  if (chosen != LineUps.end() && !chosen->second.empty()) return chosen->second;
  std::vector<int32_t> climbers;
  for (const auto& [id, grown] : Plants) {
    const auto plant = PlantTables().GetPlantConfig(id);
    if (plant && plant->MagicType == ElementOfTower(towerPlan)) climbers.push_back(id);
  }
  return climbers;
}
Fighters::Grown Fighters::GrownPlant(int32_t id) const {
  if (const auto plant = Plants.find(id); plant != Plants.end()) return plant->second;
  const auto hybrid = Hybrids.find(id);
  return {.Level = hybrid == Hybrids.end() ? 1 : hybrid->second};
}
Fighters::Grown Fighters::GrownPet(uint32_t id) const {
  const auto pet = Pets.find(id);
  return pet == Pets.end() ? Grown{} : pet->second;
}
uint32_t Fighters::StrengthOf(int32_t plant) const {
  const Grown grown = GrownPlant(plant);
  return PlantTables().GetPlantConfig(plant)->Quality * static_cast<uint32_t>(30 * grown.Level + 80 * grown.Star);
}

void Page_battles(GameServer& server) {
  auto battles = server.Of<std::shared_ptr<Battles>>() = std::make_shared<Battles>(server);
  server.OnUpdate([=] { battles->Update(); });
  Answer<net::CSStartChapterReq, net::CSStartChapterRes>(server, [=](const auto& asked, auto& reply) {
    reply.Chapter->ChapterID = asked.Chapter->ChapterID;
    if (asked.TargetRoleID != 0) battles->Challenge(asked.TargetRoleID);
    battles->Start(asked.Chapter->ChapterID, asked.IsBegin != 0);
  });
  Answer<net::CSLevelFinStageReq, net::CSLevelFinStageRes>(
      server, [=](const auto& ended, auto& reply) { battles->End(ended, reply); });
  server.After(net::CSLevelFinStageReq::kCommand, [=] { battles->TellWaves(); });
  constexpr uint32_t kIsOver = 21001001;
  // He may have ended the battle on another device.
  Answer<net::CSLevelOpenNextStageReq, net::CSLevelOpenNextStageRes>(server, [=](const auto&, auto&) {
    RefuseUnless(battles->IsRunning(), kIsOver);
    battles->NextStage();
  });
  server.OnEnter([=] { battles->OfferToContinue(); });
  server.OnReturn([=] { battles->OfferUnseen(); });
  Answer<net::CSContinueChapterReq, net::CSContinueChapterRes>(server, [=](const auto&, auto&) {
    RefuseUnless(battles->IsUnfinished(), kIsOver);
    battles->NextStage();
  });
  Answer<net::CSRefuseContinueChapterReq, net::CSRefuseContinueChapterRes>(
      server, [=](const auto&, auto&) { battles->GiveUp(); });
  Answer<net::CSQueryUnFinishLevelReq, net::CSQueryUnFinishLevelRes>(
      server, [=](const auto&, auto& reply) { reply.HaveUnFinishLevel = battles->IsUnfinished(); });
  constexpr int32_t kDoubleAdvert = 8, kRevivalAdvert = 10;
  server.Of<AdvertGifts>().Give[kDoubleAdvert] = [=](const auto&, auto& rewards) { battles->FillAgain(rewards); };
  server.Of<AdvertGifts>().Give[kRevivalAdvert] = [=](const auto&, auto&) { battles->Revive(); };
  // His partner answers with the same one.
  const auto showEmoji = [&server](int32_t emoji, uint64_t role) {
    Tell<net::CSBattleZoneNotifyGif>(server, [&](auto& shown) {
      shown.GifID = emoji;
      shown.RoleID = role;
    });
  };
  Answer<net::CSBattleZoneSendGifReq, net::CSBattleZoneSendGifRes>(server, [=, &server](const auto& asked, auto&) {
    constexpr double kTimeToAnswer = 2;
    showEmoji(asked.GifID, server.AskingRole());
    server.Later(kTimeToAnswer, [=, emoji = asked.GifID] {
      if (const uint64_t partner = battles->Partner()) showEmoji(emoji, partner);
    });
  });
  // Lines for tries: the next requests for a revival or other skills are refused.
  auto refusals = std::make_shared<uint32_t>(0);
  server.Gm("refuse", [=](const GmWords& words) { *refusals = NumberIn(words, 0); });
  const auto pay = [=, &server](const Cost& cost) {
    constexpr uint32_t kRefused = 21001045;
    if (*refusals > 0) {
      --*refusals;
      throw Refused(kRefused);
    }
    Pay(server, cost);
  };
  Answer<net::CSBattleFreqLimitReq, net::CSBattleFreqLimitRes>(server, [=](const auto& asked, auto& reply) {
    reply.Key = asked.Key;
    pay({});
  });
  Answer<net::CSLevelReliveReq, net::CSLevelReliveRes>(server, [=](const auto& asked, auto&) {
    pay(asked.IsFree ? Cost{} : battles->PriceOfRevival());
    battles->Revive();
  });
  Answer<net::CSGamePlayReRandSkillReq, net::CSGamePlayReRandSkillRes>(server, [=](const auto&, auto&) {
    pay(battles->PriceOfSkills());
    battles->DrawSkills();
  });
}

}  // namespace stand_in
