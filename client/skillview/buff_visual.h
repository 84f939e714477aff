// Shows the buffs of an actor: effects around it, and a colour; ice holds its figure. Effects are hidden while the
// state that their buff gives isn't in force, and end when the actor dies.
#pragma once

#include "client/actor/game_actor.h"
#include "client/effect/effect_sys.h"
#include "config/rows/buff.h"

namespace BattleCore {
class BufferItem;
struct BuffConfigClient;
}  // namespace BattleCore

// Null when the buff shows nothing.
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
  void RefreshFigure();
  void RefreshColor();
  // Null when `effect` has no path. With `leastSeconds` below 0 the effect lasts as long as its row says.
  Handle<EffectObject> CreateEffect(const ResDef::BuffEffectDef& effect, float leastSeconds = 0);

  std::vector<BuffVisualItem> m_buffs;  // in the order in which the buffs came
};
