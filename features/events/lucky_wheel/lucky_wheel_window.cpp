// The lucky wheel as players see it, and the button that leads there.
#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "config/rows/player_level.h"
#include "features/events/lucky_wheel/luck_wheel_data_mgr.h"
#include "features/events/lucky_wheel/lucky_wheel_ui.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ILuckWheelUI.h"
#include "game/event/game_event.h"
#include "game/player/features.h"
#include "game/red_point/red_points.h"
#include "game/save/save_records.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "proto/activity.h"
#include "proto/item.h"
#include "proto/turntable.h"
#include "ui/button/ui_button.h"
#include "ui/claim/box_bar.h"
#include "ui/currency/currency_display_block.h"
#include "ui/item/booty_helper.h"
#include "ui/main_button/main_buttons.h"
#include "ui/popup/common_activity_rule_ui.h"
#include "ui/ranking/winners.h"
#include "ui/reward/rewards_after_battle.h"
#include "ui/reward/show_prizes.h"
#include "ui/roulette/spin_buttons.h"
#include "ui/roulette/spin_cells.h"
#include "ui/tabs/time_left.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::ActivityType;
using ResDef::FuncType;

namespace {
constexpr auto kActivity = ActivityType::ACTIVITY_TYPE_EAST_HAN_TREASURY;
constexpr auto kFunction = FuncType::FUNC_TYPE_EAST_HAN_TREASURY;
}  // namespace

// --- the wheel itself

struct LuckWheelItem : Bound<LuckWheelItem, LuckWheelItemView, UIWindowWidget> {
  void BindMemberProperty() override {
    m_cells = CreateWidget<SpinCells>(m_tfItemNode);
    m_big = CreateWidget<RewardItem>(m_itemBig);
  }
  void OnDestroy() override { EndTurn(); }

  void InitLuckWheel();
  void UpdateLuckWheel();

  bool IsTurning() const { return static_cast<bool>(m_curTurnResult); }
  void TurnTableSucc(const Ref<net::CSTurnTableLotteryRes>& reply, bool isSkipAnim);
  // Ends a turn that still runs: what it has won is shown at once.
  void EndTurn();
  void CloseAllSelectItem() { m_cells->CalmDown(); }

 private:
  void LightHits(const List<size_t>& hits);
  void OnMoveCompleted();
  void SetAwardUI();

  Handle<SpinCells> m_cells;
  Handle<RewardItem> m_big;
  Ref<net::CSTurnTableLotteryRes> m_curTurnResult;  // the result of a turn, while the light runs
  List<size_t> m_currentAwardIndexs;                // the cells that were hit, in the order of the ring
  int32_t m_last = 0;                               // where the light has stopped
  Handle<GameTimer> m_showAwardUITimer;
};

void LuckWheelItem::InitLuckWheel() {
  std::vector<SpinPrize> prizes;
  for (const auto& grid : LuckWheelData().EastHanBaseCfgs) {
    const bool hasPrize = grid->BootyList->AwardItemCnt > 0;
    prizes.push_back({.Reward = hasPrize ? grid->BootyList->AwardItem[0] : nullptr,
                      .IsBig = grid->IsFinalReward == 1,
                      .MovingFrame = true});
  }
  m_cells->Show(prizes);
  LightHits({0});
}
void LuckWheelItem::UpdateLuckWheel() {
  constexpr int32_t kTurnsLeft = 21001178;
  const auto& grid = LuckWheelData().SSRTurnTableGridCfg;
  const bool hasPrize = grid && grid->BootyList->AwardItemCnt > 0;
  m_big->Show(hasPrize);
  m_textSSROffsetNum->SetText(grid ? G::R(kTurnsLeft, grid->LotteryMaxCnt - LuckWheelData().LotteryCnt) : "");
  m_textSSRName->SetText("");
  if (!hasPrize) return;
  const auto prize = BootyHelper::GetBaseShowData(*grid->BootyList->AwardItem[0]);
  m_big->InitItem(prize);
  m_textSSRName->SetText(prize->ItemName);
}

// The light runs to the first of the cells that were hit; then all of them are lit.
void LuckWheelItem::TurnTableSucc(const Ref<net::CSTurnTableLotteryRes>& reply, bool isSkipAnim) {
  constexpr int32_t kStepSound = 266;
  EndTurn();
  m_curTurnResult = reply;
  m_currentAwardIndexs.clear();
  const auto& cells = LuckWheelData().EastHanBaseCfgs;
  for (size_t cell = 0; cell < std::min(m_cells->Cells().size(), cells.size()); ++cell) {
    for (uint32_t i = 0; i < reply->HitGridCnt; ++i) {
      if (reply->HitGridList[i] == cells[cell]->GridID) m_currentAwardIndexs.push_back(cell);
    }
  }
  if (isSkipAnim) {
    if (!m_currentAwardIndexs.empty()) m_last = static_cast<int32_t>(m_currentAwardIndexs[0]);
    LightHits(m_currentAwardIndexs);
    return SetAwardUI();
  }
  if (m_currentAwardIndexs.empty()) return void(m_curTurnResult = nullptr);
  const int32_t from = std::exchange(m_last, static_cast<int32_t>(m_currentAwardIndexs[0]));
  m_cells->StepSound = kStepSound;
  m_cells->Run(SlowingRing(static_cast<int32_t>(m_cells->Cells().size()), from, m_last),
               Delegate<void()>::Of<&LuckWheelItem::OnMoveCompleted>(this));
}
void LuckWheelItem::OnMoveCompleted() {
  constexpr int32_t kSound = 267;
  constexpr float kSeen = 0.5f;
  UIButton::PlaySound(kSound);
  LightHits(m_currentAwardIndexs);
  m_showAwardUITimer = After<&LuckWheelItem::SetAwardUI>("LuckWheelItem_ShowAwardUITimer", kSeen);
}
void LuckWheelItem::EndTurn() {
  if (!IsTurning()) return;
  m_cells->Finish();
  EndTimer(m_showAwardUITimer);
  SetAwardUI();
}
void LuckWheelItem::SetAwardUI() {
  const auto reply = std::exchange(m_curTurnResult, nullptr);
  for (const auto& cell : m_cells->Cells()) cell->SetDark(false);
  if (reply) ShowPrizes({.Awards = reply->BootyAwardList, .Look = ActivityRewardType::LuckWheel, .PopsIn = true});
}
// During a turn the others are dark.
void LuckWheelItem::LightHits(const List<size_t>& hits) {
  for (size_t i = 0; i < m_cells->Cells().size(); ++i) {
    m_cells->Cells()[i]->SetLit(hits.Contains(i));
    m_cells->Cells()[i]->SetDark(IsTurning() && !hits.Contains(i));
  }
}

// --- its window

struct LuckWheelUI : Bound<LuckWheelUI, LuckWheelUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentType; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;

  void OnClickTipBtn();
  void OnToggleJumpAnimChange(bool isOn);
  void OnClickCloseBtn() { m_luckWheelItem->IsTurning() ? m_luckWheelItem->EndTurn() : Close(); }

 private:
  void OnLuckWheelUpdate();
  void OnCfg();
  void OnTurned(const Ref<net::CSTurnTableLotteryRes>& reply) {
    m_luckWheelItem->TurnTableSucc(reply, m_toggleJumpAnim->IsOn());
  }
  void RefreshBoxes();
  void RefreshBtn();
  bool MayTurn();
  void Turn(int32_t turns) { LuckWheelNetMgr::Instance().SendTurntableTurnReq(static_cast<uint32_t>(turns)); }
  void ClaimBox(int32_t place);

  Handle<LuckWheelItem> m_luckWheelItem;
  Handle<BoxBar> m_boxes;
  Handle<SpinButtons> m_buttons;
  List<int32_t> m_boxTurns;  // how many turns each box takes
};

void LuckWheelUI::BindMemberProperty() {
  SetFit(m_rectContainer, true);
  m_luckWheelItem = CreateWidget<LuckWheelItem>(m_itemLuckWheel);
  m_boxes = CreateWidget<BoxBar>(m_itemBoxes);
  m_boxes->OnClaim = Delegate<void(int32_t)>::Of<&LuckWheelUI::ClaimBox>(this);
  m_buttons = CreateWidget<SpinButtons>(m_itemButtons);
  m_buttons->MaySpin = Delegate<bool()>::Of<&LuckWheelUI::MayTurn>(this);
  m_buttons->OnSpin = Delegate<void(int32_t)>::Of<&LuckWheelUI::Turn>(this);
  CreateWidget<WinnerLine>(m_itemWinner)->Follow(kActivity, WinnerWords::NameAndPrize);
  CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrencyParent)
      ->SetShowType(ResDef::CurrencyType::CURRENCY_DIAMOND);
}
void LuckWheelUI::RegisterEvent() {
  AddUIEvent<&LuckWheelUI::OnTurned>(ILuckWheelUI_Event::LuckWheelTurntableTurnSucc);
  AddUIEvent<&LuckWheelUI::OnLuckWheelUpdate>(ILuckWheelUI_Event::LuckWheelUpdate);
  AddUIEvent<&LuckWheelUI::OnCfg>(ILuckWheelUI_Event::UpdateLuckWheelCfg);
  AddMoneyEvent<&LuckWheelUI::RefreshBtn>();
}
void LuckWheelUI::OnCreate() {
  constexpr int32_t kWithoutEnd = 20360046;
  const auto& record = Saved<ActorSaveData>();
  m_toggleJumpAnim->SetIsOnSilently(record.IsSkipSuperWelfareWheelAnim != 0);
  const auto entry = ActivityDataMgr::Instance().GetActivityEntry(kActivity);
  if (!entry || entry->EndTime == 0) {
    m_textTime->SetText(G::R(entry ? kWithoutEnd : texts::kActivityIsOver));
  } else {
    ShowTimeLeft(m_textTime, kActivity, texts::kTimeLeft, texts::kActivityIsOver);
  }
  OnCfg();
}
void LuckWheelUI::OnCfg() {
  m_textTitle->SetText(LuckWheelData().ResourceCfg ? LuckWheelData().ResourceCfg->Name : "");
  m_luckWheelItem->InitLuckWheel();
  OnLuckWheelUpdate();
}
void LuckWheelUI::OnLuckWheelUpdate() {
  constexpr int32_t kTurns = 21001177;
  m_luckWheelItem->UpdateLuckWheel();
  m_textTotalTurnCnt->SetText(G::R(kTurns, LuckWheelData().CurLotteryCnt));
  RefreshBoxes();
  RefreshBtn();
}

void LuckWheelUI::RefreshBoxes() {
  m_boxTurns.clear();
  std::vector<BoxBar::Box> boxes;
  for (const auto& box : LuckWheelData().EastHanBoxCfgs) {
    if (box->LotteryCnt <= 0) continue;
    m_boxTurns.push_back(box->LotteryCnt);
    const BoxBar::State state = BoxBar::StateOf(LuckWheelData().CurLotteryCnt >= box->LotteryCnt,
                                                LuckWheelData().IsClaimedBox(box->LotteryCnt));
    boxes.push_back({.Needed = box->LotteryCnt,
                     .Is = state,
                     .Rewards = box->BootyList,
                     .Picture = BoxBar::PictureOf(box->BoxIcon, state),
                     .MovingFrame = true,
                     .ComesAfter = 0.25f});
  }
  m_boxes->Show(LuckWheelData().CurLotteryCnt, std::move(boxes));
}
void LuckWheelUI::ClaimBox(int32_t place) {
  LuckWheelNetMgr::Instance().SendTableBoxAwardReq(m_boxTurns[static_cast<size_t>(place)]);
}

void LuckWheelUI::RefreshBtn() {
  constexpr int32_t kTurns = 20360144, kFreeIn = 20360145;
  const auto& params = LuckWheelData().TurnTableParamCfg;
  if (!params) return;
  m_buttons->Show({.Money = static_cast<ResDef::CurrencyType>(params->CostMoneyType),
                   .OnePrice = params->CostMoneyCntOnce,
                   .ManyPrice = params->CostMoneyCntMulty,
                   .Many = static_cast<int32_t>(params->MultyTurnCnt),
                   .OneText = G::R(kTurns, 1),
                   .ManyText = G::R(kTurns, params->MultyTurnCnt),
                   .Activity = kActivity,
                   .HasFree = true,
                   .FreeAt = LuckWheelData().FreeAt(),
                   .FreeIn = kFreeIn});
}
bool LuckWheelUI::MayTurn() {
  constexpr int32_t kTurns = 20360142, kOver = 20360143;
  const bool isOpen = ActivityDataMgr::Instance().IsActivtyOpen(kActivity);
  if (m_luckWheelItem->IsTurning() || !isOpen) ShowTip(isOpen ? kTurns : kOver);
  return !m_luckWheelItem->IsTurning() && isOpen;
}

void LuckWheelUI::OnToggleJumpAnimChange(bool isOn) {
  auto& record = Saved<ActorSaveData>();
  record.IsSkipSuperWelfareWheelAnim = isOn;
  record.Save();
  if (isOn) m_luckWheelItem->CloseAllSelectItem();
}
void LuckWheelUI::OnClickTipBtn() {
  constexpr int32_t kText = 20360081;
  List<Odds> odds;
  for (const auto& grid : LuckWheelData().EastHanBaseCfgs) odds.push_back({grid->BootyList, grid->ShowRate});
  ShowRules(kText, OddsTab(odds));
}

// --- who asks for it

namespace {
struct MainLvPageWheelBtn : MainLevelPageBtnBase {
  void RegisterEvent() override {
    AddUIEvent<&MainLvPageWheelBtn::ShowLook>(ILuckWheelUI_Event::UpdateLuckWheelCfg);
  }
  void Init(FuncType type) override {
    MainLevelPageBtnBase::Init(type);
    ShowLook();
  }
  bool IsShown() override { return IsOffered(kFunction, kActivity); }
  void OnClick() override { GameEvent::Get<ILuckWheelUI>().ShowLuckWheelUI(); }

 private:
  void ShowLook() {
    if (!LuckWheelData().ResourceCfg) return;
    SetIcon(LuckWheelData().ResourceCfg->Icon);
    SetName(LuckWheelData().ResourceCfg->Name);
  }
};

struct LuckWheelUIController : IUiController {
  void RegUIMessage() override {
    GameEvent::AddListener<&LuckWheelUIController::Show>(ILuckWheelUI_Event::ShowLuckWheelUI, this);
  }
  void Show() { UISys::Mgr().ShowFullWindowAsync<LuckWheelUI>(); }
};
}  // namespace

void InGame_lucky_wheel() {
  AddModule<LuckWheelDataMgr, LuckWheelNetMgr>();
  RegisterWindows<LuckWheelUI>();
  AddController<LuckWheelUIController>();
  ShowPrizesWithout("LuckWheelUI", ILuckWheelUI_Event::LuckWheelTurntableTurnSucc,
                    [](const auto& reply) { return reply->BootyAwardList; });
  AddMainButton<MainLvPageWheelBtn>(kFunction, {MainButtonPlace::MiddleLeft, 50});
  AddRedPoint(
      kFunction, [] { return LuckWheelData().GetLuckWheelRedAll(); }, ILuckWheelUI_Event::LuckWheelUpdate,
      ILuckWheelUI_Event::UpdateLuckWheelCfg);
  Features().IsBigReward[static_cast<int32_t>(ActivityRewardType::LuckWheel)] = Delegate<bool(int32_t)>::Fn(
      &LuckWheelData(), [](int32_t item) { return LuckWheelData().IsBigReward(item); });
  Features().GetFinalRewardID = [] { return LuckWheelData().GetFinalRewardID(); };
}
