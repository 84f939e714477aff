// Reads the JSON index files for AssetBundleUtil.
#include "core/bundle/asset_bundle_util.h"
#include "core/json/json_text.h"

namespace {
// The node that the text holds; null, with the reason in `error`, when the text is no JSON object or array.
Ref<VqJsonData> ReadNode(std::string_view url, std::string_view content, std::string& error) {
  JsonValue value;
  std::string reason;
  // Text that is no JSON gets the message with "root" in it; valid JSON that is a bare value, such
  // as 7, gets the other one below.
  if (!ReadJson(content, value, reason)) {
    error = Format("parse md5 root file failed[{0}] Content[{1}]", url, content);
    return nullptr;
  }
  const auto* node = std::get_if<Ref<VqJsonData>>(&value);
  if (node) return *node;
  error = Format("parse md5 file failed[{0}] Content[{1}]", url, content);
  return nullptr;
}

// Throws for a missing key and for a value of another type, such as true. The entry must be an
// object, because m_dictData is used unchecked.
int64_t RequiredNumber(const VqJsonData& entry, std::string_view key) {
  if (!entry.ContainsKey(key)) throw GameError(Format("{0} is missing", key));
  const auto* number = std::get_if<int64_t>(entry.m_dictData->Find(key));
  if (!number) throw GameError(Format("{0} is no whole number", key));
  return *number;
}

// Only "size" must be there. Other texts and numbers become empty or 0 when missing or of another
// type, but "down", once present, must be a whole number. ParseAssetMd5List catches what is thrown
// here.
AssetMd5FileInfo ReadEntry(const JsonValue& value) {
  const auto* node = std::get_if<Ref<VqJsonData>>(&value);
  if (!node || !(*node)->IsTableType()) throw GameError("the entry is no object");
  const VqJsonData& entry = **node;
  auto text = [&](std::string_view key) { return AssetBundleUtil::ReadJsonKey<std::string>(entry, key); };
  auto number = [&](std::string_view key) { return AssetBundleUtil::ReadJsonKey<int64_t>(entry, key); };
  AssetMd5FileInfo info;
  info.m_md5FilePath = text("path");
  info.m_md5Content = text("md5");
  info.m_md5ExContent = text("md5_ex");
  // Keeps the low 32 bits: 4294967297 becomes 1.
  info.m_contentSize = static_cast<int32_t>(RequiredNumber(entry, "size"));
  info.m_crc = static_cast<uint32_t>(number("crc"));
  info.m_compress = number("com") != 0;
  // Only 1 counts as true here, so 2 gives false, whereas "com" is true for every number but 0.
  info.m_downLoad = entry.ContainsKey("down") && RequiredNumber(entry, "down") == 1;
  info.m_abHash128 = text("hash128");
  return info;
}
}  // namespace

Ref<VqJsonData> AssetBundleUtil::ReadJsonList(std::string_view url, std::string_view content, std::string& error) {
  Ref<VqJsonData> node = ReadNode(url, content, error);
  // A null node passes through with the reason that ReadNode wrote; an object is turned down
  // below.
  if (!node || node->IsArrayType()) return node;
  error = Format("parse md5 file failed[{0}] Content[{1}]", url, content);
  return nullptr;
}

AssetRootMetaInfo AssetBundleUtil::ParseRootMeta(std::string_view content) {
  std::string ignored;
  Ref<VqJsonData> root = ReadNode("", content, ignored);
  // Broken text gives empty fields and no reason, so callers can only notice the empty version.
  if (!root) return {};
  return {ReadJsonKey<std::string>(*root, "ver"), ReadJsonKey<std::string>(*root, "plat"),
          ReadJsonKey<int64_t>(*root, "lua") == 1};
}

bool AssetBundleUtil::ParseAssetMd5List(std::string_view url, std::string_view content,
                                        List<AssetMd5FileInfo>& list, std::string& error) {
  list.clear();
  Ref<VqJsonData> root = ReadNode(url, content, error);
  if (!root) return false;
  // Null when the root is an array or has no "list"; an object under "list" is caught by the array
  // check.
  auto entries = ReadJsonKey<Ref<VqJsonData>>(*root, "list");
  if (!entries || !entries->IsArrayType()) {
    error = Format("parse md5 file failed[{0}] Content[{1}]", url, content);
    return false;
  }
  list.reserve(entries->m_listData->size());
  for (const JsonValue& entry : *entries->m_listData) {
    try {
      list.push_back(ReadEntry(entry));
    } catch (const GameError& problem) {
      // The message quotes the broken entry alone, written back as JSON, and not the whole file.
      error = Format("parse list error, url[{0}] content[{1}] err[{2}]", url, WriteJson(entry), problem.what());
      // Drops the good entries before the broken one too, so no caller works with half a list.
      list.clear();
      return false;
    }
  }
  return true;
}
