/*
 * Replay keeps one effect in the caller's handle: it is created while the handle reads as none,
 * and later moved if needed and restarted by switching its node off and on. A positive DurTime
 * adds a component that hides the effect without destroying it, so the same node serves again.
 * PlayOnce creates a new effect at each call, and a positive DelayDestroyTime adds a countdown
 * that destroys the node.
 */
#include "ui/effect/replay.h"

#include "engine/effects/particles.h"
#include "engine/frame/clock.h"
#include "engine/ui/canvas.h"
#include "game/tables/common_effect_config_mgr.h"

namespace {
// Ends an effect after some seconds. When its page comes back the effect stays hidden: only Replay begins it anew.
class EndsAfter : public Component {
 public:
  float Seconds = 0;
  void OnEnable() override {
    m_left = Seconds;
    m_sparks = GetNode()->GetAll<Particles>();
    m_light = &GetNode()->GetOrAdd<CanvasGroup>();
    // A replay may come in the middle of a fade, which has already lowered Alpha.
    m_light->Alpha = 1;
  }
  void Update() override {
    if (m_left > 0 && (m_left -= Clock::Delta()) > 0) return;
    // Sparks fly on until they are burnt out, light without sparks fades.
    constexpr float kFades = 0.25f;
    // Alpha falls from 1 to 0 in a quarter of a second: a frame of 0.05 s takes away 0.2. With
    // sparks the first operand is false, and Alpha is left alone.
    bool isPlaying = m_sparks.empty() && (m_light->Alpha -= Clock::Delta() / kFades) > 0;
    for (Particles* sparks : m_sparks) {
      sparks->Stop();
      isPlaying |= sparks->IsPlaying();
    }
    if (!isPlaying) GetNode()->SetActive(false);
  }
  void OnDisable() override { GetNode()->SetActive(false); }

 private:
  float m_left = 0;
  std::vector<Particles*> m_sparks;  // of the effect itself
  CanvasGroup* m_light = nullptr;
};

class GoesAfter : public Component {
 public:
  float Seconds = 0;
  void Update() override {
    Seconds -= Clock::Delta();
    if (Seconds <= 0) Destroy(GetNode());
  }
};
}  // namespace

void Replay(Handle<UIEffectGo>& effect, uint32_t effectId, Handle<Node> parent) {
  if (!effect) {
    effect = UIEffectHelper::CreateUIEffectGoById(effectId, parent);
    const auto row = effect ? CommonEffectConfigMgr::Instance().GetCommonEffectConfig(effectId) : nullptr;
    if (!row || row->DurTime <= 0) return;
    // Seconds is set after Add has returned, so the switch off and on below is what lets OnEnable
    // copy it into m_left.
    effect->GetNode()->Add<EndsAfter>().Seconds = row->DurTime;
  } else if (effect->GetNode()->Parent() != parent.Get()) {
    effect->GetNode()->SetParent(parent.Get(), false);
  }
  effect->SetActive(false);
  effect->SetActive(true);
}

Handle<UIEffectGo> PlayOnce(uint32_t effectId, Handle<Node> parent) {
  const Handle<UIEffectGo> effect = UIEffectHelper::CreateUIEffectGoById(effectId, parent);
  const auto row = effect ? CommonEffectConfigMgr::Instance().GetCommonEffectConfig(effectId) : nullptr;
  if (row && row->DelayDestroyTime > 0) effect->GetNode()->Add<GoesAfter>().Seconds = row->DelayDestroyTime;
  return effect;
}
