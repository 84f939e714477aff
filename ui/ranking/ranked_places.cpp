#include "ui/ranking/ranked_places.h"

#include <algorithm>

#include "base/format.h"
#include "base/number.h"
#include "config/rows/chapter.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "game/rankings/player_rank_net_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/tables/rank_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/rank.h"
#include "proto/role.h"

namespace {
using enum net::CSRankIDCommonList;

// Rows up to this place show the plants that fight for the player; so does the player's own row without a place.
constexpr uint32_t kWithPlants = 3;

struct Reached {
  int32_t RankId;
  const net::CSPlayerRankData& Row;
  bool IsOwn;

  const net::CSRoleBaseShowData& Player() const { return *Row.BaseShowData[0]; }
  bool IsMe() const { return IsOwn && CurPlayer(); }
  uint64_t Value() const { return Row.SpecParamCnt > 0 ? Row.SpecParam[0] : 0; }
};

void TellNumber(const Reached& reached, RankRowData& data) { data.Value = Format("{0}", reached.Value()); }
void TellDamage(const Reached& reached, RankRowData& data) {
  data.Value = TextConfigMgr::Numdispose(reached.Value());
}
void TellProsperity(const Reached& reached, RankRowData& data) {
  TellNumber(reached, data);
  data.ValueIcon = "zy_icon_fanrongdu";
}
void TellLevel(const Reached& reached, RankRowData& data) {
  data.Value = G::R(texts::kLevel, reached.IsMe() ? CurPlayer()->Level() : reached.Player().Level);
}
void TellLevelOfRace(const Reached& reached, RankRowData& data) {
  data.Value = G::R(texts::kLevel, reached.Value());
}
void TellStrength(const Reached& reached, RankRowData& data) {
  data.Value = TextConfigMgr::Numdispose(reached.IsMe() ? CurPlayer()->FightVal : reached.Player().FightVal);
  data.ValueIcon = "battle";
}
void TellWaves(const Reached& reached, RankRowData& data) {
  if (reached.Row.SpecParamCnt > 0) data.Value = G::R(21170018, reached.Value());
}
void TellTower(const Reached& reached, RankRowData& data) {
  data.Value = reached.Value() == 0 ? G::R(20330010) : G::R(20200022, reached.Value());
}
void TellElementTower(const Reached& reached, RankRowData& data) {
  constexpr int32_t kNames[] = {21007029, 21007032, 21007030, 21007031, 21007033};
  const int32_t name = kNames[reached.RankId - ToInt(RANKID_ELEMENT_TOWER_PHYSICAL)];
  data.Value = reached.Value() == 0 ? "0" : G::R(20200025, G::R(name), reached.Value());
  data.ShowsPlants = true;
}
void TellChapter(const Reached& reached, RankRowData& data) {
  const net::CSPlayerRankData& row = reached.Row;
  int32_t chapter = 0;
  if (row.SpecParamCnt > 1) {
    chapter = static_cast<int32_t>(row.SpecParam[0]);
  } else if (reached.IsOwn) {
    chapter = ActorHelper::GetMaxNoPassChapterId(ResDef::LevelDifficultType::DifficultNormal,
                                                 ResDef::ChapterType::CHAPTER_TYPE_NORMAL);
  }
  const auto config = chapter == 0 ? nullptr : LevelTables().GetChapterCfg(chapter);
  if (!config) return;
  data.Value = G::R(20200021, config->ChapterGroupID, config->ChapterNum, config->Name, row.SpecParam[1]);
}

// What each ranking counts: the text above the list, and the function that writes it into a row. Leagues do it
// themselves.
constexpr int32_t kScore = 20200004;
struct Counted {
  net::CSRankIDCommonList Ranking;
  int32_t Name;
  void (*Tell)(const Reached&, RankRowData&);
  bool ShowsLevel = false;  // on the heads
};
constexpr Counted kCounted[] = {
    {RANKID_NOMAL_CHAPTER, 20200003, &TellChapter},
    {RANKID_ROLE_LEVEL, 20200008, &TellLevel},
    {RANKID_ROLE_FIGHT_VAL, 20200009, &TellStrength},
    {RANKID_WORLD_BOSS, 20200023, &TellDamage},
    {RANKID_CROSS_WORLD_BOSS, 20200023, &TellDamage},
    {RANKID_SPRING_NIEN, 20200023, &TellNumber},
    {RANKID_ELEMENT_TOWER_PHYSICAL, 20200024, &TellElementTower},
    {RANKID_ELEMENT_TOWER_POISON, 20200024, &TellElementTower},
    {RANKID_ELEMENT_TOWER_WATER, 20200024, &TellElementTower},
    {RANKID_ELEMENT_TOWER_FIRE, 20200024, &TellElementTower},
    {RANKID_ELEMENT_TOWER_THUNDER, 20200024, &TellElementTower},
    {RANKID_THREE_STAR, 21050007, &TellNumber},
    {RANKID_TEAM_HELL_DAILY, 21170003, &TellWaves, true},
    {RANKID_TEAM_HELL_WEEK, 21170003, &TellWaves, true},
    {RANKID_SVR_OPEN_FIN_CHAPTER, 21001034, &TellChapter, true},
    {RANKID_SVR_OPEN_LEVEL, 21001035, &TellLevelOfRace, true},
    {RANKID_SVR_OPEN_PLANT_COLLECT, 21001036, &TellNumber, true},
    {RANKID_SVR_OPEN_THREE_STAR, 21003002, &TellNumber, true},
    {RANKID_SVR_OPEN_ELEMENT_TOWER, 21060011, &TellNumber, true},
    {RANKID_SVR_OPEN_SHENG_WU_LEVEL, 21060014, &TellNumber, true},
    {RANKID_FARM_PROSPEROUSVAL, 21006046, &TellProsperity},
    {RANKID_GROTTO_ACT, 21150018, &TellNumber, true},
    {RANKID_CROSS_GROTTO_ACT, 21150018, &TellNumber, true},
    {RANKID_TOWER, kScore, &TellTower},
    {RANKID_TRIAL, kScore, &TellNumber},
    {RANKID_CROSS_PVP_DUEL, kScore, &TellNumber},
};
const Counted* FindCounted(int32_t rankId) {
  const auto* found = std::ranges::find(kCounted, static_cast<net::CSRankIDCommonList>(rankId), &Counted::Ranking);
  return found != std::end(kCounted) ? found : nullptr;
}

struct Places {
  int32_t RankId;
  List<Ref<net::CSPlayerRankData>> Players;
  int32_t Free;
  std::string Empty;

  int32_t Count() const { return Players.Count() + Free; }
  RankRowData operator[](int32_t index) const {
    RankRowData data;
    if (index < Players.Count()) {
      const net::CSPlayerRankData& player = *Players[static_cast<size_t>(index)];
      data = PlayerRow(player, RankedValue(RankId, player));
    }
    data.Empty = Empty;
    data.Place = static_cast<uint32_t>(index + 1);
    data.ShowsPlants = data.ShowsPlants && data.Place <= kWithPlants;
    return data;
  }
};
}  // namespace

void ShowPlaces(RankList& list, int32_t rankId) {
  constexpr int32_t kFreePlaces = 5, kNotLoaded = 20200027;
  const auto row = RankConfigMgr::Instance().GetRankCfgById(static_cast<uint32_t>(rankId));
  const auto ranking = GetRanking(rankId);
  const auto players = ranking ? ranking->Players : List<Ref<net::CSPlayerRankData>>();
  const bool isMissing = !ranking && PlayerRankNetMgr::Instance().IsMissing(rankId);
  const bool hasFree = ranking && row && players.Count() < row->MaxShow;  // until it is there nobody knows
  const int32_t free = isMissing ? 1 : hasFree ? kFreePlaces : 0;
  list.ShowAll(Places{rankId, players, free, isMissing ? G::R(kNotLoaded) : ""},
               [](RankRow& shown, const RankRowData& data) { shown.Show(data); });
}

void ShowOwnPlace(RankRow& row, int32_t rankId) {
  const auto ranking = GetRanking(rankId);
  row.UIWindowBase::Show(ranking != nullptr);
  if (!ranking) return;
  RankRowData own =
      OwnRow(*ranking, RankConfigMgr::Instance().ShownPlaces(rankId), RankedValue(rankId, *ranking->Self, true));
  own.ShowsPlants = own.ShowsPlants && own.Place <= kWithPlants;
  row.Show(own);
}

std::string ValueName(int32_t rankId) {
  const Counted* counted = FindCounted(rankId);
  return G::R(counted ? counted->Name : kScore);
}

RankRowData RankedValue(int32_t rankId, const net::CSPlayerRankData& row, bool isOwn) {
  // Of the beast's hunters only the first three bear their server, on the podium.
  RankRowData data{.ShowsServer = SpansServers(rankId) && rankId != ToInt(RANKID_SPRING_NIEN)};
  const Counted* counted = FindCounted(rankId);
  if (!counted) return data;
  data.ShowsLevel = counted->ShowsLevel;
  counted->Tell({rankId, row, isOwn}, data);
  return data;
}
