/*
 * Packs a battle as a verify request and writes it to a file. Both ways of saving meet in
 * WriteRecord: SaveRecordFile brings data that is already filled, while SaveCurBattleRecord first
 * has the shown battle fill it. WriteRecord builds the request, packs it, reads it back as a test
 * and then writes it. An empty path tells the caller that there is no file.
 */
#include "client/battle/core/battle_record.h"

#include "base/codec/pb_buf.h"
#include "base/date.h"
#include "base/format.h"
#include "battle/config/config_set.h"
#include "battle/config/level_cfg_mgr.h"
#include "battle/core/battle.h"
#include "battle/frame/battle_context.h"
#include "client/battle/core/battle_core_sys.h"
#include "core/file/vq_file_util.h"
#include "core/log/vq_logger.h"
#include "core/package/developer.h"
#include "engine/platform/platform.h"
#include "game/net/proto_util.h"
#include "proto/battle_check.h"
#include "proto/battle_player.h"
#include "proto/battle_start.h"
#include "proto/chapter_run.h"
#include "proto/level.h"

namespace {

// 1 << 20 is 1,048,576 bytes, the buffer size for one packed request.
constexpr int32_t kMostBytes = 1 << 20;

// The request refers to the same records as `data`, without copying them.
Ref<net::CSLevelVerifyBattleReq> RequestOf(const net::CSLevelFinStageClientData& data) {
  const auto request = ProtoUtil::New<net::CSLevelVerifyBattleReq>();
  const net::CSBattleLevelStartParam& start = *data.StartParam;
  // The record is filed under the first player, so the start must have at least one.
  request->RoleID = start.PlayerData[0]->RoleID;
  // A level without a base config leaves the chapter and stage as the new request has them; the
  // record is written all the same.
  if (const auto* level = ShownBattle().Config().Level.GetLevelBaseCfg(start.LevelID)) {
    request->Chapter->ChapterID = level->ChapterID;
    request->Chapter->Difficult = level->Difficult;
    request->Stage = level->Stage;
  }
  request->StartParam = data.StartParam;
  request->InputData = data.InputData;
  request->PlayerRunCheckData = data.PlayerRunCheckData;
  request->BattleVersion = data.BattleVersion;
  request->IsBattleFin = data.PlayerRunCheckData->IsWin;
  return request;
}

std::string WriteRecord(const net::CSLevelFinStageClientData& data, const std::string& folder) {
  ProtoBase::PbWriteBuf bytes(kMostBytes);
  const Ref<net::CSLevelVerifyBattleReq> request = RequestOf(data);
  if (const int32_t error = request->pack(bytes); error != 0) {
    VqLogger::EditorFatal("pack record file failed: {0}, {1}", error, "");
    return {};
  }
  // Level 2 played by role 1001 gives a name that begins with 2_1001_. The local time after it
  // keeps records apart that were made in different seconds.
  const std::string name = Format("{0}_{1}_{2}.bin", data.StartParam->LevelID, request->RoleID,
                                  Date::LocalNow().Text("yy-MM-dd_HH_mm_ss"));
  // Only a view into `bytes`, which therefore has to live until the file is written.
  const std::string_view content(reinterpret_cast<const char*>(bytes.getBeginPtr()),
                                 static_cast<size_t>(bytes.getUsedSize()));
  // Shows in the log at once if the packed bytes can't be read again. The file is written even
  // then, so that it can be examined.
  DebugDecode(content);
  // The folder has to exist before the file can be written; if it can't be made, no write is
  // tried.
  const bool isWritten = VqFileUtil::CreateDir(folder) && VqFileUtil::WriteToFile(folder, name, content);
  if (!isWritten) VqLogger::Error("the battle record {0} can't be written", name);
  return isWritten ? folder + "/" + name : "";
}

}  // namespace

void DebugDecode(std::string_view bytes) {
  ProtoBase::PbReadBuf buf(reinterpret_cast<const uint8_t*>(bytes.data()), static_cast<int32_t>(bytes.size()));
  // The message is thrown away; only the error code counts.
  const int32_t error = ProtoUtil::New<net::CSLevelVerifyBattleReq>()->unpack(buf);
  if (error != 0) VqLogger::Error("unpack log file faild: {0}, stack:{1}", error, "");
}

std::string SaveRecordFile(const net::CSLevelFinStageClientData& data) {
  return Developer::IsOn ? WriteRecord(data, Platform::Get().DataFolder() + "/EditorData/BattleLog") : "";
}

std::string SaveCurBattleRecord(const std::string& folder) {
  BattleCoreSys& core = ShownBattle();
  // Unlike SaveRecordFile, this doesn't ask for Developer::IsOn. The battle is tested for null
  // before its context is read.
  if (core.IsVisitMode() || (core.CurrentBattle() && core.CurrentBattle()->Context().IsSkillEditor)) return {};
  const auto data = ProtoUtil::New<net::CSLevelFinStageClientData>();
  return core.FillClientData(*data) ? WriteRecord(*data, folder) : "";
}
