#include "config/rows/farm.h"
#include "engine/effects/clips.h"
#include "features/farm/trade/farm_trade_windows.h"
#include "game/event/ICommUI.h"
#include "game/event/IHomeUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/player/actor_helper.h"
#include "game/player/features.h"
#include "game/player/items/item_helper.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/item.h"
#include "ui/confirm/button_confirm_ui_mgr.h"
#include "ui/currency/currency_display_block.h"
#include "ui/item/booty_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/ui_spine_widget.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

using Seed = SeedChoice::Seed;

namespace {
constexpr auto kCoins = ResDef::CurrencyType::CURRENCY_FARM_COIN;
constexpr const char* kPaysMissing =
    "SeedProcessing";  // the player wants to pay for missing points, and isn't asked again
constexpr const char* kWork = "ui_zhongzigongfang_jiagong_anim";

Ref<BootyBaseShowData> ItemOf(const ResDef::FarmSeedConfig& seed) {
  return BootyHelper::GetBaseShowData(static_cast<uint32_t>(seed.ItemID), OwnedSeeds(seed),
                                      BootyItemType::BOOTY_ITEM_TYPE_GOODS);
}
}  // namespace

// --- a seed of the list

void HomeSeedProcessItem::BindMemberProperty() { m_icon = CreateWidget<RewardItem>(m_itemIcon); }
void HomeSeedProcessItem::RegisterEvent() {
  AddUIEvent<&HomeSeedProcessItem::OnFull>(IHomeUI_Event::OnSelectSeedMax);
  AddUIEvent<&HomeSeedProcessItem::OnChoice>(IHomeUI_Event::OnOneKeySelect);
}
void HomeSeedProcessItem::Show(Seed seed, int32_t chosen, bool isFull) {
  m_seed = seed;
  m_chosen = chosen;
  m_isFull = isFull;
  constexpr bool kTellsWhatItIs = false;
  m_icon->InitItem(ItemOf(*seed), kTellsWhatItIs);
  m_icon->BindClickEvent<&HomeSeedProcessItem::OnIcon>(this);
  m_icon->SetNumStr(Format("+{0}", seed->ProcessingGoal));
  m_icon->ShowMaskGo(OwnedSeeds(*seed) == 0);
  ShowCount();
}
void HomeSeedProcessItem::ShowCount() {
  m_textCount->SetText(Format("{0}/{1}", m_chosen, OwnedSeeds(*m_seed)));
  m_btnMinus->SetActive(m_chosen > 0);
  m_icon->SetSelect(m_chosen > 0);
}
void HomeSeedProcessItem::OnChoice(Ref<Boxed<Dict<Seed, int32_t>>> counts) {
  if (!m_seed) return;
  m_chosen = counts->Value.Get(m_seed);
  ShowCount();
}
void HomeSeedProcessItem::OnIcon(Handle<RewardItem>) {
  const int32_t owned = OwnedSeeds(*m_seed);
  if (owned == 0) return Features().ShowItemSources(static_cast<uint32_t>(m_seed->ItemID), 0, {});
  if (m_chosen < owned && !m_isFull) Choose(m_chosen + 1);
}
void HomeSeedProcessItem::OnClickMinusBtn() {
  if (m_chosen > 0) Choose(m_chosen - 1);
}
void HomeSeedProcessItem::Choose(int32_t count) {
  m_chosen = count;
  ShowCount();
  GameEvent::Get<IHomeUI>().OnSelectSeedProcessing(m_seed, count);
}

// --- a seed above the machine

void HomeSeedShowItem::InitItem(Seed seed, int32_t count) {
  constexpr uint32_t kSparks = 618;
  m_seed = seed;
  UISpriteHelper::SetSprite(m_imgSeed, ItemOf(*seed)->Icon);
  m_textPoints->SetText(Format("+{0}", seed->ProcessingGoal * count));
  m_go->Scale = {seed->FarmSeedScale, seed->FarmSeedScale, 1};
  if (!m_effect) m_effect = CreateUIEffect(kSparks, m_tfEffect);
}
void HomeSeedShowItem::OnClickSeedBtn() { BootyHelper::CommonClickFunc(ItemOf(*m_seed)); }

// --- the window

void HomeSeedProcessingMainUI::BindMemberProperty() {
  constexpr uint32_t kMechanic = 26;
  using enum ResDef::CurrencyType;
  const auto purse = CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrency);
  purse->SetShowType(CURRENCY_DIAMOND, CURRENCY_GOLD);
  purse->AddGoodsType(kCoins);
  m_list = CreateWidget<UILoopListViewWidget<HomeSeedProcessItem>>(m_scrollSeeds->GetNode());
  m_cost = CreateWidget<CostItem>(m_itemCost);
  m_worker = CreateUISpine(*this, kMechanic, m_tfWorker);
  for (Node* place : m_tfPlaces->Children())
    m_places.push_back(CreateWidget<HomeSeedShowItem>(Handle<Node>(place)));
}
void HomeSeedProcessingMainUI::RegisterEvent() {
  using Self = HomeSeedProcessingMainUI;
  AddUIEvent<&Self::OnSeed>(IHomeUI_Event::OnSelectSeedProcessing);
  AddUIEvent<&Self::Refresh>(IHomeUI_Event::OnUpdateSeedProcessData);
  AddUIEvent<&Self::OnProcessed>(IHomeUI_Event::PlaySeedProcessAnim);
  AddMoneyEvent<&Self::OnMoney>();
}
void HomeSeedProcessingMainUI::OnCreate() {
  SetFit(m_go, true);
  m_toggleCost->SetIsOnSilently(ButtonConfirmUIMgr::Instance().CheckSkip(kPaysMissing));
  Refresh();
}

void HomeSeedProcessingMainUI::Refresh() {
  if (m_isProcessing) return;
  m_tfHandbookRed->SetActive(!HomeData().GetCanUnLockSeedIDList().empty());
  m_choice.Counts.Clear();
  HideSeeds();
  const auto seeds = SeedsForWorkshop();
  const bool hasAny = std::any_of(seeds.begin(), seeds.end(), [](auto& seed) { return OwnedSeeds(*seed) > 0; });
  m_scrollSeeds->SetActive(hasAny);
  m_goNoSeeds->SetActive(!hasAny);
  m_list->ShowAll(seeds, [this](HomeSeedProcessItem& row, const Seed& seed) {
    row.Show(seed, m_choice.Counts.Get(seed), m_isFull);
  });
  ShowTotals(false);
}

void HomeSeedProcessingMainUI::OnSeed(Seed seed, int32_t count) {
  if (m_isProcessing || !m_choice.Set(seed, count)) return TellChoice();
  Recount(true);
}
// A request for too much was refused: the rows show again what is really chosen.
void HomeSeedProcessingMainUI::TellChoice() const {
  GameEvent::Get<IHomeUI>().OnOneKeySelect(MakeRef<Boxed<Dict<Seed, int32_t>>>(m_choice.Counts));
}
void HomeSeedProcessingMainUI::Recount(bool tellsWhenFull) {
  ShowSeeds();
  ShowTotals(tellsWhenFull);
}

// A chosen seed keeps its place above the machine. When there are more kinds than places some aren't shown; they
// count all the same.
void HomeSeedProcessingMainUI::ShowSeeds() {
  for (const auto& [seed, place] : Dict(m_placeOf)) {
    if (m_choice.Counts.Contains(seed)) continue;
    m_placeOf.Remove(seed);
    m_freePlaces.push_back(place);
  }
  for (const auto& [seed, count] : m_choice.Counts) {
    if (!m_placeOf.Contains(seed)) {
      if (m_freePlaces.empty()) continue;
      m_placeOf[seed] = m_freePlaces.front();
      m_freePlaces.pop_front();
    }
    const auto& shown = m_places[m_placeOf[seed]];
    shown->InitItem(seed, count);
    shown->Show(true);
  }
  for (size_t place : m_freePlaces) m_places[place]->Show(false);
}
void HomeSeedProcessingMainUI::HideSeeds() {
  m_placeOf.Clear();
  m_freePlaces.clear();
  for (size_t place = 0; place < m_places.size(); ++place) {
    m_freePlaces.push_back(place);
    m_places[place]->Show(false);
  }
}

void HomeSeedProcessingMainUI::ShowTotals(bool tellsWhenFull) {
  constexpr int32_t kTooFew = 21150147, kFull = 21170061, kTooDear = 21001094;
  const int32_t price = m_choice.Price(m_toggleCost->IsOn());
  // After a run the machine is empty, and coins may pay for all points.
  UISys::Mgr().SetPaid(m_btnProcess->GetNode(), true, std::to_string(price));
  m_cost->Show(price > 0);
  Price cost{.Currency = kCoins, .Needed = price};
  if (!cost.IsEnough()) cost.Words = G::R(kTooDear, cost.Owned(), price);
  m_cost->Show(cost);
  const int32_t points = m_choice.Points(), needed = SeedChoice::Needed();
  if (needed == 0) return;
  m_isFull = points >= needed;
  m_textPoints->SetText(m_isFull ? Format("{0}/{1}", points, needed) : G::R(kTooFew, points, needed));
  m_sliderPoints->SetValue(std::min(static_cast<float>(points) / static_cast<float>(needed), 1.0f));
  GameEvent::Get<IHomeUI>().OnSelectSeedMax(m_isFull);
  if (m_isFull && tellsWhenFull) ShowDone(kFull);
}

// Who has agreed for good, and switches it off again, finds it off when he comes back.
void HomeSeedProcessingMainUI::OnToggleCostChange(bool isOn) {
  if (!isOn) ButtonConfirmUIMgr::Instance().RemoveSkip(kPaysMissing);
  ShowTotals(false);
}
void HomeSeedProcessingMainUI::OnClickCloseBtn() {
  if (!m_isProcessing) Close();
}
void HomeSeedProcessingMainUI::OnClickHandbookBtn() {
  if (!m_isProcessing) UISys::Mgr().ShowWindowAsync<HomeSeedTuJianUI>();
}
void HomeSeedProcessingMainUI::OnClickOneKeyBtn() {
  if (m_isProcessing || SeedChoice::Needed() == 0) return;
  HideSeeds();
  m_choice.Fill(SeedsForWorkshop());
  Recount(true);
  TellChoice();
}

// --- a run

void HomeSeedProcessingMainUI::OnClickProcessBtn() {
  if (m_isProcessing || SeedChoice::Needed() == 0) return;
  !m_toggleCost->IsOn() && m_choice.Missing() > 0 ? AskToPay() : Process();
}
void HomeSeedProcessingMainUI::AskToPay() {
  ButtonConfirmUIMgr::Instance().RemoveSkip(kPaysMissing);  // he has agreed for good, but to another price
  auto question = MakeQuestion(G::R(21170062, m_choice.Price(true)), G::R(20360098));
  question->ShowSkipTips = true;
  question->SkipTags = kPaysMissing;
  // A new login takes the seeds out again, and the run would cost more than he has agreed to.
  question->BtnAction[1] = Delegate<void()>::Fn(this, [this, missing = m_choice.Missing()] {
    constexpr int32_t kChanged = 20010166;
    if (m_choice.Missing() != missing) return ShowTip(kChanged);
    // For this run alone, unless he wants no more questions: the next one may cost far more.
    m_toggleCost->SetIsOnSilently(ButtonConfirmUIMgr::Instance().CheckSkip(kPaysMissing));
    ShowTotals(false);
    Process();
  });
  GameEvent::Get<ICommUI>().ShowCommonButtonTipUI(question);
}
void HomeSeedProcessingMainUI::Process() {
  constexpr int32_t kNotEnough = 21150020;
  const auto price = static_cast<uint32_t>(m_choice.Price(true));
  if (!ActorHelper::CheckCurrencyEnough(kCoins, price, false)) {
    return ShowTip(kNotEnough, UICommonCfg::GetCurrencyName(kCoins));
  }
  m_hasSeeds = !m_choice.Counts.Empty();
  HomeNetMgr::Instance().HomeFarmSeedProcessingReq(m_choice.Counts);
}

void HomeSeedProcessingMainUI::OnProcessed(Rewards rewards) {
  m_isProcessing = true;
  m_rewards = ItemHelper::MergeTwoBootyList(m_rewards, rewards);  // of an earlier run, whose answer was late
  StartCoroutine("HomeSeedProcessing", Work(this));
}
Routine HomeSeedProcessingMainUI::Work(HomeSeedProcessingMainUI* self) {
  if (std::exchange(self->m_hasSeeds, false)) {
    constexpr float kSeedsFall = 0.4f, kMachineRuns = 1.1f;
    if (self->m_worker) self->m_worker->SetSpineAnimation("idle2", false);
    for (const auto& part : {self->m_tfPlaces, self->m_tfMachine}) part->Get<Clips>()->Play(kWork);
    co_await WaitSeconds(kSeedsFall);
    self->HideSeeds();
    co_await WaitSeconds(kMachineRuns);
  }
  if (self->m_worker) self->m_worker->SetSpineAnimation("idle", true);
  self->m_isProcessing = false;
  self->Refresh();
  self->ShowRewards();
}
void HomeSeedProcessingMainUI::ShowRewards() {
  if (m_rewards) GameEvent::Get<ICommUI>().ShowGetRewardUI(std::exchange(m_rewards, nullptr));
}
