// Remembers which questions the player doesn't want to be asked again. It lasts until the game ends.
#pragma once

#include <string>
#include <vector>

#include "core/singleton/singleton.h"

struct ButtonTipTitleConfirmUIParam;
struct CommonButtonTipUIParam;

class ButtonConfirmUIMgr : public Singleton<ButtonConfirmUIMgr> {
 public:
  // True when the question isn't asked. What the player would confirm has then been done.
  bool CheckSkip(const ButtonTipTitleConfirmUIParam& param) const;
  bool CheckSkip(const CommonButtonTipUIParam& param) const;

  bool CheckSkip(const std::string& tag) const;
  void AddSkip(const std::string& tag);
  void RemoveSkip(const std::string& tag);

 private:
  std::vector<std::string> m_skipList;
};
