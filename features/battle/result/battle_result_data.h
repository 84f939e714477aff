// What the player's hero, pets and plants did to common monsters and to bosses.
#pragma once

#include "client/battle/control/battle_result_data_mgr.h"
#include "features/battle/hud/hud_widgets.h"
#include "features/battle/result/battle_result_ui.h"
#include "ui/plant_item/comm_head_item.h"
#include "ui/window/ui_window.h"

namespace net {
struct CSNotifyFinChapter;
}

struct BattleResultDataUIActorItem
    : Bound<BattleResultDataUIActorItem, BattleResultDataUIActorItemView, UIWindowWidget> {
  void BindMemberProperty() override;
  // `totals`: the damage of the player's hero, pets and plants together.
  void ShowDamage(std::string_view name, DamageShare damage, DamageShare totals);
  Handle<CommHeadItem> Head;

 private:
  std::vector<Handle<BattlePauseDamageWidget>> m_damageList;
};

struct BattleResultDataUI : Bound<BattleResultDataUI, BattleResultDataUIView, UIWindow> {
  UIWindowType GetWindowType() override { return UIWindowType::WindowMaxTop; }
  ModalType GetModalType() override { return ModalType::TransparentHaveClose; }

  // The hero comes first, then the others by their damage.
  void Init(const Ref<net::CSNotifyFinChapter>& result);

 private:
  std::vector<Handle<BattleResultDataUIActorItem>> m_actorList;
};
