// Leads the player to another place of the game. Item tips, tasks and cards name it by the number of a way in the
// tables: the way says which function and activity must be open, and its list of numbers begins with a jump id,
// the others belong to the jump.
#pragma once

#include <span>
#include <vector>

#include "config/rows/goods.h"
#include "core/singleton/singleton.h"
#include "core/time/game_timer.h"
#include "game/player/features.h"

enum class UiWindowIdEnum : int32_t {
  GameMainUI = 1,
  CommQuickBuyUI = 10,
  RoleStyleSetting = 20,
  HomePage = 30,
  Plant = 40,
  MainShopPage = 50,
  ElementTowerUI = 55,
  EquipPage = 60,
  StarSkyWish = 65,
  ElementEngraveUI = 67,
  MainLevelPage = 70,
  AoShuMainUI = 75,
  ShengWuDrawCard = 77,
  RealTimeBattleUI = 80,
  ClothFashion = 81,
  EquipDevelopMainUI = 82,
  EquipDisassembleUI = 83,
  GunUI = 84,
  MainTourUI = 90,
  FriendUI = 91,
  ChatUI = 92,
  TuJianMainUI = 93,
  PetUI = 95,
  TrialMainUI = 100,
  WorldBoss = 101,
  Teamwork = 102,
  SquareTurnTable = 104,
  DrawCard = 110,
  UpPoolCenter = 150,
  WorldChatCenter = 180,
  BuyPowerUI = 190,
  MonthlyCardUI = 191,
  Welfare = 192,
  AdCard = 194,
  YongPan = 195,
  DailySpecialsMainUI = 196,
  TeamZhanLing = 197,
  CrossWorldBoss = 198,
  ThreeStarChallengeUI = 202,
  ShotArrowUI = 209,
  ShengWuDirection = 213,
  PvpDuelChallenge = 215,
  ShengWuMainPage = 216,
  PvpZhanLingDirection = 217,
  LeagueJump = 218,
  TeamHell = 219,
  ShowYunYing = 10001  // has no jump of its own
};

// The numbers of a jump, its id first. Missing ones are 0.
class JumpParams {
 public:
  JumpParams() = default;
  JumpParams(std::span<const uint32_t> values) : m_values(values.begin(), values.end()) {}
  uint32_t operator[](size_t index) const { return index < m_values.size() ? m_values[index] : 0; }
  size_t Count() const { return m_values.size(); }

 private:
  std::vector<uint32_t> m_values;
};

class UIJumpMgr : public Singleton<UIJumpMgr> {
 public:
  UIJumpMgr() { Features().OnRoleLogout.Add<&UIJumpMgr::CancelTimer>(this); }

  // True when the player was sent on his way. A closed function or activity says so itself.
  bool JumpUI(uint32_t wayId);
  bool JumpUI(const JumpParams& params);
  static JumpParams ParamsOf(const ResDef::GetGoodsWayConfig& way) { return JumpParams(way.ParameterList); }

  // JumpUI some time later, on game time. A second call takes the place of the first. The number is that of the
  // jump for which the player left a battle, else of a way.
  void JumpUIWithDelay(uint32_t jumpID, float delay);
  void JumpPageUI(UiWindowIdEnum jumpID, GameMainButton pageID, float delay);
  void CancelTimer() { GameTimerMgr::Instance().DestroyTimer(m_delayJumpTimer); }

  static bool CheckFuncValid(Ptr<const ResDef::GetGoodsWayConfig> config);
  static bool CheckActivityValid(Ptr<const ResDef::GetGoodsWayConfig> config);
  static bool IsWayOpen(Ptr<const ResDef::GetGoodsWayConfig> way);  // a closed one says so

 private:
  void Trigger(const JumpParams& params);
  void StartTimer(float delay, GameTimerAction action);

  Handle<GameTimer> m_delayJumpTimer;
  // The jump that waits until the player has left the battle's result.
  JumpParams m_keptParams;
};

// The buttons of the equipment page.
enum class EquipBtnType : int32_t {
  None,
  Gun,
  Fashion,
  Pet,
  Style,
  DuanZao,
  JingJie,
  FuWen,
  KeYin,
  AoShu,
  ShengWu,
  Huashen,
  Max
};

struct UIJumpHelper {
  static void JumpEquipPageFuncBtn(EquipBtnType type, uint32_t param1, uint32_t param2);
};
