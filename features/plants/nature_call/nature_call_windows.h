// The windows around the page: other plants, and hatches that follow each other by themselves.
#pragma once

#include "features/plants/nature_call/nature_call_ui.h"
#include "ui/item/cost_item.h"
#include "ui/item/reward_item.h"
#include "ui/window/show_grid.h"
#include "ui/window/ui_window.h"

namespace ResDef {
enum class AdType : int32_t;
struct LadderPriceConfig;
}  // namespace ResDef
namespace net {
struct CSNatureCallDataEntry;
struct CSNatureCallRes;
}  // namespace net

// How many of the plants that are offered, hatched ones too, have at least that quality.
int32_t PlantsFrom(int32_t quality);

struct HatchQuestion {
  std::string Title, Content, SkipTag;
};
void AskAboutHatching(const HatchQuestion& question, Delegate<void()> goOn);
// Calls `goOn`, but asks the player first if a precious plant would be lost.
void AskBeforeLoss(std::string title, std::string content, Delegate<void()> goOn);

struct NatureCallFluashTipUI : Bound<NatureCallFluashTipUI, NatureCallFluashTipUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  bool PopsIn() override { return false; }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnClickFreeBtn();
  void OnClickCostBtn();

 private:
  void ShowAdverts();
  void ShowPrice();
  void OnWatched(ResDef::AdType type);

  Handle<CostItem> m_cost;
  Ptr<const ResDef::LadderPriceConfig> m_price;
};

// --- the automatic run

struct HatchTarget {
  int32_t Quality, Count;
};

struct HatchOption : Bound<HatchOption, HatchOptionView, UIEventItem<HatchOption>> {};

struct NatureCallAutoSetting : Bound<NatureCallAutoSetting, NatureCallAutoSettingView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnCreate() override;
  void OnClickStarBtn();

 private:
  using Options = std::vector<Handle<HatchOption>>;
  void SelectRate(int32_t index);
  void SelectStop(int32_t index);
  static void Select(const Options& options, int32_t index);

  Options m_rates;
  Options m_stops;
  int32_t m_selectQuality = 0;
  int32_t m_selectQualityAndNum = 0;
};

struct NatureCallAutoInfo {
  int32_t PetId = 0;
  int32_t Count = 0;
  bool IsNew = false;
};

struct HatchAutoPetItemInfo : Bound<HatchAutoPetItemInfo, HatchAutoPetItemInfoView, UIWindowWidget> {
  void SetInfo(const NatureCallAutoInfo& info);
};
struct HatchAutoRwardItemLoop
    : GridRow<HatchAutoRwardItemLoop, HatchAutoPetItemInfo, &HatchAutoRwardItemLoopView::m_itemRewardInfo> {};

struct NatureCallAutoRewardUI : Bound<NatureCallAutoRewardUI, NatureCallAutoRewardUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalType; }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnDestroy() override;
  // The hatches are tripled while a plant of the quality `tripleFrom` is offered.
  void SetAutoInfo(int32_t tripleFrom, HatchTarget target);
  void OnClickModalSpriteBtn();

 private:
  Routine Run();
  bool SendNext();
  bool MustWait() const { return m_isOnItsWay || (m_isHeld && !m_isEnding); }
  void GoOn() { m_isHeld = false; }
  void OnData();
  void OnHatched(const Ref<net::CSNatureCallRes>& reply);

  Handle<UILoopListViewWidget<HatchAutoRwardItemLoop>> m_list;
  List<NatureCallAutoInfo> m_results;
  int32_t m_tripleFrom = 0;
  HatchTarget m_target{};
  uint32_t m_rate = 1;        // the rate of the last hatch
  int32_t m_hatches = 0;      // how many plants the player has ever hatched, as far as the run knows
  bool m_isOnItsWay = false;  // a hatch that is paid: it counts, whatever the player decides meanwhile
  bool m_isHeld = false;      // until the player has answered whether it shall go on
  bool m_isEnding = false;    // there will be no further hatch
};

struct NatureCallAutoTargetTipUI : Bound<NatureCallAutoTargetTipUI, NatureCallAutoTargetTipUIView, UIWindow> {
  void OnCreate() override;
  void Init(const std::vector<Ref<net::CSNatureCallDataEntry>>& targets, Delegate<void()> goOn,
            Delegate<void()> go);
  void OnClickContinueBtn();
  void OnClickGoBtn();

 private:
  std::vector<Handle<RewardItem>> m_plantList;
  Delegate<void()> m_continueAction;
  Delegate<void()> m_goAction;
};
