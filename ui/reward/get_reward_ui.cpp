#include "ui/reward/get_reward_ui.h"

#include "config/rows/goods.h"
#include "config/rows/plant.h"
#include "config/rows/reward.h"
#include "core/time/game_timer.h"
#include "engine/frame/clock.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "ui/item/booty_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr size_t kMostApart = 200;  // the server decides how many there are
constexpr float kFirstWait = 0.1f;
constexpr float kNextWait = 0.08f;

constexpr uint32_t kBigPrizeEffects[] = {599, 600};
constexpr uint32_t kHomeEffect = 604;

// One of each, as long as the list stays small.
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

// Above the tip that may be open.
UIWindowType GetRewardUI::GetWindowType() {
  return UISys::Mgr().GetUIWindowByType("ItemTipsUI") ? UIWindowType::WindowMaxTop : UIWindowType::WindowTop;
}

void GetRewardUI::OnDestroy() {
  GameTimerMgr::Instance().DestroyTimer(m_gameTimer);
  // The action may open the next window, which sets its own.
  std::exchange(m_CloseActionCall, nullptr)();
  GameEvent::Get<ICommUI>().CloseGetRewardUI();
}

void GetRewardUI::SetTextInfo(std::string_view text, bool isVisible) {
  if (!isVisible) return;
  m_textInfo->SetText(text);
  m_textInfo->SetActive(true);
}

void GetRewardUI::Init(const Ref<net::CSBootyAwardList>& awardList, bool bShowExp,
                       ActivityRewardType activityRewardType, bool isApartAward, GetRewardAudio getRewardAudio) {
  m_activityReward = activityRewardType;
  ShowActivityLook();
  Init(awardList, bShowExp, isApartAward, getRewardAudio);
}

void GetRewardUI::ShowActivityLook() {
  bool isBigPrize = m_activityReward == ActivityRewardType::MGXBBigReward;
  bool isHome = m_activityReward == ActivityRewardType::HomeCollect;
  if (!isBigPrize && !isHome) return;
  m_goComEff->SetActive(false);
  m_goEffSun->SetActive(false);
  m_goEffMGXBBg->SetActive(isBigPrize);
  if (isBigPrize) {
    CreateUIEffect(kBigPrizeEffects[0], m_tfEffMGXB1);
    CreateUIEffect(kBigPrizeEffects[1], m_tfEffMGXB2);
    return;
  }
  m_goHomeCollectEff->SetActive(true);
  CreateUIEffect(kHomeEffect, m_tfEffectGetBgNode);
  m_btnClose->Interactable = false;
  m_btnConfirmClose->SetActive(true);
  FindChild("Hint")->SetActive(false);
}

void GetRewardUI::Init(const Ref<net::CSBootyAwardList>& awardList, bool bShowExp, bool isApartAward,
                       GetRewardAudio getRewardAudio) {
  StopCoroutine(m_Coroutine);
  Ref<BootyBaseShowDataList> shown = BootyHelper::GetBootyBaseShowDataList(awardList, bShowExp);
  if (!shown) return;
  Records records;
  for (const Ref<BootyBaseShowData>& data : shown->List) {
    isApartAward ? AddApart(records, data) : records.push_back(data);
  }
  std::stable_sort(records.begin(), records.end(),
                   [](const auto& a, const auto& b) { return a->Quality > b->Quality; });
  m_Coroutine = StartCoroutine("InitRewardUI", InitRewardUI(std::move(records)));
  constexpr int32_t kSounds[] = {231, 252};
  if (NeedAudio()) UIButton::PlaySound(kSounds[ToInt(getRewardAudio)]);
}

void GetRewardUI::SizePanel(size_t count) {
  struct Heights {
    float Panel;
    float View;
  };
  Heights heights = count > 10 ? Heights{390, 330} : count > 5 ? Heights{370, 280} : Heights{270, 165};
  m_imgBg->GetNode()->GetRect()->SizeDelta.y = heights.Panel;
  m_tfScrollView->GetRect()->SizeDelta.y = heights.View;
}

Routine GetRewardUI::InitRewardUI(Records dataList) {
  SizePanel(dataList.size());
  AdjustIconNum(m_rewardItem, static_cast<int32_t>(dataList.size()), m_tfRewardNode);
  for (Handle<RewardItem> widget : m_rewardItem) widget->Show(false);
  co_await WaitRealSeconds(kFirstWait);
  for (size_t i = 0; i < dataList.size(); ++i) {
    ShowReward(*m_rewardItem[i], dataList[i]);
    co_await WaitRealSeconds(kNextWait);
  }
}

void GetRewardUI::ShowReward(RewardItem& widget, const Ref<BootyBaseShowData>& data) {
  widget.Show(true);
  auto plant = data->type == BootyItemType::BOOTY_ITEM_TYPE_PLANT
                   ? PlantConfigMgr::Instance().GetPlantConfig(data->ItemId)
                   : nullptr;
  // The player has the plant already: he gets pieces of it.
  Ref<PlantData> owned = plant && CurPlayer() ? CurPlayer()->PlantDataMgr->GetPlantData(data->ItemId) : nullptr;
  if (owned && owned->IsActive) {
    widget.InitItem(static_cast<uint32_t>(plant->PlantChipId), data->Num, BootyItemType::BOOTY_ITEM_TYPE_RESERVED);
  } else {
    widget.InitItem(data);
  }
  widget.SetName(
      UICommonCfg::GetColorDesc(UICommonCfg::GetHeroBoxHeroNameColorByQuality(data->Quality), data->ItemName));
  widget.m_textName->SetActive(true);
  widget.SetNumStr(Format("{0}", data->Num));
  widget.SetShowAnim(true);
  widget.SetKuangEff(true);

  IFeatures& features = Features();
  bool isBig = m_activityReward == ActivityRewardType::MGXBBigReward ||
               features.IsBigReward(ToInt(m_activityReward), data->ItemId);
  if (isBig) {
    widget.AddIconComponent(IconSys::IconType::BigReward);
  } else if (m_activityReward == ActivityRewardType::LuckWheel && features.GetFinalRewardID() != -1) {
    auto goods = ItemConfigMgr::Instance().GetGoodsConfig(static_cast<uint32_t>(features.GetFinalRewardID()));
    if (goods && goods->AutoUse == 1) widget.SetFinalReward(goods);
  }
}

void GetRewardUI::OnClickCloseBtn() {
  constexpr float kDelay = 0.08f;
  if (Clock::Scale() == 0) return Close();
  if (m_gameTimer) return;
  m_gameTimer =
      GameTimerMgr::Instance().CreateOnceTimer("Close", kDelay, GameTimerAction::Of<&GetRewardUI::Close>(this));
}
