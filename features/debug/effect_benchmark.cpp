/*
 * Plays a list of effects one after another and notes the most drawables and flying particles that
 * each had in a single frame. Starting launches a coroutine that does all the work and shares its
 * progress, results and stop flag with the runner. The results go to the console at the end.
 */
#include "features/debug/effect_benchmark.h"

#include "base/format.h"
#include "client/effect/effect_sys.h"
#include "core/resources/vq_resources.h"
#include "core/routine/coroutine_mgr.h"
#include "core/time/game_time.h"
#include "engine/effects/particles.h"
#include "game/gm/client_gm.h"

void EffectBenchmarkRunner::StartBenchmark(const std::vector<std::string>& listEffect, float testTime) {
  if (m_isRunning) return;
  m_isRunning = true;
  m_needStop = false;
  m_currProgress = 0;
  m_listResult.clear();
  // The flag is already up here, so a second start is turned away even before the first effect is
  // loaded.
  CoroutineMgr::Instance().StartGlobalCoroutine("EffectBenchmark", Run(this, listEffect, testTime));
}

int32_t EffectBenchmarkRunner::GetCurrParticleCount(const Node& effect) {
  size_t count = 0;
  for (Particles* particles : effect.GetAll<Particles>()) count += particles->Flying().size();
  return static_cast<int32_t>(count);
}

// The list is taken by value because the coroutine goes on after the caller's own list may be
// gone. The stop flag is read only between effects, so the current one still plays out its time.
Routine EffectBenchmarkRunner::Run(EffectBenchmarkRunner* self, std::vector<std::string> effects, float testTime) {
  for (size_t i = 0; i < effects.size() && !self->m_needStop; ++i) {
    const Handle<Node> shown = VqResources::AllocGameObject(effects[i], &EffectSys::Instance().WorldEffectRoot());
    EffectBenchmarkResult result{.m_prefabPath = effects[i]};
    // An effect that can't be loaded skips this loop and still gets a row, with zeros.
    for (float time = 0; shown && time < testTime; time += GameTime::unscaledDeltaTime) {
      co_await NextFrame();
      // The node may have been destroyed while the coroutine waited.
      if (!shown) break;
      const auto drawn = static_cast<int32_t>(shown->GetAll<Drawable>().size());
      result.m_maxDrawCall = std::max(result.m_maxDrawCall, drawn);
      result.m_maxParticleCnt = std::max(result.m_maxParticleCnt, GetCurrParticleCount(*shown));
    }
    VqResources::DestroyObject(shown);
    self->m_listResult.push_back(result);
    self->m_currProgress = static_cast<float>(i + 1) / static_cast<float>(effects.size());
  }
  self->Tell();
  self->m_isRunning = false;
  // Also covers an empty list and an early stop, where the loop leaves it below 1.
  self->m_currProgress = 1;
}

void EffectBenchmarkRunner::Tell() const {
  for (size_t i = 0; i < m_listResult.size(); ++i) {
    const EffectBenchmarkResult& each = m_listResult[i];
    ClientGm::OnText(Format("[{0}] {1} max drawcall:{2}, max particles:{3}", i, each.m_prefabPath,
                            each.m_maxDrawCall, each.m_maxParticleCnt));
  }
}
