/*
 * Builds the address that asks for the newest version, out of the package's settings and the
 * platform library's answers. The shorter form fills in the package's own version.
 */
#include "base/format.h"
#include "core/package/base_config_info.h"
#include "core/package/vq_qex_lib.h"
#include "core/service/vq_platform.h"
#include "engine/web/web.h"

std::string VqPlatform::GetCheckVersionUrl(bool repairClient) {
  return GetCheckVersionUrl(BaseConfigInfo::Version(), repairClient);
}

std::string VqPlatform::GetCheckVersionUrl(const std::string& version, bool repairClient) {
  // Names and version are escaped because they are free text; VerCheckUrl goes in unchanged,
  // directly before the "?".
  return Format(
      "{0}?channel={1}&real_channel={2}&ver={3}&lua={4}&stage={5}&repairClient={6}&pid={7}&haveHotKroll={8}",
      BaseConfigInfo::VerCheckUrl, Web::Escaped(BaseConfigInfo::PlatformName),
      Web::Escaped(VqQexLib::GetStatisticsName()), Web::Escaped(version), BaseConfigInfo::IsAssetLua ? 1 : 0,
      BaseConfigInfo::CltStage, repairClient ? 1 : 0, VqQexLib::GetPackageID(), VqQexLib::HaveHotKroll() ? 1 : 0);
}
