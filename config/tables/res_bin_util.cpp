/*
 * Reads table files in steps that the templates of the header put together: LoadFile fetches the
 * bytes, OpenRows checks the head and the row count, and UnpackRows then continues in the same
 * buffer. ReadSplistInfo stands apart, as an index file has no head and another byte order.
 * Missing files give nothing and a warning, while a row count that can't be true is reported as
 * fatal.
 */
#include "config/tables/res_bin_util.h"

#include "base/codec/record_codec.h"
#include "config/tables/table_file.h"

using ProtoBase::PbError;
using ProtoBase::PbReadBuf;

namespace {

// Five numbers of four bytes each, the fields of ResFileHead.
constexpr int32_t kHeadSize = 20;
constexpr uint32_t kTableTag = 11759;

// These two are mostly split into parts, so the file of the whole table has no rows.
bool MayBeEmpty(const std::string& fileName) { return fileName == "LevelWaveConfig" || fileName == "MonsterCfg"; }

std::optional<std::string> ReadTable(const std::string& fileName) {
  std::optional<std::string> bytes = TableFile::Read("Config/ResBin/" + fileName);
  if (!bytes) VqLogger::Warning("加载配置失败: {0}", fileName);
  return bytes;
}

}  // namespace

std::optional<ResFileHead> ResBinUtil::ParseHead(PbReadBuf& readBuf) {
  // Checked once for the whole head, so the five reads below can't run out of bytes. Afterwards
  // the buffer stands at the first row.
  if (readBuf.getLeftSize() < kHeadSize) return std::nullopt;
  ResFileHead head;
  for (uint32_t* value : {&head.tag, &head.len, &head.version, &head.resnum, &head.crc32}) {
    readBuf.readUInt32(*value);
  }
  return head.tag == kTableTag ? std::optional(head) : std::nullopt;
}

std::string ResBinUtil::MakeStringKey(uint32_t key1, uint32_t key2, uint32_t key3) {
  // The separators keep keys apart: 1, 23, 4 gives "1_23_4" and 12, 3, 4 gives "12_3_4", which
  // would both be "1234" without them.
  return std::to_string(key1) + "_" + std::to_string(key2) + "_" + std::to_string(key3);
}

std::optional<SplitIndex> ResBinUtil::ReadSplistInfo(const std::string& fileName) {
  std::optional<std::string> bytes = ReadTable(fileName);
  if (!bytes) return std::nullopt;
  SplitIndex index;
  // An empty file is a valid index without parts, unlike a missing file, which gives nothing.
  if (bytes->empty()) return index;
  // Numbers in an index begin with their lowest byte, unlike those in tables.
  size_t position = 0;
  auto next = [&] {
    // `position` moves only after this check, so it never passes the size and the subtraction
    // can't wrap. The bytes 2, 1, 0, 0 give 2 + 1 * 256 = 258.
    if (bytes->size() - position < 4) throw GameError(fileName + " is cut short");
    uint32_t value = 0;
    for (int32_t i = 0; i < 4; ++i) {
      value |= static_cast<uint32_t>(static_cast<uint8_t>((*bytes)[position++])) << 8 * i;
    }
    return value;
  };
  const int32_t partCount = static_cast<int32_t>(next());
  // Each part is stored as its number, the count of its keys, and then the keys.
  for (int32_t i = 0; i < partCount; ++i) {
    const uint32_t part = next();
    const int32_t keyCount = static_cast<int32_t>(next());
    List<uint32_t> keys;
    for (int32_t k = 0; k < keyCount; ++k) keys.push_back(next());
    if (!index.Add(part, std::move(keys))) throw GameError(Format("{0} has part {1} twice", fileName, part));
  }
  return index;
}

// UnpackRows allocates all rows before it reads the first, so a damaged count must be refused
// here. With a least size of 10, three rows need 20 bytes, as the last may be short. Zero is
// handled first because count - 1 would wrap, and `count <= left` sets a limit even if the least
// size were 0.
bool ResBinUtil::CanHold(const PbReadBuf& buf, const ProtoBase::RecordTable& table, uint32_t count) {
  const uint64_t left = static_cast<uint64_t>(buf.getLeftSize());
  return count == 0 || (count <= left && (count - 1) * ProtoBase::LeastSize(table) <= left);
}

bool ResBinUtil::LoadFile(const std::string& fileName, std::string& bytes) {
  std::optional<std::string> read = ReadTable(fileName);
  if (!read) return false;
  bytes = std::move(*read);
  // An empty file gives false in any case; MayBeEmpty only decides whether that is logged as an
  // error.
  if (bytes.empty() && !MayBeEmpty(fileName)) VqLogger::Error("加载资源失败: {0}", fileName);
  return !bytes.empty();
}

std::optional<uint32_t> ResBinUtil::OpenRows(const ProtoBase::RecordTable& table, const std::string& fileName,
                                             const std::string& bytes, PbReadBuf& buf) {
  buf.set(reinterpret_cast<const uint8_t*>(bytes.data()), static_cast<int32_t>(bytes.size()));
  const std::optional<ResFileHead> head = ParseHead(buf);
  if (!head) {
    VqLogger::Error("读取文件头失败");
    return std::nullopt;
  }
  // A count of 0 is a valid answer and leads to an empty list, not to nothing.
  if (CanHold(buf, table, head->resnum)) return head->resnum;
  ReportRow(table, fileName, PbError::PB_ERR_REF_LEN_TOO_BIG);
  return std::nullopt;
}

void ResBinUtil::ReportRow(const ProtoBase::RecordTable& table, const std::string& fileName, int32_t result) {
  VqLogger::Fatal("解析资源容器失败: {0}, 类型:{1}, Ret:{2}", fileName, table.Name,
                  PbError::getErrorString(result));
}
