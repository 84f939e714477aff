// The pages of ShengWuMainUI, which shows all divine beasts: the box from which they are drawn, those that the
// player has, and the handbook.
#pragma once

#include "features/role/beasts/beasts_ui.h"
#include "game/player/beasts/sheng_wu_data_mgr.h"
#include "ui/beast_item/sheng_wu_item.h"
#include "ui/claim/box_bar.h"
#include "ui/effect/replay.h"
#include "ui/tabs/child_page_base.h"

namespace net {
struct CSBuyBoxConfigEntry;
}

// --- Lists (list_pages.cpp)

struct ShengWuScrollItem : Bound<ShengWuScrollItem, ShengWuScrollItemView, UIWindowWidget> {
  void BindMemberProperty() override { m_item = CreateWidget<ShengWuItem>(m_itemShengWuItem); }
  void Init(const Ref<ShengWuData>& beast, ScrollType type);

 private:
  Handle<ShengWuItem> m_item;
};
struct ShengWuScrollItemList : Bound<ShengWuScrollItemList, ShengWuScrollItemListView, UIWindowWidget> {
  void Init(const ShengWuDataMgr::Beasts& beasts, int32_t quality, ScrollType type);

 private:
  std::vector<Handle<ShengWuScrollItem>> m_cells;
};

struct ShengWuScroll : Bound<ShengWuScroll, ShengWuScrollView, ChildPageBase> {
  void RegisterEvent() override;

 protected:
  virtual void Refresh() = 0;
  void RefreshUI(const ShengWuDataMgr::Beasts& beasts, ScrollType type);

 private:
  std::vector<Handle<ShengWuScrollItemList>> m_qualities;
};
struct ShengWuMainPage : Bound<ShengWuMainPage, ShengWuMainPageView, ShengWuScroll> {
 private:
  void Refresh() override { RefreshUI(ShengWuDataMgr::Instance().GetAllShengWuData(), ScrollType::Main); }
};
struct ShengWuTuJianPage : Bound<ShengWuTuJianPage, ShengWuTuJianPageView, ShengWuScroll> {
 private:
  void Refresh() override {
    RefreshUI(ShengWuDataMgr::Instance().GetAllShengWuDataContainNoActive(), ScrollType::TuJian);
  }
};

// --- The box (draw_page.cpp)

// None before the player has the level for it, or as long as the server has no such box.
Ref<net::CSBuyBoxConfigEntry> BeastBox();

struct ShengWuDrawCardUI : Bound<ShengWuDrawCardUI, ShengWuDrawCardUIView, ChildPageBase> {
  void RegisterEvent() override;
  void OnCreate() override;
  void OnClickRuleBtn();
  void OnClickOddsBtn();
  void OnClickSkipAnimBtn();
  void OnClickADBuyBtn();
  void OnClickSingleDrawBtn() { Draw(false); }
  void OnClickTenDrawBtn() { Draw(true); }

 private:
  void Refresh();
  void ShowSteps();
  void ShowButtons();
  void ShowFreeTime();
  void ShowSkip();
  void Draw(bool isTen);
  void Begin(bool isTen);
  void Send();

  Handle<BoxBar> m_boxes;
  int32_t m_reached = -1;  // the last step that the draws have reached
  Handle<GameTimer> m_drawing;
  bool m_isTen = false;
  Handle<UIEffectGo> m_petals, m_tenPetals;
};
