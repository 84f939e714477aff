#include "ui/effect/replay.h"

void Replay(Handle<UIEffectGo>& effect, uint32_t effectId, Handle<Node> parent) {
  if (!effect) {
    effect = UIEffectHelper::CreateUIEffectGoById(effectId, parent);
    return;
  }
  effect->SetActive(false);
  effect->SetActive(true);
}
