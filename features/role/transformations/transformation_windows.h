// The windows of transformations. Others open BianShenUI by its name, and one of them by an event of IBianShenUI.
#pragma once

#include "features/role/transformations/transformation_cards.h"
#include "ui/attr/attr_row.h"
#include "ui/claim/box_bar.h"
#include "ui/growth/growth_price.h"
#include "ui/growth/growth_window.h"
#include "ui/growth/smelt_panel.h"
#include "ui/item/gm_grant.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/browse.h"
#include "ui/window/tip_layer.h"

namespace ResDef {
struct BianShenCollectConfig;
}

struct BianShenUI : Bound<BianShenUI, BianShenUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentType; }
  bool IsFullScreen() override { return true; }
  void OnCreate() override;

 private:
  Ref<SwitchPageMgr> m_pages;
};

struct BianShenShangZhenPage : Bound<BianShenShangZhenPage, BianShenShangZhenPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnPageShowed(int32_t, int32_t) override { Refresh(); }
  void OnClickPlanBtn();

 private:
  void Refresh();
  void OnClickBianShenItem(Handle<BianShenItem> card);
  void OnClickModel(Handle<BianShenModelItem>) { OnClickPlanBtn(); }

  std::vector<Handle<BianShenModelItem>> m_models;
  Handle<UILoopListViewWidget<BianShenItemGroup>> m_list;
};

struct BianShenCollectAwardPage : Bound<BianShenCollectAwardPage, BianShenCollectAwardPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnClickLeftBtn() { ShowBigAward(m_shown - 1, -1); }
  void OnClickRightBtn() { ShowBigAward(m_shown + 1, 1); }

 private:
  void Refresh();
  bool IsTaken(const ResDef::BianShenCollectConfig& row) const;
  ptrdiff_t FirstAhead() const;
  bool ShowBigAward(ptrdiff_t from, ptrdiff_t direction);
  void OnClickTab(Handle<SwitchTabItem> tab);
  void OnClaim(int32_t place);

  uint32_t m_collection = 0;
  RowList<ResDef::BianShenCollectConfig> m_rows;
  ptrdiff_t m_shown = 0;  // the step whose transformation is shown
  std::vector<Handle<SwitchTabItem>> m_tabs;
  Handle<BoxStrip> m_steps;
  Handle<UIActorWidget> m_model;
};

enum BianShenFosterType : int32_t { UP_LV, UP_STAR, SMELT };

struct BianShenTop : Bound<BianShenTop, BianShenTopView, GrowthTop> {
  void ShowInfo(const BianShenInfo& info);

 private:
  uint32_t m_type = 0;
  Handle<UIActorWidget> m_model;
};

// A transformation that the player owns: its levels, its stars, and what refining adds.
struct BianShenFosterMainUI : Bound<BianShenFosterMainUI, BianShenFosterMainUIView, GrowthWindow> {
  void RegisterEvent() override;
  void OnCreate() override;
  void InitUI(uint32_t bianshenType);

 private:
  void Refresh() override;
  void Browse(bool back) override;
  void Show(const Ref<BianShenInfo>& info);

  Ref<BianShenInfo> m_info;
  ::Browse<Ref<BianShenInfo>> m_infos;
  Handle<BianShenTop> m_top;
};

// Levels and stars look alike, so they share a page.
struct BianShenGrowthPage : Bound<BianShenGrowthPage, BianShenGrowthPageView, ChildPageBase> {
  void OnPageShowed(int32_t, int32_t way) override;
  void RefreshCurrentChildPage() override;
  void OnClickUpBtn();

 private:
  void ShowStep();
  void ShowAttrs();
  void ShowCosts();
  bool IsHighest() const { return m_way == UP_LV ? m_info->IsMaxLv() : m_info->IsMaxStarLv(); }
  void RequestStar();

  Ref<BianShenInfo> m_info;
  BianShenFosterType m_way = UP_LV;
  std::vector<Handle<PlantUpLvCostItem>> m_costs;
  std::vector<Handle<SkillItem>> m_skills;
  std::vector<Handle<AttrRow>> m_attrs;
  std::vector<Handle<StarItem>> m_curStars;
  std::vector<Handle<StarItem>> m_nextStars;
};

struct BianShenSmeltPage : Bound<BianShenSmeltPage, BianShenSmeltPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void OnPageShowed(int32_t, int32_t) override { RefreshCurrentChildPage(); }
  void RefreshCurrentChildPage() override;
  void OnClickUpLvBtn() { SayNotYet(); }
  void OnClickUpLvMultipBtn() { SayNotYet(); }
  void OnClickTuPoBtn() { SayNotYet(); }

 private:
  static void SayNotYet();  // tells the player that there is nothing to refine yet
  Handle<SmeltPanel> m_smelt;
};

struct BianShenItemTipsUI : Bound<BianShenItemTipsUI, BianShenItemTipsUIView, UIWindow> {
  UIWindowType GetWindowType() override { return AboveOthers(*this); }
  ModalType GetModalType() override { return ModalType::UndertintHaveClose; }
  bool PopsIn() override { return false; }
  void InitUI(uint32_t type, bool canUse);
  void OnClickUseBtn() {}  // nobody who opens this window lets it be used

 private:
  std::vector<Handle<SkillItem>> m_skills;
  Handle<UIActorWidget> m_model;
};
