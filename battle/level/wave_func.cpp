/*
 * Decides when special waves may start and what their end reports to the monster manager.
 * CreateWaveFunc picks the class from the wave's row. Hidden waves note the time in Trigger and
 * compare it in OnWaveEnd, so the end means something only after a successful Trigger. Group waves
 * keep no clock of their own: they join a shared trigger func when they are made, and leave it
 * when they end or are destroyed.
 */
#include "battle/level/wave_func.h"

#include "battle/config/config_set.h"
#include "battle/entity/visual_records.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/level/level_monster_mgr.h"
#include "battle/level/wave_trigger_func.h"
#include "battle/player/battle_player.h"

namespace BattleCore {
namespace {

// A wave that counts only when it ends within some seconds of its start.
class WindowFunc : public WaveFuncBase {
 public:
  using WaveFuncBase::WaveFuncBase;

 protected:
  // Starts the window and tells the owner when it closes. The time sent is a moment of the battle
  // and not a duration: with Param(0) = 30 and a start at 12, it is 42.
  void Open(EntityVisualEvent tip) {
    m_startTime = Context().time;
    m_mgr.OwnLogic().SendVisualRecord<LevelLogicHideWaveParam>(tip, [&](auto& record) {
      record.playerID = m_ownPlayer.PlayerID;
      record.time = Param(0) + m_startTime.AsInt();
    });
  }
  // The last moment still counts: with a window of 30, an end after exactly 30 seconds is in time.
  bool IsInTime() const { return Context().time - m_startTime <= FP(Param(0)); }

 private:
  FP m_startTime;
};

// Starts at once. Its end in time sets the hide wave state to true, a late end to false.
class WaveFuncOpenHideWave : public WindowFunc {
 public:
  using WindowFunc::WindowFunc;
  bool Trigger() override {
    Open(EntityVisualEvent::LEVEL_SHOW_OPEN_HIDE_WAVE_TIP);
    return true;
  }
  void OnWaveEnd() override { m_mgr.SetHideWaveState(IsInTime()); }
};

// A hidden wave: it starts when every player has opened it.
class WaveFuncHideWave : public WindowFunc {
 public:
  using WindowFunc::WindowFunc;
  bool Trigger() override {
    // Trigger is asked again in each frame, so the window must not open before the wave can really
    // start.
    if (!m_mgr.CheckHideWaveCanOpen()) return false;
    Open(EntityVisualEvent::LEVEL_HIDE_WAVE_FIGHT_TIP);
    return true;
  }
  void OnWaveEnd() override { m_mgr.PlayerFinishHideWave(IsInTime()); }
};

// A wave of a group. It leaves the group once, whether it is beaten or removed.
template <class T>
class GroupFunc : public WaveFuncBase {
 public:
  using WaveFuncBase::WaveFuncBase;
  void OnWaveEnd() override { Leave(); }
  void OnDestory() override { Leave(); }

 protected:
  // Set by the derived constructors, before Leave can need it.
  int32_t m_group = 0;

 private:
  void Leave() {
    // A wave may end and then be destroyed too. Without this flag it would be counted off twice,
    // and a group of two would reach 0 with one wave still alive.
    if (std::exchange(m_isEnd, true)) return;
    // The group is looked up anew instead of being kept as a pointer. If it is gone, there is
    // nothing to leave.
    if (T* group = m_mgr.GerWaveTriggerTimerFunc<T>(m_group)) group->RemoveWave();
  }
  bool m_isEnd = false;
};

class WaveFuncStopTriggerTimer : public GroupFunc<StopWaveTriggerTimerFunc> {
 public:
  WaveFuncStopTriggerTimer(LevelMonsterMgr& mgr, const LevelWaveConfig& cfg, BattlePlayer& ownPlayer)
      : GroupFunc(mgr, cfg, ownPlayer) {
    m_group = Param(0);
    // Joining in the constructor means that the group also counts waves that have not started yet.
    mgr.GerOrCreateWaveTriggerTimerFunc<StopWaveTriggerTimerFunc>(m_group).AddWave(Param(1));
  }
};

class WaveFuncVerify : public GroupFunc<VerifyWaveTriggerTimerFunc> {
 public:
  WaveFuncVerify(LevelMonsterMgr& mgr, const LevelWaveConfig& cfg, BattlePlayer& ownPlayer)
      : GroupFunc(mgr, cfg, ownPlayer) {
    // Here the group is the last parameter. The first three are the wave to jump to, the time
    // limit and the delay after a win.
    m_group = Param(3);
    mgr.GerOrCreateWaveTriggerTimerFunc<VerifyWaveTriggerTimerFunc>(m_group).AddWave(Param(0), Param(1), Param(2));
  }
  bool IsLimitTimeType() const override { return true; }
  LimitTimeInfo GetLimitTimeInfo() const override {
    const auto* group = m_mgr.GerWaveTriggerTimerFunc<VerifyWaveTriggerTimerFunc>(m_group);
    // Without its group the wave reports zero times.
    return group ? group->GetLimitTimeInfo() : LimitTimeInfo();
  }
};

}  // namespace

BattleContext& WaveFuncBase::Context() const { return m_mgr.OwnLogic().Context(); }
int32_t WaveFuncBase::Param(int32_t index) const { return m_cfg.FunData.Param[index]; }
WaveFuncType WaveFuncBase::GetWaveFuncType() const { return static_cast<WaveFuncType>(m_cfg.FunData.Type); }

// The result keeps references to all three arguments, so they have to outlive it.
std::unique_ptr<WaveFuncBase> CreateWaveFunc(LevelMonsterMgr& mgr, const LevelWaveConfig& cfg,
                                             BattlePlayer& ownPlayer) {
  switch (static_cast<WaveFuncType>(cfg.FunData.Type)) {
    case WaveFuncType::OpenHideWave: return std::make_unique<WaveFuncOpenHideWave>(mgr, cfg, ownPlayer);
    case WaveFuncType::HideWave: return std::make_unique<WaveFuncHideWave>(mgr, cfg, ownPlayer);
    case WaveFuncType::StopTriggerTimer: return std::make_unique<WaveFuncStopTriggerTimer>(mgr, cfg, ownPlayer);
    case WaveFuncType::VerifyWave: return std::make_unique<WaveFuncVerify>(mgr, cfg, ownPlayer);
    default: return std::make_unique<WaveFuncBase>(mgr, cfg, ownPlayer);
  }
}

}  // namespace BattleCore
