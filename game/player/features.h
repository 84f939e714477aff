// What the shell asks of the features of the game, which lie above it. The program answers; without it every
// answer is neutral.
#pragma once

#include "base/delegate.h"
#include "base/list.h"
#include "core/singleton/base_cls_template.h"

namespace net {
struct CSBuyBoxData;
struct CSPlayerRankData;
struct CSRankBootyCfgEntry;
struct CSRoleBaseShowData;
}  // namespace net

// The pages of the main screen.
enum class GameMainButton : int32_t { BtnShop, BtnPlant, BtnEquip, BtnFight, BtnLeague, BtnGamePlay, BtnHome };

class IFeatures {
 public:
  virtual ~IFeatures() = default;

  virtual bool IsInBattle() { return false; }
  // There another build may have taken the place of a build.
  virtual int32_t ReplacingBuild(int32_t buildId) { return buildId; }
  // At logout; the main screen doesn't come back.
  virtual void LeaveBattle() {}
  virtual void StartChapter(int32_t /*chapterId*/) {}

  // Once, when all modules are there.
  virtual void InitOther() {}
  // After every role login, also that of a connection that came back.
  virtual void OnLoginData() {}
  // After the modules and systems: those that are in neither list, and those that need it twice.
  virtual void OnRoleLogout() {}

  virtual void OnPlayerAttrChange() {}
  virtual void OnPlayerSexChange() {}
  // What a privilege of this type adds; 0 without it.
  virtual uint32_t PrivilegeValue(int32_t /*type*/) { return 0; }
  // The same for the player's VIP level.
  virtual uint32_t VipAddition(int32_t /*kind*/) { return 0; }
  // Of this type (a MonthCardType).
  virtual bool HasMonthCard(int32_t /*type*/) { return false; }
  virtual void UpdateBuyBoxData(const Ref<net::CSBuyBoxData>&) {}
  // An advert that was watched to its end while the connection was away.
  virtual void ResendWatchedAdvert() {}
  // An advert (AdType) that gives something to whoever watches it.
  virtual bool CanWatchAdvert(int32_t /*type*/) { return false; }
  virtual void ShowAdvert(int32_t /*type*/) {}

  // The back key on the main screen. False when its first page is shown already.
  virtual bool ReturnToMainLevelPage() { return false; }

  // Ways through the game. A page of the main screen may have parts of its own; 0: as it is.
  virtual void JumpPage(GameMainButton /*page*/, int32_t /*part*/) {}
  virtual void LeaveBattleResult(uint32_t /*jumpId*/) {}  // the jump goes on behind the battle
  virtual void SelectChapter(int32_t /*chapterId*/) {}
  // The chapter that the player's team has chosen; 0: he is alone.
  virtual int32_t TeamChapter() { return 0; }
  virtual void EnterTeamRoom(int32_t /*playType*/) {}
  virtual void SetTeamUnprepared() {}  // for its next battle
  virtual bool HasLeague() { return false; }
  virtual void ShowLeagueBossPlan() {}
  // On the first land of the farm that is ready for it.
  virtual void OperateFarmLand(int32_t /*operState*/) {}
  virtual void MarkStyleViewed() {}

  virtual void QuickBuyGold(int32_t /*diamonds*/, Delegate<void()> /*onSuccess*/) {}
  // Whether the server sells something in a shop (ShopType).
  virtual bool HasShopGoods(int32_t /*shopType*/) { return false; }
  // Whether an item is a big prize of that activity (ActivityRewardType).
  virtual bool IsBigReward(int32_t /*activity*/, int32_t /*itemId*/) { return false; }
  // The last prize of the lucky wheel; -1: none.
  virtual int32_t GetFinalRewardID() { return -1; }
  // The item that won with an order of the peak draw; 0: none.
  virtual uint32_t PeakPrizeItem(int32_t /*orderId*/) { return 0; }
  // Opens the quick shop if it sells that item.
  virtual bool QuickBuyItem(uint32_t /*itemId*/, const Delegate<void()>& /*onClose*/) { return false; }
  // What a reward holds; the answer is ICommUI.GetBootyCfgInfo.
  virtual void RequestBootyConfig(uint32_t /*bootyId*/) {}
  // The window that tells where an item can be got.
  virtual void ShowItemSources(uint32_t /*itemId*/, int32_t /*count*/, Delegate<void()> /*onClose*/) {}
  virtual void ShowShengWuSources(uint32_t /*shengWuId*/, int32_t /*chips*/, Delegate<void()> /*onClose*/) {}

  // What the places of a ranking (CSRankIDCommonList) win, the first ones first. None when nobody has told.
  virtual Ptr<const List<Ref<net::CSRankBootyCfgEntry>>> RankRewards(int32_t /*rankType*/) { return nullptr; }
  // The ranking that the player looks at, and who is in it.
  virtual int32_t ShownRankType() { return 0; }
  virtual Ptr<const List<Ref<net::CSPlayerRankData>>> ShownRanking() { return nullptr; }

  // What a sweep did to the boss of this chapter.
  virtual int64_t SweptBossDamage(int32_t /*chapterId*/) { return 0; }

  // Other players.
  virtual bool IsFriend(uint64_t /*roleId*/) { return false; }
  virtual void AddFriend(uint64_t /*roleId*/) {}
  virtual void DeleteFriend(uint64_t /*roleId*/) {}
  virtual void BlockPlayer(uint64_t /*roleId*/) {}
  virtual void LikeTeammate(const net::CSRoleBaseShowData& /*role*/) {}
  virtual bool HasUnreadChat(uint64_t /*roleId*/) { return false; }
  // The answer is IHomeUI.OnHomeFarmEnterFriendFarm.
  virtual void AskForFarm(uint64_t /*roleId*/) {}
};

inline IFeatures& Features() {
  static IFeatures none;
  return BaseClsTemplate<IFeatures>::m_imp ? *BaseClsTemplate<IFeatures>::m_imp : none;
}
