// The protected store of a desktop computer without a better one: a file that only the player's own programs can
// read. It lies apart from the records that its key protects.
#pragma once

#include "core/service/key_store.h"

class FileKeyStore : public IKeyStore {
 public:
  explicit FileKeyStore(std::string path) : m_path(std::move(path)) {}
  // Made on first use, and anew when the file is damaged.
  std::string ApplicationKey() override;

 private:
  std::string m_path;
  std::string m_key;
};
