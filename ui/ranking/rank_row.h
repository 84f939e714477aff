// A place of a ranking. Lists of places that nobody has yet end in empty rows.
//
//   row.Show(PlayerRow(*data, {.Value = score, .ValueIcon = "battle"}));
//   row.Show({.Place = 4});                                                nobody has this place yet
//   row.Show(OwnRow(*ranking, 100, {.Value = score}));                     the player himself, below the list
#pragma once

#include <optional>

#include "base/list.h"
#include "ui/league/league_flag_item.h"
#include "ui/plant_item/comm_head_item.h"
#include "ui/player_head/player_head_item.h"
#include "ui/ranking/ranked_player.h"
#include "ui/ranking/ranking_ui.h"
#include "ui/social/comm_title_widget.h"
#include "ui/window/ui_loop_list.h"

namespace net {
struct CSPlayerRankData;
}
struct Ranking;

struct RankRowData {
  uint32_t Place = 0;                            // 0: he hasn't got one
  List<Ref<net::CSRoleBaseShowData>> Players{};  // one, or the two of a team
  std::string Name{};                            // of a league; else that of the players
  std::optional<RankedLeague> League{};          // its emblem
  std::string Second{};                          // a line below the name
  std::string Value{}, ValueIcon{};              // for what he has the place; hidden when empty
  std::string Gain{}, GainIcon{};                // what the place brings, below the value
  std::string Empty{};                           // instead of "nobody yet"
  bool ShowsPlants = false;                      // that fight for him
  bool ShowsTitle = false;
  bool ShowsServer = false;      // in rankings of several servers
  bool ShowsLevel = true;        // on the heads
  bool IsOwn = false;            // the player himself, below the list
  Delegate<void()> OnTap{};      // of the emblem
  Delegate<void()> OnTapGain{};  // none: it explains nothing

  bool IsEmpty() const { return !IsOwn && Players.empty() && Name.empty(); }
};

struct RankRow : Bound<RankRow, RankRowView, UILoopItemWidget<RankRow>> {
  using UIWindowBase::Show;
  void BindMemberProperty() override;

  void Show(const RankRowData& data);
  void OnClickGainBtn() { m_tapGain(); }
  RankedTips Tips;  // of taps on heads, but for those below the list

 private:
  void ShowPlace(const RankRowData& data);
  void ShowHeads(const RankRowData& data);
  void ShowName(const RankRowData& data);
  void ShowPlants(const net::CSRoleBaseShowData& player);
  void ShowGlow(uint32_t place);
  void TapHead(const Ref<net::CSRoleBaseShowData>& player);

  bool m_isOwn = false;
  Delegate<void()> m_tapGain;
  Handle<LeagueFlagItem> m_league;
  Vec2 m_nameAt;
  Vec2 m_nameSize;  // beside one head
  std::vector<Handle<PlayerHeadItem>> m_heads;
  std::vector<Handle<CommHeadItem>> m_plants;
  Handle<CommTitleWidget> m_title;
  std::array<Handle<UIEffectGo>, 6> m_glows;  // behind and before the first three places
};

// His place and the players; the rest as in `data`.
RankRowData PlayerRow(const net::CSPlayerRankData& player, RankRowData data = {});
// The player himself. Behind `shownPlaces` he counts as without a place.
RankRowData OwnRow(const Ranking& ranking, int32_t shownPlaces, RankRowData data = {});
