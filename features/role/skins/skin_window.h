// The window of one kind of skins: the player's clothes, or his guns. It shows what he wears, on the page of skins
// the selected one.
//
//   struct FashionUI : Bound<FashionUI, FashionUIView, SkinWindow> { ... };
//   window FashionUI : SkinWindow            its layout
#pragma once

#include "config/rows/fashion.h"
#include "features/role/skins/skill_plans.h"
#include "features/role/skins/skin_window_ui.h"
#include "game/player/skins/player_fashion_data.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/ui_window.h"

struct SkinWindow : Bound<SkinWindow, SkinWindowView, UIWindow> {
  using FashionType = ResDef::FashionType;

  ModalType GetModalType() override { return ModalType::TransparentType; }
  bool IsFullScreen() override { return true; }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnDestroy() override;
  void SwitchPage(int32_t page) { m_pages->SwichPage(page); }

 protected:
  virtual FashionType Type() const = 0;
  virtual void AddTabs() = 0;
  // Shows the selected skin on the player; 0: what he wears.
  virtual void ShowSkin(uint32_t skin) = 0;
  virtual void RefreshRedPoint();
  void ShowNews();

  template <class T>
  void AddTab(int32_t page, int32_t text, std::string_view icon, std::string_view iconUnselected) {
    m_pages->BindChildPage<T>(page, text);
    m_pages->CreateSingleTab<SwitchTabItem>(page, m_itemTab);
    m_pages->SetTabIcon(page, icon, iconUnselected);
  }
  // The pages that both kinds have: all skins, and the slots for their skills.
  template <class SkinsPage>
  void AddSkinTabs(int32_t skins, int32_t skills, int32_t text, std::string_view icon,
                   std::string_view iconUnselected) {
    m_skinTab = skins;
    m_skillTab = skills;
    AddTab<SkinsPage>(skins, text, icon, iconUnselected);
    AddTab<FashionSkillPage>(skills, 21001093, "role_icon_jn_pre", "role_icon_jn_nor");
  }

  Ref<SwitchPageMgr> m_pages;

 private:
  void OnSwitchPage(int32_t, int32_t page);
  void OnSelect(FashionType type, Ref<FashionInfo> skin);
  void ShowFigure();

  Ref<FashionInfo> m_selected;  // the skin that is selected on the page of skins
  int32_t m_skinTab = 0;
  int32_t m_skillTab = 0;
  int32_t m_shownTab = SwitchPageMgr::kNone;
};
