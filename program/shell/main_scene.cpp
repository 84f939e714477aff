/*
 * Readies services, tables and settings when a main scene starts, then hands over to
 * GameLogicMain. The game and the skill editor share Prepare and differ in what follows; the level
 * editor needs only the services.
 */
#include "program/shell/main_scene.h"

#include "battle/num/fix64_lut.h"
#include "client/skill_preview/skill_editor_preview.h"
#include "client/skill_preview/skill_stage.h"
#include "config/tables/table_file.h"
#include "core/bundle/asset_bundle_util.h"
#include "core/log/b_logger.h"
#include "core/package/base_config_info.h"
#include "core/quality/lod.h"
#include "core/service/vq_bugly.h"
#include "engine/frame/frame.h"
#include "game/update/asset_version_mgr.h"
#include "game/update/release_util.h"
#include "program/shell/base_lib_mgr.h"
#include "program/shell/game_logic.h"

namespace {
constexpr char kFixedTables[] = "Config/FixLibData/Fix64LutData";

// Loads the tables of the battle's fixed-point functions, without which no battle can run.
void InitFixedLib() {
  // Where the table can be read, the function ends here. All that follows only gathers facts for a
  // report: whether the bundle exists in the package and in the folder of fetched ones. Nothing is
  // thrown, so the start goes on.
  if (auto tables = TableFile::Read(kFixedTables)) return BattleCore::Fix64LutData::LoadLut(*tables);
  std::string bundle = AssetBundleUtil::GetAssetBundleFileName(AssetBundleUtil::GetPathHash(kFixedTables));
  std::string here = ReleaseUtil::PackageDir + "/" + bundle;
  std::string fetched = AssetBundleUtil::GetExternAssetBundleDir() + bundle;
  VqBugly::ReportException(
      "[FixedLib] LoadAsset fixedLib fail.",
      Format("[sysAb]Exist:{0}.path:{1}.[externAb]Exist:{2}.path:{3}.", AssetBundleUtil::IsFileExist(here), here,
             AssetBundleUtil::IsFileExist(fetched), fetched),
      StackTrace().Text());
}

void Prepare() {
  // Has to be first, for the steps below log and report through the services that it registers.
  BaseLibMgr::InitLib();
  InitFixedLib();
  ZundaLodMgr::Instance().SetLodLevel(ZundaLodLevel::HighLevel);
  AssetVersionMgr& version = AssetVersionMgr::Instance();
  // A failure is only logged here; after GameMain, ProblemOfPackage decides whether the player is
  // told.
  if (!version.Init()) BLogger::Error("the package has no settings: {0}", version.error());
}
}  // namespace

void GameMain::Start() {
  // Client::WaitForFrame turns this into about 22 ms for each frame, unless the window is
  // minimised.
  constexpr int32_t kFramesPerSecond = 45;
  Frame::SetTargetRate(kFramesPerSecond);
  Prepare();
  VqBugly::Init(BaseConfigInfo::PlatformName, BaseConfigInfo::Version());
  GameLogicMain::Init();
}

void GameSkillEditorMain::Start() {
  Prepare();
  GameLogicMain::InitInSkillEditorMode();
  // The node must also carry a SkillPreviewBehaviour, whose preview the stage begins with.
  SkillStage::Begin(GetNode()->Get<SkillPreviewBehaviour>()->m_preview);
}

void LevelEditorInit::Start() { BaseLibMgr::InitLib(); }

// Reached through RoomsInGame before any layout is read.
void InGame_shell() {
  RegisterComponent<GameMain>();
  RegisterComponent<GameSkillEditorMain>();
  RegisterComponent<LevelEditorInit>();
}
