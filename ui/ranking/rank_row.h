// A place of a ranking. Lists of places that nobody has yet end in empty rows.
//
//   row.Show(PlayerRow(*data, {.Value = score, .ValueIcon = "battle"}));
//   row.Show({.Place = 4});                                                nobody has this place yet
#pragma once

#include "base/list.h"
#include "ui/plant_item/comm_head_item.h"
#include "ui/player_head/player_head_item.h"
#include "ui/ranking/ranking_ui.h"
#include "ui/window/ui_loop_list.h"

namespace net {
struct CSPlayerRankData;
}

struct RankRowData {
  uint32_t Place = 0;                            // 0: he hasn't got one
  List<Ref<net::CSRoleBaseShowData>> Players{};  // one, or the two of a team
  std::string Name{};                            // of a league; else that of the players
  std::string Picture{};                         // of a league
  std::string Value{}, ValueIcon{};              // for what he has the place; hidden when empty
  bool ShowsPlants = false;                      // that fight for him
  bool IsOwn = false;                            // the player himself, below the list

  bool IsEmpty() const { return Players.empty() && Name.empty(); }
};

struct RankRow : Bound<RankRow, RankRowView, UILoopItemWidget<RankRow>> {
  using UIWindowBase::Show;
  void BindMemberProperty() override;

  // A tap on a head; empty: his card opens.
  Delegate<void(const Ref<net::CSRoleBaseShowData>&)> OnPlayer;

  void Show(const RankRowData& data);

 private:
  void ShowPlants(const net::CSRoleBaseShowData& player);
  void TapHead(const Ref<net::CSRoleBaseShowData>& player);

  float m_nameAt = 0;
  Vec2 m_nameSize;  // beside one head
  std::vector<Handle<PlayerHeadItem>> m_heads;
  std::vector<Handle<CommHeadItem>> m_plants;
};

// His place and the players; the rest as in `data`.
RankRowData PlayerRow(const net::CSPlayerRankData& player, RankRowData data = {});
