#include <algorithm>

#include "base/number.h"
#include "config/rows/activity.h"
#include "config/rows/build.h"
#include "engine/motion/tween.h"
#include "engine/ui/scroll_view.h"
#include "features/role/beasts/beast_pages.h"
#include "game/advert/ad_data_mgr.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IADLogic.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IShengWuUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/game_event.h"
#include "game/player/actor_helper.h"
#include "game/player/beasts/sheng_wu_net_mgr.h"
#include "game/player/items/item_config_data.h"
#include "game/save/save_records.h"
#include "game/summons/draw_card_data_mgr.h"
#include "game/summons/draw_card_net_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/chain_gift.h"
#include "proto/plant_box.h"
#include "proto/plant_box_config.h"
#include "ui/confirm/draw_plant_box_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/countdown.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_sys.h"

static constexpr auto kAdvert = ResDef::AdType::AD_TYPE_BUX_BOX_SHENGWU;

Ref<net::CSBuyBoxConfigEntry> BeastBox() {
  auto boxes = DrawCardData().GetUnlockBuyBoxCfgList(ResDef::DrawPanelType::DRAW_PANEL_TYPE_SHENGWU);
  return boxes.empty() ? nullptr : boxes[0];
}
static bool SkipsAnimation() { return SavedSetting(SystemSaveData::skipShengWuDrawCardAnim) > 0; }

void ShengWuDrawCardUI::RegisterEvent() {
  RefreshOn<&ShengWuDrawCardUI::Refresh>(
      IActorLogicEvent_Event::OnMainPlayerBagDataChange, IShengWuUI_Event::OnUpdateShengWuData,
      IShopLogicEvent_Event::OnBuyBoxSrvCfgChange, IShopLogicEvent_Event::OnBuyBoxSrvDataChange,
      IADLogic_Event::OnADDataChange);
}
void ShengWuDrawCardUI::OnCreate() {
  constexpr uint32_t kLeaves = 451, kRays = 452;
  m_boxes = CreateWidget<BoxBar>(m_itemBoxes);
  m_boxes->OnClaim =
      Delegate<void(int32_t)>::Fn(this, [](int32_t) { ShengWuNetMgr::Instance().ShengWuGetJifenRewardReq(); });
  CreateUIEffect(kRays, m_tfEff_xiaceng);
  CreateUIEffect(kLeaves, m_tfEff_xiaceng2);
  ShowSkip();
  RefreshSoon<&ShengWuDrawCardUI::Refresh>();
}
void ShengWuDrawCardUI::Refresh() {
  ShowSteps();
  ShowButtons();
}

// --- boxes that fill with each draw

void ShengWuDrawCardUI::ShowSteps() {
  constexpr float kWidth = 130;
  constexpr int32_t kTimes = 21020004, kDraws = 21960011;
  const ShengWuDataMgr& beasts = ShengWuDataMgr::Instance();
  const Ref<net::CSNotyfyBuyBoxProgressConfig>& steps = beasts.DrawCardProgressCfg;
  const Ref<net::CSNotyfyBuyBoxProgressData>& mine = beasts.DrawCardProgressData;
  m_goJifenInfo->SetActive(
      steps && mine &&
      ActivityDataMgr::Instance().IsActivtyOpen(ResDef::ActivityType::ACTIVITY_TYPE_SHENGWU_BUY_BOX_PROGRESS));
  if (!m_goJifenInfo->ActiveSelf()) return;

  const int32_t draws = mine->ActivityBuyBoxCnt;
  int32_t claimed = 0;
  for (int32_t i = 0; i < mine->BuyBoxRecordCnt && mine->BuyBoxRecordList[i]->HaveDrawn >= 1; ++i) {
    claimed = mine->BuyBoxRecordList[i]->BuyBoxCnt;
  }
  std::vector<BoxBar::Box> boxes;
  int32_t reached = 0;
  for (uint32_t i = 0; i < steps->BuyBoxProgressCfgCnt; ++i) {
    const net::CSNotyfyBuyBoxProgressCfgEntry& step = *steps->BuyBoxProgressCfgList[i];
    const auto needed = static_cast<int32_t>(step.BuyBoxCnt);
    if (draws >= needed) reached = static_cast<int32_t>(i);
    boxes.push_back({.Needed = needed,
                     .Is = BoxBar::StateOf(draws >= needed, claimed >= needed),
                     .Rewards = step.BootyAwardList,
                     .Shows = BoxBar::Box::OnlyReward,
                     .Words = G::R(kTimes, needed)});
  }
  m_textCurNum->SetText(G::R(kDraws, draws));
  const auto count = static_cast<float>(boxes.size());
  m_tfContentAccum->GetRect()->SizeDelta.x = std::max(m_scrollRectProgress->GetNode()->Size().x, count * kWidth);
  m_boxes->Show(draws, std::move(boxes));
  if (std::exchange(m_reached, reached) != reached) {
    m_scrollRectProgress->SetNormalizedPosition({static_cast<float>(reached) / std::max(count - 1, 1.0f), 0});
  }
}

// --- draws

namespace {
struct DrawPrice {
  Handle<Image> Icon;
  Handle<Text> Count;
  int32_t Item, Needed;
};
void ShowPrice(const DrawPrice& price) {
  const int32_t owned = ActorHelper::GetItemCountByItemId(static_cast<uint32_t>(price.Item));
  auto goods = ItemConfigDataMgr::GetItemConfig(static_cast<uint32_t>(price.Item));
  UISpriteHelper::SetSprite(price.Icon, goods ? goods->IconName() : "");
  price.Count->SetText(Format("{0}", price.Needed));
  price.Count->Tint = UICommonCfg::GetDarkGreenBgTextColor(owned >= price.Needed);
}
}  // namespace

void ShengWuDrawCardUI::ShowButtons() {
  constexpr int32_t kFree = 21020003, kOne = 21020005, kTen = 21020006;
  auto box = BeastBox();
  m_btnSingleDraw->SetActive(static_cast<bool>(box));
  m_btnTenDraw->SetActive(static_cast<bool>(box));
  m_goOwnCurrency->SetActive(static_cast<bool>(box));
  m_btnADBuy->SetActive(box && AdData().IsCanWatchAD(kAdvert));
  if (!box) return;
  const bool isFree = DrawCardData().IsBoxFree(box->BoxID);
  UISpriteHelper::SetSprite(m_btnSingleDraw->GetNode()->Get<Image>(), isFree ? "btn_green" : "btn_blue");
  m_goSingleCost->SetActive(!isFree);
  UISys::Mgr().SetPaid(m_btnSingleDraw->GetNode(), !isFree);
  UISys::Mgr().SetPaid(m_btnTenDraw->GetNode(), true);
  m_textSingleFree->SetActive(isFree);
  m_textSingleFree->SetText(G::R(kFree));
  if (!DrawPlantBoxHelper::IsDrawing) m_goSingleFreeRedPoint->SetActive(isFree);
  m_textSingleDraw->SetText(G::R(kOne));
  m_textTenDraw->SetText(G::R(kTen));
  ShowPrice({m_imgSingleCost, m_textSingleCost, box->CostItemID, box->CostItemCnt});
  ShowPrice({m_imgTenCost, m_textTenCost, box->TenCostItemID, box->TenCostItemCnt});
  auto goods = ItemConfigDataMgr::GetItemConfig(static_cast<uint32_t>(box->TenCostItemID));
  UISpriteHelper::SetSprite(m_imgCurrency, goods ? goods->IconName() : "");
  m_textOwnCurrency->SetText(
      Format("x{0}", ActorHelper::GetItemCountByItemId(static_cast<uint32_t>(box->TenCostItemID))));
  ShowFreeTime();
}
// Counts down to the next free draw; then the buttons are shown anew.
void ShengWuDrawCardUI::ShowFreeTime() {
  const uint32_t until = DrawCardData().NextFreeDraw(BeastBox()->BoxID);
  m_textSingleCD->SetActive(until != 0);
  if (until == 0) return;
  Countdown::Show(m_textSingleCD, until, [self = Handle<ShengWuDrawCardUI>(this)](int32_t seconds) -> std::string {
    constexpr int32_t kFreeIn = 20370011;
    if (seconds <= 0 && self) self->RefreshSoon<&ShengWuDrawCardUI::Refresh>();
    return G::R(kFreeIn, TimeUtil::GetFormatTime(seconds, FormatTimeType::DayHourMinSecType));
  });
}

void ShengWuDrawCardUI::Draw(bool isTen) {
  auto box = BeastBox();
  if (m_drawing || !box) return;
  DrawPlantBoxHelper::ShengWuDrawCard(box->BoxID, isTen,
                                      Delegate<void()>::Fn(this, [this, isTen] { Begin(isTen); }));
}
// Plays the draw: the beasts stir, then one of them comes.
void ShengWuDrawCardUI::Begin(bool isTen) {
  constexpr uint32_t kPetals = 449, kTenPetals = 450;
  constexpr float kSeconds = 2.3f, kBeat = 0.23f, kLarge = 1.12f;
  m_isTen = isTen;
  if (SkipsAnimation()) return Send();
  if (m_drawing) return;
  Replay(m_petals, kPetals, m_tfEff_shangceng);
  Replay(m_tenPetals, kTenPetals, m_tfEff_shangceng2);
  Tween::Scale(m_goBeasts.Get(), {kLarge, kLarge, 1}, kBeat).PingPong(5).Start();
  m_drawing = After<&ShengWuDrawCardUI::Send>("ShengWuDrawCard", kSeconds);
}
void ShengWuDrawCardUI::Send() {
  constexpr int32_t kOne = 1, kTen = 10;
  m_drawing = nullptr;
  if (m_petals) m_petals->SetActive(false);
  if (m_tenPetals) m_tenPetals->SetActive(false);
  if (auto box = BeastBox()) DrawCardNetMgr::Instance().BuyShopBoxReq(box->BoxID, m_isTen ? kTen : kOne);
}

// --- the other buttons

void ShengWuDrawCardUI::ShowSkip() { m_imgSkipAnim->SetActive(SkipsAnimation()); }
void ShengWuDrawCardUI::OnClickSkipAnimBtn() {
  SaveSetting(SystemSaveData::skipShengWuDrawCardAnim, !SkipsAnimation());
  ShowSkip();
}
void ShengWuDrawCardUI::OnClickADBuyBtn() { AdData().ShowAd(kAdvert); }
void ShengWuDrawCardUI::OnClickRuleBtn() {
  constexpr int32_t kTitle = 20590002, kRules = 20590001;
  GameEvent::Get<ICommUI>().ShowCommRuleUITakeTitle(G::R(kTitle), G::R(kRules));
}
void ShengWuDrawCardUI::OnClickOddsBtn() {
  if (auto box = BeastBox()) OpenWindow("DrawPlantChancePreviewUI", {box->BoxID});
}
