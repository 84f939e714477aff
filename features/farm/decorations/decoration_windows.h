// All about one decoration: a celebration when the player gets it, and the tips of the goods that bring one.
#pragma once

#include "features/farm/decorations/farm_decorations_ui.h"
#include "features/role/skins/good_news.h"
#include "ui/item/item_tip.h"
#include "ui/window/tip_layer.h"

namespace ResDef {
struct HomeDecorationConfig;
}

struct HomeDecorationActiveUI
    : Bound<HomeDecorationActiveUI, HomeDecorationActiveUIView, GoodNews<HomeDecorationActiveUI>> {
  bool PopsIn() override { return false; }
  void OnCreate() override;
  void InitUI(const ResDef::HomeDecorationConfig& decoration);
};

struct DecorationTip : Bound<DecorationTip, DecorationTipView, UIWindowWidget> {
  void ShowItem(const ItemTipAsk& ask, UIWindow& window);

 private:
  void ShowDecoration(const ResDef::HomeDecorationConfig& decoration);
  std::vector<Handle<AttrRow>> m_attrs;
};

struct HomeDecorationItemTipsUI : Bound<HomeDecorationItemTipsUI, HomeDecorationItemTipsUIView, UIWindow>,
                                  ShowsItem {
  UIWindowType GetWindowType() override { return AboveOthers(*this); }
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void ShowItem(const ItemTipAsk& ask) override { CreateWidget<DecorationTip>(m_itemTip)->ShowItem(ask, *this); }
};
// The tips of goods that bring a whole scenery.
struct HomeBgDecorationItemTipsUI : Bound<HomeBgDecorationItemTipsUI, HomeBgDecorationItemTipsUIView, UIWindow>,
                                    ShowsItem {
  UIWindowType GetWindowType() override { return AboveOthers(*this); }
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void ShowItem(const ItemTipAsk& ask) override { CreateWidget<DecorationTip>(m_itemTip)->ShowItem(ask, *this); }
};
