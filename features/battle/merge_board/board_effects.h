// Shows in the window where gold and chips come from: a burst where they were found, then they fly to their
// counter.
#pragma once

#include <map>

#include "features/battle/hud/battle_hud.h"

namespace BattleCore {
struct PlayerDropChipBoxParam;
struct PlayerPlantAddGoldParam;
struct VectorAddGoldParam;
}  // namespace BattleCore

struct BoardEffects : UIWindowWidget {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnUpdate() override;

  void ShowMerge(Vec3 place);  // of things that wait

 private:
  // What flies, and how many.
  struct Flight {
    uint32_t effectId;
    int32_t count;
    bool isGold;
  };

  void OnPlantAddGold(const BattleCore::PlayerPlantAddGoldParam* gold);
  void OnBeginAddGold();
  void OnVectorAddGold(const BattleCore::VectorAddGoldParam* gold);
  void OnDropChipBox(const BattleCore::PlayerDropChipBoxParam* box);
  bool IsStageOfCreation() const;
  void BurstGold(Vec3 place, int32_t mergeLv);
  static Routine Burst(BoardEffects* self, uint32_t burstId, Vec3 place, Flight flight);
  void Fly(const Flight& flight, Vec3 place, bool isFirst);
  void Arrive(bool isGold);
  Handle<UIEffectGo> CreateEffect(uint32_t effectId, Vec3 place);

  struct Playing {
    uint32_t effectId;
    Handle<UIEffectGo> effect;
    double endTime;
  };
  std::vector<Playing> m_playing;
  std::map<uint32_t, std::vector<Handle<UIEffectGo>>> m_idle;  // by effect id
  int32_t m_createStage = 0;
};
