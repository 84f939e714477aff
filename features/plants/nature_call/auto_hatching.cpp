#include <algorithm>

#include "base/format.h"
#include "config/rows/goods.h"
#include "config/rows/nature_call.h"
#include "config/rows/plant.h"
#include "config/rows/reward.h"
#include "core/routine/coroutine_mgr.h"
#include "features/plants/nature_call/nature_call_windows.h"
#include "game/event/ICommUI.h"
#include "game/event/IDrawCardUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/game_event.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/save/save_records.h"
#include "game/summons/nature_call.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/nature_call_cfg_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/nature_call.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

static constexpr int32_t kBlue = 3, kPurple = 4, kOrange = 5, kRed = 6;
static constexpr HatchTarget kTargets[] = {{kPurple, 1}, {kOrange, 1}, {kOrange, 2}, {kOrange, 3}};

static int32_t HatchesLeft() {
  constexpr int32_t kUsually = 300;
  return NatureCallTables().GetParam(NatureCallParam::AutoHatchesADay, kUsually) -
         NatureCallData().DailyTotalDrawTimes;
}

static int32_t QualityOf(const net::CSNatureCallDataEntry& plant) {
  auto row = PlantTables().GetPlantConfig(plant.PlantID);
  return row ? static_cast<int32_t>(row->Quality) : 0;
}
int32_t PlantsFrom(int32_t quality) {
  const auto& plants = NatureCallData().GetNatureCallDataEntryList();
  return static_cast<int32_t>(std::count_if(plants.begin(), plants.end(),
                                            [&](const auto& plant) { return QualityOf(*plant) >= quality; }));
}
// Whether the offered plants meet the target. One red plant is as good as any target.
static bool IsMet(const HatchTarget& target) {
  return PlantsFrom(target.Quality) >= target.Count || PlantsFrom(kRed) > 0;
}

// What the next hatch costs, if the player has it.
static Ptr<const ResDef::NatureCallCostConfig> Affordable(uint32_t rate, int32_t times) {
  auto cost = NatureCallTables().GetNatureCallCostConfig(rate, static_cast<uint32_t>(times));
  const bool isEnough =
      cost && CurPlayer() &&
      ActorHelper::GetItemCountByItemId(static_cast<uint32_t>(cost->CostItemID)) >= cost->CostItemCnt;
  return isEnough ? cost : nullptr;
}
static uint32_t RateFor(int32_t tripleFrom) { return PlantsFrom(tripleFrom) > 0 ? 3 : 1; }

// --- what the player wants

void NatureCallAutoSetting::OnCreate() {
  constexpr int32_t kLeft = 21006040, kNoneLeft = 21006041;
  AdjustIconNum(m_rates, 3, m_itemRateOption->Parent(), m_itemRateOption);
  for (int32_t i = 0; i < 3; ++i) {
    const Handle<HatchOption> option = m_rates[static_cast<size_t>(i)];
    option->m_textName->SetText(UICommonCfg::GetQualityName(kBlue + i));
    option->BindClickEvent(HatchOption::Click::Fn(this, [this, i](auto) { SelectRate(i); }));
  }
  const auto targets = static_cast<int32_t>(std::size(kTargets));
  AdjustIconNum(m_stops, targets, m_itemStopOption->Parent(), m_itemStopOption);
  for (int32_t i = 0; i < targets; ++i) {
    const Handle<HatchOption> option = m_stops[static_cast<size_t>(i)];
    option->m_textName->SetText(UICommonCfg::GetQualityName(kTargets[i].Quality) +
                                Format(" x{0}", kTargets[i].Count));
    option->BindClickEvent(HatchOption::Click::Fn(this, [this, i](auto) { SelectStop(i); }));
  }
  const int32_t left = HatchesLeft();
  m_textHaveCount->SetText(G::R(left > 0 ? kLeft : kNoneLeft, left));
  const NaturecallSkipSetting& saved = Saved<NaturecallSkipSetting>();
  const bool isSaved = saved.IsSetting == 1;
  SelectRate(isSaved ? std::clamp(saved.AutoQuality, 0, 2) : 2);
  SelectStop(isSaved ? std::clamp(saved.AutoQualityAndNum, 0, targets - 1) : 1);
}
void NatureCallAutoSetting::Select(const Options& options, int32_t index) {
  for (size_t i = 0; i < options.size(); ++i)
    options[i]->m_goSelected->SetActive(static_cast<int32_t>(i) == index);
}
void NatureCallAutoSetting::SelectRate(int32_t index) {
  Select(m_rates, index);
  m_selectQuality = index;
  m_textRate->SetText(G::R(21006042, m_rates[static_cast<size_t>(index)]->m_textName->GetText()));
}
void NatureCallAutoSetting::SelectStop(int32_t index) {
  Select(m_stops, index);
  m_selectQualityAndNum = index;
  m_textTarget->SetText(G::R(21006043, m_stops[static_cast<size_t>(index)]->m_textName->GetText()));
}

void NatureCallAutoSetting::OnClickStarBtn() {
  constexpr int32_t kNoMoreToday = 21006032, kTooFewItems = 21006038, kMetAlready = 21006039;
  if (HatchesLeft() <= 0) return ShowTip(kNoMoreToday);
  const int32_t tripleFrom = kBlue + m_selectQuality;
  if (!Affordable(RateFor(tripleFrom), 1)) return ShowTip(kTooFewItems);
  const HatchTarget target = kTargets[m_selectQualityAndNum];
  if (IsMet(target)) {
    ShowNote(kMetAlready);
    return Close();
  }
  NaturecallSkipSetting& saved = Saved<NaturecallSkipSetting>();
  saved.AutoQuality = m_selectQuality;
  saved.AutoQualityAndNum = m_selectQualityAndNum;
  saved.IsSetting = 1;
  saved.Save();
  UISys::Mgr().ShowWindowAsync<NatureCallAutoRewardUI>(
      [&](Handle<NatureCallAutoRewardUI> window) { window->SetAutoInfo(tripleFrom, target); });
  GameEvent::Get<IDrawCardUI>().StartAutoNatureCall();
  Close();
}

// --- the run

void NatureCallAutoRewardUI::RegisterEvent() {
  AddUIEvent<&NatureCallAutoRewardUI::OnHatched>(IDrawCardUI_Event::OnNatureCall);
  AddUIEvent<&NatureCallAutoRewardUI::OnData>(IDrawCardUI_Event::OnHandleAutoNatureCallRewardIndex);
}
void NatureCallAutoRewardUI::OnCreate() {
  m_list = CreateWidget<UILoopListViewWidget<HatchAutoRwardItemLoop>>(m_scroll->GetNode());
}
void NatureCallAutoRewardUI::OnDestroy() {
  NatureCallData().IsInAutoHatching = false;
  if (!m_results.empty()) GameEvent::Get<IDrawCardUI>().UpdateNatureCallData();
}
void NatureCallAutoRewardUI::SetAutoInfo(int32_t tripleFrom, HatchTarget target) {
  m_tripleFrom = tripleFrom;
  m_target = target;
  m_hatches = NatureCallData().TotalDrawTimes;
  m_textCurHatchTimes->SetText(G::R(21006034));
  StartCoroutine("NatureCallAutoDraw", Run());
}

// The run goes on with the next hatch as soon as the server has answered the last one, but not while the player is
// asked whether it shall.
Routine NatureCallAutoRewardUI::Run() {
  constexpr float kPause = 0.4f;
  constexpr int32_t kStopped = 21007066;
  NatureCallData().IsInAutoHatching = true;
  for (;;) {
    while (MustWait()) co_await NextFrame();
    if (m_isEnding) break;
    if (HatchesLeft() <= 0) {
      m_goLimitTips->SetActive(true);
      break;
    }
    if (IsMet(m_target)) {
      m_isHeld = true;
      std::vector<Ref<net::CSNatureCallDataEntry>> found;
      for (const auto& plant : NatureCallData().GetNatureCallDataEntryList()) {
        if (QualityOf(*plant) >= m_target.Quality) found.push_back(plant);
      }
      UISys::Mgr().ShowWindowAsync<NatureCallAutoTargetTipUI>([&](Handle<NatureCallAutoTargetTipUI> window) {
        window->Init(found, Delegate<void()>::Of<&NatureCallAutoRewardUI::GoOn>(this),
                     Delegate<void()>::Fn(this, [this] { Close(); }));
      });
    }
    co_await WaitSeconds(kPause);
    while (MustWait()) co_await NextFrame();
    if (!m_isEnding && !SendNext()) {
      ShowTip(kStopped);
      break;
    }
  }
  m_isEnding = true;
  m_textCloseTips->SetText(G::R(21006031));
}
bool NatureCallAutoRewardUI::SendNext() {
  const uint32_t rate = RateFor(m_tripleFrom);
  if (!Affordable(rate, NatureCallData().DrawTimes + 1)) return false;
  m_isOnItsWay = true;
  m_rate = rate;
  // The new data may come even if the reply got lost: then the run has gone on.
  const auto onFailed = [this, hatches = m_hatches] {
    if (m_hatches != hatches) return;
    m_isOnItsWay = false;
    m_isEnding = true;
  };
  NatureCallNetMgr::Instance().NatureCallReq(rate, true, Delegate<void()>::Fn(this, onFailed));
  return true;
}
// The server also tells new plants at other times, such as midnight. Only a new number of hatches answers the last
// one.
void NatureCallAutoRewardUI::OnData() {
  const int32_t hatches = NatureCallData().TotalDrawTimes;
  if (std::exchange(m_hatches, hatches) != hatches) m_isOnItsWay = false;
}

void NatureCallAutoRewardUI::OnHatched(const Ref<net::CSNatureCallRes>& reply) {
  const auto& plants = NatureCallData().GetNatureCallDataEntryList();
  if (reply->Index >= 0 && reply->Index < plants.Count() && CurPlayer()) {
    const net::CSNatureCallDataEntry& hatched = *plants[static_cast<size_t>(reply->Index)];
    if (Ref<PlantData> plant = CurPlayer()->PlantDataMgr->GetPlantData(hatched.PlantID)) {
      m_results.push_back({hatched.PlantID, hatched.ChipCnt * static_cast<int32_t>(m_rate), plant->IsNew()});
    }
  }
  constexpr size_t kInARow = 5;
  ShowGrid(*m_list, m_results, kInARow, &HatchAutoPetItemInfo::SetInfo);
  m_list->LoopRectView->MovePanelToItemIndex((m_results.Count() - 1) / static_cast<int32_t>(kInARow), 0);
  m_textCurHatchTimes->SetText(G::R(21006033) + std::to_string(m_results.size()));
}

void NatureCallAutoRewardUI::OnClickModalSpriteBtn() {
  if (m_isEnding && !m_isOnItsWay) return Close();
  m_isHeld = true;
  const auto goOn = Delegate<void()>::Of<&NatureCallAutoRewardUI::GoOn>(this);
  auto question = MakeQuestion(G::R(21006029), G::R(21006030));
  question->BtnAction = {goOn, Delegate<void()>::Fn(this, [this] { m_isEnding = true; })};
  question->OnClickCloseBtn = goOn;
  GameEvent::Get<ICommUI>().ShowCommonButtonTipUI(question);
}

void HatchAutoPetItemInfo::SetInfo(const NatureCallAutoInfo& info) {
  auto row = PlantTables().GetPlantConfig(info.PetId);
  if (!row) return;
  const auto quality = static_cast<int32_t>(row->Quality);
  UISpriteHelper::SetSprite(m_imgQuarlityBg, UICommonCfg::GetPlantQualityImgName(quality, false));
  UISpriteHelper::SetSprite(m_imgKuang, UICommonCfg::GetPlantQualityFrameImgName(quality, false));
  UISpriteHelper::SetSprite(m_imgPetIcon, row->HeadIcon);
  auto goods = ItemTables().GetGoodsConfig(static_cast<uint32_t>(info.PetId));
  m_imgItemIcon->SetActive(static_cast<bool>(goods));
  if (goods) UISpriteHelper::SetSprite(m_imgItemIcon, goods->IconName_Man);
  m_textChipCount->SetText(Format("x{0}", info.Count));
  m_goNewPet->SetActive(info.IsNew);
}

// --- a plant that the player wants is offered

void NatureCallAutoTargetTipUI::OnCreate() {
  m_textTitle->SetText(G::R(texts::kNotice));
  m_textContent->SetText(G::R(21006036));
  m_textContinue->SetText(G::R(21007064));
  m_textGo->SetText(G::R(21007065));
}
void NatureCallAutoTargetTipUI::Init(const std::vector<Ref<net::CSNatureCallDataEntry>>& targets,
                                     Delegate<void()> goOn, Delegate<void()> go) {
  m_continueAction = std::move(goOn);
  m_goAction = std::move(go);
  ShowAll(m_plantList, targets, m_tfPlantRoot, m_itemPlant, [&](auto& item, auto& target) {
    auto row = PlantTables().GetPlantConfig(target->PlantID);
    if (!row) return;
    item.InitItem(static_cast<uint32_t>(row->PlantChipId), target->ChipCnt,
                  ResDef::BootyItemType::BOOTY_ITEM_TYPE_RESERVED);
    item.ActiveNum(true);
  });
}
void NatureCallAutoTargetTipUI::OnClickContinueBtn() {
  m_continueAction();
  Close();
}
void NatureCallAutoTargetTipUI::OnClickGoBtn() {
  m_goAction();
  Close();
}
