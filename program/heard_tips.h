// Collects the short texts that the player is shown, also those that wait for others to go away.
#pragma once

#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "ui/window/ui_manager.h"

class HeardTips {
 public:
  HeardTips() {
    using Show = decltype(UIManager::OpenTip);
    UIManager::OpenTip = Show::Fn(this, [this](const std::string& text, TipSign sign) {
      m_all.push_back(text);
      m_show(text, sign);
    });
  }
  ~HeardTips() { UIManager::OpenTip = m_show; }
  HeardTips(const HeardTips&) = delete;

  bool Has(const std::string& text) const { return std::ranges::find(m_all, text) != m_all.end(); }
  const std::vector<std::string>& All() const { return m_all; }
  void Forget() { m_all.clear(); }

 private:
  const decltype(UIManager::OpenTip) m_show = UIManager::OpenTip;
  std::vector<std::string> m_all;
};
