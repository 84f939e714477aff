// The window in which one of many things grows: a plant, a pet, a weapon.
//
//   struct PetFosterMainUI : Bound<PetFosterMainUI, PetFosterMainUIView, GrowthWindow> { ... };
//   window PetFosterMainUI : GrowthWindow        its layout
//
//   GrowthWindow::OnCreate();
//   AddPages<PetLevelPage, PetStarPage>();
//   m_top = MakeTop<PetTop>();
#pragma once

#include "game/text/text_config_mgr.h"
#include "ui/growth/growth_window_ui.h"
#include "ui/plant_item/star_row.h"
#include "ui/popup/fight_info.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/ui_window.h"
#include "ui/window/ui_window_widget.h"

class CurrencyDisplayBlock;

// The head of the window: what grows, its name and stars, and arrows to its neighbours.
struct GrowthTop : Bound<GrowthTop, GrowthTopView, UIWindowWidget> {
  Delegate<void(bool back)> OnBrowse;
  void ShowArrows(bool hasBefore, bool hasAfter);
  // Plays the effect once, from its beginning.
  void Play(uint32_t effect, Handle<Node> place);

  void OnClickLastBtn() { OnBrowse(true); }
  void OnClickNextBtn() { OnBrowse(false); }

 protected:
  void ShowName(std::string_view name, int32_t quality, std::string_view qualityPicture);
  void ShowGlow(int32_t quality, bool isHybrid = false);
  void ShowStarRow(uint32_t star, StarRow shown) { ShowStars(*this, m_stars, m_tfStarNode, star, shown); }

 private:
  std::vector<Handle<StarItem>> m_stars;
  uint32_t m_glowId = 0;
  Handle<UIEffectGo> m_glow;
  Dict<uint32_t, Handle<UIEffectGo>> m_effects;
};

struct GrowthWindow : Bound<GrowthWindow, GrowthWindowView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentType; }
  bool IsFullScreen() override { return true; }
  void RegisterEvent() override;
  void OnCreate() override;
  virtual void Refresh() = 0;

 protected:
  enum Way : int32_t { Levels, Stars };  // the tabs

  virtual void Browse(bool back) = 0;

  // Icons are names without their end: "01" while the tab is chosen, else "02".
  template <class LevelPage, class StarPage>
  void AddPages(std::string_view levelIcon = {}, std::string_view starIcon = {}) {
    m_pages->BindChildPage<LevelPage>(Levels, texts::kLevelUp);
    m_pages->BindChildPage<StarPage>(Stars, 20360089);
    m_pages->CreatTab<SwitchTabItem>(Levels, m_itemTab, false, false);
    SetTabIcon(Levels, levelIcon);
    SetTabIcon(Stars, starIcon);
  }
  template <class T>
  Handle<T> MakeTop() {
    Handle<T> top = CreateWidgetByType<T>(m_tfTopNode);
    top->OnBrowse = Delegate<void(bool)>::Of<&GrowthWindow::Browse>(this);
    return top;
  }

  Ref<SwitchPageMgr> m_pages;
  Handle<CurrencyDisplayBlock> m_purse;
  Handle<CommonFightInfoWidget> m_fight;

 private:
  void SetTabIcon(Way way, std::string_view icon);
};
