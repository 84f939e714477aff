// The host app of a mini game. A stand-in that knows only whether there is one, until the host's services are
// built.
#pragma once

#include "core/singleton/base_cls_template.h"

class IMiniGameLib {
 public:
  virtual ~IMiniGameLib() = default;
  virtual bool IsMiniGame() { return false; }
};

struct MiniGameLib : BaseClsTemplate<IMiniGameLib> {
  static bool IsMiniGame() { return m_imp && m_imp->IsMiniGame(); }
};
