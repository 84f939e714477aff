#include "ui/effect/replay.h"

#include "engine/frame/clock.h"
#include "game/tables/common_effect_config_mgr.h"

void Replay(Handle<UIEffectGo>& effect, uint32_t effectId, Handle<Node> parent) {
  if (!effect) {
    effect = UIEffectHelper::CreateUIEffectGoById(effectId, parent);
    return;
  }
  if (effect->GetNode()->Parent() != parent.Get()) effect->GetNode()->SetParent(parent.Get(), false);
  effect->SetActive(false);
  effect->SetActive(true);
}

namespace {
class GoesAfter : public Component {
 public:
  float Seconds = 0;
  void Update() override {
    Seconds -= Clock::Delta();
    if (Seconds <= 0) Destroy(GetNode());
  }
};
}  // namespace

Handle<UIEffectGo> PlayOnce(uint32_t effectId, Handle<Node> parent) {
  const Handle<UIEffectGo> effect = UIEffectHelper::CreateUIEffectGoById(effectId, parent);
  const auto row = effect ? CommonEffectConfigMgr::Instance().GetCommonEffectConfig(effectId) : nullptr;
  if (row && row->DelayDestroyTime > 0) effect->GetNode()->Add<GoesAfter>().Seconds = row->DelayDestroyTime;
  return effect;
}
