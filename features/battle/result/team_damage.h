// How two players shared the damage: each with his hero, pets and plants.
#pragma once

#include "features/battle/result/battle_result_ui.h"
#include "ui/plant_item/comm_head_item.h"
#include "ui/player_head/player_head_item.h"

namespace net {
struct CSFinChapterData;
struct CSNotifyFinChapter;
}  // namespace net

struct TeamPlayerSingleDmgItem
    : Bound<TeamPlayerSingleDmgItem, TeamPlayerSingleDmgItemView, UIEventItem<TeamPlayerSingleDmgItem>> {
  void BindMemberProperty() override {
    Head = CreateWidgetByType<CommHeadItem>(m_tfHead);
    Head->EnlargeLevel();
  }
  void ShowDamage(std::string_view name, int64_t damage, int64_t total);
  Handle<CommHeadItem> Head;
};

struct TeamPlayerPlantScrollItem
    : Bound<TeamPlayerPlantScrollItem, TeamPlayerPlantScrollItemView, UIEventItem<TeamPlayerPlantScrollItem>> {
  void RefreshDmgInfo(const net::CSFinChapterData& player);

 private:
  std::vector<Handle<TeamPlayerSingleDmgItem>> m_itemActorDmgs;
};

struct TeamPlayerTotalDmgInfoItem
    : Bound<TeamPlayerTotalDmgInfoItem, TeamPlayerTotalDmgInfoItemView, UIEventItem<TeamPlayerTotalDmgInfoItem>> {
  void BindMemberProperty() override { m_head = CreateWidgetByType<PlayerHeadItem>(m_tfHead); }
  // His share of all damage, 0 to 1.
  float RefreshDmgInfo(const net::CSFinChapterData& player);

 private:
  Handle<PlayerHeadItem> m_head;
};

struct TeamPlayerDamageCom : Bound<TeamPlayerDamageCom, TeamPlayerDamageComView, UIWindowWidget> {
  void BindMemberProperty() override;
  void Init(const net::CSNotifyFinChapter& result);
  void OnClickAddFriendBtn();

 protected:
  void Fill(const net::CSNotifyFinChapter& result, bool isWin, std::string_view title);

 private:
  void LikeOther(const net::CSFinChapterData& other);

  uint64_t m_curPlayerRoleId = 0;  // the other player
  Handle<UIEffectGo> m_effSaoGuang;
  Handle<TeamPlayerTotalDmgInfoItem> m_self, m_other;
  Handle<TeamPlayerPlantScrollItem> m_selfActors, m_otherActors;
};

struct TeamHellPlayerDamageCom : Bound<TeamHellPlayerDamageCom, TeamHellPlayerDamageComView, TeamPlayerDamageCom> {
  void Init(const net::CSNotifyFinChapter& result, bool isWin);
};
