#include "ui/reward/get_reward_ui.h"

#include "config/rows/goods.h"
#include "config/rows/plant.h"
#include "config/rows/reward.h"
#include "engine/effects/gains.h"
#include "engine/frame/clock.h"
#include "engine/motion/tween.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "ui/currency/currency_display_block.h"
#include "ui/item/booty_helper.h"
#include "ui/reward/rewards_after_battle.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr size_t kMostApart = 200;  // the server may send any number
constexpr float kFirstWait = 0.1f;
constexpr float kNextWait = 0.08f;
constexpr float kLandsFrom = 1.2f;
constexpr float kLandsIn = 0.18f;

constexpr uint32_t kBigPrizeEffects[] = {599, 600};
constexpr uint32_t kHomeEffect = 604;

// Adds a reward of several things as single ones, as long as the list stays small.
void AddApart(std::vector<Ref<BootyBaseShowData>>& records, const Ref<BootyBaseShowData>& data) {
  size_t count = data->Num > 1 ? static_cast<size_t>(data->Num) : 1;
  if (count == 1 || records.size() + count > kMostApart) return records.push_back(data);
  auto one = MakeRef<BootyBaseShowData>(*data);
  one->Num = 1;
  one->GetWay.clear();
  one->EqBtyCfg = nullptr;
  records.insert(records.end(), count, one);
}
}  // namespace

// Above the tip from which the player may have used the item.
UIWindowType GetRewardUI::GetWindowType() {
  return UISys::Mgr().GetUIWindowByType("ItemTipsUI") ? UIWindowType::WindowMaxTop : UIWindowType::WindowTop;
}

void GetRewardUI::OnCreate() {
  GoOnByAnyTap(Delegate<void()>::Fn(this, [this] {
    if (m_btnClose->IsInteractable()) OnClickCloseBtn();
  }));
}
void GetRewardUI::OnDestroy() {
  KeepUnread();
  CallCloseActions();
  GameEvent::Get<ICommUI>().CloseGetRewardUI();
}

void GetRewardUI::SetCloseActionCall(const Delegate<void()>& action) {
  const bool isKnown = std::ranges::find(m_closeActions, action) != m_closeActions.end();
  if (action && !isKnown) m_closeActions.push_back(action);
}
// While a battle closes all windows, nobody reads: what waits is kept at once, however much it is.
bool GetRewardUI::HoldsBack(const Delegate<void()>& next) {
  const auto open = UISys::Mgr().GetWindow<GetRewardUI>();
  if (!open || UISys::Mgr().IsClosingAll()) return false;
  open->SetCloseActionCall(next);
  return true;
}
void GetRewardUI::KeepUnread() {
  if (!m_gameTimer && UISys::Mgr().IsClosingAll()) RewardsAfterBattle::Keep(m_records);
}
// An action may open the next window, which sets actions of its own.
void GetRewardUI::CallCloseActions() {
  for (const Delegate<void()>& action : std::exchange(m_closeActions, {})) action();
}

// The player has tapped the rewards away, but the window is still there when the next ones come. The actions of
// the old list run now, and may bring prizes of their own.
void GetRewardUI::EndLastList() {
  KeepUnread();
  m_records.clear();
  if (!m_gameTimer) return;
  EndTimer(m_gameTimer);
  CallCloseActions();
}

void GetRewardUI::SetTextInfo(std::string_view text, bool isVisible) {
  if (!isVisible) return;
  m_textInfo->SetText(text);
  m_textInfo->SetActive(true);
}

void GetRewardUI::Init(const Ref<net::CSBootyAwardList>& awardList, bool bShowExp, bool isApartAward,
                       GetRewardAudio getRewardAudio) {
  Init(awardList, bShowExp, ActivityRewardType::None, isApartAward, getRewardAudio);
}

// Also takes away the look of an earlier list.
void GetRewardUI::ShowLook(ActivityRewardType activityRewardType) {
  if (std::exchange(m_activityReward, activityRewardType) == activityRewardType) return;
  const bool isBigPrize = m_activityReward == ActivityRewardType::MGXBBigReward;
  const bool isHome = m_activityReward == ActivityRewardType::HomeCollect;
  m_goComEff->SetActive(!isBigPrize && !isHome);
  m_goEffSun->SetActive(!isBigPrize && !isHome);
  m_goEffMGXBBg->SetActive(isBigPrize);
  m_goHomeCollectEff->SetActive(isHome);
  m_btnClose->Interactable = !isHome;
  m_btnConfirmClose->SetActive(isHome);
  FindChild("Hint")->SetActive(!isHome);

  for (Handle<UIEffectGo> effect : std::exchange(m_effects, {})) DestroyUIEffect(effect);
  if (isBigPrize) {
    m_effects = {CreateUIEffect(kBigPrizeEffects[0], m_tfEffMGXB1),
                 CreateUIEffect(kBigPrizeEffects[1], m_tfEffMGXB2)};
  }
  if (isHome) m_effects = {CreateUIEffect(kHomeEffect, m_tfEffectGetBgNode)};
}

void GetRewardUI::Init(const Ref<net::CSBootyAwardList>& awardList, bool bShowExp,
                       ActivityRewardType activityRewardType, bool isApartAward, GetRewardAudio getRewardAudio) {
  Ref<BootyBaseShowDataList> shown = BootyHelper::GetBootyBaseShowDataList(awardList, bShowExp);
  if (shown) EndLastList();
  ShowLook(activityRewardType);
  StopCoroutine(m_Coroutine);
  if (!shown) return;
  Records records = std::exchange(m_records, {});
  for (const Ref<BootyBaseShowData>& data : shown->List) {
    isApartAward ? AddApart(records, data) : records.push_back(data);
  }
  ShowRecords(std::move(records));
  constexpr int32_t kSounds[] = {231, 252};
  if (NeedAudio()) UIButton::PlaySound(kSounds[ToInt(getRewardAudio)]);
}
void GetRewardUI::ShowAgain(Records records) {
  if (m_gameTimer) EndLastList();
  StopCoroutine(m_Coroutine);
  records.insert(records.end(), m_records.begin(), m_records.end());
  ShowRecords(std::move(records));
}
void GetRewardUI::ShowRecords(Records records) {
  std::stable_sort(records.begin(), records.end(),
                   [](const auto& a, const auto& b) { return a->Quality > b->Quality; });
  m_records = std::move(records);
  m_Coroutine = StartCoroutine("InitRewardUI", InitRewardUI());
}

// Few rewards are large, many stand closer together; the last row stands in the middle.
void GetRewardUI::Arrange() {
  constexpr float kIcon = 120;
  constexpr float kBetween = 34;
  constexpr float kName = 44;
  constexpr float kTitle = 130;
  constexpr float kHighest = 640;
  int32_t count = static_cast<int32_t>(m_rewardItem.size());
  bool isMany = count > 6;
  int32_t columns = isMany ? 4 : 3;
  float scale = isMany ? 1.1f : 1.35f;
  Vec2 step{kIcon * scale + kBetween, (kIcon + kName) * scale + kBetween / 2};
  for (int32_t i = 0; i < count; ++i) {
    int32_t row = i / columns;
    int32_t inRow = std::min(count - row * columns, columns);
    Vec2 place{static_cast<float>(i % columns) - static_cast<float>(inRow - 1) / 2, static_cast<float>(row)};
    Rect& rect = *m_rewardItem[i]->m_go->GetRect();
    rect.AnchorMin = rect.AnchorMax = {0.5f, 1};
    rect.Anchored = {place.x * step.x, -place.y * step.y - kIcon * scale / 2 - kBetween / 2};
    m_rewardItem[i]->m_go->Scale = Vec3(1, 1, 1) * scale;
  }
  float height = static_cast<float>((count + columns - 1) / columns) * step.y + kBetween / 2;
  float seen = std::min(height, kHighest);
  m_tfRewardNode->GetRect()->SizeDelta.y = height;
  m_tfScrollView->GetRect()->SizeDelta.y = seen;
  m_imgBg->GetNode()->GetRect()->SizeDelta.y = seen + kTitle;
}

Routine GetRewardUI::InitRewardUI() {
  AdjustIconNum(m_rewardItem, static_cast<int32_t>(m_records.size()), m_tfRewardNode);
  Arrange();
  for (Handle<RewardItem> widget : m_rewardItem) widget->Show(false);
  co_await WaitRealSeconds(kFirstWait);
  for (size_t i = 0; i < m_records.size(); ++i) {
    ShowReward(*m_rewardItem[i], m_records[i]);
    co_await WaitRealSeconds(kNextWait);
  }
}

void GetRewardUI::ShowReward(RewardItem& widget, const Ref<BootyBaseShowData>& data) {
  widget.Show(true);
  auto plant =
      data->type == BootyItemType::BOOTY_ITEM_TYPE_PLANT ? PlantTables().GetPlantConfig(data->ItemId) : nullptr;
  // A player who owns the plant already gets pieces of it instead.
  Ref<PlantData> owned = plant && CurPlayer() ? CurPlayer()->PlantDataMgr->GetPlantData(data->ItemId) : nullptr;
  if (owned && owned->IsActive) {
    widget.InitItem(static_cast<uint32_t>(plant->PlantChipId), data->Num, BootyItemType::BOOTY_ITEM_TYPE_RESERVED);
  } else {
    widget.InitItem(data);
  }
  widget.SetName(data->ItemName);
  widget.m_textName->SetActive(true);
  widget.m_textName->OutlineWidth = 1;
  const std::string color = UICommonCfg::GetQualityLightColorText(data->Quality);
  widget.m_textName->Tint = color.empty() ? Color() : ReadColor(color);
  widget.CountNum(data->Num);
  Node* node = widget.m_go.Get();
  Vec3 size = node->Scale;
  node->Scale = size * kLandsFrom;
  Tween::Scale(node, size, kLandsIn).Curve(Ease::OutCubic).Unscaled().Start();
  widget.SetKuangEff(true);

  IFeatures& features = Features();
  bool isBig = m_activityReward == ActivityRewardType::MGXBBigReward ||
               features.IsBigReward.Get(ToInt(m_activityReward))(data->ItemId);
  widget.RemoveIconComponent(IconSys::IconType::BigReward);  // the mark may be left from an earlier list
  if (isBig) {
    widget.AddIconComponent(IconSys::IconType::BigReward);
  } else if (m_activityReward == ActivityRewardType::LuckWheel && features.GetFinalRewardID() != -1) {
    auto goods = ItemTables().GetGoodsConfig(static_cast<uint32_t>(features.GetFinalRewardID()));
    if (goods && goods->AutoUse == 1) widget.SetFinalReward(goods);
  }
}

// Coins and diamonds fly to the counter in the currency bar, if one is on the screen.
void GetRewardUI::FlyToPurse() {
  constexpr int32_t kMost = 8;
  for (size_t i = 0; i < m_records.size() && i < m_rewardItem.size(); ++i) {
    const BootyBaseShowData& data = *m_records[i];
    Handle<Node> counter = CurrencyDisplayBlock::CounterOfReward(data.type);
    if (counter && m_rewardItem[i]->Visible()) {
      FlyTo(data.Icon, std::min(data.Num, kMost), *m_rewardItem[i]->m_go, *counter);
    }
  }
}

void GetRewardUI::OnClickCloseBtn() {
  constexpr float kDelay = 0.08f;
  if (Clock::Scale() == 0) return Close();
  if (m_gameTimer) return;
  FlyToPurse();
  m_gameTimer = After<&GetRewardUI::Close>("Close", kDelay);
}

void GetRewardUI::OnClickConfirmCloseBtn() {
  FlyToPurse();
  Close();
}
