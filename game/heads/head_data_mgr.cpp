#include "game/heads/head_data_mgr.h"

#include "core/singleton/game_parts.h"
#include "game/player/features.h"

// Neutral until the windows of the role's style come.

bool PlayerHeadItemParam::IsActive() const { return false; }
bool PlayerHeadItemParam::IsUnlock() const { return false; }
bool PlayerHeadItemParam::IsCanActive() const { return false; }
bool PlayerHeadItemParam::CanShow() const { return false; }
int32_t PlayerHeadItemParam::ShowType() const { return 2; }
bool PlayerHeadItemParam::CheckRed() const { return false; }
uint32_t PlayerHeadItemParam::ID() const { return 0; }
uint32_t PlayerHeadItemParam::SortID() const { return 0; }
bool PlayerHeadItemParam::OutTime() const { return false; }
std::string PlayerHeadItemParam::GetLockedTip() const { return {}; }

HeadDataMgr::HeadDataMgr() { Features().OnLoginData.Add<&HeadDataMgr::OnLoginData>(this); }
void HeadDataMgr::OnRoleLogout() {
  GetWearTitleID = 0;
  IsStyleBtnRedViewedOnce = false;
}
void HeadDataMgr::OnLoginData() {}
void HeadDataMgr::RefreshHeadIconList() {}
void HeadDataMgr::UpdatePlayerHeadInfo(const Ref<net::CSGetHeadInfoRes>&) {}
void HeadDataMgr::UpdataPlayerHeadInfo(const Ref<net::CSGetHeadInfoRes>&) {}
void HeadDataMgr::UpdataPlayerTitleInfo(const Ref<net::CSTitleDataNotify>&) {}

const HeadDataMgr::Items& HeadDataMgr::GetShowPlayerIconList() { return m_showHeadIconList; }
HeadDataMgr::Items HeadDataMgr::ListHeadFrame() const { return {}; }
void HeadDataMgr::SortList(Items&) const {}
HeadDataMgr::Items HeadDataMgr::FilterList(const Items&) const { return {}; }

bool HeadDataMgr::CanActiveItem(HeadUIType, uint32_t) const { return false; }
bool HeadDataMgr::IsActiveItem(HeadUIType, uint32_t) const { return false; }
HeadDataMgr::Item HeadDataMgr::GetHeadItemParam(int32_t, uint8_t) const { return nullptr; }
HeadDataMgr::Item HeadDataMgr::GetCurUseHeadParamByType(HeadUIType) const { return nullptr; }
bool HeadDataMgr::IsCurUseHeadIcon(const PlayerHeadItemParam&) const { return false; }

bool HeadDataMgr::HaveCanActiveIcon() const { return false; }
bool HeadDataMgr::HaveCanActiveFrame() const { return false; }
bool HeadDataMgr::HaveCanActiveChatIcon() const { return false; }
bool HeadDataMgr::HaveCanActiveTitleIcon() const { return false; }
bool HeadDataMgr::CheckRoleHeadRedPoint() const { return false; }

void InGame_game_heads() { AddSystem<HeadDataMgr>(); }
