// The stream with its cups, the draw, and the button that leads there.
#include <array>
#include <cmath>

#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "config/rows/goods.h"
#include "config/rows/player_level.h"
#include "core/package/base_config_info.h"
#include "core/package/mini_game_lib.h"
#include "core/time/game_time.h"
#include "features/events/floating_cups/cup_item.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IShopUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/player/actor_helper.h"
#include "game/red_point/red_points.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "game/welfare/welfare_net_mgr.h"
#include "ui/button/ui_button.h"
#include "ui/item/booty_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/main_button/main_buttons.h"
#include "ui/popup/common_activity_rule_ui.h"
#include "ui/reward/rewards_after_battle.h"
#include "ui/reward/show_prizes.h"
#include "ui/tabs/time_left.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::ActivityType;
using ResDef::FuncType;

namespace {
constexpr auto kActivity = ActivityType::ACTIVITY_TYPE_QU_SHUI;
constexpr auto kFunction = FuncType::FUNC_TYPE_QU_SHUI_LIU_SHANG;
constexpr int32_t kUsedUp = 21150129;
constexpr float kWholeWay = 90;  // of a cup down the stream, in seconds

// The way of the stream: one curve from the first point to the last.
constexpr std::array<Vec2, 17> kStream = {{{-435, 350},
                                           {-301, 400},
                                           {-183, 380},
                                           {-50, 346},
                                           {91, 262},
                                           {635, 212},
                                           {418, 102},
                                           {-835, 100},
                                           {-618, -16},
                                           {-444, -57},
                                           {174, -57},
                                           {835, -116},
                                           {618, -345},
                                           {91, -413},
                                           {-97, -488},
                                           {-272, -539},
                                           {-490, -686}}};
Vec2 PlaceOnStream(float part) {
  std::array<Vec2, kStream.size()> points = kStream;
  for (size_t left = points.size() - 1; left > 0; --left) {
    for (size_t i = 0; i < left; ++i) points[i] = points[i] * (1 - part) + points[i + 1] * part;
  }
  return points[0];
}

bool CanDraw() {
  const auto cost = static_cast<uint32_t>(WelfareData().GetNextQsDrawCostItemNum());
  return !WelfareData().IsDrawQsEnd() &&
         ActorHelper::CheckItemEnough(WelfareData().GetNextQsDrawCostItemId(), cost, false);
}
bool IsDrawDue() { return ActivityDataMgr::Instance().IsActivtyOpen(kActivity) && CanDraw(); }
}  // namespace

struct QuShuiLiuShangUI : Bound<QuShuiLiuShangUI, QuShuiLiuShangUIView, UIWindow> {
  bool IsFullScreen() override { return true; }
  void BindMemberProperty() override {
    constexpr uint32_t kWater = 593, kDraw = 594, kSurroundings = 595, kBigPrize = 596;
    SetFit(m_rectBg, true, 0, true, 0);
    CreateUIEffect(kWater, m_tfShuiliuEffectRoot);
    CreateUIEffect(kSurroundings, m_tfEnvironmentEffectRoot);
    CreateUIEffect(kDraw, m_tfDrawEffectRoot);
    CreateUIEffect(kBigPrize, m_tfBigRewardEffectRoot);
    m_tfDrawEffectRoot->SetActive(false);
    MakeCups();
  }
  void RegisterEvent() override {
    AddUIEvent<&QuShuiLiuShangUI::OnDrawn>(IWelfareUI_Event::OnDrawQushuiRewardRes);
    AddUIEvent<&QuShuiLiuShangUI::OnRisen>(IWelfareUI_Event::UpCellFinish);
    AddUIEvent<&QuShuiLiuShangUI::ShowCost>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
    AddUIEvent<&QuShuiLiuShangUI::ShowCost>(ICommUI_Event::OnActivityOpenChg);
    RefreshOn<&QuShuiLiuShangUI::ShowState>(IWelfareUI_Event::OnUpdateQuShuiData);
  }
  void OnCreate() override {
    ShowTimeLeft(m_textActTime, kActivity, texts::kTimeLeft, texts::kActivityIsOver);
    ShowCost();
    UISys::Mgr().SetPaid(m_btnDraw->GetNode(), true);
    TellIfClosed(kActivity, !m_cups.empty());
  }
  // Shows what the player has drawn, even if he doesn't wait for the cups.
  void OnDestroy() override { ShowPrizes({.Awards = m_prizes}); }
  void OnUpdate() override {
    for (Cup& cup : m_cups) {
      cup.Time += GameTime::deltaTime;
      if (cup.Time >= kWholeWay) {
        cup.Time = 0;
        cup.Item->m_go->SetIndex(0);  // behind the others
      }
      cup.Item->Float(PlaceOnStream(cup.Time / kWholeWay), GameTime::deltaTime);
    }
  }

  void OnClickCanBuyBtn() {
    BootyHelper::CommonClickFunc(BootyHelper::GetBaseShowData(WelfareData().GetNextQsDrawCostItemId(), 1,
                                                              BootyItemType::BOOTY_ITEM_TYPE_GOODS));
  }
  void OnClickRuleBtn() {
    List<CupPrize> prizes = CupPrizes();
    std::ranges::stable_sort(prizes, {}, &CupPrize::Rate);
    List<Odds> odds;
    for (const CupPrize& prize : prizes) odds.push_back({prize.Rewards, Format("{0}%", prize.Rate)});
    ShowRules(21140001, OddsTab(odds));
  }
  void OnClickDrawBtn() {
    if (m_isDrawing) return;
    if (m_cups.empty()) return void(TellIfClosed(kActivity, false));
    if (WelfareData().IsDrawQsEnd()) return ShowTip(kUsedUp);
    if (CanDraw()) return WelfareNetMgr::Instance().HandleQuShuiDrawPrizeReq();
    if (!TellIfOver(kActivity)) GameEvent::Get<IShopUI>().ShowQuickBuyUI();
  }

 private:
  struct Cup {
    Handle<QuShuiLiuShangItem> Item;
    float Time = 0;  // since it came into the stream, in seconds
  };

  // Makes the cups, spread evenly along the stream. The server may tell the prizes, or some of them, late.
  void MakeCups() {
    const List<CupPrize> prizes = CupPrizes();
    if (prizes.size() == m_cups.size()) return;
    std::vector<Handle<QuShuiLiuShangItem>> items;
    for (const Cup& cup : std::exchange(m_cups, {})) items.push_back(cup.Item);
    AdjustIconNum(items, prizes.Count(), m_rectWater, m_itemNode);
    for (size_t i = 0; i < items.size(); ++i) {
      items[i]->Init(prizes[i]);
      m_cups.push_back({items[i], kWholeWay / static_cast<float>(items.size()) * static_cast<float>(i)});
    }
  }
  void ShowCost() {
    constexpr float kCents = 100;
    const uint32_t id = WelfareData().GetNextQsDrawCostItemId();
    const auto item = ItemTables().GetGoodsConfig(id);
    const bool isLeft = m_cups.empty() || !WelfareData().IsDrawQsEnd();
    UISpriteHelper::SetSprite(m_btnDraw->GetNode()->Get<Image>(), isLeft ? "btn_gold" : "btn_grey");
    m_goCost->SetActive(isLeft);
    m_textCostNum->SetText(Format("x {0}", WelfareData().GetNextQsDrawCostItemNum()));
    m_textVal->SetText(std::to_string(ActorHelper::GetItemCountByItemId(id)));
    UISpriteHelper::SetSprite(m_imgCostIcon, item ? item->IconName_Man : "");
    UISpriteHelper::SetSprite(m_imgIcon, item ? item->IconName_Man : "");
    const int32_t money = WelfareData().OnceGetItemMoney;
    m_rectPrice->SetActive(money > 0 || !isLeft);
    m_textPassage->SetText(!isLeft                       ? G::R(kUsedUp)
                           : MiniGameLib::IsDouZuanPay() ? G::R(21150130, Format("<img=hb_douzuan>{0}", money))
                           : BaseConfigInfo::IsOtherAreaType() ? G::R(21150132, static_cast<float>(money) / kCents)
                                                               : G::R(21150132, money));
    m_tfRedPoint->SetActive(IsDrawDue());
  }

  void OnDrawn(Ref<net::CSQuShuiDrawPrizeRes> drawn) {
    constexpr float kUntilTheyRise = 1.1f;
    constexpr int32_t kSound = 290;
    if (m_prizes) ShowDrawn();  // shows the prizes of the draw before
    m_isDrawing = true;
    m_tfDrawEffectRoot->SetActive(false);
    m_tfDrawEffectRoot->SetActive(true);
    UIButton::PlaySound(kSound);
    EndTimer(m_drawTimer);
    m_prizes = drawn->BootyList;
    m_drawTimer = After("QuShuiLiuShangDrawnProcessTimer", kUntilTheyRise, [this, drawn] { Raise(*drawn); });
  }
  void Raise(const net::CSQuShuiDrawPrizeRes& drawn) {
    m_rising = 0;
    for (int32_t i = 0; i < drawn.CellCnt; ++i) {
      for (Cup& cup : m_cups) {
        if (!cup.Item->Rise(drawn.CellList[static_cast<size_t>(i)])) continue;
        ++m_rising;
        if (cup.Item->IsBigReward()) m_tfBigRewardEffectRoot->SetActive(true);
      }
    }
    if (m_rising == 0) ShowDrawn();  // no cup of this stream has a prize that was won
  }
  void OnRisen() {
    if (--m_rising <= 0) ShowDrawn();
  }
  // What is drawn is shown once its cups have risen. After a late answer none rise.
  void ShowState() {
    if (m_isDrawing) return;
    MakeCups();
    ShowCost();
    for (Cup& cup : m_cups) cup.Item->RefreshGray();
  }
  void ShowDrawn() {
    RefreshSoon<&QuShuiLiuShangUI::ShowState>();
    ShowPrizes({.Awards = std::exchange(m_prizes, nullptr)});
    m_tfBigRewardEffectRoot->SetActive(false);
    m_isDrawing = false;
  }

  std::vector<Cup> m_cups;
  Ref<net::CSBootyAwardList> m_prizes;
  Handle<GameTimer> m_drawTimer;
  int32_t m_rising = 0;
  bool m_isDrawing = false;  // until all that is won has risen
};

namespace {
struct CupsButton : MainLevelPageBtnBase {
  bool IsShown() override { return IsOffered(kFunction, kActivity); }
  void OnClick() override { UISys::Mgr().ShowFullWindowAsync<QuShuiLiuShangUI>(); }
};
}  // namespace

void InGame_floating_cups() {
  RegisterWindows<QuShuiLiuShangUI>();
  ShowPrizesWithout("QuShuiLiuShangUI", IWelfareUI_Event::OnDrawQushuiRewardRes,
                    [](const auto& drawn) { return drawn->BootyList; });
  AddMainButton<CupsButton>(kFunction, {MainButtonPlace::MiddleLeft, 190});
  AddRedPoint(kFunction, &IsDrawDue, IWelfareUI_Event::OnUpdateQuShuiData,
              IActorLogicEvent_Event::OnMainPlayerBagDataChange);
}
