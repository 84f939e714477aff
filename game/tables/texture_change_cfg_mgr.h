// Pictures and figures that look different while the spring festival runs.
#pragma once

#include <string>

#include "base/dict.h"
#include "config/rows/text.h"
#include "config/tables/res_dictionary.h"
#include "core/singleton/singleton.h"

// Maps the names of pictures and figures to their festival versions and back. It doesn't ask
// whether the festival runs: the caller chooses the direction.
class TextureChangeCfgMgr : public Singleton<TextureChangeCfgMgr> {
 public:
  TextureChangeCfgMgr() {
    constexpr uint32_t kSpring = 1;
    ResList<ResDef::TextureChangeConfig> rows;
    for (Ptr<const ResDef::TextureChangeConfig> row : rows.RawList()) {
      if (row->GroupID != kSpring) continue;
      // Each row is entered both ways. If a name occurs twice on one side, the later row replaces
      // the earlier one in that direction.
      m_dictSpringAct[row->OldTexture] = row->NewTexture;
      m_dictOriAct[row->NewTexture] = row->OldTexture;
    }
  }

  // The name itself when it has no other.
  std::string GetSpringActTexture(const std::string& name) const { return Other(m_dictSpringAct, name); }
  std::string GetSpringSpineActPath(const std::string& path) const { return Other(m_dictSpringAct, path); }
  std::string GetActOriTexture(const std::string& name) const { return Other(m_dictOriAct, name); }

 private:
  using Names = Dict<std::string, std::string>;
  // A name without a counterpart is returned unchanged, so callers can pass in whatever they have.
  static std::string Other(const Names& names, const std::string& name) {
    const std::string* other = names.Find(name);
    return other ? *other : name;
  }
  Names m_dictSpringAct;
  Names m_dictOriAct;
};
