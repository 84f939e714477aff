// The way out of the game: nothing of the player may be left for the next one.
#include "base/console.h"
#include "core/package/base_config_info.h"
#include "core/package/mini_game_lib.h"
#include "core/package/qex_platform.h"
#include "core/service/upcalls.h"
#include "game/app/game_app.h"
#include "game/data/activity_data_mgr.h"
#include "game/data/data_center_sys.h"
#include "game/event/ICommUI.h"
#include "game/event/ILoginUI.h"
#include "game/event/game_event.h"
#include "game/event/not_enough_confirm_param.h"
#include "game/player/features.h"
#include "game/text/text_config_mgr.h"
#include "proto/login.h"

namespace {
constexpr int32_t kAskedByPlayer = 6;

std::string ReasonText(int32_t reason, const std::string& text) {
  constexpr int32_t kReasons = 20020030;  // followed by one text for each reason
  constexpr int32_t kOtherDevice = 12;
  if (reason == 0 && !text.empty()) return text;
  if (reason == kOtherDevice && MiniGameLib::IsMiniGame()) {
    return TextConfigMgr::GetText(20020065, BaseConfigInfo::H5GameName);
  }
  return TextConfigMgr::GetText(kReasons + reason);
}
}  // namespace

void DataCenterSys::HandleActLoginOutRes(const Ref<net::CSActLogoutRes>& reply) {
  m_authMgr.OnLogoutSuccess(true);
  if (reply->GameReason == kAskedByPlayer) return;
  auto param = MakeRef<NotEnoughConfirmParam>();
  param->m_title = TextConfigMgr::GetText(texts::kNotice);
  param->m_content = ReasonText(reply->GameReason, reply->GameReasonStr);
  param->BtnText = TextConfigMgr::GetText(texts::kOk);
  param->m_confirmCallback = Delegate<void()>::Plain<&QexPlatform::QuitGame>();
  GameEvent::Get<ICommUI>().ShowNotEnoughConfirmUI(param);
}

void DataCenterSys::CleanClientData() {
  if (Features().IsRunningBattle()) Features().LeaveBattle();
  if (CurPlayer()) DropRole();
  m_roleAskedAt.reset();  // whoever comes next has none yet
  GameEvent::Get<ILoginUI>().ShowMainLogin();
}

// Whatever fails on the way, the next player must not meet what this one has left.
void DataCenterSys::DropRole() {
  auto leave = [](auto&& step) { Guarded("logout", step); };
  leave([] { Upcall<IUiUpcalls>().CloseAllWindow(true); });
  for (IDataCenterModule* module : m_listModule) leave([&] { module->OnRoleLogout(); });
  leave([] { GameApp::Instance().RoleLogout(); });
  leave([] { ActivityDataMgr::Instance().OnRoleLogout(); });
  leave([] { Features().OnRoleLogout(); });
  SetCurPlayer(nullptr);
}
