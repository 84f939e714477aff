#include "features/farm/visits/farm_player_row.h"

#include "game/farm/home_data_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/player/features.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "proto/farm_state.h"
#include "ui/window/countdown.h"

static std::string FarmLevel(int32_t level) {
  constexpr int32_t kFarmLevel = 21104007;
  return G::R(kFarmLevel, level);
}

void FarmPlayerRow::ShowFriend(const Ref<ContactsData>& player) {
  constexpr int32_t kHelpedToday = 21150151;
  const uint64_t role = player->roleId();
  const auto farm = HomeData().GetRolePublicFarmData(role);
  ShowRole(player->Role);
  m_textFramLv->SetText(farm ? FarmLevel(farm->BaseData->FarmLevel) : "");
  m_textState->SetText(
      G::R(kHelpedToday, HomeData().GetSelfHelpedFriendCnt(role), HomeDataMgr::DailyCanHelpFriendMaxCnt));
  m_goCanAssistNode->SetActive(HomeData().CheckCanOneKeyAssistFriend(role));
}

void FarmPlayerRow::ShowNeighbour(const Ref<net::CSFarmFriendPubData>& neighbour) {
  m_neighbour = neighbour;
  ShowRole(neighbour->RoleBaseShowData);
  m_textFramLv->SetText(FarmLevel(m_role->FarmLevel));
  ShowCrops();
}
void FarmPlayerRow::ShowCrops() {
  const bool hasCrop = HomeData().CheckRoleHasCrop(m_neighbour);
  const bool canSteal = hasCrop && HomeData().CheckCanOneKeyStealRoleCrop(m_neighbour);
  const bool waits =
      hasCrop && !canSteal && HomeData().GetTodayLeftCanStealOtherPlayerCnt(m_neighbour->RoleID) > 0;
  m_ripeTime = waits ? HomeData().GetRoleCropRecentlyRipeTime(m_neighbour) : 0;
  m_goNoCropNode->SetActive(!hasCrop);
  m_goCanStealNode->SetActive(canSteal);
  m_goCropGrowingNode->SetActive(m_ripeTime != 0);
  Countdown::Show(m_textCropRipeCD, m_ripeTime,
                  [](int32_t left) { return TimeUtil::GetFormatTime(left, FormatTimeType::HourMinSecType, ":"); });
}
// Only the server can tell that something is ripe now.
void FarmPlayerRow::OnUpdate() {
  if (m_ripeTime == 0 || TimeUtil::GetServerSeconds() < static_cast<int32_t>(m_ripeTime)) return;
  ShowCrops();
  HomeNetMgr::Instance().SendRefreshGoodNeighboursDataReq(false, false);
}

void FarmPlayerRow::OnClickVisitBtn() {
  constexpr int32_t kNoStealsLeft = 21210096;
  if (m_neighbour && HomeData().GetTodayLeftCanStealCnt() < 1) return ShowTip(kNoStealsLeft);
  Features().AskForFarm(m_role->RoleID);
}
