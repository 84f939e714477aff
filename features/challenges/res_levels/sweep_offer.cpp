#include "features/challenges/res_levels/sweep_offer.h"

#include "client/challenges/res_level_data_mgr.h"
#include "client/challenges/res_level_net_mgr.h"
#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "config/rows/function.h"
#include "config/rows/player_level.h"
#include "config/rows/shop.h"
#include "game/event/IResLevelUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/player/player_level_data.h"
#include "game/save/save_records.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/tips.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

namespace {
using Levels = RowList<ResDef::ChapterConfig>;

// Whether the player has won the first level, and so perhaps others.
bool HasWonAny(const Levels& levels) {
  const auto first = std::ranges::min_element(levels, {}, [](auto level) { return level->ChapterID; });
  return first != levels.end() && CurPlayer()->LevelData->IsChapterPass((*first)->ChapterID);
}

// The price of each further attempt, page by page.
struct Prices {
  SweepOffer& Offer;
  int32_t AllBuys = 0, AllCost = 0;

  void Add(const Attempts& attempts) {
    AllBuys += attempts.LeftToBuy();
    for (Attempts next = attempts; next.Bought < next.CanBuy; ++next.Bought) {
      const auto price = next.NextPrice();
      if (!price) continue;
      Offer.Currency = ResDef::CurrencyType(price->CurrencyType);
      AllCost += price->CurrencyNum;
      const auto cost = static_cast<uint32_t>(Offer.Cost + price->CurrencyNum);
      if (!CurPlayer()->CheckCurrencyEnough(Offer.Currency, cost, false)) continue;
      ++Offer.Buys;
      Offer.Cost += price->CurrencyNum;
    }
  }
};
}  // namespace

SweepOffer GetSweepOffer(const ChallengeConfigMgr::Cfgs& pages) {
  SweepOffer offer{.Currency = ResDef::CurrencyType::CURRENCY_DIAMOND};
  Prices prices{offer};
  for (auto page : pages) {
    const auto function = ResDef::FuncType(page->SysOpenID);
    const Levels& levels = LevelTables().GetChapterCfgListByChallengeID(page->ChallengeID);
    if (!ResLevelDataMgr::Instance().HasData(function) || !HasWonAny(levels)) continue;
    const Attempts attempts = ResLevelDataMgr::Instance().GetAttempts(function);
    offer.HasWon = true;
    offer.Mode = page->ChapterType;
    offer.Free += std::max(attempts.Left(), 0);
    prices.Add(attempts);
  }
  if (offer.Buys == 0) {  // the player can pay for none: he sees what he could have
    offer.Buys = prices.AllBuys;
    offer.Cost = prices.AllCost;
  }
  return offer;
}

bool CanPayForLevels(ResDef::CurrencyType currency, uint32_t cost) {
  constexpr auto kGoldShop = static_cast<ShopSubPageType>(4);
  constexpr int32_t kGoldPacks = 5;
  const bool isGold = currency == ResDef::CurrencyType::CURRENCY_GOLD;
  const bool canPay = CurPlayer() && CurPlayer()->CheckCurrencyEnough(currency, cost, !isGold);
  if (!canPay && isGold) GameEvent::Get<IShopLogicEvent>().JumpMainShop(kGoldShop, kGoldPacks);
  return canPay;
}

void OfferSweepOfAll(const ChallengeConfigMgr::Cfgs& pages) {
  constexpr int32_t kLater = 21001202, kNothingWon = 21001203, kNothingLeft = 21001204;
  if (!CurPlayer()) return;
  const int32_t opensAfter = ParamConfigMgr::Instance().GetIntParam(FuncIdDef::UnLockReplicaOneKeyChapterID);
  const auto chapter = opensAfter != 0 ? LevelTables().GetChapterCfg(opensAfter) : nullptr;
  if (chapter && !CurPlayer()->LevelData->IsChapterPass(opensAfter))
    return ShowTip(kLater, chapter->ChapterGroupID, chapter->ChapterNum);

  const SweepOffer offer = GetSweepOffer(pages);
  if (!offer.HasWon) return ShowTip(kNothingWon);
  if (offer.Free + offer.Buys == 0) return ShowTip(kNothingLeft);
  UISys::Mgr().ShowWindowAsync<ResSweepTipUI>([&](Handle<ResSweepTipUI> window) { window->Follow(pages); });
}

void ResSweepTipUI::OnCreate() { m_isBuy = Saved<ActorSaveData>().SweepsOnlyForFree == 0; }
void ResSweepTipUI::RegisterEvent() {
  AddUIEvent<&ResSweepTipUI::Refresh>(IResLevelUI_Event::OnPlayerResLevelDataUpdate);
}
void ResSweepTipUI::Follow(const ChallengeConfigMgr::Cfgs& pages) {
  m_pages = pages;
  Refresh();
}
void ResSweepTipUI::Refresh() {
  const SweepOffer offer = GetSweepOffer(m_pages);
  offer.Free + offer.Buys == 0 ? Close() : SetData(offer);
}
void ResSweepTipUI::SetData(const SweepOffer& offer) {
  m_offer = offer;
  m_toggleBtn->SetIsOnSilently(m_isBuy || m_offer.Free == 0);
  // Who leaves that out is used to sweep for nothing here.
  if (!m_isBuy && Buys()) UISys::Mgr().SetNewlyPaid(m_btnConfirm->GetNode());
  UpdateContent();
}
bool ResSweepTipUI::Buys() const { return m_offer.Buys > 0 && m_toggleBtn->IsOn(); }

void ResSweepTipUI::UpdateContent() {
  constexpr int32_t kBoth = 21001206, kFree = 21001207, kBought = 21001208;
  const std::string icon = UICommonCfg::GetCurrencyIconName(m_offer.Currency, true);
  const bool buys = Buys();
  std::string text;
  if (m_offer.Free > 0 && buys) text = G::R(kBoth, m_offer.Free, m_offer.Buys, icon, m_offer.Cost);
  if (m_offer.Free > 0 && !buys) text = G::R(kFree, m_offer.Free);
  if (m_offer.Free == 0 && m_offer.Buys > 0) text = G::R(kBought, m_offer.Buys, icon, m_offer.Cost);
  m_richTextContent->UpdateLabel(text);
}

// Without free attempts the bought ones can't be switched off: nothing would be left to do.
void ResSweepTipUI::OnToggleBtnChange(bool isOn) {
  constexpr int32_t kOnlyBought = 21001205;
  if (!isOn && m_offer.Free == 0) {
    m_toggleBtn->SetIsOnSilently(true);
    return ShowTip(kOnlyBought);
  }
  m_isBuy = isOn;
  if (!isOn) KeepChoice();  // who ticks it may only want to see the price
  UpdateContent();
}
void ResSweepTipUI::KeepChoice() const {
  Saved<ActorSaveData>().SweepsOnlyForFree = !m_isBuy;
  Saved<ActorSaveData>().Save();
}

void ResSweepTipUI::OnClickConfirmBtn() {
  const bool buys = Buys();
  if (!buys || CanPayForLevels(m_offer.Currency, static_cast<uint32_t>(m_offer.Cost))) {
    KeepChoice();
    ResLevelNetMgr::Instance().SendOneKeySweep(ResDef::ChapterType(m_offer.Mode), buys);
  }
  Close();
}
