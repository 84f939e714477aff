/*
 * Fills the two pages about the player's dog. The level page sets the table rows of the current
 * and the next level side by side, shows the price of the step and plays effects once the level
 * has risen. The food page lets the player choose a food, ask to feed it, and follow the stamina.
 * Requests go out through HomeNetMgr and the pages don't change the dog themselves: they redraw
 * when events report new data, which both read through Dog().
 */
#include "features/farm/guard/dog_pages.h"

#include <algorithm>

#include "base/format.h"
#include "config/rows/player_level.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/player/actor_helper.h"
#include "game/tables/home_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "ui/attr/attr_helper.h"
#include "ui/effect/replay.h"
#include "ui/item/booty_helper.h"
#include "ui/item/item_tip.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/house.h"
#include "ui/window/countdown.h"

using ResDef::CurrencyType;

namespace {
bool IsHungry() { return Dog().PetTiLi < HomeDataMgr::DogStateNormalTiLiValue; }
Ref<BootyBaseShowData> Shown(uint32_t item, int32_t count) {
  return BootyHelper::GetBaseShowData(item, count, BootyItemType::BOOTY_ITEM_TYPE_GOODS);
}

constexpr size_t kGains = 5;  // how many values a level raises; two chances follow
}  // namespace

void ShowDogRules() {
  constexpr int32_t kTitle = 21009022, kRules = 21009023;
  GameEvent::Get<ICommUI>().ShowCommRuleUITakeTitle(G::R(kTitle), G::R(kRules));
}

void ShowStamina(Handle<Slider> bar, Handle<Image> fill, Handle<Text> text, int32_t stamina, int32_t most) {
  // A limit below 1 is taken as 1, so there is no division by zero. The casts keep the fraction:
  // 30 of 120 gives 0.25, where whole numbers would give 0. The text shows the limit as it was
  // passed.
  bar->SetValue(static_cast<float>(stamina) / static_cast<float>(std::max(most, 1)));
  fill->Tint = ReadColor(HomeDataMgr::GetDogStateSliderColorStr(stamina));
  text->SetText(Format("{0}/{1}", stamina, most));
}

// --- levels

void HomeDogUpLvPage::RegisterEvent() {
  // The bag and the money matter here as well as the dog, because ShowCost compares the price with
  // what the player owns.
  RefreshOn<&HomeDogUpLvPage::Refresh>(IActorLogicEvent_Event::OnMainPlayerBagDataChange,
                                       IHomeUI_Event::OnHomeDogDataChg);
  RefreshOnMoney<&HomeDogUpLvPage::Refresh>();
}
void HomeDogUpLvPage::OnCreate() {
  constexpr int32_t kChances = 2, kCosts = 2;
  // Rows 0 to 4 take the values of ImpactData, 5 and 6 the two chances. The Show methods use these
  // rows and the two cost cells by index, so all of them must exist before the first Refresh.
  AdjustIconNum(m_gains, static_cast<int32_t>(kGains) + kChances, m_rectAttrContent, m_itemAttr);
  AdjustIconNum(m_costs, kCosts, m_rectCost, m_itemCost);
  Refresh();
}

void HomeDogUpLvPage::Refresh() {
  constexpr int32_t kLevel = 20220002, kWatchfulness = 21009021, kHungry = 21009030;
  const auto level = HomeTables().GetDogLevelCfg(Dog().AlertLevel);
  if (!level) return;
  // This has to be worked out before m_level is overwritten. A stored 3 against a 4 means a rise;
  // the next refresh finds 4 and 4 and plays nothing. The first showing, from -1, isn't a rise
  // either.
  const bool hasGrown = m_level != -1 && m_level < Dog().AlertLevel;
  m_level = Dog().AlertLevel;
  // At the highest level there is no next row: the next level and the cost are hidden, and
  // m_goMaxLv takes their place.
  const bool hasNext = HomeTables().GetDogLevelCfg(m_level + 1) != nullptr;
  m_textCurLv->SetText(G::R(kLevel, m_level));
  m_textNextLv->SetText(G::R(kLevel, m_level + 1));
  m_goNextLv->SetActive(hasNext);
  hasGrown ? Celebrate() : ShowGains();

  const auto dog = HomeTables().GetDogCfg(Dog().PetID);
  // The gains need only the level's row, but the chances need the dog's too. ShowChances uses both
  // without a check of its own, so it must stay below this line.
  if (!dog) return;
  ShowChances();
  UISpriteHelper::SetSprite(m_imgIcon, dog->Icon);
  m_textName->SetText(dog->Name + (IsHungry() ? G::R(kHungry) : ""));
  m_textDesc->SetText(dog->Desc);
  m_textTopLv->SetText(G::R(kWatchfulness, m_level));
  m_goCost->SetActive(hasNext);
  m_goMaxLv->SetActive(!hasNext);
  ShowCost(*level);
}

// What the new level gives appears behind the effects.
void HomeDogUpLvPage::Celebrate() {
  constexpr uint32_t kOverDog = 658, kOverPage = 659, kOverGain = 660;
  constexpr float kDelay = 1.15f;
  PlayOnce(kOverDog, m_tfUpLvModelNode);
  PlayOnce(kOverPage, m_tfEffectNode);
  for (size_t i = 0; i < kGains; ++i) {
    if (m_gains[i]->Visible()) PlayOnce(kOverGain, m_gains[i]->m_go);
  }
  // A second rise within the delay starts it anew. Otherwise the first timer would show the values
  // while the later effects have just begun.
  EndTimer(m_gainTimer);
  m_gainTimer = After<&HomeDogUpLvPage::ShowGains>("HomeDogUpLvDelay", kDelay);
}

void HomeDogUpLvPage::ShowGains() {
  // The current row needs no check, even when the timer calls: Refresh sets m_level only after it
  // has found a row for that level.
  const auto now = HomeTables().GetDogLevelCfg(m_level), next = HomeTables().GetDogLevelCfg(m_level + 1);
  for (size_t i = 0; i < kGains; ++i) {
    const auto info = AttrHelper::GetAttrDisplayInfo(now->ImpactData[i]);
    const float later = next ? next->ImpactData[i].Value : 0;
    // A value is shown if it counts now or at the next level: 0 now and 20 next gives a row, 0 and
    // 0 an empty one. At the highest level later is 0, so Next stays blank.
    const bool isShown = info && (now->ImpactData[i].Value != 0 || later != 0);
    m_gains[i]->Show(isShown ? AttrRowData{.Icon = info->iconName,
                                           .Name = G::R(texts::kHero) + info->attrName,
                                           .Value = info->strVal,
                                           .Next = later != 0 ? Format("{0}", later) : ""}
                             : AttrRowData());
  }
}

void HomeDogUpLvPage::ShowChances() {
  constexpr int32_t kFinds = 21009015, kWins = 21009016;
  const auto dog = HomeTables().GetDogCfg(Dog().PetID);
  const auto now = HomeTables().GetDogLevelCfg(m_level), next = HomeTables().GetDogLevelCfg(m_level + 1);
  const auto percent = [](float part) { return Format("{0:P}", part); };
  // The chance to find a thief adds the dog's own part to that of the level: 0.3 with 0.05 now and
  // 0.08 next gives 0.35 and 0.38. The chance to win, below, comes from the level alone.
  m_gains[kGains]->Show({.Icon = "sx_A37",
                         .Name = G::R(kFinds),
                         .Value = percent(dog->FindRatio + now->AddFindRatio),
                         .Next = next ? percent(dog->FindRatio + next->AddFindRatio) : ""});
  m_gains[kGains + 1]->Show({.Icon = "sx_A38",
                             .Name = G::R(kWins),
                             .Value = percent(now->AddLimitRatio),
                             .Next = next ? percent(next->AddLimitRatio) : ""});
}

void HomeDogUpLvPage::ShowCost(const ResDef::HomeDogUpLvConfig& level) {
  // The price of a step is in the row of the level that the dog leaves, so going from 3 to 4 costs
  // what row 3 says.
  const auto money = static_cast<CurrencyType>(level.NeedMoneyType);
  m_costs[0]->Show({.Currency = money, .Needed = level.NeedMoneyCnt});
  m_costs[1]->Show({.Item = level.NeedItemID, .Needed = level.NeedItemCnt});
  m_tfUpRedPoint->SetActive(ActorHelper::CheckCurrencyEnough(money, level.NeedMoneyCnt, false) &&
                            ActorHelper::CheckItemEnough(level.NeedItemID, level.NeedItemCnt, false));
}

void HomeDogUpLvPage::OnClickUpLvBtn() {
  const auto level = HomeTables().GetDogLevelCfg(Dog().AlertLevel);
  // Money is checked first, and a lack of it ends the matter here. If only the item is missing,
  // its details open instead, so the request goes out only when both suffice.
  if (!level || !ActorHelper::CheckCurrencyEnough(static_cast<CurrencyType>(level->NeedMoneyType),
                                                  level->NeedMoneyCnt, true)) {
    return;
  }
  if (ActorHelper::CheckItemEnough(level->NeedItemID, level->NeedItemCnt, false)) {
    return HomeNetMgr::Instance().ReqFarmAlterLevelUp();
  }
  BootyHelper::CommonClickFunc(Shown(level->NeedItemID, static_cast<int32_t>(level->NeedItemCnt)));
}
void HomeDogUpLvPage::OnClickHelpBtn() { ShowDogRules(); }

// --- food

void HomeDogFeedPageItem::Show(Food food, bool isSelected) {
  constexpr bool kTakesTaps = false;  // taps are for the whole card
  const int32_t owned = ActorHelper::GetItemCountByItemId(food->ItemID);
  m_item->InitItem(food->ItemID, owned, BootyItemType::BOOTY_ITEM_TYPE_GOODS, kTakesTaps);
  // Set after InitItem, so that this text is the one that stays, a plain 0 included.
  m_item->SetNumStr(Format("{0}", owned));
  m_goSelect->SetActive(isSelected);
  m_goTime->SetActive(food->ValidTime > 0);
  m_textTime->SetText(TimeUtil::GetFormatTime(food->ValidTime, FormatTimeType::HourMinSecType));
}

void HomeDogFeedPage::RegisterEvent() {
  AddUIEvent<&HomeDogFeedPage::ShowFoods>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
  AddUIEvent<&HomeDogFeedPage::ShowDog>(IHomeUI_Event::OnHomeDogDataChg);
  // Feeding itself only plays the effect. The new stamina and the smaller stock arrive with the
  // other two events.
  AddUIEvent<&HomeDogFeedPage::OnFed>(IHomeUI_Event::OnFeedDog);
}
void HomeDogFeedPage::OnCreate() {
  // ShowDog fills the strip without a check, so it has to be made first.
  m_buffs = CreateWidgetByType<HomeStealUsingItemListWidget>(m_tfBuffItem);
  ShowFoods();
  ShowDog();
}

void HomeDogFeedPage::ShowFoods() {
  const auto foods = HomeTables().GetDogFeedCfgList();
  // The first food is chosen only while there is no choice, so a change in the bag keeps what the
  // player picked. With no foods in the table m_food stays null.
  if (!m_food && !foods.empty()) m_food = foods.front();
  m_textFeedDesc->SetText(m_food ? m_food->EffectDesc : "");
  ShowAll(m_foods, foods, m_tfCostItemNode, m_itemFood, [&](HomeDogFeedPageItem& item, auto& food) {
    item.Show(food, food == m_food);
    // The food travels with the click, and OnFood gets it back from the card, so it needn't be
    // looked up by position.
    item.BindClickEvent<&HomeDogFeedPage::OnFood>(this, food);
  });
}
// A second tap on the chosen food tells more about it.
void HomeDogFeedPage::OnFood(Handle<HomeDogFeedPageItem> item) {
  const Food food = item->EventParam1<Food>();
  if (food == m_food) {
    return ShowItemTip("ItemTipsUI",
                       {.Info = Shown(food->ItemID, ActorHelper::GetItemCountByItemId(food->ItemID))});
  }
  m_food = food;
  // All cards are drawn again, which moves the mark from the old choice to the new one and changes
  // the description.
  ShowFoods();
}

void HomeDogFeedPage::ShowDog() {
  constexpr int32_t kNextPoint = 21009014;
  const int32_t stamina = Dog().PetTiLi;
  m_textName->SetText(HomeDataMgr::GetDogStateStr(stamina));
  m_textStateDesc->SetText(HomeDataMgr::GetDogStateDescStr(stamina));
  ShowStamina(m_sliderSatiety, m_imgSliderFill, m_textSlider, stamina, Dog().MaxTiLi);
  if (const auto dog = HomeTables().GetDogCfg(Dog().PetID)) UISpriteHelper::SetSprite(m_imgIcon, dog->Icon);
  const uint32_t next = Dog().LastAddTiLiTime + static_cast<uint32_t>(Dog().RecoveryTiLiTime);
  // A last point at 1000 and 300 seconds for each give 1300 as the end. At full stamina no point
  // is due, so the end is 0.
  Countdown::Show(m_textRecoverTip, stamina < Dog().MaxTiLi ? next : 0, [](int32_t left) {
    return G::R(kNextPoint, TimeUtil::GetFormatTime(left, FormatTimeType::MinSecType, " : "));
  });
  // No Role means the player himself, and WithArrest is left off, so his own arrest doesn't appear
  // in this strip.
  m_buffs->InitWidget({.Type = FarmBuffType::STEALL_ITEM_BUFF_TYPE_DEFINE, .IsTop = true});
}

void HomeDogFeedPage::OnFed() {
  constexpr uint32_t kEats = 661;
  PlayOnce(kEats, m_tfEffectNode);
}

void HomeDogFeedPage::OnClickCurStateBtn() { ShowNote(HomeDataMgr::GetDogStateStrDesc(Dog().PetTiLi)); }
void HomeDogFeedPage::OnClickTiliBtn() {
  constexpr int32_t kRule = 21009025, kMinute = 60;
  if (const auto dog = HomeTables().GetDogCfg(Dog().PetID))
    ShowNote(kRule, dog->UseTiLi, dog->RecoveryTiLi / kMinute);
}
void HomeDogFeedPage::OnClickFeedBtn() {
  // m_food is null when the table has no foods. One piece is enough to ask, and food goes out by
  // the same request as other farm items, since its row is of the same type.
  if (m_food && ActorHelper::CheckItemEnough(m_food->ItemID, 1, true)) {
    HomeNetMgr::Instance().HomeFarmStealItemUseReq(m_food->ItemID);
  }
}
