// The pages on which the player practises and eats pills, and their stage.
#pragma once

#include <array>
#include <vector>

#include "config/rows/param.h"
#include "config/rows/pill.h"
#include "features/role/realm/realm_pages.h"
#include "game/realm/jing_jie_sys_data_mgr.h"
#include "ui/attr/attr_items.h"
#include "ui/attr/before_after.h"
#include "ui/item/reward_item.h"
#include "ui/plant_item/plant_cells.h"
#include "ui/popup/celebration.h"

namespace ResDef {
struct JingJieStateConfig;
}

// Shows the player as a man or a woman, with a clip that goes on for ever. Nothing without a login.
void ShowRealmFigure(UIActorWidget& figure, ResDef::FuncIdDef man, ResDef::FuncIdDef woman, std::string_view clip);

// Ten effects that play at the same time; the eleventh is the first one again.
struct EffectRing {
  void Play(uint32_t effectId, Handle<Node> place);

 private:
  std::array<Handle<UIEffectGo>, 10> m_effects;
  size_t m_next = 0;
};

struct JingJieStateItem : Bound<JingJieStateItem, JingJieStateItemView, UIWindowWidget> {
  void SetCfg(const ResDef::JingJieStateConfig& state, bool isNow);
};
struct JingJieStateWidget : Bound<JingJieStateWidget, JingJieStateWidgetView, UIWindowWidget> {
  void RefreshWidget();  // hidden when no step follows

 private:
  std::vector<Handle<JingJieStateItem>> m_states;
};

// A number that rises and fades, at a place of its own.
struct JingJieAddValueTipItem : Bound<JingJieAddValueTipItem, JingJieAddValueTipItemView, UIWindowWidget> {
  void Rise(uint32_t exp, Vec2 area);
};

struct JingJieXiuLianPage : Bound<JingJieXiuLianPage, JingJieXiuLianPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnPageShowed(int32_t, int32_t) override;
  void OnClickInfuseBtn() { Practise(1); }
  void OnClickInfuseX10Btn() { Practise(10); }
  void OnClickToDuJieBtn();

 private:
  void OnPractice();
  void Practise(uint8_t steps);
  void RefreshAll();
  void ShowAttributes();
  void ShowCosts();

  EffectRing m_effects;
  Handle<AwakeEnterItem> m_awake;
  std::vector<Handle<AttrRow>> m_attrs;
  Handle<PlantUpLvCostItem> m_xiuWei;
  Handle<PlantUpLvCostItem> m_gold;
  Handle<PlantUpLvCostItem> m_through;
};

struct JingJieDanYaoItem : Bound<JingJieDanYaoItem, JingJieDanYaoItemView, UILoopItemWidget<JingJieDanYaoItem>> {
  void BindMemberProperty() override;
  void Init(Ptr<const ResDef::DanYaoConfig> pill);

 private:
  void ShowLimit(uint32_t eaten);
  void OnTap(Handle<JingJieDanYaoItem>);
  uint32_t m_pill = 0;
  Handle<RewardItem> m_icon;
};
struct JingJieDanYaoPage : Bound<JingJieDanYaoPage, JingJieDanYaoPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnPageShowed(int32_t, int32_t) override;
  void OnClickBreakBtn();

 private:
  void Refresh();

  Handle<AwakeEnterItem> m_awake;
  std::vector<Handle<CommonAttrItem>> m_sums;
  Handle<UILoopListViewWidget<JingJieDanYaoItem>> m_list;
};

// The window shows the player alone at first, then what has changed. The button to close it is there from the
// beginning, so that no tap closes it earlier.
struct JingJieBreakSuccessUI
    : Bound<JingJieBreakSuccessUI, JingJieBreakSuccessUIView, Celebration<JingJieBreakSuccessUI>> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void Init();

 private:
  void ShowChange();
  uint32_t m_oldLv = 0;
  Handle<GameTimer> m_timer;
};
