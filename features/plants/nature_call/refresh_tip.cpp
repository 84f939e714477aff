#include "config/rows/activity.h"
#include "config/rows/plant.h"
#include "config/rows/player_level.h"
#include "config/rows/shop.h"
#include "features/plants/nature_call/nature_call_windows.h"
#include "game/advert/ad_data_mgr.h"
#include "game/event/IADLogic.h"
#include "game/event/ICommUI.h"
#include "game/event/IDrawCardUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/game_event.h"
#include "game/player/actor_helper.h"
#include "game/summons/nature_call.h"
#include "game/tables/ladder_price_cfg_mgr.h"
#include "game/tables/nature_call_cfg_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/nature_call.h"

static constexpr auto kAdvert = ResDef::AdType::AD_TYPE_NATURE_CALL_FLUSH;

// --- questions

void AskAboutHatching(const HatchQuestion& question, Delegate<void()> goOn) {
  auto param = MakeQuestion(question.Content, question.Title);
  // Other plants may come while he reads. He has been asked about these, and their price.
  param->BtnAction[1] = Delegate<void()>::Fn(param.Get(), [goOn, until = NatureCallData().NextRefreshTime] {
    constexpr int32_t kChanged = 20010166;
    NatureCallData().NextRefreshTime == until ? goOn() : ShowTip(kChanged);
  });
  param->ShowSkipTips = true;
  param->SkipTags = question.SkipTag;
  GameEvent::Get<ICommUI>().ShowCommonButtonTipUI(param);
}

void AskBeforeLoss(std::string title, std::string content, Delegate<void()> goOn) {
  const int32_t precious = NatureCallTables().GetParam(NatureCallParam::PreciousQuality, INT32_MAX);
  for (const auto& plant : NatureCallData().GetNatureCallDataEntryList()) {
    auto row = PlantTables().GetPlantConfig(plant->PlantID);
    if (plant->IsDraw == 1 || !row || static_cast<int32_t>(row->Quality) < precious) continue;
    return AskAboutHatching(
        {.Title = std::move(title), .Content = std::move(content), .SkipTag = "NatureCallTips"}, std::move(goOn));
  }
  goOn();
}

// --- other plants

void NatureCallFluashTipUI::RegisterEvent() {
  AddUIEvent<&NatureCallFluashTipUI::ShowAdverts>(IADLogic_Event::OnADDataChange);
  AddUIEvent<&NatureCallFluashTipUI::ShowAdverts>(IADLogic_Event::AdCfgChg);
  AddUIEvent<&NatureCallFluashTipUI::OnWatched>(IADLogic_Event::AdWatchNotify);
  AddUIEvent<&NatureCallFluashTipUI::ShowPrice>(IDrawCardUI_Event::UpdateNatureCallData);
}
void NatureCallFluashTipUI::OnCreate() {
  m_textTitle->SetText(G::R(21001341));
  m_textContent->SetText(G::R(21001342));
  m_cost = CreateWidget<CostItem>(m_itemCost);
  ShowAdverts();
  ShowPrice();
}

// Each day begins with the lowest price.
void NatureCallFluashTipUI::ShowPrice() {
  const int32_t ladder = NatureCallTables().GetParam(NatureCallParam::RefreshPrice);
  m_price = LadderPriceCfgMgr::Instance().GetLadderPriceCfg(ladder, NatureCallData().TodayRefreshCnt + 1);
  m_cost->UIWindowBase::Show(static_cast<bool>(m_price));
  if (!m_price) return;
  m_cost->Show({.Currency = static_cast<ResDef::CurrencyType>(m_price->CurrencyType),
                .Needed = m_price->CurrencyNum,
                .Alone = true});
}

void NatureCallFluashTipUI::ShowAdverts() {
  constexpr int32_t kLeft = 20230004;
  const int32_t left = AdData().GetADRemainCnt(kAdvert);
  m_btnFree->SetActive(left > 0);
  if (left > 0) m_textLeft->SetText(G::R(kLeft, left));
}
void NatureCallFluashTipUI::OnWatched(ResDef::AdType type) {
  if (type == kAdvert) Close();
}
void NatureCallFluashTipUI::OnClickFreeBtn() {
  if (AdData().GetADRemainCnt(kAdvert) < 1) return;
  AskBeforeLoss(G::R(21001343), G::R(21001344), Delegate<void()>::Fn(this, [] { AdData().ShowAd(kAdvert); }));
}
void NatureCallFluashTipUI::OnClickCostBtn() {
  if (!m_price || !ActorHelper::CheckCurrencyEnough(static_cast<ResDef::CurrencyType>(m_price->CurrencyType),
                                                    static_cast<uint32_t>(m_price->CurrencyNum), true))
    return;
  AskBeforeLoss(G::R(21001343), G::R(21001344), Delegate<void()>::Fn(this, [this] {
                  NatureCallNetMgr::Instance().NatureCallRefreshReq();
                  Close();
                }));
}
