/*
 * Prepares the process in a fixed order and then hands over to GameLogicMain. Neither missing
 * package settings nor missing battle tables stop the start: both are only reported.
 */
#include "client/main/main_scene.h"

#include "battle/num/fix64_lut.h"
#include "client/main/base_lib_mgr.h"
#include "client/main/game_logic.h"
#include "client/update/asset_version_mgr.h"
#include "config/tables/table_file.h"
#include "core/log/b_logger.h"
#include "core/package/base_config_info.h"
#include "core/quality/lod.h"
#include "core/service/vq_bugly.h"
#include "engine/frame/frame.h"

void GameMain::Start() {
  constexpr int32_t kFramesPerSecond = 45;
  Frame::SetTargetRate(kFramesPerSecond);
  BaseLibMgr::InitLib();
  InitFixedLib();
  ZundaLodMgr::Instance().SetLodLevel(ZundaLodLevel::HighLevel);
  AssetVersionMgr& version = AssetVersionMgr::Instance();
  if (!version.Init()) BLogger::Error("the package has no settings: {0}", version.error());
  VqBugly::Init(BaseConfigInfo::PlatformName, BaseConfigInfo::Version());
  GameLogicMain::Init();
}

void GameMain::InitFixedLib() {
  std::optional<std::string> tables = TableFile::Read("Config/FixLibData/Fix64LutData");
  // Returning the void call leaves the method here, so the report below is sent only when the file
  // couldn't be read.
  if (tables) return BattleCore::Fix64LutData::LoadLut(*tables);
  VqBugly::ReportException("[FixedLib] LoadAsset fixedLib fail.", "", StackTrace().Text());
}
