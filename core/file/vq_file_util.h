// Files and folders of the game through the registered service. Errors of the file system are results, never
// raised.
#pragma once

#include <string>
#include <string_view>

#include "core/singleton/base_cls_template.h"

class IFileUtil {
 public:
  virtual ~IFileUtil() = default;
  virtual bool WriteToFile(const std::string& dirOut, const std::string& fileName, std::string_view data) = 0;
  virtual bool CreateDir(const std::string& dir) = 0;
  virtual void DeleteFile(const std::string& path) = 0;
  virtual void DeleteDir(const std::string& dir) = 0;
  virtual bool Exists(const std::string& filePath) = 0;
};

// Without a service: false, or nothing happens.
struct VqFileUtil : BaseClsTemplate<IFileUtil> {
  // The folder is made when it is missing. An earlier file keeps its content until the new one is written whole.
  static bool WriteToFile(const std::string& path, std::string_view content);
  static bool WriteToFile(const std::string& dirOut, const std::string& fileName, std::string_view data);
  // All bytes, read directly. Nothing, and the reason in `errInfo`, for a missing, unreadable or empty file.
  static std::string ReadFile(const std::string& path, std::string& errInfo);
  static std::string ReadFile(const std::string& path);
  static bool CreateDir(const std::string& dir);
  static void DeleteFile(const std::string& path);
  static void DeleteDir(const std::string& dir);
  static bool Exists(const std::string& filePath);
};

struct XFileUtil {
  static bool WriteToFile(const std::string& dirOut, const std::string& fileName, std::string_view data);
  static bool IsFileExist(const std::string& path);
  // Both are true as well when there was nothing to do.
  static bool CreateDir(const std::string& dir);
  static bool DeleteDir(const std::string& dir);
  static void DeleteFile(const std::string& path);
};

struct CommonHelper {
  // With everything in it. Tries twice, for another program may just hold a file; then it raises.
  static void DeleteDirectory(const std::string& path);
};

class FileUtilImp : public IFileUtil {
 public:
  bool WriteToFile(const std::string& dirOut, const std::string& fileName, std::string_view data) override {
    return XFileUtil::WriteToFile(dirOut, fileName, data);
  }
  bool CreateDir(const std::string& dir) override { return XFileUtil::CreateDir(dir); }
  void DeleteFile(const std::string& path) override { XFileUtil::DeleteFile(path); }
  void DeleteDir(const std::string& dir) override { XFileUtil::DeleteDir(dir); }
  bool Exists(const std::string& filePath) override { return XFileUtil::IsFileExist(filePath); }
};
