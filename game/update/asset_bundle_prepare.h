// Keeps the folder of updated bundles true to the installed package: after an installation its files go, and the
// package's index files come in their place. The bundles themselves stay in the package.
#pragma once

#include <string>

#include "base/routine.h"
#include "core/singleton/singleton.h"

class StartupUI;

class AssetBundlePrepare : public BSingleton<AssetBundlePrepare> {
 public:
  void CheckNeedPrepare();
  bool NeedPrepare() const { return m_isNeedPrepare; }
  // Nothing to do unless it is needed. The mark that it is done is written last, so a start that breaks off begins
  // again.
  Routine StartPrepareAb(StartupUI& process);
  const std::string& error() const { return m_error; }
  bool IsHaveErr() const { return !m_error.empty(); }

  // The next start prepares the folder anew.
  static void ForgetMark();

  // For an update of the program's own library: whether the server's version differs from this one, and the place
  // for a file about it, which begins with the package's.
  bool CheckNeedUpdateKrollSo(const std::string& webKrollMd5);
  void SaveKrollFile(const std::string& fileName, const std::string& content);

 private:
  void PrepareIndexFile();
  void CopyFile(const std::string& fileName);
  void CopyIfMissing(const std::string& fileName);

  std::string m_error;  // the first one
  bool m_isNeedPrepare = false;
};
