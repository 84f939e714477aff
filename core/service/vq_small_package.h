// Installations that ship only a part of the assets remember a version that the player has accepted, so that the
// next start asks for it again.
#pragma once

#include <string>

#include "core/singleton/base_cls_template.h"

class ISmallPackage {
 public:
  virtual ~ISmallPackage() = default;
  virtual void RecordSmallPkgGrayInfo(const std::string& version, const std::string& assetUrl) = 0;
  virtual void RemoveSmallPkgGrayInfo() = 0;
  // False, and both texts empty, when no version is remembered.
  virtual bool GetSmallPkgGrayInfo(std::string& version, std::string& assetUrl) = 0;
};

struct VqSmallPackage : BaseClsTemplate<ISmallPackage> {
  static void RecordSmallPkgGrayInfo(const std::string& version, const std::string& assetUrl) {
    if (m_imp) m_imp->RecordSmallPkgGrayInfo(version, assetUrl);
  }
  static void RemoveSmallPkgGrayInfo() {
    if (m_imp) m_imp->RemoveSmallPkgGrayInfo();
  }
  static bool GetSmallPkgGrayInfo(std::string& version, std::string& assetUrl) {
    version.clear();
    assetUrl.clear();
    return m_imp && m_imp->GetSmallPkgGrayInfo(version, assetUrl);
  }
};
