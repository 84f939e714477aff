#include "features/farm/figures/prisoner.h"

#include "features/farm/figures/place_in_order.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "proto/farm_state.h"
#include "ui/farm/farm_figure.h"
#include "ui/window/countdown.h"
#include "ui/window/time_bar.h"

int32_t HomeRoleArrestedNPCWidget::HeldHere() const {
  if (m_roleID == 0) return HomeData().m_guardData.TotalCatchCnt;
  const auto dog = HomeData().GetRoleGuardPubDataById(m_roleID);
  return dog ? dog->TotalCatchCnt : 0;
}

void HomeRoleArrestedNPCWidget::InitWidget(uint64_t roleID) {
  const Vec3 kPlace{-115, 260, 0};
  constexpr int32_t kHeld = 21180042;
  m_roleID = roleID;
  m_go->SetPosition(kPlace);
  const int32_t count = HeldHere();
  Show(count > 0);
  if (count <= 0) return;
  PlaceInOrder(*m_go);
  m_textArrestNum->SetText(G::R(kHeld, count));
  m_btnArrestAwardNode->SetActive(roleID == 0);
  ShowTimeLeft(roleID != 0 && HomeData().IsSelfArrestedInRoleFarm(roleID));
  if (!m_figure) m_figure = CreateWidgetByResPath<UISpineWidget>(kHeldThiefFigure, m_tfRoleArrestedModel);
}

void HomeRoleArrestedNPCWidget::ShowTimeLeft(bool isPlayerHeld) {
  m_goArrestSliderNode->SetActive(isPlayerHeld);
  if (!isPlayerHeld) return;
  Countdown::Show(m_textFreeCDTime, HomeData().CatchFreeTime(), [](int32_t left) {
    return TimeUtil::GetFormatTime(left, FormatTimeType::HourMinSecType, " : ");
  });
  TimeBar::Show(m_sliderArrestTime, HomeData().CatchFreeTime(), HomeDataMgr::CatchStateDurationTime);
}

void HomeRoleArrestedNPCWidget::OnClickClickBtn() {
  constexpr int32_t kNotHeldHere = 21210107;
  const IHomeUI& tell = GameEvent::Get<IHomeUI>();
  if (m_roleID == 0) {
    if (HeldHere() > 0) tell.ShowHomeCatchSuccessAwardUI();
  } else if (HomeData().IsSelfArrested() && HomeData().IsSelfArrestedInRoleFarm(m_roleID)) {
    tell.ShowHomeArrestedUI();
  } else {
    ShowTip(kNotHeldHere);
  }
}
