#include "features/challenges/page/challenge_detail_item.h"

#include "base/dict.h"
#include "client/challenges/attempts.h"
#include "config/rows/activity.h"
#include "config/rows/challenge.h"
#include "config/rows/function.h"
#include "game/data/activity_data_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "ui/look/vq_ui_uitl.h"
#include "ui/style/house.h"

void ChallengeDetailItem::Init(Ptr<const ResDef::ChallengeConfig> cfg) {
  m_cfg = cfg;
  if (!cfg->TextColor.empty()) VqUIUitl::SetQexOutlineColor(m_textState->GetNode(), ReadColor(cfg->TextColor));
  Refresh();
}

void ChallengeDetailItem::ShowAttempts(const Attempts& attempts) {
  ShowAttempts(attempts.Left(), attempts.Free + attempts.Bought);
}

void ChallengeDetailItem::ShowAttempts(int32_t left, int32_t all) {
  constexpr int32_t kLeft = 20300005, kTimes = 20300007;
  if (ActivityDataMgr::Instance().GetActivityEntry(ResDef::ActivityType(m_cfg->ActivityType)))
    return ShowText(G::R(kLeft, left, all));
  const auto timeOfDay = [](int32_t seconds) {
    return TimeUtil::GetFormatTime(seconds, FormatTimeType::HourMinType, " : ");
  };
  ShowText(G::R(kTimes, timeOfDay(m_cfg->OpenTime), timeOfDay(m_cfg->EndTime)));
}

static Dict<ResDef::FuncType, MakeChallengeStrip>& Strips() {
  static Dict<ResDef::FuncType, MakeChallengeStrip> all;
  return all;
}
void AddChallengeStrip(ResDef::FuncType function, MakeChallengeStrip make) { Strips()[function] = make; }
MakeChallengeStrip FindChallengeStrip(ResDef::FuncType function) { return Strips().Get(function); }
