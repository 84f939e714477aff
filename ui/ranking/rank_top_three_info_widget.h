// The podium of a ranking: the first three players as figures. A tap on one shows his card.
#pragma once

#include <array>

#include "ui/model/ui_actor_widget.h"
#include "ui/plant_item/comm_head_item.h"
#include "ui/ranking/ranking_ui.h"
#include "ui/window/ui_event_item.h"

namespace net {
struct CSPlayerRankData;
}

// One of them. Without a player its place is empty.
struct RankUIShowModelItem
    : Bound<RankUIShowModelItem, RankUIShowModelItemView, UIEventItem<RankUIShowModelItem>> {
  void RefreshItem(const Ref<net::CSPlayerRankData>& data, int32_t place);
  void ShowPlayerInfoDetail(bool showDetail, bool showPlan);  // his level; the plants that fight for him
  void ShowFightValInfo(bool isShown, uint64_t value);

  Ref<net::CSPlayerRankData> m_curPlayerdata;

 private:
  Handle<UIActorWidget> m_actor;
  std::vector<Handle<CommHeadItem>> m_plants;
};

struct RankTopThreeInfoWidget : Bound<RankTopThreeInfoWidget, RankTopThreeInfoWidgetView, UIWindowWidget> {
  void BindMemberProperty() override;
  void RegisterEvent() override;

  // From the ranking that the player looks at now. False for a type that isn't one.
  bool RefreshData(int32_t rankType);
  void RefreshData(int32_t rankType, bool showDetail, bool showPlan, bool showFightValue, bool showRankValue);
  void ShowAllPlayerInfoDetail(bool showDetail, bool showPlan, bool showFightValue, bool showRankValue);
  void RefreshCurWidget();

 private:
  void OnClickPlayer(Handle<RankUIShowModelItem> item);

  int32_t m_currRankType = 0;
  std::array<Handle<RankUIShowModelItem>, 3> m_playerItems;
};
