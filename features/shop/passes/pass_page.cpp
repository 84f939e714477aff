#include "features/shop/passes/pass_page.h"

#include "config/rows/activity.h"
#include "config/rows/effect.h"
#include "features/shop/passes/pass_windows.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/IWelfareUI.h"
#include "game/passes/team_zhan_ling_helper.h"
#include "game/passes/ti_li_zhan_ling_data_mgr.h"
#include "game/shop/charge.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "proto/battle_pass.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/host_coins.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/countdown.h"
#include "ui/window/ui_sys.h"

using ResDef::ActivityType;
using enum ZhanLingType;
using Helper = TeamZhanLingHelper;

namespace {
constexpr int32_t kBought = 20010161, kOfNeeded = 20310002, kLastLevel = 21001321;

uint32_t GoodsOf(const ZhanlingData& pass, ZhanLingType column) {
  const auto base = pass.GetBaseData();
  if (!base) return 0;
  return column == ZHANLING_TYPE_STAR ? base->StarGoodsID : base->SuperGoodsID;
}
}  // namespace

// The place at which the list begins: a level with something to claim, else the player's level.
static int32_t PlaceToLookAt(const ZhanlingData& pass) {
  const auto& levels = pass.GetLevelCfg();
  const auto found = std::find_if(levels.begin(), levels.end(), [&](const ZhanlingData::Level& level) {
    return level->Level >= pass.ReachLv() || pass.CanClaim(level->Level, ZHANLING_TYPE_NORMAL) ||
           pass.CanClaim(level->Level, ZHANLING_TYPE_STAR) || pass.CanClaim(level->Level, ZHANLING_TYPE_SUPER);
  });
  return found == levels.end() ? 0 : static_cast<int32_t>(found - levels.begin());
}

static int32_t FirstPlace(const ZhanlingData& pass) {
  const uint32_t first = pass.GetFirstCanGetLv();
  const uint32_t level = first != 0 ? first : pass.ReachLv();
  // Levels begin with 1 and leave none out, so the number tells the place.
  return level <= pass.GetLevelCfg().size() ? std::max(static_cast<int32_t>(level) - 1, 0) : 0;
}

Ref<ZhanlingData> PassPage::Pass() const {
  return TiLiZhanLingDataMgr::Instance().GetZhanLingData(m_style.Activity);
}

void PassPage::BindMemberProperty() {
  m_rows = CreateWidget<UILoopListViewWidget<PassRow>>(m_scrollReward->GetNode());
  m_recommended = CreateWidget<PassRow>(m_itemRecommend);
  m_scrollReward->OnChange.Add(Delegate<void(Vec2)>::Fn(this, [this](Vec2) { LookAhead(); }));
}
void PassPage::RegisterEvent() {
  AddUIEvent<&PassPage::OnChange>(IWelfareUI_Event::UpdateTiLiZhanLingData);
  AddUIEvent<&PassPage::Refresh>(IShopLogicEvent_Event::OnShopDataChange);  // prices come later
}
void PassPage::OnCreate() {
  for (const auto& buy : {m_btnBuyStar, m_btnBuyBest}) {
    buy->SetActive(m_style.SellsHere);
    if (m_style.SellsHere) UISys::Mgr().SetNewlyPaid(buy->GetNode());  // it may come where he has tapped
  }
  m_btnAccumulateGain->SetActive(m_style.SellsHere && m_style.HasTotal);
  m_btnBuyLevel->SetActive(!m_style.SellsHere);
  m_btnUnlock->SetActive(false);
  m_textUnlock->SetText(G::R(m_style.UnlockText));
  Refresh();
  if (const auto pass = Pass(); pass && m_style.Leads != PassListLeads::Nowhere) {
    const bool movesOn = m_style.Leads == PassListLeads::MovesOn;
    m_rows->LoopRectView->MovePanelToItemIndex(movesOn ? PlaceToLookAt(*pass) : FirstPlace(*pass));
  }
  m_isFirst = false;
  LookAhead();
}
void PassPage::OnChange(ActivityType activity) {
  if (activity != m_style.Activity) return;
  Refresh();
  const Ref<ZhanlingData> pass = Pass();
  if (!pass || m_style.Leads != PassListLeads::MovesOn) return;
  m_rows->LoopRectView->MovePanelToItemIndex(PlaceToLookAt(*pass));
  LookAhead();  // the list itself only tells when the player scrolls it
}

void PassPage::Refresh() {
  const Ref<ZhanlingData> pass = Pass();
  if (!pass || !pass->ZhanLingData()) return;
  ShowHead(pass);
  ShowLevels(pass);
  ShowButtons(pass);
  m_ahead = nullptr;
  LookAhead();
}

void PassPage::ShowHead(const Ref<ZhanlingData>& pass) {
  const net::CSNotifyZhanLingData& record = *pass->ZhanLingData();
  ShowPassLevel(pass, m_imgLevelMsg, m_textLevel);

  const bool isLast = record.Level >= pass->GetLevelCfg().size();
  const uint32_t needed = Helper::GetCurLevelExcLimit(pass, record.Level);
  const auto base = pass->GetBaseData();
  m_textTipsInfo->SetText(m_style.NextText != 0 ? G::R(isLast ? m_style.LastText : m_style.NextText, needed)
                          : base                ? base->Desc
                                                : "");
  ShowPassScore(pass, m_sliderProgress, m_textProgress);
  Countdown::Show(m_textTime, record.CurrRoundEndTime, [text = m_style.TimeText](int32_t left) {
    if (left <= 0) return G::R(texts::kActivityIsOver);
    return G::R(text, TimeUtil::GetFormatTime(left, FormatTimeType::DayHourMinType, " : "));
  });
}

void ShowPassLevel(const Ref<ZhanlingData>& pass, Handle<Image> badge, Handle<Text> level) {
  const Helper::Look look = Helper::GetLook(pass);
  UISpriteHelper::SetSprite(badge, look.Badge);
  level->SetText(std::to_string(Helper::GetCurLevel(pass)));
  level->Tint = look.TextColor;
  level->OutlineColor = look.TextOutline;
}

void ShowPassScore(const Ref<ZhanlingData>& pass, Handle<Slider> bar, Handle<Text> words) {
  const net::CSNotifyZhanLingData& record = *pass->ZhanLingData();
  const bool isLast = record.Level >= pass->GetLevelCfg().size();
  const uint32_t needed = Helper::GetCurLevelExcLimit(pass, record.Level);
  words->SetText(isLast ? G::R(kLastLevel) : G::R(kOfNeeded, record.Score, needed));
  const float part = needed == 0 ? 0 : static_cast<float>(record.Score) / static_cast<float>(needed);
  bar->SetValue(isLast ? 1 : std::min(part, 1.0f));
}

void PassPage::ShowLevels(const Ref<ZhanlingData>& pass) {
  m_rows->ShowAll(pass->GetLevelCfg(),
                  [this](PassRow& row, const ZhanlingData::Level& level) { ShowRow(row, level); });
}
void PassPage::ShowRow(PassRow& row, const ZhanlingData::Level& level) {
  const Ref<ZhanlingData> pass = Pass();
  if (!pass) return;
  if (m_isFirst && m_style.Rows != ResDef::AnimationHelperType{})
    m_comesIn.FadeAndScaleAnimation(m_style.Rows, row.m_go, m_rowsThatCameIn++);
  row.OnClaim = Delegate<void(ZhanLingType)>::Fn(&row, [activity = m_style.Activity, level](ZhanLingType column) {
    TiLiZhanLingNetMgr::Instance().ClaimReward(activity, level->Level, column);
  });
  PassRowData data = RowOf(*pass, *level);
  data.Number = data.IsReached ? m_style.Reached : m_style.Ahead;
  row.Show(data);
}

void PassPage::ShowButtons(const Ref<ZhanlingData>& pass) {
  const bool hasAll = pass->Owns(ZHANLING_TYPE_STAR) && pass->Owns(ZHANLING_TYPE_SUPER);
  m_tfRedPoint->SetActive(pass->HasRed());
  m_btnUnlock->SetActive(!m_style.SellsHere && !hasAll);
  if (!m_style.SellsHere) return;
  ShowPassPrice(*pass, ZHANLING_TYPE_STAR, m_btnBuyStar, m_textCostStar);
  ShowPassPrice(*pass, ZHANLING_TYPE_SUPER, m_btnBuyBest, m_textCostBest);
}

// The place of the last row that can be seen whole.
static int32_t LastInSight(const ScrollView& rows, int32_t count) {
  const float length = rows.Content->Size().y, view = rows.Content->Parent()->Size().y;
  const float above = (1 - rows.NormalizedPosition().y) * std::max(length - view, 0.0f);
  const float row = std::max(length / static_cast<float>(count), 1.0f);
  return std::clamp(static_cast<int32_t>((above + view) / row) - 1, 0, count - 1);
}
// Below the list stands the next great level that can't be seen in it yet.
void PassPage::LookAhead() {
  const Ref<ZhanlingData> pass = Pass();
  ZhanlingData::Level next;
  if (pass && pass->ZhanLingData() && !pass->GetLevelCfg().empty()) {
    const auto& levels = pass->GetLevelCfg();
    const int32_t last = LastInSight(*m_scrollReward, levels.Count());
    if (last < levels.Count() - m_style.LastRows)
      next = Helper::GetRecommendCfg(levels, levels[static_cast<size_t>(last)]->Level);
  }
  m_goRecommendNode->SetActive(static_cast<bool>(next));
  if (!next || std::exchange(m_ahead, next) == next) return;
  PassRowData row = RowOf(*pass, *next);
  row.IsReached = row.IsFirst = true;  // without a line, and bright, as it stands alone
  m_recommended->Show(row);
}

void PassPage::OnClickOneKeyGetBtn() {
  if (const auto pass = Pass(); pass && pass->ZhanLingData())
    TiLiZhanLingNetMgr::Instance().ClaimAll(m_style.Activity, m_style.SellsHere ? pass->ReachLv() : 0);
}
void PassPage::Buy(ZhanLingType column) {
  if (const auto pass = Pass()) BuyPass(*pass, column, m_style.OwnedText);
}
void PassPage::OnClickUnlockBtn() { OfferPass(m_style.Activity); }
void PassPage::OnClickBuyLevelBtn() { OfferPassLevels(m_style.Activity); }
void PassPage::OnClickAccumulateGainBtn() {
  UISys::Mgr().ShowWindowAsync<ZhanLingBuyUI>([&](auto window) { window->ShowPass(m_style.Activity); });
}

// --- what is bought

void ShowPassPrice(const ZhanlingData& pass, ZhanLingType column, Handle<Button> button, Handle<Text> price) {
  const std::string cost = Charge::PriceOf(GoodsOf(pass, column));
  if (cost.empty()) return;
  const bool isOwned = pass.Owns(column);
  price->SetText(isOwned ? G::R(kBought) : cost);
  ShowHostCoins(button->GetNode(), UICommonCfg::GetDZComB2BtnName());
  UISys::Mgr().SetPaid(button->GetNode(), true);
  UISpriteHelper::SetGray(button->GetNode(), isOwned);
}
void BuyPass(const ZhanlingData& pass, ZhanLingType column, int32_t ownedText) {
  if (!pass.ZhanLingData()) return;
  if (pass.Owns(column)) return ShowTip(ownedText);
  if (pass.GetBaseData()) Charge::Buy(GoodsOf(pass, column));
}
void OfferPass(ActivityType activity) {
  constexpr int32_t kHasAll = 21001265;
  const auto pass = TiLiZhanLingDataMgr::Instance().GetZhanLingData(activity);
  if (!pass || !pass->ZhanLingData()) return;
  if (pass->Owns(ZHANLING_TYPE_STAR) && pass->Owns(ZHANLING_TYPE_SUPER)) return ShowTip(kHasAll);
  UISys::Mgr().ShowWindowAsync<TeamZhanLingBuyUI>([&](auto window) { window->ShowPass(activity); });
}
void OfferPassLevels(ActivityType activity) {
  constexpr int32_t kNoPass = 21001266, kTooEarly = 21001267, kHighest = 21001268;
  constexpr int64_t kDay = 86400;
  const auto pass = TiLiZhanLingDataMgr::Instance().GetZhanLingData(activity);
  if (!pass || !pass->ZhanLingData()) return ShowTip(kNoPass);
  const auto base = pass->GetBaseData();
  const int64_t wait = base ? kDay * (base->BuyScoreOpenDay - static_cast<int64_t>(base->RoundDays)) : 0;
  const int64_t left = pass->ZhanLingData()->CurrRoundEndTime + wait - TimeUtil::GetServerSeconds();
  if (left >= 0) return ShowTip(kTooEarly, TimeUtil::GetTimeStr(static_cast<float>(left)));
  if (pass->ReachLv() >= pass->GetLevelCfg().size()) return ShowTip(kHighest);
  UISys::Mgr().ShowWindowAsync<TeamZhanLingBuyLevelUI>([&](auto window) { window->ShowPass(activity); });
}

// --- the windows' tabs

static std::vector<ActivityTab>& TabsOf(PassWindow window) {
  static std::vector<ActivityTab> usual, team;
  return window == PassWindow::Team ? team : usual;
}
const std::vector<ActivityTab>& PassTabs(PassWindow window) { return TabsOf(window); }
void AddPassTab(PassWindow window, const ActivityTab& tab) {
  std::vector<ActivityTab>& tabs = TabsOf(window);
  tabs.insert(std::find_if(tabs.begin(), tabs.end(), [&](auto& each) { return each.Page > tab.Page; }), tab);
}
bool IsPassWindowRed(PassWindow window) { return IsAnyRed(PassTabs(window)); }
