/*
 * Plays effects one at a time under the world effect root and keeps the highest counts of
 * drawables and flying particles seen in any frame. A run or a replay is a global coroutine that
 * awaits Play for each effect, and Play writes its maxima straight into an entry of the result
 * list. The running flag lets only one such coroutine exist at a time, which keeps that list from
 * changing under it. A run ends by sending its results to the console as text.
 */
#include "features/developers/debug/effect_benchmark.h"

#include "base/format.h"
#include "client/effect/effect_sys.h"
#include "core/resources/vq_resources.h"
#include "core/routine/coroutine_mgr.h"
#include "core/time/game_time.h"
#include "engine/effects/particles.h"
#include "game/gm/client_gm.h"

namespace {
// Sets how much detail effects have while it lives: until the benchmark's routine ends, however that happens.
struct DetailOf {
  explicit DetailOf(ZundaLodLevel level) { ZundaLodMgr::Instance().SetLodLevel(level); }
  ~DetailOf() { ZundaLodMgr::Instance().SetLodLevel(m_before); }
  // Initialised before the constructor's body runs, so it holds the level from before the change.
  ZundaLodLevel m_before = ZundaLodMgr::Instance().LodLevel();
};

// The result is written across many frames, so its address must stay valid until the routine ends.
// The maxima start from 0 again, which lets a replay overwrite an old result.
Routine Play(EffectBenchmarkResult* result, float testTime) {
  const Handle<Node> shown =
      VqResources::AllocGameObject(result->m_prefabPath, &EffectSys::Instance().WorldEffectRoot());
  result->m_maxDrawCall = result->m_maxParticleCnt = 0;
  // Counts unscaled time, so a slowed or stopped game clock doesn't lengthen the test. With a test
  // time of 2 and frames of 0.5 seconds, four frames are looked at.
  for (float time = 0; shown && time < testTime; time += GameTime::unscaledDeltaTime) {
    co_await NextFrame();
    // The effect may have gone during the frame, so the handle is asked again before it is used.
    if (!shown) break;
    const auto drawn = static_cast<int32_t>(shown->GetAll<Drawable>().size());
    result->m_maxDrawCall = std::max(result->m_maxDrawCall, drawn);
    result->m_maxParticleCnt =
        std::max(result->m_maxParticleCnt, EffectBenchmarkRunner::GetCurrParticleCount(*shown));
  }
  VqResources::DestroyObject(shown);
}
}  // namespace

void EffectBenchmarkRunner::StartBenchmark(const std::vector<std::string>& listEffect,
                                           const EffectBenchParam& param) {
  if (m_isRunning) return;
  m_isRunning = true;
  m_needStop = false;
  m_currProgress = 0;
  m_listResult.clear();
  CoroutineMgr::Instance().StartGlobalCoroutine("EffectBenchmark", Run(this, listEffect, param));
}

void EffectBenchmarkRunner::ViewEffect(size_t index, const EffectBenchParam& param) {
  if (m_isRunning || index >= m_listResult.size()) return;
  m_isRunning = true;
  CoroutineMgr::Instance().StartGlobalCoroutine("EffectBenchmark", View(this, index, param));
}

int32_t EffectBenchmarkRunner::GetCurrParticleCount(const Node& effect) {
  size_t count = 0;
  for (Particles* particles : effect.GetAll<Particles>()) count += particles->Flying().size();
  return static_cast<int32_t>(count);
}

// The list and the parameters are taken by value, because the routine goes on after the caller's
// own are gone.
Routine EffectBenchmarkRunner::Run(EffectBenchmarkRunner* self, std::vector<std::string> effects,
                                   EffectBenchParam param) {
  const DetailOf detail(param.m_lodLevel);
  // A stop is noticed only here, between two effects.
  for (size_t i = 0; i < effects.size() && !self->m_needStop; ++i) {
    // Growing the list may move its entries. That is harmless here, as the Play that held a
    // pointer to an earlier one has ended.
    self->m_listResult.push_back({.m_prefabPath = effects[i]});
    co_await Play(&self->m_listResult.back(), param.m_testTime);
    self->m_currProgress = static_cast<float>(i + 1) / static_cast<float>(effects.size());
  }
  // Reached after a stop, too: what was played so far is told, and progress becomes 1.
  self->Tell();
  self->m_isRunning = false;
  self->m_currProgress = 1;
}

Routine EffectBenchmarkRunner::View(EffectBenchmarkRunner* self, size_t index, EffectBenchParam param) {
  const DetailOf detail(param.m_lodLevel);
  co_await Play(&self->m_listResult[index], param.m_testTime);
  self->m_isRunning = false;
}

void EffectBenchmarkRunner::Tell() const {
  for (size_t i = 0; i < m_listResult.size(); ++i) {
    const EffectBenchmarkResult& each = m_listResult[i];
    ClientGm::OnText(Format("[{0}] {1} max drawcall:{2}, max particles:{3}", i, each.m_prefabPath,
                            each.m_maxDrawCall, each.m_maxParticleCnt));
  }
}
