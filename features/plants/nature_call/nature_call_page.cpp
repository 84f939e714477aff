#include "features/plants/nature_call/nature_call_page.h"

#include <algorithm>

#include "client/audio/audio_sys.h"
#include "config/rows/function.h"
#include "config/rows/goods.h"
#include "config/rows/nature_call.h"
#include "config/rows/player_level.h"
#include "core/time/game_time.h"
#include "core/util/vq_zunda_util.h"
#include "engine/ui/toggle.h"
#include "features/plants/nature_call/nature_call_windows.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IDrawCardUI.h"
#include "game/event/IPlantUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/save/save_records.h"
#include "game/summons/nature_call.h"
#include "game/tables/common_effect_id.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/nature_call_cfg_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "proto/item.h"
#include "proto/nature_call.h"
#include "ui/reward/new_plants.h"
#include "ui/reward/show_prizes.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/countdown.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_sys.h"

void NatureCallPage::RegisterEvent() {
  AddMoneyEvent<&NatureCallPage::RefreshCost>();
  AddUIEvent<&NatureCallPage::RefreshCost>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
  AddUIEvent<&NatureCallPage::OnData>(IDrawCardUI_Event::UpdateNatureCallData);
  AddUIEvent<&NatureCallPage::OnPlants>(IPlantUI_Event::RefreshPlayerPlantData);
  AddUIEvent<&NatureCallPage::OnNatureCall>(IDrawCardUI_Event::OnNatureCall);
  AddUIEvent<&NatureCallPage::OnAutoHatching>(IDrawCardUI_Event::StartAutoNatureCall);
}
void NatureCallPage::OnCreate() {
  CreateUIEffect(EffectNatureCallFenWei, m_tfFenWeiEffNode);
  m_isSkipAnim = Saved<ActorSaveData>().IsSkipNatureCallAnim != 0;
  m_toggleSkipAnim->SetIsOnSilently(m_isSkipAnim);
  m_costItem = CreateWidget<CostItem>(m_itemCost);
  RefreshUI();
}
void NatureCallPage::OnDestroy() {
  if (!m_isTurning) return;
  GameEvent::Get<IDrawCardUI>().OnIsAnimationingChange(false);
  ShowReward();
}

// --- what is offered

void NatureCallPage::OnData() {
  if (!m_isTurning) RefreshUI();
}
// He may draw or raise them elsewhere, and come back. What hatches here is told by the light, and not before.
void NatureCallPage::OnPlants() {
  if (m_go->Active()) return;
  for (Handle<NatureCallItem> item : m_plantItemList) item->ShowGrowth();
}
void NatureCallPage::RefreshUI() {
  if (NatureCallData().IsInAutoHatching) return;
  ShowTime();
  ShowLuck();
  ShowRates();
  RefreshCost();
  ShowPlants();
}

void NatureCallPage::ShowTime() {
  constexpr int32_t kAfterFirst = 21210149, kIn = 21210095;
  const bool isCounting = NatureCallData().TotalDrawTimes > 0;
  Countdown::Show(m_textFlushTime, isCounting ? NatureCallData().NextRefreshTime : 0, [](int32_t seconds) {
    if (seconds <= 0) return std::string();
    return G::R(kIn, TimeUtil::GetFormatTime(seconds, FormatTimeType::ChineseMinSecType));
  });
  if (!isCounting) m_textFlushTime->SetText(G::R(kAfterFirst));
}

// Each threshold of the round has an equal part of the bar.
void NatureCallPage::ShowLuck() {
  constexpr int32_t kMissing = 21001346;
  const auto luck = static_cast<uint32_t>(NatureCallData().LuckyValue);
  m_textLuckValue->SetText(std::to_string(luck));
  const auto rows =
      NatureCallTables().GetNatureCallLuckyRoundCfgShowList(static_cast<uint32_t>(NatureCallData().Round));
  if (rows.empty()) return;

  const auto next = std::find_if(rows.begin(), rows.end(), [&](auto row) { return row->LuckyValue > luck; });
  if (next != rows.end()) {
    const auto quality = static_cast<int32_t>((*next)->Quality);
    m_goResearchTip->SetActive(true);
    m_textResearchTip->SetText(G::R(kMissing, (*next)->LuckyValue - luck,
                                    UICommonCfg::GetQualityLightColorText(quality),
                                    UICommonCfg::GetQualityName(quality)));
  }

  const auto count = static_cast<float>(rows.size());
  const float width = m_tfQualityNode->GetRect()->SizeDelta.x;
  AdjustIconNum(m_luckItemList, rows.Count(), m_tfQualityNode, m_itemLuck);
  float value = 0;
  uint32_t before = 0;
  for (size_t i = 0; i < rows.size(); ++i) {
    const uint32_t at = rows[i]->LuckyValue;
    if (luck >= at) {
      value += 1 / count;
    } else if (luck > before) {
      value += static_cast<float>(luck - before) / static_cast<float>(at - before) / count;
    }
    before = at;
    m_luckItemList[i]->Refresh(*rows[i]);
    m_luckItemList[i]->m_go->GetRect()->Anchored = {width * static_cast<float>(i + 1) / count, 0};
  }
  m_sliderLuck->SetValue(value);
}

void NatureCallPage::ShowRates() {
  constexpr auto kAuto = ResDef::FuncType::FUNC_TYPE_NATURECALL_AUTO;
  const bool isSeries = NatureCallData().DrawTimes > 0;
  m_btnGiveUp->SetActive(isSeries);
  m_goRateMask->SetActive(isSeries);
  m_btnSetting->SetActive(!isSeries && FuncOpenMgr::Instance().CheckFuncOpen(kAuto));
  const auto rates = NatureCallTables().GetRewardRateList();
  if (rates.empty()) return;
  ShowAll(m_rateItemList, rates, m_tfMultipleNode, m_itemRate, [&](NatureCallRateItem& item, auto& rate) {
    item.BindClickEvent<&NatureCallPage::OnRateClick>(this, rate);
    item.SetSelect(rate == NatureCallData().Rate);
  });
}
void NatureCallPage::ChooseRate(uint32_t rate) {
  if (RefusesWhileTurning() || rate == NatureCallData().Rate) return;
  NatureCallData().Rate = rate;
  for (Handle<NatureCallRateItem> item : m_rateItemList) item->SetSelect(item->EventParam1<uint32_t>() == rate);
  RefreshCost();
  for (Handle<NatureCallItem> item : m_plantItemList) item->RefreshChipCnt(rate);
}
void NatureCallPage::OnAutoHatching() {
  if (!m_rateItemList.empty()) OnRateClick(m_rateItemList[0]);
}

void NatureCallPage::RefreshCost() {
  const auto cost = m_cost = NatureCallTables().GetNatureCallCostConfig(
      NatureCallData().Rate, static_cast<uint32_t>(NatureCallData().DrawTimes) + 1);
  if (!cost) return;
  Price price{.Alone = true, .Enough = House::Enough};
  if (cost->CostCurrencyType > 0) {
    price.Currency = static_cast<ResDef::CurrencyType>(cost->CostCurrencyType);
    price.Needed = cost->CostCurrencyNum;
  } else {
    price.Item = static_cast<uint32_t>(cost->CostItemID);
    price.Needed = cost->CostItemCnt;
  }
  m_costItem->Show(price);
}

void NatureCallPage::ShowPlants() {
  constexpr Vec2 kPlaces[] = {{-216, -190}, {0, 50}, {240, -190}};
  const auto& plants = NatureCallData().GetNatureCallDataEntryList();
  if (plants.empty()) return;
  AdjustIconNum(m_plantItemList, plants.Count(), m_tfPlantNode, m_itemPlant);
  for (size_t i = 0; i < plants.size(); ++i) {
    const Handle<NatureCallItem> item = m_plantItemList[i];
    item->m_go->GetRect()->Anchored = i < std::size(kPlaces) ? kPlaces[i] : Vec2{};
    item->RefreshUI(plants[i]);
    item->BindClickEvent<&NatureCallPage::OnPlantClick>(this);
  }
}
void NatureCallPage::OnPlantClick(Handle<NatureCallItem> item) {
  const int32_t plant = item->Plant->PlantID;
  if (!CurPlayer() || !CurPlayer()->PlantDataMgr->GetPlantData(plant)) return;
  OpenFullWindow("PlantFosterMainUI", {plant});
}

// --- buttons

bool NatureCallPage::RefusesWhileTurning() const {
  constexpr int32_t kIsTurning = 20360142;
  if (m_isTurning) ShowTip(kIsTurning);
  return m_isTurning;
}
void NatureCallPage::OnClickRuleBtn() {
  constexpr int32_t kHatching = 0;
  if (NatureCallData().GetNatureCallChanceEntryList().empty()) return;
  OpenWindow("DrawPlantChancePreviewUI", {kHatching});
}
void NatureCallPage::OnClickFlushBtn() {
  constexpr int32_t kOnlyAfterFirst = 21210148;
  if (NatureCallData().TotalDrawTimes < 1) return ShowTip(kOnlyAfterFirst);
  if (!RefusesWhileTurning()) UISys::Mgr().ShowWindowAsync<NatureCallFluashTipUI>({});
}
void NatureCallPage::OnToggleSkipAnimChange(bool isOn) {
  if (RefusesWhileTurning()) return m_toggleSkipAnim->SetIsOnSilently(false);
  m_isSkipAnim = isOn;
  auto& saved = Saved<ActorSaveData>();
  saved.IsSkipNatureCallAnim = isOn;
  saved.Save();
}
void NatureCallPage::OnClickGiveUpBtn() {
  if (RefusesWhileTurning()) return;
  AskBeforeLoss(G::R(21001347), G::R(21001348),
                Delegate<void()>::Of<&NatureCallNetMgr::NatureCallGiveUpReq>(&NatureCallNetMgr::Instance()));
}
void NatureCallPage::OnClickSettingBtn() {
  constexpr int32_t kMissing = 21006045, kUsually = 200;
  const int32_t missing =
      NatureCallTables().GetParam(NatureCallParam::HatchesBeforeAuto, kUsually) - NatureCallData().TotalDrawTimes;
  if (missing > 0) return ShowTip(kMissing, missing);
  UISys::Mgr().ShowWindowAsync<NatureCallAutoSetting>({});
}

// --- a hatch

void NatureCallPage::OnClickResearchBtn() {
  constexpr int32_t kTitle = 20360098, kForThat = 21150149;
  if (RefusesWhileTurning() || !m_cost) return;
  if (NatureCallData().DrawTimes < 1) return PayAndHatch();
  std::string name;
  const bool isCurrency = m_cost->CostCurrencyType > 0;
  if (isCurrency) {
    auto row = ItemTables().GetCurrencyTypeCfg(static_cast<uint32_t>(m_cost->CostCurrencyType));
    if (row) name = row->CurrencyName;
  } else if (auto row = ItemTables().GetGoodsConfig(static_cast<uint32_t>(m_cost->CostItemID))) {
    name = row->NameTextId;
  }
  AskAboutHatching({.Title = G::R(kTitle),
                    .Content = G::R(kForThat, name, isCurrency ? m_cost->CostCurrencyNum : m_cost->CostItemCnt),
                    .SkipTag = "NatureCall"},
                   Delegate<void()>::Of<&NatureCallPage::PayAndHatch>(this));
}
void NatureCallPage::PayAndHatch() {
  if (!m_cost) return;  // the series has ended while the player was asked
  const auto& cost = *m_cost;
  const bool isEnough =
      cost.CostCurrencyType > 0
          ? ActorHelper::CheckCurrencyEnough(static_cast<ResDef::CurrencyType>(cost.CostCurrencyType),
                                             static_cast<uint32_t>(cost.CostCurrencyNum), true)
          : ActorHelper::CheckItemEnoughByQuickBuy(static_cast<uint32_t>(cost.CostItemID),
                                                   static_cast<uint32_t>(cost.CostItemCnt), true);
  if (isEnough) NatureCallNetMgr::Instance().NatureCallReq(NatureCallData().Rate, false);
}

void NatureCallPage::OnNatureCall(const Reply& reply) {
  if (NatureCallData().IsInAutoHatching || !CurPlayer()) return;
  if (m_isTurning) EndTurn();  // ends the turn of the hatch before
  m_res = reply;
  const net::CSBootyAwardList& rewards = *reply->BootyList;
  const Ref<PlantData> plant =
      rewards.AwardItemCnt > 0
          ? CurPlayer()->PlantDataMgr->GetPlantData(static_cast<int32_t>(rewards.AwardItem[0]->AwardItemID))
          : nullptr;
  m_isNew = plant && plant->IsNew();
  if (m_isSkipAnim) return ShowReward();
  Turn(reply);
}

// Two laps at an even pace; then the light gets slower until it has come round once more and stays on the target.
std::vector<HatchStep> WayOfLight(int32_t count, int32_t start, int32_t target) {
  constexpr float kWait = 0.2f, kSlower = 0.05f, kLocked = 0.3f;
  constexpr int32_t kEvenLaps = 2;
  std::vector<HatchStep> steps;
  if (count <= 0) return steps;
  int32_t laps = 0, slowLaps = 0;
  bool wasSlow = false;
  float slowWait = 0;
  for (int32_t at = start;; ++at) {
    if (at >= count) at = 0;
    if (at == 0) {
      ++laps;
      if (wasSlow) ++slowLaps;
    }
    const bool isSlow = laps > kEvenLaps;
    if (isSlow) slowWait += kSlower;
    steps.push_back({at, isSlow ? slowWait : kWait, false});
    if (isSlow && slowLaps == 1 && at == target) break;
    wasSlow = isSlow;
  }
  steps.insert(steps.end(), 2, {target, kLocked, true});
  return steps;
}

void NatureCallPage::Turn(const Reply& reply) {
  m_waiting.clear();
  int32_t target = 0;
  for (Handle<NatureCallItem> item : m_plantItemList) {
    const bool isTarget = item->Plant->PlantID == reply->PlantID;
    if (item->Plant->IsDraw == 1 && !isTarget) continue;  // the new data may be here before the reply
    if (isTarget) target = static_cast<int32_t>(m_waiting.size());
    m_waiting.push_back(item);
  }
  const auto count = static_cast<int32_t>(m_waiting.size());
  m_steps = WayOfLight(count, VqZundaUtil::RandomRangeInt(0, std::max(count, 1)), target);
  if (m_steps.empty()) return ShowReward();
  m_steps.insert(m_steps.begin(), {m_steps.front().Index, 0, false});  // the first cell is lit at once
  m_step = 0;
  m_time = 0;
  m_isTurning = true;
  GameEvent::Get<IDrawCardUI>().OnIsAnimationingChange(true);
}

void NatureCallPage::OnUpdate() {
  constexpr float kLit = 0.2f, kAtEnd = 0.3f;
  constexpr int32_t kLight = 250, kLock = 251;
  if (!m_isTurning) return;
  m_time += GameTime::deltaTime;
  if (m_step > 0 && m_time >= kLit)
    m_waiting[static_cast<size_t>(m_steps[m_step - 1].Index)]->SetSelectAnim(false);
  if (m_step == m_steps.size()) {
    if (m_time >= kAtEnd) EndTurn();
    return;
  }
  const HatchStep& step = m_steps[m_step];
  if (m_time < step.Wait) return;
  for (Handle<NatureCallItem> item : m_waiting) item->SetSelectAnim(false);
  m_waiting[static_cast<size_t>(step.Index)]->SetSelectAnim(true);
  AudioSys::GameMgr().PlayAudioEffect(step.IsLock ? kLock : kLight);
  m_time = 0;
  if (++m_step == m_steps.size()) m_waiting[static_cast<size_t>(step.Index)]->SetBaoDianEff(true);
}
void NatureCallPage::EndTurn() {
  m_isTurning = false;
  RefreshUI();
  for (Handle<NatureCallItem> item : m_plantItemList) {
    item->SetSelectAnim(false);
    item->SetBaoDianEff(false);
  }
  GameEvent::Get<IDrawCardUI>().OnIsAnimationingChange(false);
  ShowReward();
}

// A new or precious plant has a window of its own before the rewards.
void NatureCallPage::ShowReward() {
  constexpr int32_t kPurple = 4;
  const Ref<net::CSBootyAwardList> rewards = m_res->BootyList;
  if (!CurPlayer() || rewards->AwardItemCnt == 0) return;
  const auto id = static_cast<int32_t>(rewards->AwardItem[0]->AwardItemID);
  const Ref<PlantData> plant = CurPlayer()->PlantDataMgr->GetPlantData(id);
  if (m_isNew || (plant && plant->PlantQuality > kPurple)) {
    auto param = MakeRef<DrawPlantDisplayPlantParam>();
    param->awardList = rewards;
    param->newList = {id};
    if (OpenNewPlants(param)) return;
  }
  ShowPrizes({.Awards = rewards, .PopsIn = true, .Sound = GetRewardAudio::NatureCall});
}
