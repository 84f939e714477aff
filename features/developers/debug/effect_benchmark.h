// Plays effects one after another and tells what each shows at its worst: for whoever makes them. The console's
// "$effects ice" plays all whose path has "Ice" in it, and "$effects 3" the one with that number again.
#pragma once

#include <string>
#include <vector>

#include "base/routine.h"
#include "core/quality/lod.h"
#include "core/singleton/singleton.h"

class Node;

struct EffectBenchmarkResult {
  std::string m_prefabPath;
  int32_t m_maxDrawCall = 0;     // drawables at once
  int32_t m_maxParticleCnt = 0;  // in the air at once
};

struct EffectBenchParam {
  ZundaLodLevel m_lodLevel = ZundaLodLevel::MediumLevel;  // what is shown meanwhile
  float m_testTime = 2;                                   // seconds for each
};

class EffectBenchmarkRunner : public Singleton<EffectBenchmarkRunner> {
 public:
  // Plays the effects. Nothing happens while others are played.
  void StartBenchmark(const std::vector<std::string>& listEffect, const EffectBenchParam& param = {});
  // Plays one of the results again.
  void ViewEffect(size_t index, const EffectBenchParam& param = {});
  void StopRun() { m_needStop = true; }  // stops after the effect that is seen

  bool IsRunning() const { return m_isRunning; }
  float CurrProcess() const { return m_currProgress; }  // 0 to 1
  const std::vector<EffectBenchmarkResult>& AllResult() const { return m_listResult; }

  static int32_t GetCurrParticleCount(const Node& effect);

 private:
  static Routine Run(EffectBenchmarkRunner* self, std::vector<std::string> effects, EffectBenchParam param);
  static Routine View(EffectBenchmarkRunner* self, size_t index, EffectBenchParam param);
  void Tell() const;

  std::vector<EffectBenchmarkResult> m_listResult;
  float m_currProgress = 0;
  bool m_isRunning = false, m_needStop = false;
};
