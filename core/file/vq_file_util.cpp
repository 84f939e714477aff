/*
 * Passes writing, deleting and folder requests from VqFileUtil to the registered service, which
 * FileUtilImp answers with XFileUtil. Reading doesn't use the service: ReadFile opens the file
 * itself and turns exceptions into a reason. The folder functions of XFileUtil take error codes,
 * so the file system's failures don't throw there.
 */
#include "core/file/vq_file_util.h"

#include <filesystem>

#include "base/file.h"
#include "base/format.h"

namespace fs = std::filesystem;

bool VqFileUtil::WriteToFile(const std::string& path, std::string_view content) {
  // "a/b.txt" splits into "a" and "b.txt". A bare "b.txt" has an empty folder, which
  // XFileUtil::WriteToFile leaves out of the path.
  fs::path whole(path);
  return WriteToFile(whole.parent_path(), whole.filename(), content);
}

bool VqFileUtil::WriteToFile(const std::string& dirOut, const std::string& fileName, std::string_view data) {
  return m_imp && m_imp->WriteToFile(dirOut, fileName, data);
}

std::string VqFileUtil::ReadFile(const std::string& path, std::string& errInfo) {
  try {
    OpenedFile file(path);
    if (file.Size() < 1) {
      errInfo = Format("read file failed, empty: {0}, expect size: {1}", path, file.Size());
      return {};
    }
    std::string data = file.ReadAll();
    // Content of another length than Size() counts as a failed read and isn't returned.
    if (static_cast<int64_t>(data.size()) == file.Size()) return data;
    errInfo = Format("read file failed: {0}, expect size: {1}, read len: {2}", path, file.Size(), data.size());
  } catch (const std::exception& error) {
    errInfo = Format("read file[{0}] failed:{1}", path, error.what());
  }
  return {};
}

std::string VqFileUtil::ReadFile(const std::string& path) {
  std::string ignored;
  return ReadFile(path, ignored);
}

bool VqFileUtil::CreateDir(const std::string& dir) { return m_imp && m_imp->CreateDir(dir); }
void VqFileUtil::DeleteFile(const std::string& path) {
  if (m_imp) m_imp->DeleteFile(path);
}
void VqFileUtil::DeleteDir(const std::string& dir) {
  if (m_imp) m_imp->DeleteDir(dir);
}
bool VqFileUtil::Exists(const std::string& filePath) { return m_imp && m_imp->Exists(filePath); }

bool XFileUtil::WriteToFile(const std::string& dirOut, const std::string& fileName, std::string_view data) {
  return !fileName.empty() && ReplaceFile(dirOut.empty() ? fileName : dirOut + "/" + fileName, data);
}

bool XFileUtil::IsFileExist(const std::string& path) {
  std::error_code error;
  return fs::is_regular_file(path, error);
}

bool XFileUtil::CreateDir(const std::string& dir) {
  std::error_code error;
  fs::create_directories(dir, error);
  // The state afterwards decides: a folder that was there before counts as success, a file of that
  // name doesn't.
  return fs::is_directory(dir, error);
}

bool XFileUtil::DeleteDir(const std::string& dir) {
  std::error_code error;
  if (!fs::is_directory(dir, error)) return true;
  fs::remove_all(dir, error);
  return !error;
}

void XFileUtil::DeleteFile(const std::string& path) {
  std::error_code error;
  // fs::remove would also delete an empty folder, so the test limits this to regular files.
  if (IsFileExist(path)) fs::remove(path, error);
}

void CommonHelper::DeleteDirectory(const std::string& path) {
  std::error_code error;
  fs::remove_all(path, error);
  // This overload throws when something still can't be deleted.
  if (error) fs::remove_all(path);
}
