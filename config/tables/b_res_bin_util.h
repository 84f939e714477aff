// The framework's reader, for the few tables that are needed before the game runs: texts and colours of its start.
// Unlike ResBinUtil it treats a table without rows as missing.
#pragma once

#include "config/tables/res_bin_util.h"
#include "config/tables/table_file.h"

class BResBinUtil {
 public:
  // `filePath` is the whole path, such as "Config/ResBin/SkripTextConfig".
  template <class T>
  static std::optional<RowList<T>> ReadResBin(const std::string& filePath) {
    const std::optional<std::string> bytes = TableFile::Read(filePath);
    std::string err;
    return bytes ? ReadResListFromData<T>(filePath, *bytes, err) : std::nullopt;
  }

  // Reads a table that is built into the program's package.
  template <class T>
  static std::optional<RowList<T>> ReadResBinFromInternelResource(const std::string& filePath) {
    return ReadResBin<T>(filePath);
  }

  template <class T>
  static std::optional<RowList<T>> ReadResListFromData(const std::string& filePath, const std::string& binData,
                                                       std::string& err) {
    ProtoBase::PbReadBuf buf(reinterpret_cast<const uint8_t*>(binData.data()),
                             static_cast<int32_t>(binData.size()));
    const std::optional<ResFileHead> head = ResBinUtil::ParseHead(buf);
    if (!head) {
      err = Format("ResDefUtil.ParseHead[{0}] failed", filePath);
      return std::nullopt;
    }
    if (head->resnum == 0) return std::nullopt;
    int32_t result = ProtoBase::PbError::PB_ERR_REF_LEN_TOO_BIG;
    uint32_t failed = 0;
    std::optional<RowList<T>> rows;
    if (ResBinUtil::CanHold(buf, T::kTable, head->resnum)) {
      rows = ResBinUtil::UnpackRows<T>(buf, head->resnum, result, &failed);
    }
    if (!rows) {
      err = Format("ResDefUtil.ParseItem failed, Index[{0}] ResNum[{1}] Type[{2}] path[{3}] Erro[{4}] Stack[{5}]",
                   failed, head->resnum, T::kTable.Name, filePath, ProtoBase::PbError::getErrorString(result), "");
    }
    return rows;
  }
};
