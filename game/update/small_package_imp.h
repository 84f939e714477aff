#pragma once

#include "core/service/vq_small_package.h"

// Keeps the version that the player has accepted as a small JSON file in the data folder.
class SmallPackageImp : public ISmallPackage {
 public:
  void RecordSmallPkgGrayInfo(const std::string& version, const std::string& assetUrl) override;
  void RemoveSmallPkgGrayInfo() override;
  bool GetSmallPkgGrayInfo(std::string& version, std::string& assetUrl) override;
};
