// The page on which plants hatch: the server offers three, and a light runs over them until one has hatched. It is
// a page of the hall in which plants are drawn.
#pragma once

#include "engine/ui/image.h"
#include "features/plants/nature_call/nature_call_ui.h"
#include "ui/item/cost_item.h"
#include "ui/model/ui_actor_widget.h"
#include "ui/tabs/child_page_base.h"
#include "ui/window/ui_event_item.h"

namespace ResDef {
struct NatureCallCostConfig;
struct NatureCallLuckyRoundConfig;
}  // namespace ResDef
namespace net {
struct CSNatureCallDataEntry;
struct CSNatureCallRes;
}  // namespace net

struct NatureCallItem : Bound<NatureCallItem, NatureCallItemView, UIEventItem<NatureCallItem>> {
  using Entry = Ref<net::CSNatureCallDataEntry>;
  void RefreshUI(const Entry& entry);
  void RefreshChipCnt(uint32_t rate);  // counts up or down to the new number
  void SetSelectAnim(bool isLit);
  void SetBaoDianEff(bool isOn) { m_tfBaoDianEffNode->SetActive(isOn); }
  void ShowGrowth();

  Entry Plant;

 private:
  void MakeEffects(int32_t quality);

  int32_t m_oldChip = 0;
  int32_t m_quality = -1;  // the quality for which the effects were made
  std::vector<Handle<UIEffectGo>> m_effects;
  Handle<UIActorWidget> m_actorModel;
};

struct NatureCallLuckItem : Bound<NatureCallLuckItem, NatureCallLuckItemView, UIWindowWidget> {
  void Refresh(const ResDef::NatureCallLuckyRoundConfig& row);
};

struct NatureCallRateItem : Bound<NatureCallRateItem, NatureCallRateItemView, UIEventItem<NatureCallRateItem>> {
  void SetSelect(bool isSelected);
};

// The way of the light: over `count` plants from `start` on, until it stays on `target`.
struct HatchStep {
  int32_t Index;
  float Wait;  // seconds before it
  bool IsLock;
};
std::vector<HatchStep> WayOfLight(int32_t count, int32_t start, int32_t target);

struct NatureCallPage : Bound<NatureCallPage, NatureCallPageView, ChildPageBase> {
  void RegisterEvent() override;
  void OnCreate() override;
  void OnUpdate() override;
  void OnDestroy() override;

  void OnClickRuleBtn();
  void OnClickFlushBtn();
  void OnClickGiveUpBtn();
  void OnClickResearchBtn();
  void OnClickSettingBtn();
  void OnToggleSkipAnimChange(bool isOn);

 private:
  using Reply = Ref<net::CSNatureCallRes>;

  void OnData();
  void OnPlants();
  void RefreshUI();
  void ShowTime();
  void ShowLuck();
  void ShowRates();
  void ShowPlants();
  void RefreshCost();
  void OnRateClick(Handle<NatureCallRateItem> item) { ChooseRate(item->EventParam1<uint32_t>()); }
  void ChooseRate(uint32_t rate);
  void OnAutoHatching();
  void OnPlantClick(Handle<NatureCallItem> item);

  bool RefusesWhileTurning() const;  // true, after telling the player, while the light runs
  void PayAndHatch();
  void OnNatureCall(const Reply& reply);
  void Turn(const Reply& reply);
  void EndTurn();
  void ShowReward();

  std::vector<Handle<NatureCallItem>> m_plantItemList;
  std::vector<Handle<NatureCallLuckItem>> m_luckItemList;
  std::vector<Handle<NatureCallRateItem>> m_rateItemList;
  Handle<CostItem> m_costItem;
  Ptr<const ResDef::NatureCallCostConfig> m_cost;  // of the next hatch
  bool m_isSkipAnim = false;

  Reply m_res;
  bool m_isNew = false;                           // the player didn't own what has hatched
  std::vector<Handle<NatureCallItem>> m_waiting;  // the plants that could hatch
  std::vector<HatchStep> m_steps;
  size_t m_step = 0;
  float m_time = 0;
  bool m_isTurning = false;
};
