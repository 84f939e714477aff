/*
 * Reads two JSON arrays of file names into sets when the object is built. The file manager needs
 * its file system before that, or both sets stay empty.
 */
#include "core/bundle/asset_bundle_enc_mgr.h"

#include "core/bundle/asset_bundle_file_mgr.h"
#include "core/bundle/asset_bundle_util.h"

AssetBundleEncMgr::AssetBundleEncMgr() {
  LoadStringMapList("cab_list.bytes", m_cabAbMap);
  LoadStringMapList("enc_list.bytes", m_encAbMap);
}

bool AssetBundleEncMgr::LoadStringMapList(const std::string& srcFilePath, Names& dictMap) {
  std::string ignored;
  std::string text = AssetBundleFileMgr::Instance().ReadTextFile(srcFilePath, ignored);
  Ref<VqJsonData> list = AssetBundleUtil::ReadJsonList(srcFilePath, text, ignored);
  if (!list) return false;
  // Elements that are no text, or an empty one, are passed over.
  for (const JsonValue& value : *list->m_listData) {
    const auto* name = std::get_if<std::string>(&value);
    if (name && !name->empty()) dictMap.insert(*name);
  }
  return true;
}
