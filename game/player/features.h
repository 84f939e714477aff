// What lower rooms ask of features that lie above them. Whoever can answer says so in its InGame_...():
//
//   Features().IsRunningBattle = [] { return BattleSys::Instance().IsRunningBattle(); };
//
// A question that nobody answers yet has a neutral answer. What lies in game/ is asked there, not here.
#pragma once

#include <utility>
#include <vector>

#include "base/delegate.h"
#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"

namespace net {
struct CSBuyBoxData;
struct CSRoleBaseShowData;
}  // namespace net

// The pages of the main screen.
enum class GameMainButton : int32_t { BtnShop, BtnPlant, BtnEquip, BtnFight, BtnLeague, BtnGamePlay, BtnHome };

enum class BattleHold { LostConnection, ExitQuestion, Advert };

// Every question that there is, in the order of this file: so a test finds those that no feature answers.
class FeatureHook {
 public:
  static const std::vector<const FeatureHook*>& All() { return Made(); }
  bool IsAnswered() const { return m_isAnswered; }

 protected:
  explicit FeatureHook(bool isAnswered) : m_isAnswered(isAnswered) { Made().push_back(this); }
  FeatureHook(const FeatureHook& other) : FeatureHook(other.m_isAnswered) {}
  FeatureHook& operator=(const FeatureHook&) = default;
  ~FeatureHook() { std::erase(Made(), this); }

 private:
  static std::vector<const FeatureHook*>& Made() {
    static std::vector<const FeatureHook*> all;
    return all;
  }
  bool m_isAnswered;
};

// The answer as long as no feature has a better one.
template <class F>
struct Neutral {
  F Answer;
};
template <class F>
Neutral(F) -> Neutral<F>;  // clang doesn't find it by itself

// A delegate that any function becomes by itself.
template <class Signature>
struct FeatureQuestion : FeatureHook, Delegate<Signature> {
  FeatureQuestion() : FeatureHook(false) {}
  template <class F>
  FeatureQuestion(F answer)
      : FeatureHook(true), Delegate<Signature>(Delegate<Signature>::Fn(this, std::move(answer))) {}
  template <class F>
  FeatureQuestion(Neutral<F> neutral)
      : FeatureHook(false), Delegate<Signature>(Delegate<Signature>::Fn(this, std::move(neutral.Answer))) {}
};

struct IFeatures {
  // From the moment when a battle begins to load until the player has left its result.
  FeatureQuestion<bool()> IsRunningBattle;
  FeatureQuestion<bool()> IsInBattle;  // until it is decided
  // A guide of the tutorial leads the player: windows that come by themselves wait for its end.
  FeatureQuestion<bool()> IsGuided;
  // Whether the player brought that plant into the battle. Without a battle he may bring any.
  FeatureQuestion<bool(int32_t plantId)> HasPickedPlant = Neutral{[](int32_t) { return true; }};
  // In a battle another build may have taken the place of this one: then that one.
  FeatureQuestion<int32_t(int32_t buildId)> ReplacingBuild = Neutral{[](int32_t buildId) { return buildId; }};
  // Ends the battle at logout. The main screen doesn't come back.
  FeatureQuestion<void()> LeaveBattle;
  FeatureQuestion<void(int32_t chapterId)> StartChapter;
  // For callers without a window; windows have BattlePause. The battle goes on when nobody holds it any more.
  FeatureQuestion<void(BattleHold who, bool isPaused)> PauseBattle;

  // After every role login, also that of a connection that came back.
  Event<> OnLoginData;
  // At logout, after the modules and systems: for code that is neither, or must act once more after them.
  Event<> OnRoleLogout;

  FeatureQuestion<void()> OnPlayerSexChange;
  // What a privilege of this type adds; 0 without it.
  FeatureQuestion<uint32_t(int32_t type)> PrivilegeValue;
  // Tells the server of an advert that was watched to its end while the connection was away.
  FeatureQuestion<void()> ResendWatchedAdvert;

  // The back key on the main screen. False when its first page is shown already, and nothing lies over it.
  FeatureQuestion<bool()> ReturnToMainLevelPage;
  FeatureQuestion<bool()> IsMainMenuOpen;  // it lies over the main screen

  // Ways through the game. A page of the main screen may have parts of its own; -1: as it is.
  FeatureQuestion<void(GameMainButton page, int32_t part)> JumpPage;
  // The page that the main screen shows, or showed before a battle closed it.
  FeatureQuestion<GameMainButton()> LastMainPage = Neutral{[] { return GameMainButton::BtnFight; }};
  FeatureQuestion<void(uint32_t jumpId)> LeaveBattleResult;  // the jump waits for that
  // The chapter that the player's team has chosen; 0: he is alone.
  FeatureQuestion<int32_t()> TeamChapter;
  FeatureQuestion<bool()> HasTeamRoom;  // also when the player is alone in it
  FeatureQuestion<void(int32_t playType)> EnterTeamRoom;
  FeatureQuestion<void()> SetTeamUnprepared;  // until the player agrees to the team's next battle
  FeatureQuestion<bool()> HasLeague;
  FeatureQuestion<void()> ShowLeagueBossPlan;
  // Does that work on the first land of the farm that is ready for it.
  FeatureQuestion<void(int32_t operState)> OperateFarmLand;

  FeatureQuestion<void(int32_t diamonds, Delegate<void()> onSuccess)> QuickBuyGold;
  // Hands the chests that the player has bought to ShopDataMgr.
  FeatureQuestion<void(const net::CSBuyBoxData& data)> UpdateBuyBoxData;
  // Whether the server sells something in a shop (ShopType).
  FeatureQuestion<bool(int32_t shopType)> HasShopGoods;
  // Whether an item is a big prize, for each look of the reward window (ActivityRewardType).
  Dict<int32_t, Delegate<bool(int32_t itemId)>> IsBigReward;
  // The last prize of the lucky wheel; -1: none.
  FeatureQuestion<int32_t()> GetFinalRewardID = Neutral{[] { return -1; }};
  // The item that won with an order of the peak draw; 0: none.
  FeatureQuestion<uint32_t(int32_t orderId)> PeakPrizeItem;
  // Opens the quick shop if it sells that item.
  FeatureQuestion<bool(uint32_t itemId, const Delegate<void()>& onClose)> QuickBuyItem;
  // What a reward holds; the answer is ICommUI.GetBootyCfgInfo.
  FeatureQuestion<void(uint32_t bootyId)> RequestBootyConfig;
  // The window that tells where an item can be got.
  FeatureQuestion<void(uint32_t itemId, int32_t count, Delegate<void()> onClose)> ShowItemSources;
  FeatureQuestion<void(uint32_t shengWuId, int32_t chips, Delegate<void()> onClose)> ShowShengWuSources;

  // The reward for having found that beast (TuJianDataMgr).
  FeatureQuestion<bool(int32_t beastId)> HasClaimedBeast;

  // Other players.
  FeatureQuestion<void(const net::CSRoleBaseShowData& role)> LikeTeammate;
  // The like button of the window that tells how a battle ended, for that player; none hides it.
  FeatureQuestion<void(const Ref<net::CSRoleBaseShowData>& role)> OfferLike;
  FeatureQuestion<bool(uint64_t roleId)> HasUnreadChat;
  // The answer is IHomeUI.OnHomeFarmEnterFriendFarm.
  FeatureQuestion<void(uint64_t roleId)> AskForFarm;
};

inline IFeatures& Features() {
  static IFeatures all;
  return all;
}
