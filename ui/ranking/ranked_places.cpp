#include "ui/ranking/ranked_places.h"

#include "base/format.h"
#include "base/number.h"
#include "config/rows/chapter.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/tables/rank_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/rank.h"
#include "proto/role.h"

namespace {
using enum net::CSRankIDCommonList;

// Of the first three, and of the player while he has no place, one sees the plants that fight for him.
constexpr uint32_t kWithPlants = 3;

std::string ChapterText(const net::CSPlayerRankData& row, bool isOwn) {
  int32_t chapter = 0;
  if (row.SpecParamCnt > 1) {
    chapter = static_cast<int32_t>(row.SpecParam[0]);
  } else if (isOwn) {
    chapter = ActorHelper::GetMaxNoPassChapterId(ResDef::LevelDifficultType::DifficultNormal,
                                                 ResDef::ChapterType::CHAPTER_TYPE_NORMAL);
  }
  const auto config = chapter == 0 ? nullptr : LevelCfgMgr::Instance().GetChapterCfg(chapter);
  return config ? G::R(20200021, config->ChapterGroupID, config->ChapterNum, config->Name, row.SpecParam[1]) : "";
}

std::string TowerText(int32_t rankId, uint64_t floors) {
  constexpr int32_t kNames[] = {21007029, 21007032, 21007030, 21007031, 21007033};
  if (floors == 0) return "0";
  return G::R(20200025, G::R(kNames[rankId - ToInt(RANKID_ELEMENT_TOWER_PHYSICAL)]), floors);
}

struct Places {
  int32_t RankId;
  List<Ref<net::CSPlayerRankData>> Players;
  int32_t Free;

  int32_t Count() const { return Players.Count() + Free; }
  RankRowData operator[](int32_t index) const {
    RankRowData data;
    if (index < Players.Count()) {
      const net::CSPlayerRankData& player = *Players[static_cast<size_t>(index)];
      data = PlayerRow(player, RankedValue(RankId, player));
    }
    data.Place = static_cast<uint32_t>(index + 1);
    data.ShowsPlants = data.ShowsPlants && data.Place <= kWithPlants;
    return data;
  }
};
}  // namespace

void ShowPlaces(RankList& list, int32_t rankId) {
  constexpr int32_t kFreePlaces = 5;
  const auto row = RankConfigMgr::Instance().GetRankCfgById(static_cast<uint32_t>(rankId));
  const auto ranking = GetRanking(rankId);
  const auto players = ranking ? ranking->Players : List<Ref<net::CSPlayerRankData>>();
  const bool isFull = !row || players.Count() >= row->MaxShow;
  list.ShowAll(Places{rankId, players, isFull ? 0 : kFreePlaces},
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
  switch (static_cast<net::CSRankIDCommonList>(rankId)) {
    case RANKID_NOMAL_CHAPTER: return G::R(20200003);
    case RANKID_ROLE_LEVEL: return G::R(20200008);
    case RANKID_ROLE_FIGHT_VAL: return G::R(20200009);
    case RANKID_WORLD_BOSS:
    case RANKID_CROSS_WORLD_BOSS:
    case RANKID_SPRING_NIEN: return G::R(20200023);
    case RANKID_ELEMENT_TOWER_PHYSICAL:
    case RANKID_ELEMENT_TOWER_POISON:
    case RANKID_ELEMENT_TOWER_WATER:
    case RANKID_ELEMENT_TOWER_FIRE:
    case RANKID_ELEMENT_TOWER_THUNDER: return G::R(20200024);
    case RANKID_THREE_STAR: return G::R(21050007);
    case RANKID_TEAM_HELL_DAILY:
    case RANKID_TEAM_HELL_WEEK: return G::R(21170003);
    case RANKID_SVR_OPEN_FIN_CHAPTER: return G::R(21001034);
    case RANKID_SVR_OPEN_LEVEL: return G::R(21001035);
    case RANKID_SVR_OPEN_PLANT_COLLECT: return G::R(21001036);
    case RANKID_SVR_OPEN_THREE_STAR: return G::R(21003002);
    case RANKID_SVR_OPEN_ELEMENT_TOWER: return G::R(21060011);
    case RANKID_SVR_OPEN_SHENG_WU_LEVEL: return G::R(21060014);
    case RANKID_FARM_PROSPEROUSVAL: return G::R(21006046);
    case RANKID_GROTTO_ACT:
    case RANKID_CROSS_GROTTO_ACT: return G::R(21150018);
    default: return G::R(20200004);
  }
}

RankRowData RankedValue(int32_t rankId, const net::CSPlayerRankData& row, bool isOwn) {
  const uint64_t value = row.SpecParamCnt > 0 ? row.SpecParam[0] : 0;
  const net::CSRoleBaseShowData& player = *row.BaseShowData[0];
  const bool isMe = isOwn && CurPlayer();
  RankRowData data{.ShowsServer = SpansServers(rankId)};
  switch (static_cast<net::CSRankIDCommonList>(rankId)) {
    case RANKID_NOMAL_CHAPTER:
    case RANKID_SVR_OPEN_FIN_CHAPTER: data.Value = ChapterText(row, isOwn); break;
    case RANKID_ROLE_LEVEL: data.Value = G::R(20010097, isMe ? CurPlayer()->Level() : player.Level); break;
    case RANKID_SVR_OPEN_LEVEL: data.Value = G::R(20010097, value); break;
    case RANKID_ROLE_FIGHT_VAL:
      data.Value = TextConfigMgr::Numdispose(isMe ? CurPlayer()->FightVal : player.FightVal);
      data.ValueIcon = "battle";
      break;
    case RANKID_TEAM_HELL_DAILY:
    case RANKID_TEAM_HELL_WEEK:
      if (row.SpecParamCnt > 0) data.Value = G::R(21170018, value);
      break;
    case RANKID_TOWER: data.Value = value == 0 ? G::R(20330010) : G::R(20200022, value); break;
    case RANKID_WORLD_BOSS:
    case RANKID_CROSS_WORLD_BOSS: data.Value = TextConfigMgr::Numdispose(value); break;
    case RANKID_ELEMENT_TOWER_PHYSICAL:
    case RANKID_ELEMENT_TOWER_POISON:
    case RANKID_ELEMENT_TOWER_WATER:
    case RANKID_ELEMENT_TOWER_FIRE:
    case RANKID_ELEMENT_TOWER_THUNDER:
      data.Value = TowerText(rankId, value);
      data.ShowsPlants = true;
      break;
    case RANKID_FARM_PROSPEROUSVAL: data.ValueIcon = "zy_icon_fanrongdu"; [[fallthrough]];
    case RANKID_TRIAL:
    case RANKID_THREE_STAR:
    case RANKID_CROSS_PVP_DUEL:
    case RANKID_SVR_OPEN_PLANT_COLLECT:
    case RANKID_SVR_OPEN_THREE_STAR:
    case RANKID_SVR_OPEN_ELEMENT_TOWER:
    case RANKID_SVR_OPEN_SHENG_WU_LEVEL:
    case RANKID_SPRING_NIEN:
    case RANKID_GROTTO_ACT:
    case RANKID_CROSS_GROTTO_ACT: data.Value = Format("{0}", value); break;
    default: break;  // leagues say it themselves
  }
  return data;
}
