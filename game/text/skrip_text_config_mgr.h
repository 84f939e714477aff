// Texts of the framework's own widgets, with real colours in place of their colour marks.
#pragma once

#include <optional>

#include "base/dict.h"
#include "core/singleton/singleton.h"
#include "engine/scene/vectors.h"

struct TextConfigItem {
  bool NeedReplace = false;
  int16_t ArgNum = 0;
  std::string Text;
};

class SkripTextConfigMgr : public BSingleton<SkripTextConfigMgr> {
 public:
  SkripTextConfigMgr() { LoadConfig(); }

  std::optional<std::string> GetText(int32_t strID) const;
  // May be called again, to read the tables anew.
  void LoadConfig();

 private:
  Dict<int32_t, TextConfigItem> m_TextConfigs;
  Dict<uint32_t, Color> m_colorCfgs;
};
