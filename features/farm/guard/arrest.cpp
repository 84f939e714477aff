/*
 * Shows both sides of an arrest on a farm: one window for the player who is held, with the time
 * left and the price of release, and one for the thieves whom his own dog has caught, with the
 * reward for them. Both draw people through the same prisoner widget, which takes either a bare
 * figure path or the data of a real player. The windows read HomeData() and send requests through
 * HomeNetMgr; they leave the data as it is, and redraw or close once it has changed.
 */
#include "config/rows/player_level.h"
#include "features/farm/guard/guard_windows.h"
#include "game/event/IChatUI.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/tables/booty_config_mgr.h"
#include "game/tables/home_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "proto/role.h"
#include "ui/farm/farm_figure.h"
#include "ui/item/booty_helper.h"
#include "ui/model/ui_spine_widget.h"
#include "ui/player_head/player_head_item.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/countdown.h"
#include "ui/window/time_bar.h"

using ResDef::CurrencyType;

namespace {
// The icon, the price, the check before the request and the currency tip all take their currency
// from here, so they can't disagree.
CurrencyType MoneyOfFreedom() { return static_cast<CurrencyType>(HomeDataMgr::CatchStateMinuteType); }
}  // namespace

// --- somebody behind bars

void HomeArrestedPlayerItem::InitWidget(std::string_view figure) {
  m_prisoner = nullptr;
  m_itemHead->SetActive(false);
  m_textPlayerName->SetText("");
  ShowFigure(figure, false);
}

void HomeArrestedPlayerItem::InitWidget(const Ref<net::CSRoleBaseShowData>& prisoner) {
  // Null stands for an empty cell: the head is hidden, the name is blank, and the function returns
  // before it makes a head or a figure.
  m_prisoner = prisoner;
  m_itemHead->SetActive(static_cast<bool>(prisoner));
  m_textPlayerName->SetText(prisoner ? prisoner->RoleName : "");
  if (!prisoner) return;
  // The head is made for the first prisoner and then kept, so its click is bound once, while
  // SetValue runs for each new prisoner.
  if (!m_head) {
    m_head = CreateWidget<PlayerHeadItem>(m_itemHead);
    m_head->BinkAction(Delegate<void()>::Of<&HomeArrestedPlayerItem::OnClickHead>(this));
  }
  m_head->SetValue(prisoner);
  ShowFigure(FarmFigure(*prisoner), true);
}

void HomeArrestedPlayerItem::ShowFigure(std::string_view path, bool looksRight) {
  constexpr float kWhenPressed = 0.95f;
  // The old figure goes first, or a second call would leave two of them under m_tfModel. An empty
  // path then leaves the cell without one.
  if (m_figure) m_figure->Destroy();
  m_figure = path.empty() ? nullptr : CreateWidgetByResPath<UISpineWidget>(path, m_tfModel);
  if (!m_figure) return;
  m_figure->SetSpineAnimation("idle", true);
  m_figure->ChangeSpineMirror(looksRight);
  m_figure->BindClickEvent(Delegate<void()>::Of<&HomeArrestedPlayerItem::OnClickHead>(this), true, kWhenPressed);
}

void HomeArrestedPlayerItem::OnClickHead() {
  // A cell that was filled from a bare figure path has no player behind it, so a tap on its figure
  // does nothing.
  if (!m_prisoner) return;
  GameEvent::Get<IChatUI>().ShowPlayerDetail(m_prisoner->RoleID, m_prisoner->WorldID, m_prisoner->Uin,
                                             m_prisoner->RoleName);
}

// --- the player's own arrest

void HomeArrestedUI::RegisterEvent() {
  AddUIEvent<&HomeArrestedUI::OnArrest>(IHomeUI_Event::OnSelfArrestedDataChange);
  // Money changes only the cost line, so the bar and the countdown needn't be started again for
  // it.
  AddMoneyEvent<&HomeArrestedUI::ShowCost>();
}
void HomeArrestedUI::OnCreate() {
  CreateWidget<HomeArrestedPlayerItem>(m_itemPlayer)->InitWidget(ThiefFigure());
  UICommonCfg::SetSprite(m_imgCostIcon, UICommonCfg::GetCurrencyIconName(MoneyOfFreedom()));
  Refresh();
}

// A player who isn't held any more reads only who has caught him.
void HomeArrestedUI::Refresh() {
  constexpr int32_t kCaughtBy = 21210098;
  m_textDesc->SetText(G::R(kCaughtBy, HomeData().CatchRoleName));
  const bool isHeld = HomeData().IsSelfArrested();
  m_goHeld->SetActive(isHeld);
  if (!isHeld) return;
  ShowCost();
  // The end is kept because OnArrest later compares it with the server clock, to tell time served
  // from an earlier release.
  m_until = HomeData().CatchFreeTime();
  TimeBar::Show(m_sliderArrestLeftTime, m_until, HomeDataMgr::CatchStateDurationTime);
  Countdown::Show(m_textSlider, m_until, [](int32_t left) {
    return TimeUtil::GetFormatTime(left, FormatTimeType::HourMinSecType, " : ");
  });
}
void HomeArrestedUI::ShowCost() {
  constexpr int32_t kEnough = 21210099, kMissing = 21210100;
  const uint32_t price = HomeDataMgr::CatchStateMinutePrice;
  // Without a current player the amount counts as 0. Owning exactly the price is enough: 50 of 50
  // picks kEnough, 49 of 50 picks kMissing.
  const uint32_t owned = CurPlayer() ? CurPlayer()->GetMoney(MoneyOfFreedom()) : 0;
  m_textCostNum->SetText(G::R(owned >= price ? kEnough : kMissing, TextConfigMgr::Numdispose(owned),
                              TextConfigMgr::Numdispose(price)));
}

void HomeArrestedUI::OnArrest() {
  constexpr int32_t kTimeIsOver = 21180040;
  if (HomeData().IsSelfArrested()) return Refresh();
  // An m_until of 0 means that this window never saw the player held, so it closes without a note.
  // With an end of 1000, a release noticed at 1000 or later shows the note, and one at 999 just
  // closes the window.
  const bool isServed = m_until != 0 && static_cast<int32_t>(m_until) <= TimeUtil::GetServerSeconds();
  if (isServed) ShowDone(kTimeIsOver);
  Close();
}
void HomeArrestedUI::OnClickRecoverBtn() {
  // The arrest can end while the window is open, so it is checked again before the money is. The
  // window stays as it is after the request; OnArrest reacts when the data changes.
  if (HomeData().IsSelfArrested() &&
      ActorHelper::CheckCurrencyEnough(MoneyOfFreedom(), HomeDataMgr::CatchStateMinutePrice, true)) {
    HomeNetMgr::Instance().HomeFarmRecoverArrestedReq();
  }
}
void HomeArrestedUI::OnClickCurrencyBtn() {
  BootyHelper::CommonClickFunc(BootyHelper::GetCurrencyBaseShowData(MoneyOfFreedom()));
}

// --- thieves whom the player's dog holds

void HomeArrestRewardUI::RegisterEvent() {
  AddUIEvent<&HomeArrestRewardUI::OnTaken>(IHomeUI_Event::OnRecvCatchAwardRes);
}
void HomeArrestRewardUI::OnCreate() {
  constexpr int32_t kCaught = 21210101, kCells = 3;
  const HomeGuardData& guard = HomeData().m_guardData;
  m_textDesc->SetText(G::R(kCaught, guard.TotalCatchCnt));
  AdjustIconNum(m_prisoners, kCells, m_tfCells, m_itemPrisoner);
  for (size_t i = 0; i < m_prisoners.size(); ++i) {
    // The number of cells is fixed. With one entry in PrisonerList, cells 1 and 2 get null and
    // stay empty, and a fourth entry isn't drawn; the text and the reward go by TotalCatchCnt
    // instead.
    m_prisoners[i]->InitWidget(i < guard.PrisonerList.size() ? guard.PrisonerList[i] : nullptr);
  }
  ShowRewards(guard.TotalCatchCnt);
}
void HomeArrestRewardUI::OnUpdate() {
  // The count is polled, so the window closes whatever has set it to 0.
  if (HomeData().m_guardData.TotalCatchCnt == 0) Close();
}
void HomeArrestRewardUI::ShowRewards(int32_t thieves) {
  const auto reward = FarmConstant(ResDef::HomeConstantType::FARM_PARAM_TYPE_CATCH_BOOTY_ID);
  const auto& rows = BootyConfigMgr::Instance().GetBootyConfigByBootyID(static_cast<uint32_t>(reward));
  ShowAll(m_rewards, rows, m_tfRewardContent, m_itemReward, [&](auto& item, auto& row) {
    const auto shown = BootyHelper::GetBaseShowData(*row);
    // The configured amount is for one thief: 5 in the row and 3 thieves are shown as 15.
    shown->Num *= thieves;
    item.Show(shown, {.Count = RewardLook::Short});
  });
}
void HomeArrestRewardUI::OnClickGetRewardBtn() { HomeNetMgr::Instance().GetCatchAwardReq(); }
