// Global parameters. A stand-in until the config tables are read: every parameter is missing, so whoever reads one
// takes its default.
#pragma once

#include "base/dict.h"
#include "base/number.h"
#include "core/singleton/singleton.h"

enum class FuncIdDef : int32_t {
  DailyBuyStmaNum = 19,
  FirstGuideChapterID = 32,
  TourMaxTime = 41,
  PlantStarShowNum = 88,
  GameClientHeatBeatDurTime = 502,
  GameClientHeatBeatRetryCount = 503,
  GameClientAutoReconnectCount = 504,
  GameClientMsgTimeout = 505
};

class ParamConfigMgr : public Singleton<ParamConfigMgr> {
 public:
  float GetFloatParam(FuncIdDef paramID) { return m_dictVal.Get(ToInt(paramID)); }
  int32_t GetIntParam(FuncIdDef paramID) { return ToInt32(GetFloatParam(paramID)); }

  Dict<int32_t, float> m_dictVal;
};
