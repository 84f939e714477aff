// Remembers which questions the player doesn't want to be asked again. It lasts until the game ends, and holds for
// him alone: whoever plays next on this device is asked before he pays. Where a price is named, he has agreed to
// that and to less.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <utility>

#include "core/singleton/singleton.h"

struct ButtonTipTitleConfirmUIParam;
struct CommonButtonTipUIParam;

class ButtonConfirmUIMgr : public Singleton<ButtonConfirmUIMgr> {
 public:
  // True when the question isn't asked. What the player would confirm has then been done.
  bool CheckSkip(const ButtonTipTitleConfirmUIParam& param) const;
  bool CheckSkip(const CommonButtonTipUIParam& param) const;

  bool CheckSkip(const std::string& tag, uint32_t price = 0) const;
  void AddSkip(const std::string& tag, uint32_t price = 0);
  void RemoveSkip(const std::string& tag);

 private:
  std::map<std::pair<uint64_t, std::string>, uint32_t> m_skipList;  // prices, by the player's role and question
};
