// The host app of a mini game. A stand-in that knows only what the shell asks, until the host's services are
// built.
#pragma once

#include <string>

#include "core/singleton/base_cls_template.h"

class IMiniGameLib {
 public:
  virtual ~IMiniGameLib() = default;
  virtual bool IsMiniGame() { return false; }
  virtual bool IsDyGame() { return false; }
  virtual bool IsHWGame() { return false; }
  virtual std::string GetPlatform() { return {}; }
  virtual std::string GetStorageSync(const std::string& /*key*/) { return {}; }
  virtual void SetStorageSync(const std::string& /*key*/, const std::string& /*value*/) {}
};

struct MiniGameLib : BaseClsTemplate<IMiniGameLib> {
  static bool IsMiniGame() { return m_imp && m_imp->IsMiniGame(); }
  static bool IsDyGame() { return m_imp && m_imp->IsDyGame(); }
  static bool IsHWGame() { return m_imp && m_imp->IsHWGame(); }
  static bool IsIosPlatform() { return m_imp && m_imp->GetPlatform() == "ios"; }
  static std::string GetStorageSync(const std::string& key) { return m_imp ? m_imp->GetStorageSync(key) : ""; }
  static void SetStorageSync(const std::string& key, const std::string& value) {
    if (m_imp) m_imp->SetStorageSync(key, value);
  }
};
