// What thieves and dogs use, for as long as it works: some time, or for some thefts. A strip of small pictures
// shows it, and a tap on one of them opens a balloon that explains all of them:
//
//   m_buffs->InitWidget({.Role = m_owner, .IsTop = true});          m_buffs = CreateWidgetByType<...>(m_tfBuffs)
#pragma once

#include "config/rows/home_farm.h"
#include "features/farm/guard/farm_guard_ui.h"
#include "ui/window/ui_event_item.h"
#include "ui/window/ui_window.h"

using FarmBuffType = ResDef::STEALL_ITEM_BUFF_TYPE;

struct FarmBuff {
  Ptr<const ResDef::HomeStealItemConfig> Row;
  uint32_t Until = 0;  // server time; 0: it ends after so many uses:
  uint32_t UsesLeft = 0;
};
// Whether the thing works for a number of uses, whatever else its row says of time.
bool CountsByUses(const ResDef::HomeStealItemConfig& row);

struct FarmBuffView {
  uint64_t Role = 0;                                             // whose buffs are shown; 0: the player's
  FarmBuffType Type = FarmBuffType::STEALL_ITEM_BUFF_TYPE_NONE;  // none: all
  bool WithArrest = false;                                       // the player's own arrest counts, too
  bool IsTop = false;                                            // the balloon hangs below, else it stands above
};
List<FarmBuff> BuffsOf(const FarmBuffView& view);  // the buffs that still work

class HomeStealUsingItem
    : public Bound<HomeStealUsingItem, HomeStealUsingItemView, UIEventItem<HomeStealUsingItem>> {
 public:
  void OnCreate() override { BindClickEvent<&HomeStealUsingItem::OnTapped>(this); }
  void InitItem(const FarmBuff& buff, const FarmBuffView& view);
  const FarmBuffView& View() const { return m_view; }

 private:
  void OnTapped(Handle<HomeStealUsingItem>);
  FarmBuffView m_view;
};

struct HomeStealUsingItemListWidget
    : Bound<HomeStealUsingItemListWidget, HomeStealUsingItemListWidgetView, UIWindowWidget> {
  void RegisterEvent() override;
  void OnUpdate() override;
  void InitWidget(const FarmBuffView& view);

 private:
  void Refresh() { InitWidget(m_view); }
  FarmBuffView m_view;
  uint32_t m_firstEnd = 0;  // server time of the first buff that ends; 0: none ends by itself
  std::vector<Handle<HomeStealUsingItem>> m_icons;
};

// --- the balloon

struct HomeStealUseItemTipsUIItem
    : Bound<HomeStealUseItemTipsUIItem, HomeStealUseItemTipsUIItemView, UIWindowWidget> {
  void InitItem(const FarmBuff& buff, bool isLast);
  void OnClickTriggerBtn();
};

struct HomeStealUseItemTipsUI : Bound<HomeStealUseItemTipsUI, HomeStealUseItemTipsUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentHaveClose; }
  void RegisterEvent() override;
  void InitUI(const HomeStealUsingItem& tapped);

 private:
  void Refresh();
  FarmBuffView m_view;
  std::vector<Handle<HomeStealUseItemTipsUIItem>> m_rows;
};
