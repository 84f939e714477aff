// The pages of the realm's window. Each lives in a file of its own.
#pragma once

#include <string>

#include "config/rows/attribute.h"
#include "config/rows/function.h"
#include "config/rows/player_level.h"
#include "engine/ui/button.h"
#include "features/role/realm/realm_ui.h"
#include "game/talents/awakening.h"
#include "game/talents/talent_mgr.h"
#include "ui/attr/attr_row.h"
#include "ui/attr/text_row.h"
#include "ui/effect/ui_effect_go.h"
#include "ui/item/cost_item.h"
#include "ui/model/ui_actor_widget.h"
#include "ui/tabs/child_page_base.h"
#include "ui/window/ui_event_item.h"
#include "ui/window/ui_loop_list.h"

namespace ResDef {
struct NormalTalentConfig;
struct SpecialTalentConfig;
}  // namespace ResDef

// How the sum of an attribute reads; without a display row it is hidden.
AttrRowData SumRow(const ResDef::ResAttrImpactData& sum);

// --- awakening (awake_page.cpp)

// Leads to the awakening of one function, and shows how far it is.
struct AwakeEnterItem : Bound<AwakeEnterItem, AwakeEnterItemView, UIWindowWidget> {
  void RegisterEvent() override;
  void Init(ResDef::FuncType function);
  void UpdateSelectState(ResDef::FuncType selected);

 private:
  void UpdateData();
  void Jump();
  ResDef::FuncType m_funcType{};
};

// Shows it at its place on another page, as soon as the function to awaken is open.
void ShowAwakening(UIWindowBase& page, Item<AwakeEnterItemView> place, Handle<AwakeEnterItem>& entry,
                   ResDef::FuncType function);

struct AttrAwakeUI : Bound<AttrAwakeUI, AttrAwakeUIView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void Init(ResDef::FuncType function);
  void OnClickRuleBtn();
  void OnClickGobalAttrBtn();
  void OnClickInfuseBtn();

 private:
  void UpdateData();
  void ShowAttrs(const ResDef::AwakeConfig& now, Ptr<const ResDef::AwakeConfig> next);

  ResDef::FuncType m_funcType{};
  Handle<UIActorWidget> m_actorModel;
  std::vector<Handle<AwakeEnterItem>> m_awakeEnterItems;
  std::vector<Handle<AttrRow>> m_attrItems;
  Handle<CostItem> m_costItem;
  Handle<CostItem> m_costMoney;
};

// What all awakenings give together.
struct AwakeGobalAttrUI : Bound<AwakeGobalAttrUI, AwakeGobalAttrUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnCreate() override;

 private:
  std::vector<Handle<AttrRow>> m_itemList;
};

// --- talents (talent_page.cpp, talent_windows.cpp)

struct LevelTalentItem : Bound<LevelTalentItem, LevelTalentItemView, UIEventItem<LevelTalentItem>> {
  void RegisterEvent() override;
  void OnCreate() override;
  // `place`: the talent's place in its row, from 1 on.
  void Init(const ResDef::NormalTalentConfig& talent, int32_t row, int32_t place);
  void OnClickIconBtn();

 private:
  void ShowLinks(int32_t row, int32_t place);
  void ShowRed();
  void OnUnlocked(uint32_t row);
  void HideUnlock() { m_goUnlock->SetActive(false); }
  Ptr<const ResDef::NormalTalentConfig> m_talent;
  Handle<UIEffectGo> m_unlockEffect;
};

struct SpecialTalentItem : Bound<SpecialTalentItem, SpecialTalentItemView, UIWindowWidget> {
  void RegisterEvent() override;
  void OnCreate() override;
  // Rows without a talent of their own show the way to the next one.
  void Init(Ptr<const ResDef::SpecialTalentConfig> talent, int32_t row);
  void OnClickIconBtn();

 private:
  void ShowRed();
  void OnUnlocked(uint32_t talent);
  void HideUnlock() { m_goUnlock->SetActive(false); }
  Ptr<const ResDef::SpecialTalentConfig> m_talent;
  Handle<UIEffectGo> m_unlockEffect;
};

struct CharacterTalentItem
    : Bound<CharacterTalentItem, CharacterTalentItemView, UILoopItemWidget<CharacterTalentItem>> {
  void Init(int32_t row);

 private:
  void ShowLight(int32_t row);
  void SetLight(float height) { m_imgLight->GetNode()->GetRect()->SizeDelta.y = height; }
  int32_t m_row = -1;
  std::vector<Handle<LevelTalentItem>> m_talentLis;
  Handle<SpecialTalentItem> m_specialItem;
};

struct CharacterTalentUI : Bound<CharacterTalentUI, CharacterTalentUIView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnUpdate() override;
  void OnVisible() override;
  void OnHidden() override;
  void OnDestroy() override;
  void OnClickDescBtn();
  void OnClickAttrBtn();
  void OnClickUnLockAllBtn();

 private:
  void OnTalents();
  void OnNewTalent(uint32_t row);
  void MoveLater(float seconds);
  void MoveLastestNormalTalentToMid();
  void ShowAwakening();
  void Refresh();

  Handle<UILoopListViewWidget<CharacterTalentItem>> m_rows;
  Handle<AwakeEnterItem> m_awakeEnterItem;
  Handle<GameTimer> m_delayTimer;
  uint32_t m_lightLevel = 0;     // the level at which the light ends
  bool m_hasDragScroll = false;  // the player has scrolled since the last new talent
};

// One talent: what it gives, what it costs, and the button that activates it.
struct TalentLevelUpTipsUI : Bound<TalentLevelUpTipsUI, TalentLevelUpTipsUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentHaveClose; }
  void RegisterEvent() override;
  void Init(const ResDef::NormalTalentConfig& talent, const Node& tapped);
  void Init(const ResDef::SpecialTalentConfig& talent, const Node& tapped);
  void OnClickItemBtn();
  void OnClickLevelUpBtn();

 private:
  enum class State { Active, TooEarly, Next, TooLow };
  template <class Row>
  void Show(const Row& talent, uint32_t id, uint32_t active, const Node& tapped);
  void ShowCost();
  void OnTalents();

  Delegate<void()> m_activate;
  Delegate<bool()> m_isActive;
  int32_t m_itemID = 0;
  int32_t m_itemNeedNum = 0;
  ResDef::CurrencyType m_money{};
  uint32_t m_moneyNeeded = 0;
};

// What all active talents give together, and the skills that come with them.
struct TalentAttributeInfoUI : Bound<TalentAttributeInfoUI, TalentAttributeInfoUIView, UIWindow> {
  void OnCreate() override;
  void OnClickBackBtn() { Close(); }

 private:
  std::vector<Handle<AttrRow>> m_itemList;
  std::vector<Handle<TextRow>> m_skills;
};
