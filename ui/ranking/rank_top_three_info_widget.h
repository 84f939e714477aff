// The podium of a ranking: the first three players as figures on their steps. It follows the ranking by itself; a
// tap on a figure shows the player's card.
//
//   m_podium->RefreshData(RANKID_WORLD_BOSS, true, false, true, true);
#pragma once

#include <array>
#include <functional>
#include <optional>

#include "game/text/text_config_mgr.h"
#include "ui/model/ui_actor_widget.h"
#include "ui/plant_item/comm_head_item.h"
#include "ui/ranking/ranked_player.h"
#include "ui/ranking/ranking_ui.h"
#include "ui/social/comm_give_like_widget.h"
#include "ui/social/comm_title_widget.h"
#include "ui/style/house.h"
#include "ui/window/ui_event_item.h"

namespace net {
struct CSPlayerRankData;
}

// What sets a place apart.
struct PodiumPlace {
  Color Name = kNoColor, Outline = kNoColor;
  TextId Free{};  // while nobody stands there; else the usual words, once the ranking is known
  std::optional<RankedLeague> League{};  // the league that the player stands for
};

// One step of the podium. Without a player it is empty.
struct RankUIShowModelItem
    : Bound<RankUIShowModelItem, RankUIShowModelItemView, UIEventItem<RankUIShowModelItem>> {
  void BindMemberProperty() override;

  // `baseDataIndex`: which of the players who share that place.
  void RefreshItem(int32_t rankType, const Ref<net::CSPlayerRankData>& data, int32_t rank,
                   int32_t baseDataIndex = 0, const PodiumPlace& place = {});
  void ShowPlayerInfoDetail(bool isShow, bool showPlan);      // his name and likes; the plants that fight for him
  void ShowFightValInfo(bool isShowFight, uint64_t specVal);  // 0: the player's own fight value
  void ShowValue(const std::string& value, const std::string& icon);  // hidden when empty
  void CloseModelLikeBtn();                                           // never shown again

  Ref<net::CSPlayerRankData> m_curPlayerdata;
  Ref<net::CSRoleBaseShowData> Player() const;  // none: nobody stands there

 private:
  void SetPlayerInfo();
  void ShowPodiumPlace(const PodiumPlace& place);
  void CheckLike();
  void OnClickLikeBtn();

  int32_t m_rankListType = 0;
  int32_t m_rank = 0;
  int32_t m_baseDataIndex = 0;
  bool m_isCloseLikeBtn = false;
  Handle<UIActorWidget> m_actorModel;
  Handle<CommTitleWidget> m_title;
  Handle<CommGiveLikeWidget> m_like;
  std::vector<Handle<CommHeadItem>> m_planPlantItems;
};

struct RankTopThreeInfoWidget : Bound<RankTopThreeInfoWidget, RankTopThreeInfoWidgetView, UIWindowWidget> {
  void BindMemberProperty() override;
  void RegisterEvent() override;

  // False for a type that isn't one. Which details of the players are seen stays as it was, also for new players.
  bool RefreshData(int32_t rankType);
  void RefreshData(int32_t rankType, bool showDetail, bool showPlan, bool showFightValue, bool showRankValue);
  void ShowAllPlayerInfoDetail(bool showDetail, bool showPlan, bool showFightValue, bool showRankValue);
  void CloseLikes();

  // Who stands on a place, where it isn't the ranking's own order; and what he has, where it isn't a fight value.
  std::function<Ref<net::CSPlayerRankData>(int32_t rank)> PlayerAt;
  std::function<std::string(const net::CSPlayerRankData&)> ValueOf;
  std::string ValueIcon;
  std::function<PodiumPlace(int32_t rank)> LookOf;
  RankedTips Tips;                                            // of taps on figures
  std::function<void(const net::CSRoleBaseShowData&)> OnTap;  // in place of the player's card

 private:
  void RefreshCurWidget();
  void ShowDetails(RankUIShowModelItem& item);
  void OnClickPlayer(Handle<RankUIShowModelItem> item);

  int32_t m_currRankType = 0;
  bool m_showDetail = true, m_showPlan = false, m_showFightValue = false, m_showRankValue = false;
  std::array<Handle<RankUIShowModelItem>, 3> m_playerItems;
};
