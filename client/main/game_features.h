// Answers the shell's questions to the features of the game.
#pragma once

#include "client/player/features.h"

class GameFeatures : public IFeatures {
 public:
  void InitOther() override;
  void OnLoginData() override;
  void OnRoleLogout() override;
  void OnPlayerAttrChange() override;
  void UpdateBuyBoxData(const Ref<net::CSBuyBoxData>& data) override;
  void ResendWatchedAdvert() override;
  void SelectChapter(int32_t chapterId) override;
  void EnterTeamRoom(int32_t playType) override;
  bool HasLeague() override;
  void MarkStyleViewed() override;
};
