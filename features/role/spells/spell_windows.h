// The player's spells: which he takes into battles, which he can learn, and all about one of them.
// Others open them by name: AoShuMainUI {page}, AoShuDetailsUI {spell, whether he has it}.
#pragma once

#include "config/rows/skill_caster.h"
#include "features/role/spells/spells_ui.h"
#include "ui/attr/attr_row.h"
#include "ui/item_source/item_ways.h"
#include "ui/plant_item/plant_cells.h"
#include "ui/plant_item/skill_item.h"
#include "ui/spell_item/ao_shu_item.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/video_button/video_btn_item.h"
#include "ui/window/ui_window.h"

enum AoShuMainUIPageType : int32_t { None, Embattle, TuJian, Max };

// Four spells a row. The list is filled anew after changes, once a frame.
struct SpellPage : ChildPageBase {
  void RegisterEvent() override;
  void OnCreate() override { RefreshUI(); }

 protected:
  using Rows = RowList<ResDef::XianFaBaseConfig>;
  using SpellList = UILoopListViewWidget<AoShuItemGroup>;
  virtual void RefreshUI() = 0;
};

struct AoShuEmbattlePage : Bound<AoShuEmbattlePage, AoShuEmbattlePageView, SpellPage> {
  void BindMemberProperty() override { m_list = CreateWidget<SpellList>(m_scrollAoShu->GetNode()); }

 private:
  void RefreshUI() override;
  void InstallAoShu(Handle<AoShuItemWidget> item);

  Handle<SpellList> m_list;
  std::vector<Handle<AoShuItemWidget>> m_slots;
};

struct AoShuTuJianPage : Bound<AoShuTuJianPage, AoShuTuJianPageView, SpellPage> {
  void BindMemberProperty() override { m_list = CreateWidget<SpellList>(m_scrollAoShu->GetNode()); }

 private:
  void RefreshUI() override;
  Handle<SpellList> m_list;
};

struct AoShuMainUI : Bound<AoShuMainUI, AoShuMainUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentType; }
  bool IsFullScreen() override { return true; }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnAsked(const std::vector<int32_t>& numbers) override;

 private:
  template <class Page>
  void AddPage(AoShuMainUIPageType type);
  void RefreshRed();
  void OnSwitchPage(int32_t, int32_t page);

  Ref<SwitchPageMgr> m_pages;
};

// --- one spell

struct AoShuEffectItem : Bound<AoShuEffectItem, AoShuEffectItemView, UIWindowWidget> {
  void ShowTag(int32_t effect);
};
struct AoShuHighAttrItem : Bound<AoShuHighAttrItem, AoShuHighAttrItemView, UILoopItemWidget<AoShuHighAttrItem>> {
  void ShowLevel(const ResDef::XianFaLevelUpConfig& level, bool isReached);
};

struct AoShuDetailsUI : Bound<AoShuDetailsUI, AoShuDetailsUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override;
  void BindMemberProperty() override;
  void OnAsked(const std::vector<int32_t>& numbers) override;
  void OnClickUpLevelBtn();

 private:
  using Level = Ptr<const ResDef::XianFaLevelUpConfig>;
  void RefreshUI();
  void ShowSpell();
  void ShowSkill();
  void ShowAttrs();
  void ShowLevels();
  void ShowCost();
  void LeaveForWay();

  AoShuItemWidget::Row m_spell;
  bool m_isUnLock = false;  // whether the player has the spell, as whoever opened the window said
  int32_t m_level = 1;
  Level m_now, m_next;  // none: there is no higher level, or the player hasn't got the spell

  Handle<AoShuItemWidget> m_icon;
  Handle<SkillItem> m_skill;
  Handle<VideoBtnItem> m_video;
  Handle<PlantUpLvCostItem> m_cost;
  Handle<ItemWays> m_ways;
  Handle<UILoopListViewWidget<AoShuHighAttrItem>> m_levels;
  std::vector<Handle<AoShuEffectItem>> m_tags;
  std::vector<Handle<AttrRow>> m_attrs;
};
