// What the start button of the login window checks before the player enters the server.
#include <ctime>

#include "client/login/login_sys.h"
#include "client/login/main_login_ui.h"
#include "core/log/vq_logger.h"
#include "core/package/base_config_info.h"
#include "core/package/qex_platform.h"
#include "core/package/vq_qex_lib.h"
#include "core/resources/vq_resources.h"
#include "core/service/vq_small_package.h"
#include "engine/web/web.h"
#include "game/data/data_center_sys.h"
#include "game/event/ICommUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/not_enough_confirm_param.h"
#include "game/save/save_records.h"
#include "game/text/tips.h"
#include "game/update/zadoz_start_param_data.h"
#include "ui/window/ui_sys.h"

namespace {
void ToNewestServer() {
  Ptr<const WorldInfo> world = WorldDir().GetLastOpenWorldInfo();
  if (!world) return;
  WorldDir().SetSelectWorldId(world->world_id);
  // As if chosen in the list of servers: else the closed one from there is proposed again at each login.
  auto& record = Saved<LoginSaveData>();
  record.m_switchLoginSvrId = world->world_id;
  record.Save();
}

void ShowNewcomerLimit(const WorldInfo& world) {
  auto param = MakeRef<CommonButtonTipUIParam>();
  param->Title = G::R(20020062);
  param->Content = world.enter_svr_notice;
  param->BtnName = {G::R(20020064), G::R(20020063)};
  param->BtnColor = {CommonButtonColor::ORANGE, CommonButtonColor::BLUE};
  param->BtnAction[1] = Delegate<void()>::Plain<&ToNewestServer>();
  GameEvent::Get<ICommUI>().ShowCommonButtonTipUI(param);
}

// Some players get another version: the start-up installs it, and leads back to the login.
void StartGrayUpdate(const Ref<AssetVerInfo>& verInfo, bool upVersion) {
  ZAdozStartParamData::fromGrayUpdate = true;
  ZAdozStartParamData::grayVerInfo = verInfo;
  if (VqPlatform::IsSmallPkg()) {
    upVersion ? VqSmallPackage::RecordSmallPkgGrayInfo(verInfo->m_version, verInfo->m_assetUrl)
              : VqSmallPackage::RemoveSmallPkgGrayInfo();
  }
  VqLogger::Warning("start gray {0} version: {1}", upVersion ? "up" : "down", Web::ForLog(verInfo->m_assetUrl));
  VqResources::LoadScene(QexPlatform::IsIosPlatform() ? "SceneReleaseIOS" : "SceneRelease", false);
  UISys::Mgr().CloseAllWindow(true);
}
}  // namespace

void MainLoginUI::DoClickLogin(bool fromAuto) {
  bool needsAgreement = BaseConfigInfo::LocalAreaType != LocalAreaType::US &&
                        (VqQexLib::NeedShowUserPrivcy() || LoginSys::Instance().CheckNeedUserPrivacy());
  if (needsAgreement && !m_agreedUserPrivcy) return ShowTip(20020055);
  DoLogin(fromAuto);
}

void MainLoginUI::DoLogin(bool fromAuto) {
  EndTimer(m_autoLoginTimer);
  DataCenterSys& center = DataCenterSys::Instance();
  if (center.AuthMgr().MustRenewKey()) {
    if (!QexPlatform::IsSDKVersion()) return StartAuth();
    VqQexLib::Login();
    return;
  }
  Ptr<const WorldInfo> world = WorldDir().GetWorldInfo(WorldDir().SelectWorldId());
  if (!world) {
    if (WorldDir().CurDirState() != WorldDirMgr::DirState::LOADING) WorldDir().LoadDir(true);
    return;
  }
  bool isWanted = WorldDir().CanAutoLogin() || !fromAuto;
  if (MayEnter(*world) && isWanted) center.StartLoginGame();
  // It may have opened since the list was read. Then his next tap lets him in.
  if (std::string why; !world->CanEnter(why)) WorldDir().LoadDir(false);
}

void MainLoginUI::StartAuth() {
  if (!AccountLoginWidget::LoginAgain()) m_accountLogin->Show(true);
}

bool MainLoginUI::MayEnter(const WorldInfo& world) {
  if (AsksForUpdate(world.world_id)) return false;
  if (!world.IsRunning()) {
    LoginSys::Instance().RequestServerStopReason(world.world_id);
    return false;
  }
  bool isLate = world.uin_open_time != 0 && std::time(nullptr) > static_cast<std::time_t>(world.uin_open_time);
  if (!isLate || WorldDir().GetAccoundSvrLoginInfo(world.world_id)) return true;
  ShowNewcomerLimit(world);
  return false;
}

bool MainLoginUI::AsksForUpdate(int32_t worldId) {
  Ref<AssetVerInfo> info = WorldDir().CheckNeedGrayUpdate(worldId);
  bool leavesVersion = !info && WorldDir().IsForbidEnterOtherWorld();
  if (leavesVersion) {
    ShowUpdateConfirm(WorldDir().GetCurrGrayDownVerInfo(), false);
  } else if (info && info->m_updateType != AssetUpdateType::UPDATE_NONE) {
    ShowUpdateConfirm(info, true);
  } else {
    return false;
  }
  return true;
}

void MainLoginUI::ShowUpdateConfirm(Ref<AssetVerInfo> verInfo, bool upVersion) {
  VqLogger::Error("gray update: {0}", static_cast<int32_t>(verInfo->m_updateType));
  if (verInfo->m_updateType == AssetUpdateType::UPDATE_ERROR) return ShowTip(verInfo->m_err);
  if (verInfo->m_updateType > AssetUpdateType::UPDATE_ERROR) {
    return VqLogger::Warning("invalid update type: {0}", static_cast<int32_t>(verInfo->m_updateType));
  }
  auto param = MakeRef<NotEnoughConfirmParam>();
  param->m_title = G::R(texts::kNotice);
  param->m_content = G::R(upVersion ? 20020029 : 20020054);
  param->BtnText = G::R(texts::kOk);
  param->m_confirmCallback =
      Delegate<void()>::Fn(&LoginSys::Instance(), [verInfo, upVersion] { StartGrayUpdate(verInfo, upVersion); });
  GameEvent::Get<ICommUI>().ShowNotEnoughConfirmUI(param);
}
