#include "battle/config/table_reader.h"

#include "base/codec/record_codec.h"
#include "base/format.h"

namespace BattleCore {
namespace {

using ProtoBase::RecordTable;

constexpr uint32_t kTag = 11759;
constexpr int32_t kHeadSize = 20;

// These two are mostly split into parts, and then have no file for the whole table.
bool MayBeMissing(const std::string& name) { return name == "LevelWaveConfig" || name == "MonsterCfg"; }

}  // namespace

bool TableReader::Open(const RecordTable& table, const std::string& name, const std::string& bytes,
                       ProtoBase::PbReadBuf& buf, uint32_t& count) const {
  buf.set(reinterpret_cast<const uint8_t*>(bytes.data()), static_cast<int32_t>(bytes.size()));
  uint32_t tag = 0, length = 0, version = 0, checksum = 0;
  if (buf.getLeftSize() >= kHeadSize) {
    for (uint32_t* value : {&tag, &length, &version, &count, &checksum}) buf.readUInt32(*value);
  }
  if (tag != kTag) {
    if (!bytes.empty() || !MayBeMissing(name)) Report(ReportLevel::Warning, Format("加载资源失败: {0}", name));
    return false;
  }
  if (count * ProtoBase::LeastSize(table) > static_cast<uint64_t>(buf.getLeftSize())) {
    throw GameError(Format("{0} is cut short: {1} rows don't fit into {2} bytes", name, count, buf.getLeftSize()));
  }
  return true;
}

void TableReader::CheckResult(int32_t result, const std::string& name, const RecordTable& table) {
  if (result == ProtoBase::PbError::PB_NO_ERROR) return;
  throw GameError(Format("解析资源容器失败: {0}, 类型:{1}, Ret:{2}", name, table.Name,
                         ProtoBase::PbError::getErrorString(result)));
}

}  // namespace BattleCore
