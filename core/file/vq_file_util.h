// The game's access to files and folders, through a registered service. When something fails, the functions answer
// so; only DeleteDirectory raises.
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

// While no service is registered, nothing happens and the answers are false.
struct VqFileUtil : BaseClsTemplate<IFileUtil> {
  // Makes the folder when it is missing. An older file keeps its content until the new one is written completely.
  static bool WriteToFile(const std::string& path, std::string_view content);
  static bool WriteToFile(const std::string& dirOut, const std::string& fileName, std::string_view data);
  // The whole file. Empty, with the reason in `errInfo`, when it is missing, unreadable or empty.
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
  // True also when the folder was there already, or already gone.
  static bool CreateDir(const std::string& dir);
  static bool DeleteDir(const std::string& dir);
  static void DeleteFile(const std::string& path);
};

struct CommonHelper {
  // Deletes the folder with all its content. Tries twice, for another program may hold a file; then it raises.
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
