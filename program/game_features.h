// Answers the shell's questions to the features of the game.
#pragma once

#include "game/player/features.h"

// Lets code that knows only IFeatures reach the managers of battles, shops, friends, chat and
// teams without including them: this header needs nothing but the interface, and the managers are
// named in the source file alone. It has no data members, so one instance answers like another,
// and a new question must be added to IFeatures first.
class GameFeatures : public IFeatures {
 public:
  bool IsInBattle() override;
  void LeaveBattle() override;
  void StartChapter(int32_t chapterId) override;
  void InitOther() override;
  void OnLoginData() override;
  void OnRoleLogout() override;
  void OnPlayerAttrChange() override;
  void UpdateBuyBoxData(const Ref<net::CSBuyBoxData>& data) override;
  void ResendWatchedAdvert() override;
  void SelectChapter(int32_t chapterId) override;
  void LeaveBattleResult(uint32_t jumpId) override;
  void EnterTeamRoom(int32_t playType) override;
  void SetTeamUnprepared() override;
  bool HasMonthCard(int32_t type) override;
  bool HasLeague() override;
  void MarkStyleViewed() override;
  void ShowItemSources(uint32_t itemId, int32_t count, Delegate<void()> onClose) override;
  void ShowShengWuSources(uint32_t shengWuId, int32_t chips, Delegate<void()> onClose) override;
  bool HasUnreadChat(uint64_t roleId) override;
  bool IsFriend(uint64_t roleId) override;
  void AddFriend(uint64_t roleId) override;
  void DeleteFriend(uint64_t roleId) override;
  void BlockPlayer(uint64_t roleId) override;
};
