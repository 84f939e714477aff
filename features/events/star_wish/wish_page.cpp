/*
 * Runs the page on which the player wishes: it shows the chosen big prize, the small prizes, the
 * prices and the newest winner, sends wishes and plays the animation before their rewards. The
 * state comes from StarWishes(), and a notice of new data leads to Refresh, which redraws from
 * there. A tap goes through Wish, which sends at once or asks for payment first. The answer comes
 * back as OnPickRes, and m_rewards holds it until ShowRewards runs, by timer, by the next answer
 * or when the page is destroyed.
 */
#include "features/events/star_wish/wish_page.h"

#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/rows/activity.h"
#include "config/rows/plant.h"
#include "config/rows/player_level.h"
#include "engine/effects/clips.h"
#include "features/events/star_wish/page_type.h"
#include "game/data/activity_data_mgr.h"
#include "game/data/common_net_mgr.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IStarSkyWishUI.h"
#include "game/event/game_event.h"
#include "game/item_use/item_use.h"
#include "game/player/actor_helper.h"
#include "game/player/items/item_config_data.h"
#include "game/save/save_records.h"
#include "game/summons/star_sky_wish.h"
#include "game/tables/common_effect_id.h"
#include "game/tables/plant_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/chat.h"
#include "proto/wishing_well.h"
#include "ui/button/ui_button.h"
#include "ui/confirm/draw_cost.h"
#include "ui/item/booty_helper.h"
#include "ui/popup/common_activity_rule_ui.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/tabs/time_left.h"
#include "ui/window/countdown.h"
#include "ui/window/open_window.h"

namespace {
constexpr auto kActivity = ResDef::ActivityType::ACTIVITY_TYPE_WISHING_WELL_LIMIT_TIME;
// Marks the tenfold wish: this count picks the TenCost fields of the pool, and any other count is
// priced as a single wish.
constexpr uint32_t kTen = 10;

// The plant that the player wishes for most.
Ref<net::CSWishingWellBigCfgEntry> BigPrize() {
  return StarWishes().BigReward ? StarWishes().GetBigPrizeCfg(StarWishes().BigReward->BootyID) : nullptr;
}
std::string NameOf(uint32_t item) {
  const auto row = ItemConfigDataMgr::GetItemConfig(item);
  return row ? row->ItemName() : "";
}

CARTabData WishOdds() {
  List<Odds> odds;
  for (const auto& entry : StarWishes().StarSkyWishProbabilityEntries) {
    // The share is stored as a fraction: 0.0125 * 100 is written as 1.25%, with at most four
    // decimals.
    odds.push_back({entry->BootyList, Format("{0:0.####}%", entry->Probability * 100)});
  }
  return OddsTab(odds);
}
}  // namespace

// --- a small prize

void StarSkyWishItem::RegisterEvent() {
  // The event isn't tied to one booty, so an item that hears it looks up its own id again.
  AddUIEvent<&StarSkyWishItem::ShowContents>(ICommUI_Event::GetBootyCfgInfo);
}
void StarSkyWishItem::Init(uint32_t bootyID) {
  m_bootyID = bootyID;
  // False means that the contents aren't known yet; they are then asked for, and the event above
  // draws them when they arrive.
  if (!ShowContents()) ItemUse::AskContents(bootyID);
}
bool StarSkyWishItem::ShowContents() {
  const auto contents = m_bootyID != 0 ? ItemUse::KnownContents(m_bootyID) : nullptr;
  if (!contents) return false;
  m_reward->Show(contents->BootyCfgCnt > 0);
  // Known but empty still counts as shown: the reward is hidden and Init doesn't ask again.
  if (contents->BootyCfgCnt == 0) return true;
  const net::CSBootyConfigEntry& row = *contents->BootyConfigList[0];
  const auto prize = BootyHelper::GetBaseShowData(row);
  const auto plant =
      prize->type == BootyItemType::BOOTY_ITEM_TYPE_PLANT ? PlantTables().GetPlantConfig(row.ItemID) : nullptr;
  if (plant) prize->Icon = plant->Icon;
  m_reward->Show(prize, {.Count = RewardLook::Short});
  return true;
}

// --- the page

void StarSkyWishPage::BindMemberProperty() {
  m_one = CreateWidget<DrawButton>(m_itemOne);
  m_ten = CreateWidget<DrawButton>(m_itemTen);
  m_one->BindClickEvent<&StarSkyWishPage::OnWish>(this);
  m_ten->BindClickEvent<&StarSkyWishPage::OnWish>(this);
  for (Node* slot : m_tfSmallRewardNode->Children()) {
    m_prizes.push_back(CreateWidgetByPrefab<StarSkyWishItem>(m_itemReward, Handle<Node>(slot)));
  }
  CreateUIEffect(Eff_STAR_SKY_PAGE_FEN_WEI, m_tfAtmosphere);
  CreateUIEffect(Eff_Star_Sky_Page_Idle, m_tfIdle);
  for (uint32_t effect : {Eff_Star_Sky_Page_Xuan_Zhuan_1, Eff_Star_Sky_Page_Xuan_Zhuan_2,
                          Eff_Star_Sky_Page_Cycetx_1, Eff_Star_Sky_Page_Cycetx_2}) {
    CreateUIEffect(effect, m_tfRotate);
  }
  // Kept, unlike the other effects, because PlayPick replays them for each animated wish.
  m_picks = {CreateUIEffect(Eff_Star_Sky_Page_Pick_1, m_tfPick1),
             CreateUIEffect(Eff_Star_Sky_Page_Pick_2, m_tfPick2)};
}
void StarSkyWishPage::RegisterEvent() {
  AddUIEvent<&StarSkyWishPage::Refresh>(IStarSkyWishUI_Event::NotifyWishingWellData);
  AddUIEvent<&StarSkyWishPage::OnPickRes>(IStarSkyWishUI_Event::OnPickRes);
  // A changed bag or activity touches only the prices, so the figure and the prizes aren't drawn
  // again.
  AddUIEvent<&StarSkyWishPage::RefreshPrices>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
  AddUIEvent<&StarSkyWishPage::RefreshPrices>(ICommUI_Event::OnActivityOpenChg);
  AddUIEvent<&StarSkyWishPage::RefreshHistory>(ICommUI_Event::UpdateNewCommBootyNotifyMgr);
}
// Shows what a wish has brought, even if the player doesn't wait for the stars.
void StarSkyWishPage::OnDestroy() {
  if (m_rewards) ShowRewards();
}
void StarSkyWishPage::OnPageShowed(int32_t, int32_t newShowType) {
  constexpr int32_t kTimeLeft = 21102001;
  if (newShowType != static_cast<int32_t>(StarSkyWishPageType::StarSkyWish)) return;
  // Set silently, as the toggle only mirrors the stored choice and OnToggleSkipChange would save
  // it again.
  m_toggleSkip->SetIsOnSilently(StarWishes().SkipAnim);
  Refresh();
  ShowTimeLeft(m_textTime, kActivity, kTimeLeft, texts::kActivityIsOver);
}

void StarSkyWishPage::Refresh() {
  // ShowFreeTime and ShowBigPrize dereference both config and data, so nothing is drawn until both
  // are there.
  if (!StarWishes().StarSkyWishCfg || !StarWishes().StarSkyWishData) return;
  m_textTitle->SetText(StarWishes().StarSkyWishCfg->Name);
  ShowFreeTime();
  ShowBigPrize();
  const auto& prizes = StarWishes().SmallRewardList;
  // Stops at the shorter list: with 8 slots and 6 prizes only the first 6 are filled, and the last
  // 2 stay as they were.
  for (size_t i = 0; i < std::min(m_prizes.size(), prizes.size()); ++i) m_prizes[i]->Init(prizes[i]->BootyID);
  RefreshPrices();
  RefreshHistory();
}
void StarSkyWishPage::ShowFreeTime() {
  const uint32_t freeAt =
      StarWishes().StarSkyWishData->LastFreeTime + StarWishes().StarSkyWishCfg->FreeRefreshInterval;
  const bool isWaiting =
      StarWishes().StarSkyWishData->IsFree == 0 && ActivityDataMgr::Instance().IsOpenUntil(kActivity, freeAt);
  // 0 stands for no countdown: a free wish is at hand, or IsOpenUntil denies that the activity
  // lasts until freeAt.
  Countdown::Show(m_textFreeTime, isWaiting ? freeAt : 0, [](int32_t seconds) {
    constexpr int32_t kFreeIn = 21102002;
    return seconds < 1 ? std::string()
                       : G::R(kFreeIn, TimeUtil::GetFormatTime(seconds, FormatTimeType::DayHourMinSecType, " : "));
  });
}
void StarSkyWishPage::ShowBigPrize() {
  constexpr int32_t kNeeds = 21102003;
  constexpr int32_t kOrder = 4;
  const bool hasChosen = static_cast<bool>(StarWishes().BigReward);
  m_btnBigReward->SetActive(hasChosen);
  m_imgBigTag->SetActive(hasChosen);
  m_btnRefresh->SetActive(hasChosen);
  m_btnAdd->SetActive(!hasChosen);

  const auto prize = BigPrize();
  const uint32_t reached = StarWishes().StarSkyWishData->WishingValue;
  const net::CSNotifyWishingWellConfig& pool = *StarWishes().StarSkyWishCfg;
  // The value reached is capped before the subtraction, since both are unsigned: need 30 and
  // reached 31 gives 30 - 30 = 0 rather than a huge number.
  m_textTips->SetText(prize ? G::R(kNeeds, NameOf(pool.OnceHaveItemID), pool.OnceHaveItemCnt,
                                   prize->NeedWishingValue - std::min(reached, prize->NeedWishingValue))
                            : "");
  const auto plant = prize ? PlantTables().GetPlantConfig(static_cast<int32_t>(prize->PlantID)) : nullptr;
  if (plant)
    ShowFigure(*this, m_figure, m_tfModel,
               {.Model = plant->ModelID, .Scale = plant->UpShowScale, .Order = kOrder});
}
void StarSkyWishPage::RefreshPrices() {
  constexpr int32_t kOnce = 21960001, kTenTimes = 21960002;
  const auto& pool = StarWishes().StarSkyWishCfg;
  // Checked again, because events for the bag and the activity call this without passing through
  // Refresh.
  if (!pool) return;
  // The page's red point doubles as the sign of a free wish, here as in Wish; ten wishes always
  // show their price.
  if (StarWishes().CheckStarSkyWishPageRedPoint() && ActivityDataMgr::Instance().IsActivtyOpen(kActivity)) {
    m_one->ShowFree();
  } else {
    m_one->ShowPrice(G::R(kOnce), pool->CostItemID, pool->CostItemCnt);
  }
  m_ten->ShowPrice(G::R(kTenTimes), pool->TenCostItemID, pool->TenCostItemCnt);
}

// His name and his prize are the first words of the message. Empty: nobody has won yet.
static std::string NewestWinner() {
  constexpr int32_t kHasWon = 21102006, kFewest = 3;
  const auto messages = CommonDataMgr::Instance().GetNewCommBootyNotifyListByActivityType(ToInt(kActivity));
  if (!messages || messages->empty()) return "";
  const net::ProtoResult& message = *messages->front()->FormatMsg;
  uint32_t item = 0;
  // The count is tested first, so Params[1] is read only if it exists. The second word has to be
  // the number of an item with a name.
  if (message.ParamCnt < kFewest || !ParseNumber(message.Params[1], item) || NameOf(item).empty()) return "";
  return G::R(kHasWon, message.Params[0], NameOf(item));
}
void StarSkyWishPage::RefreshHistory() {
  const std::string winner = NewestWinner();
  m_btnMoreHistory->SetActive(!winner.empty());
  m_textHistory->SetText(winner);
}
void StarSkyWishPage::OnClickMoreHistoryBtn() { GameEvent::Get<ICommUI>().ShowCommHuoJiangHistoryUI(kActivity); }

void StarSkyWishPage::OnClickRulesBtn() { ShowRules(21102004, WishOdds()); }
void StarSkyWishPage::OnToggleSkipChange(bool isOn) {
  StarWishes().SkipAnim = isOn;
  SaveSetting(SystemSaveData::SkipStarSkyWishAnim, isOn);
}
void StarSkyWishPage::ChooseBigPrize() { OpenWindow("DrawPlantBlessingUI", {0, ToInt(kActivity)}); }

// --- a wish

static void Send(uint32_t count) {
  StarSkyWishNetMgr::Instance().WishingWellReq(static_cast<uint32_t>(ToInt(kActivity)), count);
}
static void SendWithSound(uint32_t count) {
  constexpr int32_t kSound = 293;
  Send(count);
  if (!StarWishes().SkipAnim) UIButton::PlaySound(kSound);
}

void StarSkyWishPage::Wish(uint32_t count) {
  const auto& pool = StarWishes().StarSkyWishCfg;
  if (!pool || !StarWishes().StarSkyWishData) return;
  if (!StarWishes().BigReward) ChooseBigPrize();
  // A free wish needs no tickets and is sent before they are counted; ten at once are never free.
  if (count != kTen && StarWishes().CheckStarSkyWishPageRedPoint()) return SendWithSound(count);
  const auto item = static_cast<uint32_t>(count == kTen ? pool->TenCostItemID : pool->CostItemID);
  const auto price = static_cast<uint32_t>(count == kTen ? pool->TenCostItemCnt : pool->CostItemCnt);
  // The last argument is true just when Replenish is 0, the case in which missing tickets can't be
  // paid for and no question follows.
  if (ActorHelper::CheckItemEnough(item, price, pool->Replenish == 0)) return SendWithSound(count);
  if (pool->Replenish != 0) AskForMissing(*pool, count);
}
void StarSkyWishPage::AskForMissing(const net::CSNotifyWishingWellConfig& pool, uint32_t count) {
  const bool isTen = count == kTen;
  const auto item = static_cast<uint32_t>(isTen ? pool.TenCostItemID : pool.CostItemID);
  const int32_t missing =
      (isTen ? pool.TenCostItemCnt : pool.CostItemCnt) - ActorHelper::GetItemCountByItemId(item);
  // For ten, the price of one ticket is a tenth of TenCostMoneyCnt, rounded down before it is
  // multiplied: 3 missing at 1005 cost 3 * 100 = 300.
  const int32_t price = isTen ? missing * (pool.TenCostMoneyCnt / 10) : pool.CostMoneyCnt;
  const auto currency = static_cast<ResDef::CurrencyType>(isTen ? pool.TenCostMoneyType : pool.CostMoneyType);
  PayQuestion question = QuestionForMissing(item, missing, currency, static_cast<uint32_t>(price), isTen);
  question.SkipTag = "StarSkyWishPageDraw";
  question.Activity = kActivity;
  // The answer comes later, so the lambda copies count and doesn't refer to pool. It sends
  // directly, without passing through Wish again.
  AskToPay(question, Delegate<void()>::Fn(&StarSkyWishNetMgr::Instance(), [count] { Send(count); }));
}

// The stars turn before the player sees what they have brought.
void StarSkyWishPage::OnPickRes(const Ref<net::CSBootyAwardList>& rewards) {
  constexpr float kPick = 0.96f, kEnd = 1.42f;
  if (!rewards) return;
  // ShowRewards also stops the old timers, which would otherwise show the new rewards too early.
  if (m_rewards) ShowRewards();  // shows the prizes of the wish before
  if (StarWishes().SkipAnim) return GameEvent::Get<ICommUI>().ShowGetRewardUI(rewards);
  m_rewards = rewards;
  ShowPicking(true);
  m_tfSmallRewardNode->Get<Clips>()->SetTrigger("Pick");
  m_pickTimer = AfterReal<&StarSkyWishPage::PlayPick>("StarSkyWishPage.PlayPickEff", kPick);
  m_rewardTimer = AfterReal<&StarSkyWishPage::ShowRewards>("StarSkyWishPage.ShowRewardUI", kEnd);
}
// Nothing else can be tapped until the stars have stopped.
void StarSkyWishPage::ShowPicking(bool isOn) {
  // The mask belongs to the window, not to the page, so ShowPicking(false) must follow
  // ShowPicking(true) or the window stays blocked.
  OwnerWindow()->FindChild("m_rectContent/m_goMask")->SetActive(isOn);
  m_tfRotate->SetActive(isOn);
  m_tfIdle->SetActive(!isOn);
}
void StarSkyWishPage::PlayPick() {
  for (Handle<Node> place : {m_tfPick1, m_tfPick2}) place->SetActive(true);
  for (Handle<UIEffectGo> effect : m_picks) {
    if (effect) effect->ReplayEffect();
  }
}
void StarSkyWishPage::ShowRewards() {
  // Both are ended here, since a caller other than the reward timer can leave one or both still
  // running.
  EndTimer(m_pickTimer);
  EndTimer(m_rewardTimer);
  ShowPicking(false);
  for (Handle<Node> place : {m_tfPick1, m_tfPick2}) place->SetActive(false);
  // std::exchange empties m_rewards before the event is sent, so whoever checks it afterwards,
  // such as OnDestroy, doesn't show the same rewards twice.
  GameEvent::Get<ICommUI>().ShowGetRewardUI(std::exchange(m_rewards, nullptr));
}
