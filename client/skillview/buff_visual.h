// What the buffs of an actor look like: effects around him and a colour. They hide while the state that the buff
// gives is not in force, and go when he dies.
#pragma once

#include "client/actor/game_actor.h"
#include "client/effect/effect_sys.h"
#include "config/rows/buff.h"

namespace BattleCore {
class BufferItem;
struct BuffConfigClient;
}  // namespace BattleCore

// None: it shows nothing.
Ptr<const ResDef::BuffVisualConfig> LookOfBuff(const BattleCore::BuffConfigClient& buff, int32_t stackNum);

class BuffVisualCmpt : public ActorCmpt {
 public:
  void Awake() override;
  void OnDestroy() override;

 private:
  struct BuffVisualItem {
    int32_t buffId = 0;
    Ptr<const ResDef::BuffVisualConfig> config;
    std::vector<Handle<EffectObject>> effects;
    bool isVisible = true;
  };

  void OnBind(const BattleCore::VisualParam& param);
  void OnBuffAdd(const BattleCore::BufferItem& buff);
  void OnBuffRmv(int32_t buffId);
  void OnTriggerEffect(const BattleCore::BufferItem& buff);
  void OnStackEffect(const BattleCore::BufferItem& buff, int32_t stackNum);
  void OnVisibleChanged(bool visible);
  void OnBuffState(const BattleCore::VisualParam& param);
  void OnState(const BattleCore::VisualParam&);

  BuffVisualItem* Find(int32_t buffId);
  static void EndEffects(BuffVisualItem& item);
  void Show(BuffVisualItem& item, bool isVisible);
  void RefreshColor();
  // None without a path. Below 0 seconds it lasts as long as its row says.
  Handle<EffectObject> CreateEffect(const ResDef::BuffEffectDef& effect, float leastSeconds = 0);

  std::vector<BuffVisualItem> m_buffs;  // in the order in which they came
};
