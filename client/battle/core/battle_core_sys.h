// The battle that this player sees: made from what the server sent, stepped with the game's time, and changed only
// by the commands of its players. Whoever asks while there is none gets a neutral answer.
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

// A battle over a relay server. It shares the line with whoever has connected: it stands there, and tells how it
// went, after the line was given up.
struct RelayBattleStartParam {
  std::shared_ptr<BattleCore::BattleClient> m_client{};
  std::shared_ptr<BattleCore::RelayFrameDataSet> m_relaySource{};
  bool m_slowMode = false;
};

// A battle that was recorded, and how it ended. The replay uses the record up.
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

  // Views of the next battles register here.
  static inline Event<BattleCore::EntityVisualFactory&> OnRegisterViews;
  // A battle is about to go. Whoever keeps something of it lets go of it now.
  static inline Event<> OnLeaveBattle;
  // A replay has shown all that was recorded, and its end was compared. The battle may be destroyed then.
  static inline Event<> OnVisitOver;

  // Takes the place of a running battle. Without relay and replay the player here commands it. False, with an
  // error in the log, when the level can't begin.
  bool InitBattle(const BattleCore::StartLevelParam& startParam, int32_t randSeed,
                  const RelayBattleStartParam& relay = {}, const VisitStartParam& visit = {});
  void DestroyBattle();
  // It stands still from now on, also when the player has given up.
  void FinishBattleByServer() { m_stopByServer = true; }

  // The battle's tables. Read with the first question; a GameError when one is damaged.
  const BattleCore::ConfigSet& Config();
  BattleCore::Battle* CurrentBattle() const { return m_currBattle.get(); }
  const BattleCore::StartLevelParam* GetStartParam() const { return m_currBattle ? &m_currStartParam : nullptr; }
  int32_t FixedFps() const { return m_fixedFps; }
  bool IsVisitMode() const { return m_visit.visitCmdSet; }
  bool IsInRelayBattle() const { return m_currBattle && m_relay.m_client; }
  bool IsCurrBattleFinish() const;
  bool HasFailed() const;  // the level couldn't begin, or an error has ended it
  bool IsMultiPlayerBattle() const;
  uint32_t CurFrameId() const;
  float GetBattleTime() const;

  BattleCore::BattleLevelLogic* Logic() const;
  BattleCore::BattlePlayer* GetCurBattlePlayer() const;  // of the role that is logged in
  BattleCore::BattlePlayer* GetPlayerById(uint64_t roleId) const;
  BattleCore::BattleLevelLogicType GetCurBattleLevelLogicType() const;
  bool IsLevelLogicNeedCheckFlipY() const;
  bool IsBattleStartStage() const;
  bool IsFirstBattleChapter() const;
  bool CurIsFirstStage() const;
  bool CheckCurLevelLogicHasMagicFetter() const;

  // The way over the relay server.
  uint32_t DelayFrameCount() const;
  int32_t FrameCountInQueue() const;
  int32_t SmoothWindowCount() const;
  int32_t BattleFps() const;  // measured
  BattleCore::FP RelayClientSpeedUp() const;
  BattleCore::BattleClientStatus ClientStatus() const;
  bool IsTraceReadyStatus() const;  // it catches up with the server
  void OnRelaySpeedChange();

  // What the player does (player_commands.cpp). It happens in the next frame of the battle, or when the relay
  // server has sent it back. False, and nothing happens, when the battle is over, a replay, or not his.
  void RelivePlayer(int32_t reliveType);
  void SelectRandomSkill(uint32_t eventGid, uint32_t index);
  void LearnAllRandomSkill(uint32_t eventGid);
  void ReRandSkill(uint32_t reRandomType, uint32_t eventGid);
  void UseSkill(uint32_t skillId);  // tells the player why not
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
  // A finger that steers the hero, until it lets go.
  void SetRuntimeInput(bool isTouching, Vec2 direction);
  void SendBattleGm(const std::string& text);

  bool CheckBattleGoldEnough() const;
  bool CheckBattleChipEnough() const;
  bool IsChipEnoughToWish() const;

  // For the end of the stage: how it began, what was done, how it stands (battle_result.cpp). False without a
  // battle, and when something doesn't fit into its message.
  bool FillCSLevelStartParam(net::CSBattleLevelStartParam& start, net::CSBattlePackData& input,
                             net::CSBattleRunCheckData& check);
  // All of it, with the version of the battle and its time.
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
  BattleCore::BattleRuntimeInput* m_runtimeInput = nullptr;  // the same one; none in a replay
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
