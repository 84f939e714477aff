// Duels: a season with a score and boxes, the line-ups of the player and of the opponents whom he is offered, and
// reports. He fights by his strength: a sweep is an easy victory over somebody much weaker.
#include <algorithm>
#include <array>
#include <utility>

#include "config/rows/duel.h"
#include "config/rows/function.h"
#include "config/rows/level.h"
#include "config/rows/plant.h"
#include "config/rows/plant_growth.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/pvp_config_mgr.h"
#include "proto/attribute.h"
#include "proto/battle_check.h"
#include "proto/battle_player.h"
#include "proto/battle_run.h"
#include "proto/battle_start.h"
#include "proto/chapter_result.h"
#include "proto/chapter_run.h"
#include "proto/duel.h"
#include "proto/game_play.h"
#include "proto/pet.h"
#include "proto/plant.h"
#include "proto/role.h"
#include "proto/spell.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/battle_skills.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/bonuses.h"
#include "tools/stand_in_server/duels.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/modes.h"
#include "tools/stand_in_server/odds.h"
#include "tools/stand_in_server/other_players.h"
#include "tools/stand_in_server/owned.h"
#include "tools/stand_in_server/rankings.h"

namespace stand_in {

namespace {
constexpr uint32_t kDuelFunction = 126;
constexpr int32_t kDuelChapter = 9001, kStartScore = 1000, kLowestScore = 1;  // 0 isn't ranked
constexpr size_t kOffered = 5;
constexpr double kDamageOfDuels = -0.93;  // damage is less than in other battles: duels would be over in seconds

struct LineUp {
  struct Plant {
    int32_t Id, Cell, Level;
  };
  struct Helper {
    uint32_t Id = 0;  // 0: an empty slot
    int32_t Level = 1, Star = 0;
  };
  std::vector<Plant> Plants{};
  std::array<Helper, 2> Spells{}, Pets{};  // by slot
};

const OtherPlayer& KnownDuelist(uint64_t role) {
  const OtherPlayer* player = FindOtherPlayer(role);
  Require(player != nullptr, "nobody with that number duels");
  return *player;
}
// The line-up of another player: the further he is, the more plants, spells and pets he has.
LineUp PlanOf(const OtherPlayer& player) {
  const auto level = static_cast<int32_t>(player.Level);
  LineUp plan{{{201, 17, 1 + level / 6}}, {{{1}}}, {}};
  if (level >= 10) plan.Plants.push_back({202, 11, 1 + level / 8});
  if (level >= 15) plan.Spells[1] = {2};
  if (level >= 20) plan.Pets = {{{1, level / 4}, {2, level / 5}}};
  return plan;
}
auto ParentsOf(int32_t hybrid) {
  const auto row = PlantTables().GetPlantConfig(hybrid);
  return row ? row->FormulaPlantID : decltype(row->FormulaPlantID){};  // some tests serve without tables
}
// The other player's role as if he played here: his plants are as far as their hybrids have needed.
GameServer::Role DuelistRole(const OtherPlayer& player) {
  const LineUp plan = PlanOf(player);
  GameServer::Role who{.Name = player.Name, .Sex = player.Sex};
  Fighters& own = who.Of<Fighters>();
  for (const LineUp::Plant& hybrid : plan.Plants) {
    own.Hybrids[hybrid.Id] = hybrid.Level;
    const auto needed = PlantTables().GetHybridUpLevelConfigByPlantId(hybrid.Id, hybrid.Level - 1);
    for (int32_t parent : ParentsOf(hybrid.Id)) {
      if (needed) own.Plants[parent].Level = static_cast<int32_t>(needed->NormalPlantNeedLevel);
    }
  }
  for (const LineUp::Helper& pet : plan.Pets) own.Pets[pet.Id] = {pet.Level, pet.Star};
  return who;
}
// Heroes, hybrids and spells decide more than plants, which alone make a player's strength. So others show that of
// the players who win every second duel against them: who has twice as much may win without one.
uint32_t ShownStrength(const OtherPlayer& player) {
  constexpr uint32_t kForEachLevel = 310;
  return kForEachLevel * player.Level;
}
void Show(const OtherPlayer& player, net::CSRoleBaseShowData& shown) {
  ShowPlayer(shown, player);
  shown.PvpDuelFightVal = ShownStrength(player);
}

void Fill(net::CSNotifyPvpDuelFightEntry& entry, const LineUp& plan) {
  entry.PlanID = 1;
  for (const LineUp::Plant& plant : plan.Plants) {
    net::CSPvpDuelGridPlantData& told = *entry.PlantList[static_cast<size_t>(entry.PlantCnt++)];
    told.ItemType = 1;
    told.ItemID = plant.Id;
    told.GridIdx = plant.Cell;
    told.Level = plant.Level;
  }
  for (const LineUp::Helper& spell : plan.Spells) {
    net::CSXianFaSlotEntry& told = *entry.XianFaSlotList[entry.XianFaSlotCnt++];
    told.SlotID = static_cast<uint8_t>(entry.XianFaSlotCnt);
    told.XianFaID = spell.Id;
  }
  for (const LineUp::Helper& pet : plan.Pets) {
    net::CSPetBattleEntry& told = *entry.PetList[entry.PetCnt++];
    told.SlotID = static_cast<uint8_t>(entry.PetCnt);
    told.PetID = pet.Id;
  }
}

// Brings these pets in place of those that fight in chapters.
void Bring(const std::array<LineUp::Helper, 2>& pets, net::CSBattlePlayerBaseData& fighter) {
  net::CSBattlePetData& all = *fighter.BattlePetData;
  all.PetCnt = 0;
  for (size_t i = 0; i < pets.size(); ++i) {
    if (pets[i].Id == 0) continue;
    net::CSBattlePetEntry& entry = *all.PetList[static_cast<size_t>(all.PetCnt++)];
    entry.SlotID = static_cast<uint8_t>(i + 1);
    entry.PetID = pets[i].Id;
    entry.level = static_cast<uint8_t>(pets[i].Level);
    entry.Star = static_cast<uint8_t>(pets[i].Star);
  }
}

// The figures of a player who was never seen fighting: his side has done what the other one has lost.
void InventStats(net::CSPVPBattleRecordStatEntry& stats, const LineUp& plan, bool hasWon) {
  constexpr int64_t kLife = 11000, kLeft = kLife * 2 / 3;
  constexpr int64_t kFighter = 3;  // what a pet or a plant of level 1 does for each blow of the hero
  int64_t all = 1;
  for (const LineUp::Plant& plant : plan.Plants) all += kFighter * plant.Level;
  for (const LineUp::Helper& pet : plan.Pets) all += pet.Id == 0 ? 0 : kFighter;
  const auto hit = [=](auto& who, int64_t part) {
    who.DamageCnt = 1;
    who.DamageDataList[0]->Damage = (hasWon ? kLife : kLife - kLeft) * part / all;
  };
  for (const LineUp::Plant& plant : plan.Plants) {
    net::CSFinChapterPlantData& told = *stats.PlantShowData[static_cast<size_t>(stats.PlantCount++)];
    told.PlantID = plant.Id;
    told.PlantLv = plant.Level;
    hit(told, kFighter * plant.Level);
  }
  for (const LineUp::Helper& pet : plan.Pets) {
    if (pet.Id == 0) continue;
    net::CSFinChapterPetEntry& told = *stats.PetEntryList[static_cast<size_t>(stats.PetEntryCnt++)];
    told.PetID = static_cast<int32_t>(pet.Id);
    told.PetLv = pet.Level;
    told.PetStar = pet.Star;
    hit(told, kFighter);
  }
  hit(*stats.PlayerEntityData, 1);
  stats.StatData->TotalMaxHp = kLife;
  stats.StatData->TotalHp = hasWon ? kLeft : 0;
  stats.StatData->LeftTime = 35;
}
}  // namespace

static uint32_t DaysOfDuelSeason() {
  const float seconds =
      PvpConfigMgr::Instance().GetPvpParamCfgVal(ResDef::PvpDuelFuncID::PVP_FUNC_SEASON_CONTINUE_TIME);
  return std::max(static_cast<uint32_t>(seconds) / kDay, 1U);
}
uint32_t DuelSeasonOf(uint32_t day) { return day - day % DaysOfDuelSeason(); }
uint32_t DuelSeasonAfter(uint32_t day) { return DuelSeasonOf(day) + DaysOfDuelSeason(); }

struct DuelSeason {
  uint32_t FirstDay = 0;
  int32_t Score = kStartScore;
  int16_t Fights = 0;  // this season
  std::set<int32_t> Boxes{};
  LineUp Plan{};
  size_t FirstOffer = 0;  // the place of the first offered opponent among all others
  const OtherPlayer* Opponent = nullptr;
  uint32_t AttackedOn = 0;  // the last day on which others thought of it
  std::vector<Ref<net::CSPVPBattleRecordEntry>> Reports{};
  std::map<const OtherPlayer*, int32_t> WonFromMe{};  // the score won this season, less what they lost to him
};

namespace {
DuelSeason& MySeason(GameServer& server) { return server.AskingPlayer().Of<DuelSeason>(); }
// The player's line-up, with the levels that all its plants and pets have now.
const LineUp& MyPlan(GameServer& server) {
  LineUp& plan = MySeason(server).Plan;
  GameServer::Role& who = server.AskingPlayer();
  const Fighters& own = who.Of<Fighters>();
  const std::map<uint32_t, int32_t>& spells = who.Of<OwnSpells>().Levels;
  for (LineUp::Plant& plant : plan.Plants) plant.Level = own.GrownPlant(plant.Id).Level;
  for (LineUp::Helper& spell : plan.Spells) {
    const auto known = spells.find(spell.Id);
    spell.Level = known == spells.end() ? 0 : known->second;
  }
  for (LineUp::Helper& pet : plan.Pets) {
    const Fighters::Grown grown = own.GrownPet(pet.Id);
    pet = {pet.Id, grown.Level, grown.Star};
  }
  return plan;
}
// Hybrids are worth what their parents are.
uint32_t MyStrength(GameServer& server) {
  const Fighters& own = server.AskingPlayer().Of<Fighters>();
  uint32_t strength = 0;
  for (const LineUp::Plant& hybrid : MyPlan(server).Plants) {
    for (int32_t id : ParentsOf(hybrid.Id)) {
      if (own.Plants.contains(id)) strength += own.StrengthOf(id);
    }
  }
  return strength;
}
std::vector<const OtherPlayer*> Offered(GameServer& server) {
  const auto all = OtherPlayers();
  std::vector<const OtherPlayer*> offered;
  for (size_t i = 0; i < kOffered; ++i) offered.push_back(&all[(MySeason(server).FirstOffer + i) % all.size()]);
  return offered;
}
}  // namespace

int32_t DuelScoreOf(GameServer& server, const OtherPlayer& player) {
  const auto& won = MySeason(server).WonFromMe;
  const auto found = won.find(&player);
  const int32_t atFirst = 880 + static_cast<int32_t>(player.Level) * 20;
  return std::max(atFirst + (found == won.end() ? 0 : found->second), kLowestScore);
}
bool IsRankedInDuels(GameServer& server) { return !MySeason(server).WonFromMe.empty(); }

namespace {
int32_t PlaceOf(GameServer& server, const OtherPlayer& player) {
  const int32_t score = DuelScoreOf(server, player);
  const auto isBefore = [&](const OtherPlayer& other) { return DuelScoreOf(server, other) > score; };
  const auto before = static_cast<int32_t>(std::ranges::count_if(OtherPlayers(), isBefore));
  return before + (IsRankedInDuels(server) && MySeason(server).Score > score ? 2 : 1);
}

// Tells the page of rankings the player's score.
void TellScore(GameServer& server) {
  server.AskingPlayer().Of<Ranked>().Scores[RANKID_CROSS_PVP_DUEL] = static_cast<uint64_t>(MySeason(server).Score);
}

void TellOffers(GameServer& server) {
  Tell<net::CSPvpDuelNotifyMatchData>(server, [&](auto& notify) {
    for (const OtherPlayer* each : Offered(server)) {
      net::CSPvpDuelMatchEntry& entry = *notify.MatchList[notify.MatchCnt++];
      Show(*each, *entry.BaseShowData);
      entry.Score = DuelScoreOf(server, *each);
      entry.Rank = PlaceOf(server, *each);
    }
  });
}
void MailBoxesLeft(GameServer& server) {
  const DuelSeason& last = MySeason(server);
  net::CSBootyAwardList left;
  for (const auto& box : PvpConfigMgr::Instance().GetPvpDuelProgressCfgs()) {
    const auto fights = static_cast<int32_t>(box->Progress);
    if (last.Fights >= fights && !last.Boxes.contains(fights)) AddUpRewards(left, box->BootyID);
  }
  MailLeft(server, "植物对决", left);
}
void TellSeason(GameServer& server) {
  DuelSeason& mine = MySeason(server);
  const uint32_t today = server.Today();
  const uint32_t firstDay = DuelSeasonOf(today);
  if (std::exchange(mine.FirstDay, firstDay) != firstDay) {
    MailBoxesLeft(server);
    mine.Score = kStartScore;
    mine.Fights = 0;
    mine.Boxes.clear();
    server.Later(0, [&server] {  // later, when the places of the last season are paid
      MySeason(server).WonFromMe.clear();
      TellScore(server);
      TellOffers(server);
    });
  }
  Tell<net::CSNotifyPvpDuelData>(server, [&](auto& notify) {
    notify.StartTime = static_cast<int32_t>(server.Midnight(0) - (today - firstDay) * kDay);
    notify.Score = mine.Score;
    notify.TotalChallengeCnt = mine.Fights;
    const ModeOfDay& fights = Today(server, kDuelFunction);
    notify.DailyChallengeCnt = static_cast<int16_t>(fights.Used);
    notify.DailyBuyChallengeCnt = static_cast<int16_t>(fights.Bought);
    notify.LastLeftBattleCount = fights.Kept;
    for (int32_t box : mine.Boxes) notify.RecvBoxAwardList[static_cast<size_t>(notify.RecvBoxAwardCnt++)] = box;
  });
}
void TellPlan(GameServer& server) {
  Tell<net::CSNotifyPvpDuelFightData>(server, [&](auto& notify) {
    notify.PlanCnt = 1;
    Fill(*notify.PlanList[0], MyPlan(server));
  });
}
void TellReports(GameServer& server) {
  Tell<net::CSPVPDuelNotifyBattleRecordData>(server, [&](auto& notify) {
    for (const auto& report : MySeason(server).Reports)
      notify.BattleRecordList.Set(static_cast<size_t>(notify.BattleRecordCnt++), report);
  });
}

// Changes the player's score after a duel, and returns the change.
int32_t Count(GameServer& server, const OtherPlayer& other, bool hasWon) {
  DuelSeason& mine = MySeason(server);
  const auto row = PvpConfigMgr::Instance().GetPvpDuelScoreConfig(DuelScoreOf(server, other) - mine.Score);
  const int32_t wanted = !row     ? 0
                         : hasWon ? static_cast<int32_t>(row->WinAddScore)
                                  : -static_cast<int32_t>(row->LoseSubScore);
  const int32_t change = std::max(wanted, kLowestScore - mine.Score);
  mine.Score += change;
  mine.WonFromMe[&other] -= change;
  TellScore(server);
  TellOffers(server);
  return change;
}
Ref<net::CSPVPBattleRecordEntry> AddReport(GameServer& server, const OtherPlayer& other, bool isAttack,
                                           bool hasWon, int32_t change) {
  constexpr size_t kMost = 10;
  auto report = MakeRef<net::CSPVPBattleRecordEntry>();
  report->Time = server.Now();
  report->Atk = isAttack;
  report->Win = isAttack == hasWon;
  report->CurrScore = static_cast<uint32_t>(MySeason(server).Score);
  report->AddScore = static_cast<uint32_t>(std::abs(change));
  ShowSelf(*report->SelfPlayerData, server);
  report->SelfPlayerData->PvpDuelFightVal = MyStrength(server);
  Show(other, *report->OtherPlayerData);
  report->PlayerCount = 2;  // the attacker first
  auto& reports = MySeason(server).Reports;
  if (reports.size() == kMost) reports.erase(reports.begin());
  reports.push_back(report);
  return report;
}

void RewardWinner(net::CSBootyAwardList& rewards) {
  constexpr uint32_t kDuelCoins = 27;  // a reward
  AddReward(rewards, kGold, 0, 200);
  AddReward(rewards, kDuelCoins, 0, 20);
}

// A duel that a tester begins has no chosen opponent: then it is the last one on offer.
const OtherPlayer& Chosen(GameServer& server) {
  const OtherPlayer* chosen = MySeason(server).Opponent;
  return chosen ? *chosen : *Offered(server).back();
}

void EndDuel(GameServer& server, net::CSNotifyFinChapter& result, const net::CSBattleRunCheckData& end) {
  DuelSeason& mine = MySeason(server);
  const OtherPlayer& other = Chosen(server);
  const bool hasWon = end.IsWin != 0;
  mine.Fights += end.PlayerRunData[0]->TotalDamage > 0;  // boxes are for those who fight
  const int32_t change = Count(server, other, hasWon);
  const auto report = AddReport(server, other, true, hasWon, change);
  result.PlayerCount = 2;
  for (int32_t i = 0; i < 2; ++i) {
    net::CSFinChapterData& player = *result.PlayerStatDataList[static_cast<size_t>(i)];
    net::CSPVPBattleRecordStatEntry& stats = *report->PlayerStatDataList[static_cast<size_t>(i)];
    player.PlayerShowData = i == 0 ? report->SelfPlayerData : report->OtherPlayerData;
    player.FinPvpDuelDataEntry->Score = i == 0 ? mine.Score : DuelScoreOf(server, other);
    player.FinPvpDuelDataEntry->ChangeScore = i == 0 ? change : -change;
    if (i == end.PlayerCount) break;
    FillStats(stats, *end.PlayerRunData[static_cast<size_t>(i)],
              (i == 0 ? server.AskingPlayer() : OpponentOf(server)).Of<Fighters>());
  }
  if (hasWon) RewardWinner(*result.BootyAwardList);
  TellReports(server);
}

// The client's notice of new opponents may have been lost: it is sent again.
void RefuseUnlessOffered(GameServer& server, const OtherPlayer& other) {
  constexpr uint32_t kOthersWait = 21150188;
  if (std::ranges::count(Offered(server), &other) == 1) return;
  TellOffers(server);
  throw Refused(kOthersWait);
}

// Wins without a battle, so only over an opponent who has no chance.
void Crush(GameServer& server, const net::CSGamePlaySaoDangReq& asked, net::CSGamePlaySaoDangRes& reply) {
  const OtherPlayer& other = KnownDuelist(asked.TargetRoleID);
  DuelSeason& mine = MySeason(server);
  RefuseUnlessOffered(server, other);
  Require(!mine.Plan.Plants.empty(), "nobody stands on his board");
  ++mine.Fights;
  const int32_t change = Count(server, other, true);
  const auto report = AddReport(server, other, true, true, change);
  report->IsSaoDang = 1;
  InventStats(*report->PlayerStatDataList[0], MyPlan(server), true);
  InventStats(*report->PlayerStatDataList[1], PlanOf(other), false);
  reply.PlayerCount = 2;
  net::CSFinChapterData &self = *reply.PlayerStatDataList[0], &loser = *reply.PlayerStatDataList[1];
  self.PlayerShowData = report->SelfPlayerData;
  self.FinPvpDuelDataEntry->Score = mine.Score;
  self.FinPvpDuelDataEntry->ChangeScore = change;
  loser.PlayerShowData = report->OtherPlayerData;
  loser.FinPvpDuelDataEntry->Score = DuelScoreOf(server, other);
  loser.FinPvpDuelDataEntry->ChangeScore = -change;
  RewardWinner(*reply.BootyList);
  TellReports(server);
}

void SavePlants(GameServer& server, const net::CSPvpDuelFightHeroReq& asked) {
  std::vector<LineUp::Plant> plants;
  const auto open = LevelTables().GetChapterUnlockIdx(static_cast<uint32_t>(
      PvpConfigMgr::Instance().GetPvpParamCfgVal(ResDef::PvpDuelFuncID::PVP_FUNC_EMBATTLE_CHAPTER_ID)));
  for (int32_t i = 0; i < asked.PlantCnt; ++i) {
    const net::CSPvpDuelGridPlantData& plant = *asked.PlantList[static_cast<size_t>(i)];
    const auto row = PlantTables().GetPlantConfig(plant.ItemID);
    Require(row && IsHybrid(*row), "only hybrids duel");
    Require(open.Contains(plant.GridIdx), "this cell is closed");
    Require(std::ranges::none_of(
                plants, [&](auto& other) { return other.Id == plant.ItemID || other.Cell == plant.GridIdx; }),
            "a plant twice, or two in one cell");
    plants.push_back({plant.ItemID, plant.GridIdx, 1});
  }
  MySeason(server).Plan.Plants = plants;
  TellPlan(server);
}

void ClaimBox(GameServer& server, int32_t fights, net::CSBootyAwardList& rewards) {
  const auto& boxes = PvpConfigMgr::Instance().GetPvpDuelProgressCfgs();
  const auto box =
      std::ranges::find_if(boxes, [=](auto row) { return static_cast<int32_t>(row->Progress) == fights; });
  Require(box != boxes.end(), "there is no such box");
  RefuseUnless(MySeason(server).Fights >= fights, kNothingDue);
  RefuseUnless(MySeason(server).Boxes.insert(fights).second, kTakenAlready);
  AddRewards(rewards, (*box)->BootyID);
  GiveRewards(server, rewards);
  TellSeason(server);
}
}  // namespace

void ChooseOpponent(GameServer& server, uint64_t role) {
  const OtherPlayer& other = KnownDuelist(role);
  RefuseUnlessOffered(server, other);
  Require(!MySeason(server).Plan.Plants.empty(), "nobody stands on his board");
  MySeason(server).Opponent = &other;
}

GameServer::Role OpponentOf(GameServer& server) { return DuelistRole(Chosen(server)); }

void FillDuel(GameServer& server, net::CSLevelNotifyEnterStage& stage) {
  const OtherPlayer& other = Chosen(server);
  Show(other, *stage.PlayerData[1]->PlayerShowData);
  stage.PlayerData[0]->PlayerShowData->PvpDuelFightVal = MyStrength(server);
  stage.PlayerData[1]->PlayerBattleData->RoleID = other.Role;
  SetHero(*stage.PlayerData[1]->PlayerBattleData->PlayerBaseData, other);
  const LineUp theirs = PlanOf(other);
  const LineUp* plans[] = {&MyPlan(server), &theirs};
  for (size_t i = 0; i < 2; ++i) {
    net::CSBattlePlayerBaseData& player = *stage.PlayerData[i]->PlayerBattleData->PlayerBaseData;
    for (const LineUp::Plant& plant : plans[i]->Plants) {
      net::CSBattleBaseGridPlantEntry& entry =
          *player.BaseGridPlantData->PlantList[static_cast<size_t>(player.BaseGridPlantData->PlantCnt++)];
      entry.ItemType = 1;
      entry.ItemID = plant.Id;
      entry.GridIdx = plant.Cell;
      entry.Level = plant.Level;
    }
    player.AttrData->PVPDamageFix = ForBattle(kDamageOfDuels);
    player.AoShuData->AoShuCount = 0;
    for (const LineUp::Helper& spell : plans[i]->Spells) {
      if (spell.Id != 0) BringSpell(player, static_cast<int32_t>(spell.Id), spell.Level);
    }
    Bring(plans[i]->Pets, player);
  }
}

// Somebody fights the player's line-up without him.
static void BeAttacked(GameServer& server, const OtherPlayer& other, bool hasWon) {
  const auto report = AddReport(server, other, false, hasWon, Count(server, other, hasWon));
  InventStats(*report->PlayerStatDataList[0], PlanOf(other), !hasWon);
  InventStats(*report->PlayerStatDataList[1], MyPlan(server), hasWon);
  TellReports(server);
  TellSeason(server);
}
// Once a day one of those whom the player could attack attacks him, each in turn, if he has fought in this season.
// Equals win every second time.
static void LetOthersAttack(GameServer& server) {
  DuelSeason& mine = MySeason(server);
  const uint32_t today = server.Today();
  if (std::exchange(mine.AttackedOn, today) == today || mine.Fights == 0 || mine.Plan.Plants.empty()) return;
  const OtherPlayer& other = *Offered(server)[today % kOffered];
  const uint32_t strength = MyStrength(server);
  BeAttacked(server, other, Random(strength + ShownStrength(other)) < strength);
}

void BringBoardPets(GameServer& server, net::CSBattlePlayerBaseData& fighter) {
  Bring(MyPlan(server).Pets, fighter);
}

void Page_duels(GameServer& server) {
  constexpr uint32_t kActivity = 181;
  server.OpenActivity(kActivity);
  AddMode(server, {.Function = kDuelFunction,
                   .Challenge = 7,
                   .FirstChapter = kDuelChapter,
                   .Free = 5,
                   .CanBuy = 5,
                   .PriceId = 126,
                   .KeepsBought = true,
                   .Tell = [&server] { TellSeason(server); },
                   .AfterFight = [&server](auto& result, const auto& end) { EndDuel(server, result, end); },
                   .Sweep = [&server](const auto& asked, auto& reply) { Crush(server, asked, reply); }});
  server.OnEnter([&server] {
    TellPlan(server);
    TellOffers(server);
    TellReports(server);
  });
  server.EachDay([&server] {
    server.Later(0, [&server] { LetOthersAttack(server); });  // later, when the places of the last day are paid
  });
  Answer<net::CSPvpDuelFightHeroReq, net::CSPvpDuelFightHeroRes>(
      server, [&server](const auto& asked, auto&) { SavePlants(server, asked); });
  Answer<net::CSPvpDuelInstallXianFaReq, net::CSPvpDuelInstallXianFaRes>(
      server, [&server](const auto& asked, auto&) {
        for (uint32_t i = 0; i < asked.XianFaCnt; ++i)
          MySeason(server).Plan.Spells[i].Id = static_cast<uint32_t>(asked.XianFaList[i]);
        TellPlan(server);
      });
  Answer<net::CSPvpDuelInstallPetReq, net::CSPvpDuelInstallPetRes>(server, [&server](const auto& asked, auto&) {
    for (uint32_t i = 0; i < asked.PetCnt; ++i) MySeason(server).Plan.Pets[i].Id = asked.PetList[i]->PetID;
    TellPlan(server);
  });
  Answer<net::CSPvpDuelRefreshMatchReq, net::CSPvpDuelRefreshMatchRes>(server, [&server](const auto&, auto&) {
    MySeason(server).FirstOffer += kOffered;
    TellOffers(server);
  });
  Answer<net::CSPvpDuelRecvBoxAwardReq, net::CSPvpDuelRecvBoxAwardRes>(
      server,
      [&server](const auto& asked, auto& reply) { ClaimBox(server, asked.ChallengeCnt, *reply.BootyList); });
  Answer<net::CSRolePvpDuelReq, net::CSRolePvpDuelRes>(
      server, [](const auto& asked, auto& reply) { Fill(*reply.FightEntry, PlanOf(KnownDuelist(asked.RoleID))); });
  // The line "attacked": somebody has fought the player's line-up; "attacked 1" when it was defended well.
  server.Gm("attacked", [&server](const GmWords& words) {
    BeAttacked(server, KnownDuelist(15006), NumberIn(words, 0, 0) != 0);
  });
}

}  // namespace stand_in
