#include "game/update/small_package_imp.h"

#include "core/bundle/asset_bundle_util.h"
#include "core/file/vq_file_util.h"
#include "core/json/vq_json.h"
#include "game/update/release_util.h"

static std::string InfoPath() { return ReleaseUtil::GetDataDir() + "/smallpkg/gray_info.bytes"; }

void SmallPackageImp::RecordSmallPkgGrayInfo(const std::string& version, const std::string& assetUrl) {
  auto json = MakeRef<VqJsonData>();
  json->AddDictData("version", version);
  json->AddDictData("assetUrl", assetUrl);
  VqFileUtil::WriteToFile(InfoPath(), VqJson::Serialize(json).value_or(""));
}

void SmallPackageImp::RemoveSmallPkgGrayInfo() { VqFileUtil::DeleteFile(InfoPath()); }

bool SmallPackageImp::GetSmallPkgGrayInfo(std::string& version, std::string& assetUrl) {
  Ref<VqJsonData> json = VqJson::Deserialize(AssetBundleUtil::ReadTextFile(InfoPath()));
  version = json ? AssetBundleUtil::ReadJsonKey<std::string>(*json, "version") : "";
  assetUrl = json ? AssetBundleUtil::ReadJsonKey<std::string>(*json, "assetUrl") : "";
  return static_cast<bool>(json);
}
