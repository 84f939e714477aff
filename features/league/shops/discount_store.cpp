/*
 * Runs the league's discount store, where a gift's price is cut step by step before it is bought.
 * RefreshPage is the centre: it redraws the gift, the cuts, the prices, the buttons and the
 * countdown, then Say picks the seller's line and step by the current price. That step drives the
 * melon scene through PlayAnim and Hit. Store and role data are read afresh from LeagueData, while
 * m_curStep, m_lastStep and m_isInit carry the scene from one refresh to the next.
 */
#include "features/league/shops/discount_store.h"

#include <algorithm>

#include "config/rows/goods.h"
#include "config/rows/league.h"
#include "config/rows/player_level.h"
#include "config/rows/reward.h"
#include "core/util/vq_zunda_util.h"
#include "engine/effects/clips.h"
#include "game/event/ILeagueUI.h"
#include "game/event/game_event.h"
#include "game/league/league_data_mgr.h"
#include "game/league/league_net_mgr.h"
#include "game/player/actor_helper.h"
#include "game/tables/booty_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/league_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/league.h"
#include "proto/league_member.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/ui_spine_widget.h"
#include "ui/style/house.h"
#include "ui/window/countdown.h"
#include "ui/window/ui_sys.h"

using ResDef::CurrencyType;
using ResDef::LeagueDiscountStoreConfig;
using ResDef::LeagueDiscountStoreParamType;

static uint32_t Param(LeagueDiscountStoreParamType type) {
  return static_cast<uint32_t>(LeagueTables().GetLeagueDiscountStoreParamConfig(type));
}
static std::string IconOf(const LeagueDiscountStoreConfig& gift) {
  const auto currency = ItemTables().GetCurrencyTypeCfg(gift.CurrencyType);
  return currency ? currency->Icon : "";
}
// The price as it was before the cut number `cut` and all later ones.
static int32_t PriceBefore(const LeagueDiscountStoreConfig& gift, int32_t cut) {
  // Needs the store data to be there; callers get their gift from OnSale, which gives none without
  // it.
  const auto& store = *LeagueData().LeagueDiscountStoreData();
  int32_t price = gift.CurrencyNum;
  // Subtracts the records from index `cut` on, so record 0 counts as the latest. With a start of
  // 1000 and records 100, 50, 30, the results for 0, 1 and 2 are 820, 920 and 970.
  for (int32_t i = cut; i < store.DiscountRecordNum; ++i)
    price -= store.DiscountRecordList[static_cast<size_t>(i)]->DiscountMoney;
  return price;
}

void LeagueDiscountStorePlayerNameItem::Init(const Ref<net::CSDiscountRecordEntry>& cut,
                                             const std::string& currencyIcon) {
  UISpriteHelper::SetSprite(m_imgCostIcon, currencyIcon);
  m_textPlayerName->SetText(cut->RoleName);
  m_textPrice->SetText(std::to_string(cut->DiscountMoney));
  m_imgBg->SetActive(Index % 2 == 0);
}

void LeagueDiscountStoreUI::BindMemberProperty() {
  constexpr uint32_t kAttack = 611, kWasAttacked = 612;
  m_loopListViewWidget =
      CreateWidget<UILoopListViewWidget<LeagueDiscountStorePlayerNameItem>>(m_scrollDiscountPrice->GetNode());
  m_attack = CreateUIEffect(kAttack, m_tfAttack)->m_GoObj();
  m_wasAttacked = CreateUIEffect(kWasAttacked, m_tfWasAttacked)->m_GoObj();
  CreateUISpine(*this, Param(LeagueDiscountStoreParamType::LEAGUE_DISCOUNT_STORE_MODEL_ONE), m_tfModel);
  CreateUISpine(*this, Param(LeagueDiscountStoreParamType::LEAGUE_DISCOUNT_STORE_MODEL_TWO), m_tfModel2);
  m_rewardItem = CreateWidget<RewardItem>(m_itemRewardItem);
}
void LeagueDiscountStoreUI::RegisterEvent() {
  AddUIEvent<&LeagueDiscountStoreUI::RefreshPage>(ILeagueUI_Event::OnLeagueDiscountStoreData);
  AddUIEvent<&LeagueDiscountStoreUI::OnRole>(ILeagueUI_Event::OnLeagueRoleDataUpdate);
  AddMoneyEvent<&LeagueDiscountStoreUI::RefreshMoney>();
}
void LeagueDiscountStoreUI::OnCreate() { RefreshPage(); }

// Null until the store data has come, and also when the table has no such gift; callers must check
// before using it.
LeagueDiscountStoreUI::Gift LeagueDiscountStoreUI::OnSale() const {
  const auto& store = LeagueData().LeagueDiscountStoreData();
  return store ? LeagueTables().GetLeagueDiscountStoreConfig(store->DiscountGiftID) : nullptr;
}

void LeagueDiscountStoreUI::RefreshPage() {
  if (const Gift gift = OnSale()) {
    UISpriteHelper::SetSprite(m_imgCostIcon, IconOf(*gift));
    const auto& contents = BootyConfigMgr::Instance().GetBootyConfigByBootyID(gift->BootyID);
    if (!contents.empty()) m_rewardItem->Show(contents[0]);
    ShowCuts(*gift);
    ShowPrices(*gift);
    SetButtonState();
    const auto& store = *LeagueData().LeagueDiscountStoreData();
    Countdown::Show(m_textTime, store.DiscountStoreStartTime + gift->Duration, [](int32_t left) {
      return G::R(21170021, TimeUtil::GetFormatTime(left, FormatTimeType::ChineseDayHourMinSecType, " : "));
    });
    Say(*gift, PriceBefore(*gift, 0));
  }
  // While m_isInit is set, Say stores the step but plays no blow, and the scene is put in its
  // state here. A first price already in Step2 thus shows the broken melon at once.
  if (std::exchange(m_isInit, false)) SetStateByStep(m_curStep == LeagueDiscountStoreNpcStep::Step1);
  m_tfDiscountRedPoint->SetActive(LeagueData().IsCanPassPrice());
}

void LeagueDiscountStoreUI::ShowCuts(const LeagueDiscountStoreConfig& gift) {
  const auto& store = *LeagueData().LeagueDiscountStoreData();
  List<Ref<net::CSDiscountRecordEntry>> cuts;
  for (int32_t i = 0; i < store.DiscountRecordNum; ++i)
    cuts.push_back(store.DiscountRecordList[static_cast<size_t>(i)]);
  m_goEmpty->SetActive(cuts.empty());
  m_textPersonNum->SetText(G::R(21170020, store.DiscountRecordNum, store.MaxDiscountCnt));
  m_loopListViewWidget->ShowAll(std::move(cuts),
                                [icon = IconOf(gift)](auto& row, const auto& cut) { row.Init(cut, icon); });
}

// Shows the price now, and what it was before the last two cuts.
void LeagueDiscountStoreUI::ShowPrices(const LeagueDiscountStoreConfig& gift) {
  const int32_t cuts = LeagueData().LeagueDiscountStoreData()->DiscountRecordNum;
  m_textExpro->SetActive(cuts > 0);
  m_textPassPrice1->SetActive(cuts > 0);
  m_textPassPrice1->SetText(std::to_string(PriceBefore(gift, 1)));
  m_textPassPrice1_1->SetActive(cuts > 1);
  m_textPassPrice1_1->SetText(std::to_string(PriceBefore(gift, 2)));
  RefreshMoney();
}
void LeagueDiscountStoreUI::RefreshMoney() {
  const Gift gift = OnSale();
  if (!gift) return;
  const int32_t price = PriceBefore(*gift, 0);
  // Clamped because the amount is unsigned: a price of -20 would turn into a huge sum that nobody
  // could pay.
  const bool canPay = ActorHelper::CheckCurrencyEnough(static_cast<CurrencyType>(gift->CurrencyType),
                                                       static_cast<uint32_t>(std::max(price, 0)), false);
  m_textCurPrice->SetText(Colored((canPay ? House::Enough : House::Missing).On(*m_textCurPrice), price));
}

// The player lowers the price first; only then can he buy the gift, and again after some time.
void LeagueDiscountStoreUI::SetButtonState() {
  const bool canCut = LeagueData().IsCanPassPrice();
  // The last cut may be somebody else's: then a tap for the player's own would buy.
  UISys::Mgr().SetPaid(m_btnBuy->GetNode(), !canCut);
  m_btnDiscount->SetActive(canCut);
  m_btnBuy->SetActive(!canCut);
  const auto& role = LeagueData().GetLeagueRoleData();
  const uint32_t bought = role ? role->BuyDiscountGiftTime : 0;
  const uint32_t wait = Param(LeagueDiscountStoreParamType::LEAGUE_DISCOUNT_STORE_BUY_CD);
  // A purchase at 1000 with a wait of 3600 ends the wait at 4600. Until then the button is grey
  // and shows the time left. The button is captured by value because the callback is used after
  // this call has returned.
  Countdown::Show(m_textBuyTxt, bought + wait, [button = m_btnBuy](int32_t left) {
    UISpriteHelper::SetGray(button->GetNode(), left > 0);
    return left > 0 ? TimeUtil::GetFormatTime(left, FormatTimeType::HourMinSecType, " : ") : G::R(20360086);
  });
}
void LeagueDiscountStoreUI::OnRole() {
  if (OnSale()) SetButtonState();
}

void LeagueDiscountStoreUI::OnClickDiscountBtn() {
  // Asked again at the tap, since the right to cut may have gone after the buttons were last set.
  if (LeagueData().IsCanPassPrice()) LeagueNetMgr::Instance().HandleLeagueDiscountStoreDiscountReq();
}
void LeagueDiscountStoreUI::OnClickBuyBtn() {
  const Gift gift = OnSale();
  if (!gift) return;
  // Cuts of 350 on a price of 300 give 0, not a negative sum that the unsigned cast would make
  // huge.
  const int32_t price = std::max(gift->CurrencyNum - LeagueData().GetDiscountPrice(), 0);
  if (ActorHelper::CheckCurrencyEnough(static_cast<CurrencyType>(gift->CurrencyType), static_cast<uint32_t>(price),
                                       true))
    LeagueNetMgr::Instance().HandleLeagueDiscountStoreBuyReq();
}

// --- The seller: a melon stands on his table until the price has fallen deep enough.

void LeagueDiscountStoreUI::Say(const LeagueDiscountStoreConfig& gift, int32_t price) {
  const auto& lines = LeagueTables().GetLeagueSayConfigList(gift.SayTextID);
  // Both ends count, and the first matching line wins. If none fits, text and step stay as they
  // were and no blow is played.
  const auto line = std::ranges::find_if(lines, [price](const auto& each) {
    return static_cast<int32_t>(each->MinGiftPrice) <= price && price <= static_cast<int32_t>(each->MaxGiftPrice);
  });
  if (line == lines.end()) return;
  m_textSayTxt->SetText((*line)->SayText);
  // m_lastStep gets the step that held until now. Going from Step1 to Step2 leaves the two
  // different, which PlayAnim reads as the break; the next refresh within Step2 makes them equal.
  m_lastStep = std::exchange(m_curStep, static_cast<LeagueDiscountStoreNpcStep>((*line)->Step));
  if (!m_isInit) PlayAnim();
}

void LeagueDiscountStoreUI::SetStateByStep(bool isWhole) {
  using Step = LeagueDiscountStoreNpcStep;
  m_attack->SetActive(false);
  m_wasAttacked->SetActive(false);
  // Step1 and Step2 share the first model and Step3 has the second; None shows neither a model nor
  // a melon.
  m_tfModel->SetActive(m_curStep == Step::Step1 || m_curStep == Step::Step2);
  m_tfModel2->SetActive(m_curStep == Step::Step3);
  m_goXiGua->SetActive(m_curStep != Step::None && isWhole);
  m_goBaoZha->SetActive(m_curStep != Step::None && !isWhole);
}

void LeagueDiscountStoreUI::PlayAnim() {
  constexpr float kBlow = 0.25f;
  const bool isFirstStep = m_curStep == LeagueDiscountStoreNpcStep::Step1;
  const bool breaks = m_curStep == LeagueDiscountStoreNpcStep::Step2 && m_curStep != m_lastStep;
  // On the breaking blow the melon is still drawn whole; Hit swaps it later. The call also turns
  // both effects off, so m_attack must be switched on after it.
  SetStateByStep(isFirstStep || breaks);
  m_attack->SetActive(true);
  const char* blow = VqZundaUtil::RandomRangeInt(0, 2) == 0 ? "pdd_lujin_ani1" : "pdd_lujin_ani";
  for (Clips* clips : m_attack->GetAll<Clips>()) clips->Play(blow);
  // One timer handle serves both delays, so a new blow cancels what is still pending of the last
  // one.
  EndTimer(m_showNextStepDelay);
  m_showNextStepDelay = After("LeagueDiscountStoreUI", kBlow, [=, this] { Hit(breaks); });
}
void LeagueDiscountStoreUI::Hit(bool breaks) {
  constexpr float kPause = 0.4f;
  m_wasAttacked->SetActive(true);
  // Skipped when the whole melon isn't on the table.
  if (m_goXiGua->ActiveSelf()) m_goXiGua->Get<Clips>()->Play("hit");
  m_showNextStepDelay = After("LeagueDiscountStoreUI", kPause, [=, this] {
    // This comes 0.25 + 0.4 = 0.65 seconds after the blow began. A plain blow just hides the
    // attack effect; the breaking one shows the broken melon first and then plays its clip.
    if (!breaks) return m_attack->SetActive(false);
    SetStateByStep(false);
    m_goBaoZha->Get<Clips>()->Play("hit");
  });
}
