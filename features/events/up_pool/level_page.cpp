/*
 * Shows the rewards for a plant's levels, one row per level with a free reward and paid ones. One
 * page serves two tabs: OnPageShowed picks the activity from the tab, then Refresh reads that
 * activity's config and data, paints the banner and the current level, and hands the row indices
 * to the list. Each UpLevelRewardItem draws itself from both records. A claim only sends a
 * request; the row changes when the data event runs Refresh again.
 */
#include <algorithm>

#include "base/format.h"
#include "config/rows/activity.h"
#include "features/events/up_pool/pages.h"
#include "game/data/activity_data_mgr.h"
#include "game/data/activity_extra_cfg_mgr.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/IUpPoolUI.h"
#include "game/event/game_event.h"
#include "game/shop/charge.h"
#include "game/text/tips.h"
#include "game/up_pool/up_pool_data_mgr.h"
#include "game/up_pool/up_pool_net_mgr.h"
#include "proto/result.h"
#include "proto/second_week.h"
#include "ui/item/reward_list.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/host_coins.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"

using ResDef::ActivityType;

// The row that the player wants to see first: a free reward that he can take, else the first that he could buy.
static int32_t PlaceToLookAt(const net::CSNotifyPlantUpLevelActCfg& cfg,
                             const net::CSNotifyPlantUpLevelActData& data) {
  int32_t toBuy = 0;
  for (uint32_t i = 0; i < cfg.BootyCnt; ++i) {
    // Levels above the player's are passed over. At level 30 the rows for 10 and 30 are looked at,
    // and one for 50 is not.
    if (cfg.BootyList[i]->Level > data.Level) continue;
    const auto place = static_cast<int32_t>(i);
    // Config and data are matched by index, and the data list may be shorter. A reached row beyond
    // its end counts as unclaimed: with 5 config rows and 3 data rows, index 3 is returned if the
    // loop gets that far. The bound has to be tested before the list is indexed.
    if (i >= data.BootyCnt || data.BootyList[i]->FreeBootyReceived != 1) return place;
    if (toBuy == 0 && data.BootyList[i]->PPPBootyReceived != 1) toBuy = place;
  }
  return toBuy;
}

Ptr<const ResDef::LevelUpRewardResConfig> LevelLookOf(ActivityType activity) {
  const auto cfg = UpPoolData().GetPlantUpLevelActCfgByType(activity);
  // The first row's resource ID decides the look of the whole page. Without config or rows the
  // result is null, and Refresh then uses its fallbacks for the level text, box and colours.
  return cfg && cfg->BootyCnt > 0
             ? ActivityExtraCfgMgr::Instance().GetLevelUpRewardActResCfg(cfg->BootyList[0]->ActResrcID)
             : nullptr;
}

// Paints a level in the colours of its plant, or in the usual one.
static void PaintLevel(Text& level, const Ptr<const ResDef::LevelUpRewardResConfig>& look, Color usual) {
  level.Tint = ReadColor(look ? look->ActLeftTimeStrColor : "", usual);
  level.OutlineColor = ReadColor(look ? look->ActLeftTimeOutlinColor : "", kNoColor);
}

// --- a level

void UpLevelRewardItem::Init(int32_t index, const net::CSNotifyPlantUpLevelActCfg& cfg,
                             const net::CSNotifyPlantUpLevelActData& data) {
  const auto place = static_cast<size_t>(index);
  const net::CSPlantUpLevelActAwardCfgEntry& row = *cfg.BootyList[place];
  // A level without a data entry is drawn as neither bought nor taken. Both received flags are
  // read only after this test.
  const bool isKnown = place < data.BootyCnt;
  const bool isBought = isKnown && data.BootyList[place]->PPPBootyReceived != 0;
  m_activity = static_cast<ActivityType>(data.ActivityType);
  m_level = row.Level;
  m_goods = row.GoodID;
  m_isReached = data.Level >= row.Level;
  m_textLv->SetText(Format("Lv.{0}", row.Level));
  // Each row looks up its own resource ID, so one level may have an icon and colours that differ
  // from the page's.
  const auto look = ActivityExtraCfgMgr::Instance().GetLevelUpRewardActResCfg(row.ActResrcID);
  const std::string usual = m_isReached ? "tag_gold" : "tag_grey";
  UISpriteHelper::SetSprite(m_imgLv, look && !look->ActLevelIconImg.empty() ? look->ActLevelIconImg : usual);
  PaintLevel(*m_textLv, look, {});
  m_textPrice->SetText(Charge::PriceOf(row.GoodID));
  ShowHostCoins(m_btnBuy->GetNode(), UICommonCfg::GetDZComC2BtnName());
  m_btnBuy->SetActive(!isBought);
  m_goFinish->SetActive(isBought);
  // The grey is a hint; OnClickBuyBtn checks m_isReached itself and answers with a tip.
  UISpriteHelper::SetGray(m_btnBuy->GetNode(), !m_isReached);
  ShowFree(data, *row.FreeBootyAwardList, isKnown && data.BootyList[place]->FreeBootyReceived != 0);
  ShowRewards(*this, m_paid, *row.PPPBootyAwardList, m_tfJinJieReward, m_itemJinJieReward);
  for (Handle<RewardItem> reward : m_paid) {
    // Paid rewards open only when the level is reached and the purchase is made. A level that is
    // bought but still too high keeps its locks.
    reward->ShowFinishIcon(m_isReached && isBought);
    reward->SetLockActive(!(m_isReached && isBought));
  }
}
void UpLevelRewardItem::ShowFree(const net::CSNotifyPlantUpLevelActData& data,
                                 const net::CSBootyAwardList& rewards, bool isTaken) {
  m_free->Show(rewards.AwardItemCnt > 0);
  // Must come before the code below, which takes AwardItem[0]. Only this first free reward is
  // shown, even if the list holds more.
  if (rewards.AwardItemCnt == 0) return;
  const bool canClaim = m_isReached && !isTaken;
  m_free->InitItem(rewards.AwardItem[0]);
  if (rewards.AwardItem[0]->AwardItemCnt >= 1)
    m_free->SetNumStr(std::to_string(rewards.AwardItem[0]->AwardItemCnt));
  // Below the level the reward is locked. Once reached it has the effect, the red point and a
  // click until it is taken, and the finish icon after that.
  m_free->SetLockActive(!m_isReached);
  m_free->ShowFinishIcon(m_isReached && isTaken);
  m_free->SetKeLingQuBuffEffActive(canClaim);
  m_free->ShowRedPoint(canClaim);
  if (!canClaim) return;
  // The handler copies the activity, its ID and the level, so a click asks for the reward that was
  // drawn when it was bound.
  m_free->BindClickEvent(
      RewardItem::Click::Fn(this, [activity = static_cast<ActivityType>(data.ActivityType), id = data.ActivityID,
                                   level = m_level](const Handle<RewardItem>&) {
        UpPoolNetMgr::Instance().SendPlantUpLevelActRecvReq(activity, id, level);
      }));
}
void UpLevelRewardItem::OnClickBuyBtn() {
  constexpr int32_t kTooLow = 21001309;
  if (!m_isReached) return ShowTip(kTooLow);
  if (!TellIfOver(m_activity)) Charge::Buy(m_goods);
}

// --- the page

void UpPoolUpLevelUI::BindMemberProperty() {
  m_banner = CreateWidget<UpPoolBanner>(m_itemBanner);
  m_levels = CreateWidget<UILoopListViewWidget<UpLevelRewardItem>>(m_scrollReward->GetNode());
}
void UpPoolUpLevelUI::RegisterEvent() {
  AddUIEvent<&UpPoolUpLevelUI::Refresh>(IUpPoolUI_Event::UpdatePlantUpLevelData);
  AddUIEvent<&UpPoolUpLevelUI::Refresh>(IShopLogicEvent_Event::OnShopDataChange);  // prices come later
}
void UpPoolUpLevelUI::OnPageShowed(int32_t, int32_t newShowType) {
  const bool isSecond = newShowType == static_cast<int32_t>(UpPoolPageType::UpLevel2);
  m_activity = isSecond ? ActivityType::ACTIVITY_TYPE_HERO_UPSTAR_1 : ActivityType::ACTIVITY_TYPE_HERO_UPSTAR;
  // Needs m_activity from above and m_isFirst still set, so that the first showing can scroll to
  // PlaceToLookAt. The exchange below clears the flag, and later showings start at the top.
  Refresh();
  m_banner->CountDown(m_activity, texts::kActivityIsOver);
  // The list was scrolled by the player on the other plant's tab.
  if (!std::exchange(m_isFirst, false)) m_levels->LoopRectView->MovePanelToItemIndex(0);
}
void UpPoolUpLevelUI::Refresh() {
  const auto cfg = UpPoolData().GetPlantUpLevelActCfgByType(m_activity);
  const auto data = UpPoolData().GetPlantUpLevelActDataByType(m_activity);
  // With either record absent the page stays as it is until an event calls Refresh again.
  if (!cfg || !data) return;
  const auto look = LevelLookOf(m_activity);
  m_banner->Show(look);
  m_textLvDesc->SetText(look ? look->LevelText : "");
  const std::string box = look ? look->ActTitleLevelIconImg : "";
  UISpriteHelper::SetSprite(m_imgCurLv, box.empty() ? "panel_dark" : box);
  PaintLevel(*m_textLv, look, "6a3fc4"_rgb);
  m_textLv->SetText(Format("Lv.{0}", data->Level));
  List<int32_t> places;
  for (uint32_t i = 0; i < cfg->BootyCnt; ++i) places.push_back(static_cast<int32_t>(i));
  // The filler holds its own cfg and data, so it doesn't depend on the locals here if the list
  // calls it later for a row that scrolls into view.
  m_comeIn.Show(*m_levels, std::move(places),
                [cfg, data](UpLevelRewardItem& row, int32_t place) { row.Init(place, *cfg, *data); });
  if (m_isFirst) m_levels->LoopRectView->MovePanelToItemIndex(PlaceToLookAt(*cfg, *data));
}
