#include "features/shop/passes/festival_pass_page.h"

#include "config/rows/effect.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IHolidayActUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/game_event.h"
#include "game/festival/holiday_act_data_mgr.h"
#include "game/festival/holiday_act_net_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/festival_pass.h"
#include "ui/item/reward_list.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/tabs/time_left.h"

using enum net::FestivalZhanLingLevelAwardType;

static const HolidayActDataMgr& Pass() { return HolidayActData(); }

// --- a level

void FestivalPassRow::Show(const net::CSFestivalZLLevelCfgEnrty& level, bool hasMovingFrames) {
  const int32_t reached = Pass().GetFestivalZlLevel();
  const bool isReached = reached >= level.Level;
  m_textLevel->SetText(std::to_string(level.Level));
  UISpriteHelper::SetSprite(m_imgLevel, isReached ? "tag_gold" : "tag_grey");
  m_imgLine->SetActive(level.Level != 1);
  UISpriteHelper::SetSprite(m_imgLine, isReached ? "bar_gold" : "bar_back");
  m_goMask->SetActive(!isReached);
  ShowRewards(*this, m_free, *level.FreeBootyList, m_tfFree, m_itemFree,
              LookOf(level.Level, FZLLAT_FREE, hasMovingFrames));
  ShowRewards(*this, m_extra, *level.ExtraBootyList, m_tfExtra, m_itemExtra,
              LookOf(level.Level, FZLLAT_EXTRA, hasMovingFrames));
  BindState(m_free, level.Level, FZLLAT_FREE);
  BindState(m_extra, level.Level, FZLLAT_EXTRA);
}
RewardLook FestivalPassRow::LookOf(int32_t level, AwardType type, bool hasMovingFrames) const {
  return {.MovingFrame = hasMovingFrames,
          .CanClaim = Pass().CanGetAward(level, type),
          .IsClaimed = Pass().CheckHadGetAward(level, type)};
}
// Lets a tap on a reward claim it, or tell what it is while it can't be claimed.
void FestivalPassRow::BindState(const std::vector<Handle<RewardItem>>& rewards, int32_t level, AwardType type) {
  const bool canClaim = Pass().CanGetAward(level, type);
  for (Handle<RewardItem> reward : rewards) {
    reward->SetLockActive(type == FZLLAT_EXTRA && !Pass().HaveBuyFestivalZl());
    reward->ShowRedPoint(canClaim);
    if (!canClaim) continue;
    reward->BindClickEvent(
        RewardItem::Click::Fn(this, [this, type](const Handle<RewardItem>&) { OnClaim(type); }));
  }
}

// --- the page

void FestivalPassPage::RegisterEvent() {
  AddUIEvent<&FestivalPassPage::Refresh>(IShopLogicEvent_Event::OnShopDataChange);
  AddUIEvent<&FestivalPassPage::Refresh>(IHolidayActUI_Event::OnFestivalZlDataChange);
  AddUIEvent<&FestivalPassPage::Refresh>(IHolidayActUI_Event::OnFestActCfgChange);  // may change the levels
}
void FestivalPassPage::OnCreate() {
  Refresh();
  m_rows->LoopRectView->MovePanelToItemIndex(FirstSeen());
  int32_t place = 0;
  for (const auto& row : m_rows->GetItemList()) {
    m_comesIn.FadeAndScaleAnimation(ResDef::AnimationHelperType::CelebrationZhanLingUI, row->m_go, place++);
  }
  ShowTime();
}
int32_t FestivalPassPage::FirstSeen() const {
  return std::min(Pass().GetCanRecIndex(), Pass().GetFestivalZlLevelConfigs().Count() - 1);
}
void FestivalPassPage::ShowTime() {
  ShowTimeLeft(m_textTimeLeft, m_style.Activity, 0, texts::kActivityIsOver);
  TellIfClosed(m_style.Activity, !Pass().GetFestivalZlLevelConfigs().empty());
}

void FestivalPassPage::Refresh() {
  constexpr int32_t kHighest = 21001111, kBought = 20010161;
  const int32_t needed = Pass().GetFestivalZlNeedExp();
  const uint32_t now = Pass().GetFestivalZlExp();
  const bool isFull = Pass().IsCheckMaxLevel() || int64_t{now} >= needed;
  m_textLevel->SetText(std::to_string(Pass().GetFestivalZlLevel()));
  m_textProgress->SetText(isFull ? G::R(kHighest) : G::R(m_style.ProgressText, now, needed));
  m_sliderProgress->SetValue(isFull ? 1 : static_cast<float>(now) / static_cast<float>(needed));
  m_tfRedPoint->SetActive(Pass().IsShowFestivalZlRed());
  m_textBuy->SetText(G::R(Pass().HaveBuyFestivalZl() ? kBought : m_style.BuyText));
  UISpriteHelper::SetGray(m_btnBuy->GetNode(), Pass().HaveBuyFestivalZl());
  m_rows->ShowAll(Pass().GetFestivalZlLevelConfigs(),
                  [this](auto& row, const auto& level) { ShowRow(row, level); });
}
void FestivalPassPage::ShowRow(FestivalPassRow& row, const Ref<net::CSFestivalZLLevelCfgEnrty>& level) {
  using AwardType = FestivalPassRow::AwardType;
  row.OnClaim =
      Delegate<void(AwardType)>::Fn(&row, [isAll = m_style.ClaimsAll, id = level->Level](AwardType type) {
        isAll ? HolidayActNetMgr::Instance().ReqZlGetAllAward()
              : HolidayActNetMgr::Instance().ReqZlGetAward(id, type);
      });
  row.Show(*level, m_style.MovingFrames);
  Dress(row);
}

void FestivalPassPage::OnClickGetAllBtn() { HolidayActNetMgr::Instance().ReqZlGetAllAward(); }
void FestivalPassPage::OnClickBuyBtn() { GameEvent::Get<IHolidayActUI>().ShowFestivalZlBuyUI(); }
void FestivalPassPage::OnClickBuyLvBtn() { GameEvent::Get<IHolidayActUI>().ShowFestivalZlBuyLvUI(); }
