// The battle that the player sees. It begins with what the server has sent, runs by the game's time, and is
// changed only by the commands of its players. While there is no battle, the answers are 0, false or null.
#pragma once

#include <memory>

#include "base/delegate.h"
#include "base/ref.h"
#include "battle/level/level_logic_type.h"
#include "battle/num/fp.h"
#include "battle/record/start_level_param.h"
#include "core/singleton/logic_sys.h"
#include "engine/scene/vectors.h"

namespace BattleCore {
class Battle;
class BattleClient;
class BattleInput;
class BattleLevelLogic;
class BattlePlayer;
class BattleRuntimeInput;
class BattleStep;
class ConfigSet;
class EntityVisualFactory;
class InputCmdDataSet;
class RelayFrameDataSet;
enum class BattleClientStatus : int32_t;
}  // namespace BattleCore
namespace net {
struct CSBattleLevelStartParam;
struct CSBattlePackData;
struct CSBattleRunCheckData;
struct CSLevelFinStageClientData;
}  // namespace net

class BattleNativeStepDebugger;

// What a battle over a relay server needs. It shares the line with RelayBattleMgr: when that gives the line up,
// the battle stands still, but can still report its result.
struct RelayBattleStartParam {
  std::shared_ptr<BattleCore::BattleClient> m_client{};
  std::shared_ptr<BattleCore::RelayFrameDataSet> m_relaySource{};
  bool m_slowMode = false;
};

// A battle that was recorded, and how it ended. The replay changes the record.
struct VisitStartParam {
  BattleCore::InputCmdDataSet* visitCmdSet = nullptr;
  Ref<net::CSBattleRunCheckData> runCheckData{};
  int32_t Fps = 30;
};

class BattleCoreSys : public BaseLogicSys<BattleCoreSys> {
 public:
  BattleCoreSys();
  ~BattleCoreSys() override;

  void OnUpdate() override;
  void OnLateUpdate() override;
  void OnApplicationPause(bool pause) override;

  // Raised for each new battle. Rooms that show something of battles register their views here.
  static inline Event<BattleCore::EntityVisualFactory&> OnRegisterViews;
  // Raised before a battle is destroyed: listeners let go of all that belongs to it.
  static inline Event<> OnLeaveBattle;
  // A replay has reached its end, and was compared with the record. Listeners may destroy the battle.
  static inline Event<> OnVisitOver;

  // Begins a battle in place of the running one. Without `relay` and `visit` only this player commands it. False,
  // and a line in the log, when the level can't begin.
  bool InitBattle(const BattleCore::StartLevelParam& startParam, int32_t randSeed,
                  const RelayBattleStartParam& relay = {}, const VisitStartParam& visit = {});
  void DestroyBattle();
  // The battle stands still from now on. Also called when the player gives up.
  void FinishBattleByServer() { m_stopByServer = true; }

  // The tables of battles. The first call reads them, and raises a GameError when one is damaged.
  const BattleCore::ConfigSet& Config();
  BattleCore::Battle* CurrentBattle() const { return m_currBattle.get(); }
  const BattleCore::StartLevelParam* GetStartParam() const { return m_currBattle ? &m_currStartParam : nullptr; }
  int32_t FixedFps() const { return m_fixedFps; }
  bool IsVisitMode() const { return m_visit.visitCmdSet; }
  bool IsInRelayBattle() const { return m_currBattle && m_relay.m_client; }
  bool IsCurrBattleFinish() const;
  bool HasFailed() const;  // the level couldn't begin, or an error has ended the battle
  bool IsMultiPlayerBattle() const;
  bool IsDuel() const;
  bool IsTeamBattle() const;
  bool IsBossBattle() const;  // the damage counts, not who wins
  uint32_t CurFrameId() const;
  float GetBattleTime() const;

  BattleCore::BattleLevelLogic* Logic() const;
  BattleCore::BattlePlayer* GetCurBattlePlayer() const;  // the one who is logged in
  BattleCore::BattlePlayer* GetPlayerById(uint64_t roleId) const;
  BattleCore::BattleLevelLogicType GetCurBattleLevelLogicType() const;
  bool IsLevelLogicNeedCheckFlipY() const;
  bool IsBattleStartStage() const;
  bool IsFirstBattleChapter() const;
  bool CurIsFirstStage() const;
  bool CheckCurLevelLogicHasMagicFetter() const;

  // For battles over a relay server:
  uint32_t DelayFrameCount() const;
  int32_t FrameCountInQueue() const;
  int32_t SmoothWindowCount() const;
  int32_t BattleFps() const;  // measured frames a second
  BattleCore::FP RelayClientSpeedUp() const;
  BattleCore::BattleClientStatus ClientStatus() const;
  bool IsTraceReadyStatus() const;  // the battle is catching up with the server
  void OnRelaySpeedChange();

  // The player's commands (player_commands.cpp). They take effect in the battle's next frame, or when the relay
  // server sends them back. False, and nothing happens, when the battle is over, a replay, or not his.
  void RelivePlayer(int32_t reliveType);
  void SelectRandomSkill(uint32_t eventGid, uint32_t index);
  void LearnAllRandomSkill(uint32_t eventGid);
  void ReRandSkill(uint32_t reRandomType, uint32_t eventGid);
  void UseSkill(uint32_t skillId);  // if it can't be used, tells the player why
  void GenNextItems();
  bool MoveItemPlant(uint32_t itemUid, uint32_t plantActorId, int32_t targetGridIdx);
  bool RemovePlantItem(uint32_t itemUid, uint32_t plantActorId, int32_t targetGridIdx);
  bool MergeItemPlant(uint32_t itemUid, uint32_t targetUid, uint32_t mergeType);
  bool UnlockGrid(uint32_t itemUid, int32_t targetGridIdx);
  bool UnlockClipGrid(uint32_t itemUid, const List<int8_t>& gridIdxs);
  bool RotateGrid(uint32_t itemUid);
  bool WathcADUnlockItem(uint32_t itemUid);
  void WatchADGetGold();
  void WatchADRandomItems();
  void PrepareTimeChangeGold();
  void GoldNotEnoughChgTime();
  void WishItems();
  void DragStage(int32_t stage);
  void StartSpawn();
  bool SendThreeStarSelectSkill(uint32_t eventGid, const List<int8_t>& idxList);
  // Steers the hero by a finger, until `isTouching` is false.
  void SetRuntimeInput(bool isTouching, Vec2 direction);
  void SendBattleGm(const std::string& text);

  bool CheckBattleGoldEnough() const;
  bool CheckBattleChipEnough() const;
  bool IsChipEnoughToWish() const;

  // Fills the messages for the end of a stage: how it began, what the players did, how it stands now
  // (battle_result.cpp). False without a battle, or when something doesn't fit into its message.
  bool FillCSLevelStartParam(net::CSBattleLevelStartParam& start, net::CSBattlePackData& input,
                             net::CSBattleRunCheckData& check);
  // Fills all of these, with the version of the battle and how long it took.
  bool FillClientData(net::CSLevelFinStageClientData& data);

 private:
  void MakeStepAndInput();
  void CheckVisitResult();
  void SilenceWhileCatchingUp();
  template <class T>
  T AskLogic(T (BattleCore::BattleLevelLogic::*question)() const, T otherwise) const;
  BattleCore::BattlePlayer* ActingPlayer() const;
  template <auto Send, class... A>
  bool Give(A... values);

  std::unique_ptr<const BattleCore::ConfigSet> m_config;
  BattleCore::StartLevelParam m_currStartParam;
  RelayBattleStartParam m_relay;
  VisitStartParam m_visit;
  std::unique_ptr<BattleCore::BattleInput> m_input;
  BattleCore::BattleRuntimeInput* m_runtimeInput = nullptr;  // belongs to the battle; null in a replay
  std::unique_ptr<BattleCore::BattleStep> m_battleStep;
  std::unique_ptr<BattleCore::Battle> m_currBattle;
  std::unique_ptr<BattleNativeStepDebugger> m_nativeDebugger;
  uint32_t m_visitTotalRunFrameCount = 0;
  bool m_hasCheckVisitResult = false;
  bool m_stopByServer = false;
  bool m_isBackFromPause = false;
  bool m_lastIsTraceReadyStatus = false;
  int32_t m_fixedFps = 30;
};

inline BattleCoreSys& ShownBattle() { return BattleCoreSys::Instance(); }
inline BattleCore::BattlePlayer* OwnBattlePlayer() { return ShownBattle().GetCurBattlePlayer(); }
