// Who did how much in a duel: the hero, his pets and plants, and their shares of what their side did.
#pragma once

#include <functional>

#include "base/list.h"
#include "base/ref.h"
#include "features/challenges/duel/duel_results_ui.h"
#include "ui/plant_item/comm_head_item.h"
#include "ui/window/ui_window.h"

namespace net {
struct CSFinChapterData;
struct CSFinChapterPetEntry;
struct CSFinChapterPlantData;
struct CSNotifyFinChapter;
struct CSPVPBattleRecordEntry;
struct CSPVPBattleRecordStatEntry;
struct CSRoleBaseShowData;
}  // namespace net

struct PvpDamageResultUIInfoItem
    : Bound<PvpDamageResultUIInfoItem, PvpDamageResultUIInfoItemView, UIWindowWidget> {
  using UIWindowBase::Show;
  void BindMemberProperty() override { Head = CreateWidget<CommHeadItem>(m_itemHead); }
  void Show(const std::string& name, int64_t damage, int64_t total);
  Handle<CommHeadItem> Head;
};

// The damage of one side.
struct PvpDamageResultUIInfoItemGroup
    : Bound<PvpDamageResultUIInfoItemGroup, PvpDamageResultUIInfoItemGroupView, UIWindowWidget> {
  void Init(const Ref<net::CSRoleBaseShowData>& player, const net::CSPVPBattleRecordStatEntry& stats);
  void Init(const net::CSFinChapterData& result);

 private:
  using Pets = List<Ref<net::CSFinChapterPetEntry>>;
  using Plants = List<Ref<net::CSFinChapterPlantData>>;
  void ShowAll(const Ref<net::CSRoleBaseShowData>& player, int64_t damage, const Pets& pets, const Plants& plants,
               int64_t total);
  std::vector<Handle<PvpDamageResultUIInfoItem>> m_infoItems;
};

// The sides of a result: the player's own, and the other one. Either may be missing.
struct DuelSides {
  explicit DuelSides(const net::CSNotifyFinChapter& result);
  Ref<net::CSFinChapterData> Self, Other;
};

// Of a duel that the player has just fought.
struct PvpBattleResultDataUI : Bound<PvpBattleResultDataUI, PvpBattleResultDataUIView, UIWindow> {
  UIWindowType GetWindowType() override { return UIWindowType::WindowMaxTop; }
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnCreate() override;
};

// Opened for a duel from the reports.
struct PvpDamageResultUI : Bound<PvpDamageResultUI, PvpDamageResultUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void Init(const Ref<net::CSPVPBattleRecordEntry>& report);

 private:
  void ShowTime(const net::CSPVPBattleRecordEntry& report);
};
